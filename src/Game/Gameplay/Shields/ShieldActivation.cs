using System.Globalization;
using Starlume.Engine;

namespace Starlume;

/// <summary>
/// Shields take a miss that would end the game, and keep the player safe for a moment after it. The panel shows how many are
/// left and how long the present one lasts.
/// </summary>
public sealed class ShieldActivation : Component
{
    /// <summary>Seconds more than the number shows, for the panel to come and go.</summary>
    private const float bufferAnim = 0.65f;

    /// <summary>A later set-up in the same scene never counts from more.</summary>
    private const float LongestAgain = 9;

    /// <summary>More than the misses of any song: a child's game ends with the song.</summary>
    private const int KidShields = 99;

    public Node uiShield = null!;
    public Node exitBtn = null!;

    /// <summary>Seconds left; shown while a shield works.</summary>
    public UiNumber numberItem = null!;
    public UiNumber textRemain = null!;

    /// <summary>Glows around the board while a shield works.</summary>
    public UiGroup frame = null!;

    private ABTestShieldData? dataShield;
    private int maxTimerShown;
    private float maxTimeInvicible;
    private float invicibleTimer;

    /// <summary>The next shield belongs to a continue, which has been counted.</summary>
    private bool isOneTime;
    private bool isAsking;
    private bool isQuitGame;

    /// <summary>Shields left.</summary>
    public int realremainShield { get; private set; }

    /// <summary>Added by the booster for this game, and left of it. They are used last.</summary>
    public int BoostedShields { get; set; }

    public bool IsShieldActive { get; private set; }

    /// <summary>A tile that a shield took breaks where it is, and while the shield works tiles may be hit in any order.</summary>
    public bool IsNewGameplay => dataShield is { newGameplay: true };

    /// <summary>The shields of a new game.</summary>
    public void Setup()
    {
        ReadTest();
        (isAsking, isQuitGame, isOneTime, IsShieldActive, invicibleTimer) = (false, false, false, false, 0);
        SetLength(bufferAnim);
        realremainShield = GetMaxRevive();
        uiShield.Active = realremainShield > 0;
        exitBtn.Active = uiShield.Active && dataShield is { isShowQuitBtn: true };
        textRemain.Value = realremainShield;
        numberItem.Alpha = frame.Alpha = 0;
    }

    /// <summary>One shield for the moment after a revive; it is used at once.</summary>
    public void SetupShieldOneTime()
    {
        ReadTest();
        (isOneTime, invicibleTimer) = (true, 0);
        // Others may be left to show, bought after the loss.
        if (realremainShield < 1) uiShield.Active = exitBtn.Active = false;
        realremainShield++;
        SetLength(bufferAnim / 2);
    }

    /// <summary>Asked at a miss: true when it does no harm.</summary>
    public bool ActivateShield()
    {
        if (invicibleTimer > 0) return true;
        if (realremainShield < 1) return false;
        MegaChestController.waitShowShield = false;
        if (!isOneTime) Counter.continue_count++;
        isOneTime = false;
        realremainShield--;
        // A purchase in the middle of the game sets the shields up anew.
        BoostedShields = Math.Min(BoostedShields, realremainShield);
        IsShieldActive = true;
        invicibleTimer = maxTimeInvicible;
        ShowTimer();
        ShowRemaining();
        Tween.Kill(frame);
        Tween.To(frame, () => frame.Alpha, value => frame.Alpha = value, 1, 0.12f);
        return true;
    }

    /// <summary>Called in every frame of play.</summary>
    public void CountDownShield(float seconds)
    {
        if (invicibleTimer <= 0) return;
        invicibleTimer -= seconds;
        if (invicibleTimer > 0) ShowTimer();
        else HideShield();
    }

    public void HideShield()
    {
        IsShieldActive = false;
        invicibleTimer = 0;
        numberItem.Alpha = 0;
        Tween.Kill(frame);
        Tween.To(frame, () => frame.Alpha, value => frame.Alpha = value, 0, 0.25f);
    }

    public void HideShieldUI() => uiShield.Active = false;

    public void DeActiveBtnExit(bool isInteractable)
    {
        if (exitBtn.Get<UiButton>() is { } button) button.Interactable = isInteractable;
    }

