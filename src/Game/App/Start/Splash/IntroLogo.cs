using System.Collections;
using Starlume.Engine;

namespace Starlume;

/// <summary>The first scene: shows the logo while the screen manager's scene loads.</summary>
public sealed class IntroLogo : Component
{
    public const string LogoTemplate = "Prefabs/Image (IntroLogo)";
    private const double ShowSeconds = 1.5;

    private double _timeStart;
    private double _timeEnd;
    private IntroLogoImage? _image;
    private SceneLoad? _mainScene;

    public override void OnStart() => StartFailure.Watch(StartRoutine(Steps()));

    public void ShowSplashScreenImage()
    {
        _image = ExtendedGameObject.Instantiate<IntroLogoImage>(Template.Find(LogoTemplate), Node)!;
        _image.SetHandleEndAnimation(() => _timeEnd = Clock.RealTime);
    }

    /// <summary>Reports how long the logo took, and lets the next scene replace this one as soon as it is loaded.</summary>
    public void HandleEndAnimation()
    {
        IntroAnalytics.Instance.SaveEndSplashScreenTime((float)(_timeEnd - _timeStart));
        _mainScene?.AllowActivation = true;
    }

    [Bindable]
    public void SkipIntro() => StartRoutine(C_SkipIntro());

    private IEnumerator C_SkipIntro()
    {
        LogV2.Log(nameof(C_SkipIntro));
        yield return Wait.Until(() => _mainScene != null && GamePreinitializer.IsDone);
        HandleEndAnimation();
    }

    private IEnumerator Steps()
    {
        ScenePopupTracking.StoreCurrentScene("introscene");
        ShowSplashScreenImage();
        _timeStart = Clock.RealTime;
        IntroAnalytics.Instance.SaveSplashScreenType(SplashScreenType.Image);
        // The program's first frame takes long, and the animation would miss that time: it begins with the second.
        _image!.Node.Active = false;
        yield return null;
        _image.Node.Active = true;
        if (_image.Get<ClipPlayer>() is { } player) player.Play(player.First);
        _mainScene = SceneTree.LoadAsync(Scenes.ScenesManager.GetName(), allowActivation: false);
        yield return Wait.Seconds(ShowSeconds);
        while (!GamePreinitializer.IsDone) yield return null;
        if (_mainScene.Error is { } error) StartFailure.Report(error);
        HandleEndAnimation();
    }
}

/// <summary>On the logo's template: passes on the end of its animation.</summary>
public sealed class IntroLogoImage : Component
{
    private Action? _onEnd;

    public void SetHandleEndAnimation(Action callback) => _onEnd = callback;

    [Bindable]
    public void HandleEndAnimation() => _onEnd?.Invoke();
}
