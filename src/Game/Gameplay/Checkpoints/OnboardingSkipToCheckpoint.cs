using Starlume.Engine;

namespace Starlume;

/// <summary>Shows a new member the checkpoint's start tile: the board is dimmed, and a tooltip follows the bar's presentation.</summary>
public sealed class OnboardingSkipToCheckpoint : Component
{
    private const float DimAlpha = 150 / 255f;
    private const float DimSeconds = 1.5f;
    private const float ArrowHeight = 32;

    public Node tooltip = null!;
    public Node btnExit = null!;

    /// <summary>Lies on the board, below the tile that it presents.</summary>
    public UiImage dim = null!;

    /// <summary>What would cover the bar's presentation.</summary>
    public UiGroup covering = null!;

    public override void OnCreate()
    {
        if (!GlobalService.Instance.isSkipCheckPointOnboarding)
        {
            Hide();
            return;
        }

        covering.Alpha = 0;
        covering.Interactable = false;
        dim.Node.Active = true;
        dim.FadeTo(DimAlpha, DimSeconds);
    }

    /// <summary>The game cannot be left by its own button meanwhile; it works again when the game begins.</summary>
    public override void OnStart() => GamePlayCore.Instance.shield.IfAlive()?.DeActiveBtnExit(isInteractable: false);

    public override void OnEnable()
    {
        this.Listen(MessageBusType.SkipCheckPointOnboardingTooltip, OnSkipCheckPointOnboardingTooltip);
        this.Listen(MessageBusType.SkipCheckPointOnboardingDone, OnSkipCheckPointOnboardingDone);
    }

    /// <summary>Puts the tooltip above the tile, whose height depends on the player's perfect line.</summary>
    /// <param name="tileTop">On the screen.</param>
    public void PointAt(float tileTop) => tooltip.Rect!.AnchoredPosition = tooltip.Rect.AnchoredPosition with { Y = tileTop + ArrowHeight };

    [Bindable]
    public void ButtonExit_OnClick()
    {
        MessageBus.Annouce(new Message(MessageBusType.SkipCheckPointOnboardingDone, true));
        GlobalService.Instance.isSkipCheckPointOnboarding = false;
    }

    /// <summary>Gives the board free when this game has no checkpoint to present.</summary>
    public void Cancel()
    {
        if (!GlobalService.Instance.isSkipCheckPointOnboarding) return;
        GlobalService.Instance.isSkipCheckPointOnboarding = false;
        Uncover();
    }

    private void OnSkipCheckPointOnboardingTooltip()
    {
        if (!btnExit.Active) return;
        AnalyticsHelper.LogTutorialPopupShown(FeatureScreen.checkpoint);
        tooltip.Active = true;
        new TweenSequence(tooltip).Interval(0.4f).Append(tooltip.ScaleTo(1.125f, 0.35f)).Append(tooltip.ScaleTo(1, 0.1f));
    }

    private void OnSkipCheckPointOnboardingDone(Message message)
    {
        // Without data it is the home screen's step that ended, the one that leads here.
        if (message.data is not bool hasExited) return;
        btnExit.Active = false;
        tooltip.Active = false;
        Tween.Kill(dim);
        if (hasExited)
        {
            AnalyticsHelper.LogTutorialExitClick(FeatureScreen.checkpoint);
            Uncover();
            return;
        }

        AnalyticsHelper.LogTutorialButtonClick(FeatureScreen.checkpoint);
        dim.FadeTo(0, DimSeconds).OnDone(Hide);
    }

    private void Uncover()
    {
        GamePlayCore.Instance.shield.IfAlive()?.DeActiveBtnExit(isInteractable: true);
        covering.Alpha = 1;
        covering.Interactable = true;
        Hide();
    }

    private void Hide()
    {
        dim.Node.Active = false;
        Node.Active = false;
    }
}
