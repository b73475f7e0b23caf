using Starlume.Engine;

namespace Starlume;

/// <summary>Stub of the onboarding and the VIP intro: it leads on to the next screen at once.</summary>
public sealed class FirstRunStub : SSController
{
    public Scenes next;

    public override void OnCreate() => IsCache = false;

    public override void OnSet(object? data)
    {
        if (next == Scenes.MergeSceneUI_3)
        {
            // An unfinished tutorial would end every game after its first loop.
            PlayerDataService.Instance.isTutorialDone = true;
            GlobalService.Instance.RefreshSOTD();
        }

        SceneManager.Instance.OpenScene(next, MergeSceneType.HOME);
    }
}
