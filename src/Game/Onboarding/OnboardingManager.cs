using System.Collections;
using Starlume.Engine;

namespace Starlume;

/// <summary>
/// Runs the highlights that introduce features, one after another: the screen is dimmed but for one control, and a tooltip
/// explains it. A highlight waits while a popup or a page lies over its control.
/// </summary>
public sealed class OnboardingManager : MonoSingleton<OnboardingManager>
{
    public const string PREF_ONBOARDING_RESULT = "PREF_TUTORIAL_FAVORITE";
    public const string PREF_ONBOARDING_CROWN = "PREF_TUTORIAL_CROWN";
    public const string PREF_ONBOARDING_HOME = "PREF_ONBOARDING_HOME";
    public const string PREF_ONBOARDING_BATTLE = "PREF_ONBOARDING_BATTLE";
    public const string PREF_ONBOARDING_DISCOVERY = "PREF_ONBOARDING_DISCOVERY";
    public const string PREF_ONBOARDING_VIP = "PREF_ONBOARDING_VIP";
    public const string PREF_ONBOARDING_ZELMIX = "PREF_ONBOARDING_ZELMIX";
    public const string PREF_ONBOARDING_ZELMIX_GIFT = "PREF_ONBOARDING_ZELMIX_GIFT";
    public const string PREF_ONBOARDING_KIDMODETOGGLE = "PREF_ONBOARDING_KIDMODETOGGLE";
    public const bool ENABLE_ONBOARDING = true;

    /// <summary>Popups that do not hold a highlight back.</summary>
    private static readonly string[] exceptionalPopupNames = ["RewardTutorialSong"];

    private readonly Queue<(Action? Action, float Delay, Node? Target)> _tasks = new();
    private HighlightPanel? _panel;
    private Highlight? _shown;
    private bool _holdsInput;

    /// <summary>The sides of its target on which a tooltip stands; they may be combined.</summary>
    [Flags]
    public enum TOOLTIPPOS { LEFT = 1, RIGHT = 2, TOP = 4, BOTTOM = 8 }

    public enum Title { NONE, VIPBENEFIT }

    /// <summary>The exit callback of the last highlight queued by <see cref="AppendVip"/>.</summary>
    public static Action? onOnboardingExit { get; set; }

    /// <summary>What a click on the hole runs.</summary>
    public Action? OnHighlightClick { get; set; }

    /// <summary>The tour of the playlists is under way.</summary>
    public bool IsTryNowPlaylist { get; set; }

    /// <summary>While it is off, nothing is queued and the queue waits.</summary>
    public bool CanShowOnboarding { get; private set; } = ENABLE_ONBOARDING;

    /// <summary>A highlight is on the screen.</summary>
    public bool IsShowing => _panel.Alive() && _panel.Node.Active;

    private HighlightPanel Panel => _panel ??= Template.Find("Onboarding/Highlight").Build(Node).Need<HighlightPanel>();

    public override void OnCreate() => StartRoutine(RunTasks());

    /// <summary>Pauses the highlights while something else needs the screen.</summary>
    public void SetCanShowOnboarding(bool status) => CanShowOnboarding = ENABLE_ONBOARDING && status;

    /// <summary>Tasks are waiting; the one that is shown no longer counts.</summary>
    public bool IsTaskRunning() => _tasks.Count > 0;

    /// <summary>Queues an action that shows nothing itself.</summary>
    public void Append(Action? action, float delay = 0)
    {
        if (CanShowOnboarding) _tasks.Enqueue((action, delay, null));
    }

    /// <summary>Queues a highlight with its tooltip beside it.</summary>
    /// <param name="pos">A sum of <see cref="TOOLTIPPOS"/>.</param>
    /// <param name="dontNotifyHighlightCallback">A click on the hole only ends the highlight, and does not press the control.</param>
    public void Append(
        Node rect, string text, int pos, int fontSize = 30, bool lockBackgroundTouch = false, float delay = 0,
        bool dontNotifyHighlightCallback = false, float unmaskScale = 1, bool haveExit = false, Title title = Title.NONE,
        Action? onAppend = null, Action? onShow = null, Action? onHighlightClick = null) =>
        Append(rect, rect, text, pos, fontSize, lockBackgroundTouch, delay, dontNotifyHighlightCallback, unmaskScale, haveExit, title,
            onAppend, onShow, onHighlightClick);

    /// <summary>Queues a highlight whose tooltip stands beside another node.</summary>
    public void Append(
        Node rect, Node targetTooltip, string text, int pos, int fontSize = 30, bool lockBackgroundTouch = false, float delay = 0,
        bool dontNotifyHighlightCallback = false, float unmaskScale = 1, bool haveExit = false, Title title = Title.NONE,
        Action? onAppend = null, Action? onShow = null, Action? onHighlightClick = null) =>
        Enqueue(delay, onAppend, new Highlight(rect, targetTooltip, text, (TOOLTIPPOS)pos, fontSize, lockBackgroundTouch,
            dontNotifyHighlightCallback, unmaskScale, haveExit, title, onShow, onHighlightClick));