    /// <summary>Stops the game and asks whether to leave it.</summary>
    [Bindable]
    public void QuitGameplay()
    {
        var game = GamePlayCore.Instance;
        // A game that was just lost is about to ask a question of its own.
        if (isAsking || GlobalService.Instance.isSkipCheckPointOnboarding || game.IsSkipping || game.isEnded) return;
        isAsking = true;
        var wasPlaying = game.isPlaying;
        var isInTutorial = PlayerDataService.Instance.IsInForceTutorial();
        var isCounted = game.HasBegun && GlobalService.Instance.PlayMode != GAME_PLAY_MODE.TRIALTHEMES;
        if (wasPlaying)
        {
            game.Pause();
            game.session?.Pause("app_pause_popup");
        }

        ViewFramework.OpenPopup(nameof(MessagePopup), new MessagePopupData
        {
            title = Localization.Get("325"),
            content = Localization.Get(isInTutorial ? "1285" : isCounted ? "873" : "game.leave"),
            OnYes = () =>
            {
                isQuitGame = true;
                game.QuitGame();
                if (isInTutorial) LeaveTutorial();
            },
            OnClose = () =>
            {
                isAsking = false;
                if (isQuitGame || !wasPlaying) return;
                game.WaitForTap();
                game.session?.Resume("app_resume_popup");
            },
        });
    }

    private static void LeaveTutorial()
    {
        AnalyticsHelper.LogNormalAnalytic("tutorial_exit");
        Prefs.SetInt(GameConsts.ForcedTutorialKey, 0);
        Prefs.Save();
    }

    private int GetMaxRevive()
    {
        if (ABTestManager.Instance.IsInKidMode) return KidShields;
        var player = PlayerDataService.Instance;
        var isUnlimited = player.GetVipPass() || player.GetUnlimitlifeNoLimmit();
        var tests = AbtestController.Instance;
        if (tests.GetOptionAb(ABName.AB_REVIVE_NUMBER) >= 0)
        {
            var text = isUnlimited ? tests.GetDataOptionAb(ABName.AB_REVIVE_NUMBER) : "";
            return BoostedShields + (int.TryParse(text, CultureInfo.InvariantCulture, out var number) ? number : 0);
        }

        // The tutorial gives every lost tile back.
        if (!player.isTutorialDone && ConfigManager.Instance.configsFrb.TutorialFlow is { freeRevive: true }) return 0;
        isUnlimited |= player.GetPlayerData().Inventory.infShield > 0;
        return BoostedShields + (isUnlimited ? ConfigManager.Instance.configsFrb.maxContinuePerGame : 0);
    }

    private void ReadTest()
    {
        var text = AbtestController.Instance.GetDataOptionAb(ABName.AB_GAMEPLAY_SHIELD_V2);
        if (dataShield != null || text.Length == 0) return;
        if (!JsonMapper.Plain.TryRead(text, out dataShield, out var mistake)) LogV2.LogError("AB_GAMEPLAY_SHIELD_V2: " + mistake);
    }

    private void SetLength(float buffer)
    {
        var seconds = maxTimeInvicible > LongestAgain ? LongestAgain : dataShield?.countdown ?? 0;
        maxTimerShown = (int)seconds;
        maxTimeInvicible = seconds + buffer;
    }

    private void ShowTimer()
    {
        var seconds = Math.Min(maxTimerShown, (int)MathF.Ceiling(invicibleTimer));
        numberItem.Value = seconds;
        numberItem.Alpha = seconds > 0 ? 1 : 0;
    }

    private void ShowRemaining()
    {
        textRemain.Value = realremainShield;
        var node = textRemain.Node;
        new TweenSequence(node)
            .Append(node.ScaleTo(1.15f, 0.25f)).Join(textRemain.ColorTo(new Color(1, 0, 0), 0.25f)).Interval(0.15f)
            .Append(node.ScaleTo(1, 0.25f)).Join(textRemain.ColorTo(Color.White, 0.25f))
            .OnDone(() =>
            {
                if (realremainShield < 1) uiShield.Active = exitBtn.Active = false;
            });
    }
}

/// <summary>The shield test's settings.</summary>
public sealed class ABTestShieldData
{
    public bool isShowQuitBtn;
    public bool newGameplay;
    public float countdown; // seconds
}
