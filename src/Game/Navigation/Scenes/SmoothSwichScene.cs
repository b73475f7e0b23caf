using System.Collections;
using Starlume.Engine;

namespace Starlume;

/// <summary>
/// An opaque picture over everything that hides a change of screens: it fades in, the change happens below, and the opened
/// screen fades it out.
/// </summary>
public sealed class SmoothSwichScene : SingletonMono<SmoothSwichScene>
{
    private const float FadeIn = 0.2f; // seconds
    private const float QuickFadeIn = 0.1f;

    /// <summary>The picture with all that stands on it.</summary>
    public UiGroup? objBG;

    /// <summary>A second background, which a screen that has its own switches off.</summary>
    public Node? BG;

    public ChangeMainBG? changeMainBG;

    private UiGroup Cover => objBG.IfAlive() ?? (objBG = Template.Find("Ui/Cover").Build<UiGroup>(Node));

    /// <summary>The change that it hides unloads scenes.</summary>
    public override void OnCreate() => Node.Root.Keep();

    public override void OnStart() => changeMainBG.IfAlive()?.Init();

    public void OffBG()
    {
        if (BG.Alive()) BG.Active = false;
    }

    /// <summary>Fades the picture in, or out in the given time.</summary>
    public void Show(bool show = true, float fadeOut = 0.2f) => StartRoutine(ShowSteps(show, fadeOut));

    /// <summary>Fades the picture in and then runs something below it; the caller hides the picture.</summary>
    public void ShowFunc(Action func) => StartRoutine(ShowFuncSteps(func));

    public void ShowNow(bool killTween = false)
    {
        if (killTween) Tween.Kill(Cover);
        Cover.Node.Active = true;
        Cover.Alpha = 1;
    }

    public void Hide(float time, Action? callback = null)
    {
        Fade(0, time).OnDone(() => Cover.Node.Active = false);
        if (callback != null) CallAfter(time, callback);
    }

    public void MoveToGamePlay() => GoThroughEmpty(Scenes.GamePlay, reload: false);

    /// <summary>Loads the home screen anew.</summary>
    public void ResetSongList() => GoThroughEmpty(Scenes.MergeSceneUI_3, reload: true);

    /// <summary>Leaves everything behind, and opens a screen from there.</summary>
    private void GoThroughEmpty(Scenes next, bool reload)
    {
        ShowFunc(() =>
        {
            SceneManager.Instance.OpenScene(Scenes.Empty);
            if (reload) SSSceneManager.Instance?.DestroyScene(next.GetName());
        });
        CallAfter(2, () => SceneManager.Instance.OpenScene(next));
    }

    private IEnumerator ShowSteps(bool show, float fadeOut)
    {
        yield return null;
        Tween.Kill(Cover);
        if (!show && Cover.Alpha <= 0)
        {
            Cover.Node.Active = false;
            yield break;
        }

        Cover.Node.Active = true;
        Cover.Alpha = show ? 0 : 1;
        if (show) Fade(1, FadeIn);
        else Hide(fadeOut);
    }

    private IEnumerator ShowFuncSteps(Action func)
    {
        yield return null;
        Cover.Node.Active = true;
        Fade(1, QuickFadeIn);
        CallAfter(QuickFadeIn, func);
    }

    /// <summary>Callbacks have timers of their own, since any change of screens kills the cover's fades.</summary>
    private void CallAfter(float seconds, Action callback) => Tween.Call(this, seconds, callback).RealTime();

    private Tween Fade(float alpha, float seconds) =>
        Tween.To(Cover, () => Cover.Alpha, value => Cover.Alpha = value, alpha, seconds).RealTime();
}