    /// <summary>Queues a step of a tour, which the player may leave by the exit button.</summary>
    public void AppendVip(
        Node rect, Node? tooltipTarget, string text, int pos, int fontSize = 30, bool lockBackgroundTouch = false, float delay = 0,
        bool dontNotifyHighlightCallback = false, float unmaskScale = 1, bool haveExit = false, Title title = Title.NONE,
        Action? onAppend = null, Action? onShow = null, Action? onHighlightClick = null, Action? onExit = null) =>
        Enqueue(delay, onAppend, new Highlight(rect, tooltipTarget.IfAlive() ?? rect, text, (TOOLTIPPOS)pos, fontSize, lockBackgroundTouch,
            dontNotifyHighlightCallback, unmaskScale, haveExit, title, onShow, onHighlightClick, IsVip: true, onExit));

    /// <summary>Empties the queue. A highlight that is shown stays.</summary>
    public void ClearAll()
    {
        _tasks.Clear();
        StopAllRoutines();
        HoldInput(false);
        StartRoutine(RunTasks());
    }

    /// <summary>Whether the hole takes clicks itself, or lets them through to its control. The next highlight takes them again.</summary>
    public void SetMaskRaycastTarget(bool isEnabled) => Panel.unmaskGroup.TakesTouches = isEnabled;

    public void SetTooltipTitle(Title title) => Panel.tooltipVS.Set(title == Title.VIPBENEFIT ? 1 : 0, animated: false);

    /// <summary>Where a node's pivot lies, measured from the middle of the panel.</summary>
    public System.Numerics.Vector2 TransformToLocalPointInRectangle(Node rect) => HighlightPanel.PivotOf(rect) - Screen.Size / 2;

    public void StartTryNowPlaylist()
    {
        ClearAll();
        IsTryNowPlaylist = true;
        ViewFramework.CloseAllScreens();
        MessageBus.Annouce(new Message(MessageBusType.TryNowPlaylist));
    }

    public void Highlight_OnClick()
    {
        if (GlobalService.Instance.isSkipCheckPointOnboarding) return;
        if (_shown is { DontNotify: false }) OnHighlightClick?.Invoke();
        Hide();
    }

    public void Panel_OnClick()
    {
        if (_shown is not { LocksBackground: true }) Hide();
    }

    public void ButtonExit_OnClick()
    {
        IsTryNowPlaylist = false;
        ClearAll();
        Hide();
        SkipCheckpointHighlight_OnClick();
        onOnboardingExit?.Invoke();
    }

    public void SkipCheckpointHighlight_OnClick()
    {
        if (!GlobalService.Instance.isSkipCheckPointOnboarding) return;
        Hide();
        SetMaskRaycastTarget(true);
        MessageBus.Annouce(new Message(MessageBusType.SkipCheckPointOnboardingDone));
    }

    private void Enqueue(float delay, Action? onAppend, Highlight highlight)
    {
        if (!CanShowOnboarding) return;
        onAppend?.Invoke();
        _tasks.Enqueue((() => Show(highlight), delay, highlight.Target));
    }

    private bool IsBusy(Node? target) =>
        IsShowing || !CanShowOnboarding || GlobalService.Instance.isInRewardScreen || ViewFramework.CurrentScreen.Length > 0
        || (Overlays.All.LastOrDefault(static overlay => overlay.HasShade) is { } popup
            && !exceptionalPopupNames.Contains(popup.Node.Name) && target?.IsWithin(popup.Node) != true);

    private IEnumerator RunTasks()
    {
        while (true)
        {
            yield return Wait.EndOfFrame;
            if (!CanShowOnboarding || !_tasks.TryPeek(out var task)) continue;
            HoldInput(true);
            yield return Wait.Seconds(task.Delay);
            HoldInput(false);
            while (IsBusy(task.Target)) yield return task.Delay > 0 ? Wait.Seconds(task.Delay) : null;
            // Before the action, which may clear the queue or add to it.
            _tasks.Dequeue();
            try
            {
                task.Action?.Invoke();
            }
            catch (Exception exception)
            {
                LogV2.LogError($"{exception.Message}. {exception.StackTrace}");
            }
        }
    }

    private void HoldInput(bool isHeld)
    {
        if (isHeld != _holdsInput) Pointer.IsOn = !isHeld;
        _holdsInput = isHeld;
    }

    private void Show(Highlight highlight)
    {
        // The player has left its screen meanwhile.
        if (!highlight.IsOnScreen) return;
        SetMaskRaycastTarget(true);
        highlight.OnShow?.Invoke();
        _shown = highlight;
        OnHighlightClick = highlight.OnClick;
        if (highlight.Target.GetInChildren<IClickTarget>() is Component control) OnHighlightClick += () => Pointer.Click(control.Node);
        if (highlight.IsVip) onOnboardingExit = highlight.OnExit;
        SetTooltipTitle(highlight.Title);
        Panel.Show(highlight);
    }

    private void Hide()
    {
        if (_panel.Alive()) _panel.Node.Active = false;
    }
}
