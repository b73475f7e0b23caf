namespace Starlume;

/// <summary>Stub of the VIP intro: it leads on to the welcome at once.</summary>
public sealed class VipIntroStub : SSController
{
    public override void OnCreate() => IsCache = false;

    public override void OnSet(object? data) => SceneManager.Instance.OpenScene(Scenes.OnBoarding);
}
