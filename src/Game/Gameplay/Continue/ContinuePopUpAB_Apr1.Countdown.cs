using Starlume.Engine;

namespace Starlume;

/// <summary>The count-down: a ring or bar that empties while its ticking rises, and taps beside the buttons that shorten it.</summary>
public sealed partial class ContinuePopUpAB_Apr1
{
    /// <summary>Seconds until it begins, for the popup to come up.</summary>
    private const float Pause = 0.2f;

    /// <summary>How much higher the ticking is in the end.</summary>
    private const float PitchRise = 0.4f;

    /// <summary>In the rectangle.</summary>
    public UiImage fillImg = null!;

    /// <summary>In the ring, with a light that turns with it.</summary>
    public UiImage AB_fillAmount = null!;
    public Node AB_flare = null!;
    public UiNumber secondsLeft = null!;
    public AudioSource auEffect = null!;

    /// <summary>What is left, 1 to 0.</summary>
    private float cacheTimeCountdown;

    private float addTimeReduce;
    private float pause;
    private float? closeButtonsIn;
    private bool isCounting;

    public override void OnFrame()
    {
        ShowCloseButtonsLater();
        if (!isCounting) return;
        if (pause > 0)
        {
            pause -= Clock.RealDelta;
            return;
        }

        SetFill(cacheTimeCountdown - Clock.Delta / Config.countdownTimeContinue);
        if (cacheTimeCountdown <= 0) CheckFinishGame();
    }

    /// <summary>A tap beside the buttons: each cuts off more than the one before.</summary>
    [Bindable]
    public void BackgroundTap()
    {
        if (endGame || continueTap || ContinueChoices.IsTutorialRevive || DoForced()) return;
        addTimeReduce += Config.reduceTimeContinue;
        pause = 0;
        SetFill(cacheTimeCountdown - addTimeReduce / Config.countdownTimeContinue);
        if (cacheTimeCountdown <= 0) CheckFinishGame();
        else isCounting = true;
    }

    private void BeginCountdown()
    {
        var isHurried = !ContinueChoices.IsTutorialRevive;
        (addTimeReduce, pause, isCounting) = (0, Pause, isHurried);
        // Without a countdown there is no giving up either.
        var hasCloseButton = isHurried && AbtestController.Instance.GetOptionAb(ABName.AB_CONTINUE_V2) is 1 or 3;
        closeButtonsIn = hasCloseButton ? Config.globalConfig.ContinueCloseBtnShowAfterTime : null;
        SetFill(isHurried ? 1 : 0);
        if (isHurried) auEffect.Play();
    }

    private void StopCountdown()
    {
        isCounting = false;
        Show(xBtn, true);
        auEffect.Stop();
    }

    /// <summary>Time is up: the game ends, or waits for the player's choice.</summary>
    private void CheckFinishGame()
    {
        isCounting = false;
        auEffect.Stop();
        if (ContinueChoices.IsIn(ABName.AB_CONTINUE_NO_THANKS)) Show(noThanksBtns, true);
        else if (!PlayerDataService.Instance.GetUnlimitlifeNoLimmit()) FinishGame();
        else Show(xBtn, true);
    }

    private void SetFill(float value)
    {
        // With a count-down of no seconds there is nothing to be left.
        value = cacheTimeCountdown = float.IsNaN(value) ? 0 : Math.Clamp(value, 0, 1);
        fillImg.FillAmount = AB_fillAmount.FillAmount = value;
        reviveTile.UpdateProgress(value);
        AB_flare.Active = value > 0;
        AB_flare.Angle = -360 * value;
        secondsLeft.Value = (int)MathF.Ceiling(value * Config.countdownTimeContinue - 0.01f);
        auEffect.Pitch = 1 + PitchRise * (1 - value);
    }

    private void ShowCloseButtonsLater()
    {
        closeButtonsIn -= Clock.RealDelta;
        if (closeButtonsIn is not <= 0) return;
        closeButtonsIn = null;
        Show(closeButtons, true);
    }
}
