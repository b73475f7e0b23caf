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
    private const float EmptySeconds = 2;

    /// <summary>The picture with all that stands on it.</summary>
    public UiGroup? objBG;

    /// <summary>A second background, which a screen that has its own switches off.</summary>
    public Node? BG;

    public ChangeMainBG? changeMainBG;

    private Holder _holder;

    /// <summary>The picture hides the screen, at least in part, and takes its touches.</summary>
    public bool IsUp => objBG.Alive() && objBG.Node.Active;

    /// <summary>Who has raised the picture and not yet asked to hide it.</summary>
    private enum Holder
    {
        Nobody,
        Caller,
        Change,
    }

    private UiGroup Cover => objBG.IfAlive() ?? (objBG = Template.Find("Ui/Cover").Build<UiGroup>(Node));

    /// <summary>The change that it hides unloads scenes.</summary>
    public override void OnCreate() => Node.Root.Keep();

    public override void OnStart() => changeMainBG.IfAlive()?.Init();

    public void OffBG()
    {
        if (BG.Alive()) BG.Active = false;
    }

    /// <summary>Fades the picture in, or out in the given time.</summary>
    public void Show(bool show = true, float fadeOut = 0.2f)
    {
        _holder = show ? Holder.Caller : Holder.Nobody;
        StartRoutine(ShowSteps(show, fadeOut));
    }

    /// <summary>Fades the picture in and then runs something below it; the caller hides the picture.</summary>
    public void ShowFunc(Action func)
    {
        _holder = Holder.Caller;
        StartRoutine(ShowFuncSteps(func));
    }

    public void ShowNow(bool killTween = false)
    {
        _holder = Holder.Caller;
        MakeOpaque(killTween);
    }

    public void Hide(float time, Action? callback = null)
    {
        _holder = Holder.Nobody;
        FadeOut(time);
        if (callback != null) CallAfter(time, callback);
    }

    public void MoveToGamePlay() => GoThroughEmpty(Scenes.GamePlay);

    /// <summary>Loads the home screen anew.</summary>
    public void ResetSongList()
    {
        GoThroughEmpty(Scenes.MergeSceneUI_3);
        SSSceneManager.Instance?.DestroyScene(Scenes.MergeSceneUI_3.GetName());
    }

    /// <summary>Fills the gap between two screens. A picture that a caller has raised stays up afterwards.</summary>
    internal void CoverChange(SSSceneManager stacks)
    {
        MakeOpaque(killTween: true);
        if (_holder != Holder.Caller) LiftOnArrival(stacks);
    }

    /// <summary>Fades the picture out, if it is up, as soon as the screen below it is filled.</summary>
    internal void HideOnArrival()
    {
        if (_holder != Holder.Nobody && SSSceneManager.Instance.IfAlive() is { } stacks) LiftOnArrival(stacks);
    }

    private void LiftOnArrival(SSSceneManager stacks)
    {
        _holder = Holder.Change;
        StartRoutine(LiftAfterChange(stacks));
    }

    private void GoThroughEmpty(Scenes next)
    {
        Show();
        SceneManager.Instance.OpenScene(Scenes.Empty);
        CallAfter(EmptySeconds, () => SceneManager.Instance.OpenScene(next));
    }

    private IEnumerator LiftAfterChange(SSSceneManager stacks)
    {
        yield return null;
        yield return Wait.Until(() => stacks.HasArrived);
        if (_holder == Holder.Change) Show(false);
    }

    private void MakeOpaque(bool killTween)
    {
        if (killTween) Tween.Kill(Cover);
        Cover.Node.Active = true;
        Cover.Alpha = 1;
    }

    private IEnumerator ShowSteps(bool show, float fadeOut)
    {
        yield return null;
        // Someone has asked for the opposite since.
        if (show == (_holder == Holder.Nobody)) yield break;
        Tween.Kill(Cover);
        if (!show && Cover.Alpha <= 0)
        {
            Cover.Node.Active = false;
            yield break;
        }

        Cover.Node.Active = true;
        Cover.Alpha = show ? 0 : 1;
        if (show) Fade(1, FadeIn);
        else FadeOut(fadeOut);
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

    private void FadeOut(float seconds) => Fade(0, seconds).OnDone(() => Cover.Node.Active = false);

    private Tween Fade(float alpha, float seconds) =>
        Tween.To(Cover, () => Cover.Alpha, value => Cover.Alpha = value, alpha, seconds).RealTime();
}
