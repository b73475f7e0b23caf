/*
 * Keeps the player's choice in Prefs, from which ChangeSyncLineBaseOnTouch places the line. A
 * toggle stores the mode at once, and moving the scrollbar stores the height. Closing saves, then
 * has a GamePlaySceneController, if one is found, apply the result.
 */
using Starlume.Engine;
using static Starlume.PerfectAreaEventTracking;

namespace Starlume;

/// <summary>Lets the perfect line follow the player's taps, or fixes it at a height that the player drags it to.</summary>
public sealed class PerfectAreaSettingPopup : StateView
{
    internal const string PositionKey = "PREF_PERFECT_LINE_POSITION";
    private const string ScrollbarKey = "PREF_PERFECT_LINE_SCROLLBAR_VALUE";
    private const string HintShownKey = "PREF_PERFECT_AREA_SETTING_ONBOARDING_SHOWN";

    /// <summary>The panel on which the line is dragged. It covers the screen.</summary>
    public Node perfectAreaArrangerRect = null!;
    public UiSlider scrollbar = null!;
    public Node perfectArea = null!;
    public Node setPerfectAreaPositionBtn = null!;

    public UiToggle adaptableToggle = null!;
    public UiToggle fixToggle = null!;
    public SlideToggle adaptableSToggle = null!;
    public SlideToggle fixSToggle = null!;

    // The hint; its text stands on the side of the line that has more room
    public Node onboarding = null!;
    public Node onboardingTextTop = null!;
    public Node onboardingTextBottom = null!;

    public override void OnSet(object? data)
    {
        ShowMode(GlobalService.Instance.IsFixedPerfectLine);
        Listen(adaptableToggle.Changed, _ => OnToggle(adaptableToggle), Until.Destroyed);
        Listen(fixToggle.Changed, _ => OnToggle(fixToggle), Until.Destroyed);
    }

    public override void OnKeyBack() => ButtonClose_OnClick();

    /// <summary>One mode is always on: turning one off turns the other on.</summary>
    public void OnToggle(UiToggle toggle)
    {
        // Reads as (toggle == fixToggle) == toggle.IsOn. Turning the adaptive toggle off gives
        // false == false, so the line is fixed; turning it on gives false == true, so it adapts.
        var isFixed = toggle == fixToggle == toggle.IsOn;
        ShowMode(isFixed);
        LogPerfectZoneMode(isFixed ? Mode.fix : Mode.adaptive);
        // Has to follow ShowMode, which has by now brought fixToggle in step even when the other
        // toggle was the one pressed.
        OnFixedPerfectAreaToggle(fixToggle);
    }

    public void OnFixedPerfectAreaToggle(UiToggle toggle)
    {
        setPerfectAreaPositionBtn.Active = toggle.IsOn;
        Prefs.SetInt(GlobalService.IsLineFixedKey, toggle.IsOn ? 1 : 0);
    }

    /// <summary>
    /// Restores the handle without a notification, so that this does not count as a move by the
    /// player.
    /// </summary>
    public void InitPosition() => scrollbar.SetWithoutNotify(Prefs.GetFloat(ScrollbarKey));

    [Bindable]
    public void ButtonSetPosition_OnClick()
    {
        LogChangePerfectPosClick();
        perfectAreaArrangerRect.Active = true;
        InitPosition();
        UiFocus.Select(scrollbar.Node);
        // The middle counts as low: at 0.5 the top text shows, at 0.6 the bottom one.
        onboardingTextTop.Active = scrollbar.Value <= 0.5f;
        onboardingTextBottom.Active = !onboardingTextTop.Active;
        // Read before the flag is written, so the first opening shows the hint; later ones do so
        // only if the test's setting demands it.
        var wasShown = Prefs.GetInt(HintShownKey) == 1;
        onboarding.Active = !wasShown || ABTestManager.Instance.abPerfectLineOptimization.alwaysShowOnboardingSetting;
        if (wasShown) return;
        Prefs.SetInt(HintShownKey, 1);
        Prefs.Save();
    }

    [Bindable]
    public void OnScrollbarValueChanged()
    {
        onboarding.Active = false;
        // Stored as a share of the screen's height, which SetPerfectAreaPosition multiplies back:
        // 480 on a screen 1920 high becomes 0.25.
        Prefs.SetFloat(PositionKey, perfectArea.WorldPosition.Y / Screen.Height);
        Prefs.SetFloat(ScrollbarKey, scrollbar.Value);
    }

    [Bindable]
    public void ButtonDone_OnClick()
    {
        LogChangePerfectPosDone();
        perfectAreaArrangerRect.Active = false;
        Prefs.Save();
    }

    [Bindable]
    public void ButtonClose_OnClick()
    {
        Close();
        Prefs.Save();
        SceneTree.Find<GamePlaySceneController>()?.ApplyPerfectLineSetting();
    }

    private void ShowMode(bool isFixed)
    {
        // Set silently, since a notification would lead back into OnToggle and log the mode again.
        fixToggle.SetWithoutNotify(isFixed);
        adaptableToggle.SetWithoutNotify(!isFixed);
        fixSToggle.SetState(isFixed);
        adaptableSToggle.SetState(!isFixed);
        setPerfectAreaPositionBtn.Active = isFixed;
    }
}
