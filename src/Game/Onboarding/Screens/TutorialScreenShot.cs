/*
 * Plays the greeting's fades and reports when the player leaves it. OnEnable brings in the logo,
 * EffectOnBackGroundFinish the rest, and CloseTutorial hides the menu and the greeting before it
 * invokes onShowMeStartGame, which FirstRunScreen sets after the build.
 */
using Starlume.Engine;
using Zelltone.Rovevazaz;

namespace Starlume;

/// <summary>The greeting of the older menus: a hello, a line and the buttons fade in one after the other.</summary>
public sealed class TutorialScreenShot : MonoSingleton<TutorialScreenShot>
{
    public const string triggerHideAll = MainMenuController.triggerHideAll;

    public UiGroup logoFadeInTween = null!;
    public UiGroup lblHello = null!;
    public UiGroup lblcotans = null!;
    public UiGroup groupBtn = null!;

    /// <summary>Seconds of one fade.</summary>
    public float timetmp = 2;

    public delegate void OnShowMeStartGame();

    /// <summary>
    /// Holds the way onward; while it is null, closing merely hides the greeting.
    /// </summary>
    public OnShowMeStartGame? onShowMeStartGame { get; set; }

    public override void OnStart() => SceneManager.Instance.LoadMenu();

    public override void OnEnable() => FadeIn(logoFadeInTween, 1);

    /// <summary>
    /// The buttons take touches as soon as their own fade begins: with timetmp at 2 that is after
    /// 1.5 + 2 = 3.5 seconds, and the sequence ends at 5.5.
    /// </summary>
    [Bindable]
    public void EffectOnBackGroundFinish() => new TweenSequence(this)
        .Append(FadeIn(lblHello, timetmp - 0.5f))
        .Append(FadeIn(lblcotans, timetmp))
        .Then(() => groupBtn.TakesTouches = true)
        .Append(FadeIn(groupBtn, timetmp));

    [Bindable]
    public void CloseTutorial()
    {
        SceneManager.Instance.SetMenuState(MainMenuState.HideAll);
        SceneTree.Find<MainMenuController>()?.menuAnimator.Set(triggerHideAll);
        Node.Active = false;
        onShowMeStartGame?.Invoke();
    }

    [Bindable]
    public void CancelTutorial()
    {
        Prefs.SetInt(GameConsts.SecondLessonKey, 1);
        Prefs.Save();
        GlobalService.Instance.SetPlayMode(GAME_PLAY_MODE.NORMAL);
    }

    [Bindable]
    public void OnSkip()
    {
        // Must come first: closing invokes the callback at once, and that reads the key stored
        // here. In the reverse order a skip would start the first song.
        CancelTutorial();
        CloseTutorial();
    }

    private static Tween FadeIn(UiGroup group, float seconds) => Tween.Between(group, 0, 1, seconds, alpha => group.Alpha = alpha);
}
