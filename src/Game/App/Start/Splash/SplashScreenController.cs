/*
 * Fades the canvas out first and routes afterwards, whereas the base class routes first and fades
 * once the next screen is active. New players go where the A/B test sends them, and others go
 * straight to the main screen. Messages and the retry button fade through a UiGroup on their own
 * nodes.
 */
using Starlume.Engine;

namespace Starlume;

/// <summary>The older controller of the splash. It fades its message and button, and routes new players by an A/B test.</summary>
public sealed class SplashScreenController : SplashSceneUGUI
{
    public float durationFadeIn = 0.1f;
    public float durationFadeOut = 0.1f;

    public static void GotoGame() => SceneManager.Instance.OpenScene(Scenes.MergeSceneUI_3);

    public override void Initialize()
    {
        base.Initialize();
        // Must follow the base call, which runs this class's HideRetryButton and so turns the
        // loading bar on.
        HideLoading();
    }

    public override void EnterGame() => Fade(0, durationFadeOut).OnDone(SplashScreenFinished);

    public override void SplashScreenFinished()
    {
        CheckSession();
        SmoothSwichScene.Instance.Show();
        splashFinishOK();
    }

    public override void splashFinishOK()
    {
        AnalyticsHelper.LogNormalAnalytic("FN Loading End");
        SceneManager.Instance.LoadMenuFirst();
        if (IsNewUser) AnalyticsHelper.LogNormalAnalytic("FN New User");
        AnalyticsHelper.LogNormalAnalytic("FN Game Start");
        // Players who are not new skip the test and count as 0, the main screen. Option 1 opens
        // the onboarding only; any other, such as 2, also stores "B" first.
        var option = IsNewUser ? ABTestManager.Instance.ABTestingOnboardingVideo() : 0;
        if (option == 0)
        {
            GotoGame();
            return;
        }

        if (option != 1) Prefs.SetString("ABOnboadingType", "B");
        SceneManager.Instance.OpenScene(Scenes.OnBoarding);
    }

    public override void ShowTutorial()
    {
        ChooseFirstSong();
        SceneManager.Instance.OpenScene(Scenes.GamePlay);
    }

    public override void ShowMessage(string text)
    {
        base.ShowMessage(text);
        FadeIn(lbMessage.Node);
    }

    /// <summary>
    /// Leaves out the base call, which would deactivate the node at once and cut off the fade.
    /// </summary>
    public override void HideMessage() => FadeOut(lbMessage.Node);

    public override void ShowRetryButton()
    {
        FadeIn(retryButton);
        HideLoading();
    }

    public override void HideRetryButton()
    {
        base.HideRetryButton();
        ShowLoading();
    }

    private void FadeIn(Node node)
    {
        var group = node.GetOrAdd<UiGroup>();
        node.Active = true;
        // A fade-out still running would deactivate the node when it ends, just after it was shown
        // again.
        Tween.Kill(group);
        Tween.Between(group, 0, 1, durationFadeIn, alpha => group.Alpha = alpha);
    }

    private void FadeOut(Node node)
    {
        var group = node.GetOrAdd<UiGroup>();
        Tween.Between(group, group.Alpha, 0, durationFadeOut, alpha => group.Alpha = alpha).OnDone(() => node.Active = false);
    }
}
