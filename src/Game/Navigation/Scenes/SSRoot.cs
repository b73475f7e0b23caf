using Starlume.Engine;

namespace Starlume;

/// <summary>On the root of every screen's scene: reports the scene when all else in it has woken.</summary>
[WakeOrder(1000)]
public class SSRoot : Component
{
    /// <summary>The scene is not opened by the manager and reports to nobody.</summary>
    public bool PreventLoadCallBack;

    public override void OnCreate()
    {
        if (!PreventLoadCallBack && SSSceneManager.Instance.Alive()) SSApplication.OnLoaded(Node);
    }
}

/// <summary>For a scene that is only loaded so that others make room.</summary>
[WakeOrder(1000)]
public sealed class SSRootAutoDestroy : SSRoot
{
    public override void OnCreate()
    {
        base.OnCreate();
        if (SSSceneManager.Instance.Alive()) SSApplication.OnUnloaded(Node);
        Node.Destroy();
    }
}
