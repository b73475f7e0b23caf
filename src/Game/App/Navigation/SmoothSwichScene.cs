using System.Collections;
using Starlume.Engine;

namespace Starlume;

/// <summary>
/// An opaque picture over everything that hides a change of screens: it fades in, the change happens below, and the opened
/// screen fades it out.
/// </summary>
public sealed class SmoothSwichScene : SingletonMono<SmoothSwichScene>
{
    private const int Depth = 95;
    public UiImage? objBG;
    public Node? BG;

    private UiImage Cover => objBG.IfAlive() ?? (objBG = MakeCover());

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
        Cover.Enabled = true;
        Cover.Alpha = 1;
    }

    public void Hide(float time, Action? callback = null) =>
        Cover.FadeTo(0, time).RealTime().OnDone(() =>
        {
            Cover.Enabled = false;
            callback?.Invoke();
        });

    public void MoveToGamePlay()
    {
        Show();
        GoThroughEmpty(Scenes.GamePlay);
    }

    /// <summary>Loads the home screen anew.</summary>
    public void ResetSongList()
    {
        Show();
        GoThroughEmpty(Scenes.MergeSceneUI_3);
        SSSceneManager.Instance?.DestroyScene(Scenes.MergeSceneUI_3.GetName());
    }

    private void GoThroughEmpty(Scenes next)
    {
        SceneManager.Instance.OpenScene(Scenes.Empty);
        Tween.Call(this, 2, () => SceneManager.Instance.OpenScene(next)).RealTime();
    }

    private IEnumerator ShowSteps(bool show, float fadeOut)
    {
        yield return null;
        Tween.Kill(Cover);
        Cover.Enabled = true;
        if (show)
        {
            Cover.Alpha = 0;
            Cover.FadeTo(1, 0.2f).RealTime();
        }
        else if (Cover.Alpha <= 0)
        {
            Cover.Enabled = false;
        }
        else
        {
            Cover.Alpha = 1;
            Hide(fadeOut);
        }
    }

    private IEnumerator ShowFuncSteps(Action func)
    {
        yield return null;
        Cover.Enabled = true;
        Cover.FadeTo(1, 0.1f).RealTime().OnDone(func);
    }

    private UiImage MakeCover()
    {
        var canvas = Node.GetOrAdd<UiCanvas>();
        canvas.Depth = Depth;
        var image = Node.AddRect<UiImage>("Cover");
        (image.Gradient, image.GradientAngle, image.IsBackdrop) = (Look.Night, -90, true);
        (image.Alpha, image.Enabled) = (0, false);
        return image;
    }
}
