using Starlume.Engine;

namespace Starlume;

/// <summary>Scales a main background to its camera once, and shows an indicator while tables are reloaded.</summary>
public sealed class ChangeMainBG : Component
{
    /// <summary>A background on the board. One on a canvas fills the window by itself and needs none.</summary>
    public ScaleToFill? bg;

    public Node? lazyBgLoading;

    /// <summary>Set when a lost game is given up, for players of the test with the sliced background.</summary>
    public static bool forceChange { get; set; }

    /// <summary>Tables are being reloaded.</summary>
    public static Func<bool> IsReloading { get; set; } = static () => false;

    public bool inited { get; private set; }

    public void Init()
    {
        inited = true;
        if (!bg.Alive()) return;
        bg.mainCam ??= SceneTree.FindAll<Camera>().Find(static camera => !camera.IsOffScreen);
        bg.SetupDefaultSize();
        bg.Scale();
    }

    public override void OnStart()
    {
        if (!inited) Init();
    }

    public override void OnFrame() => lazyBgLoading.IfAlive()?.Active = IsReloading();
}
