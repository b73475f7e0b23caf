using System.Numerics;
using Starlume.Engine;

namespace Starlume;

/// <summary>
/// Base of every screen and popup that the stacks manage. Opened, it hears OnSet, its transition runs, then OnFocus and
/// OnShow; closed, OnFocus and OnHide. OnEnableFS comes at each showing, the first time with the first frame.
/// </summary>
public abstract class SSController : Component
{
    /// <summary>Called once by the manager, just before it shows the screen.</summary>
    public SSCallBackDelegate? OnActive;

    /// <summary>Called once by the manager, just before it takes the screen away.</summary>
    public SSCallBackDelegate? OnDeactive;

    [NotAuthored] public Bgm BgmType;
    [NotAuthored] public string BgmName = "";

    /// <summary>Closed, the screen stays loaded for the next time.</summary>
    [NotAuthored] public bool IsCache;

    /// <summary>The manager puts cameras and canvases on the screen's layer.</summary>
    [Authored] public bool ShouldChangeCanvasOrder { get; set; } = true;

    /// <summary>The music in effect while the screen is shown.</summary>
    public string? CurrentBgm { get; internal set; }

    public bool IsStarted { get; private set; }

    /// <summary>All that the screen loads by itself is there. The cover of the change to it stays until then.</summary>
    public virtual bool IsFilled => true;

    /// <summary>Where the scene's root stands; screens that share the board are set apart by it.</summary>
    [Authored] public Vector2 DefaultPosition { get; set; }

    [Authored] public OverrideCameraDepth? OverrideCamDepth { get; set; }

    public override void OnCreate()
    {
        BgmType = Bgm.NONE;
        IsCache = true;
        BgmName = "";
    }

    public override void OnStart()
    {
        if (!SSSceneManager.Instance.Alive()) OnStartWithoutSceneManager();
        OnEnableFS();
        IsStarted = true;
    }

    /// <summary>The screen runs by itself, as in a test scene.</summary>
    public virtual void OnStartWithoutSceneManager() { }

    public virtual void OnEnableFS() { }

    public override void OnEnable()
    {
        if (IsStarted) OnEnableFS();
    }

    /// <summary>Receives the data of the request that opened the screen.</summary>
    public virtual void OnSet(object? data) { }

    public virtual void OnShow() { }
    public virtual void OnHide() { }
    public virtual void OnFocus(bool isFocus) { }
    public virtual void OnKeyBack() => SceneManager.Instance.KeyBackCall();

    [Bindable]
    public virtual void OnClose() => SceneManager.Instance.CloseScene();

    [Bindable]
    public virtual void OnBackScene()
    {
        var before = SceneManager.Instance.BeforeScene;
        SceneManager.Instance.OpenScene(before, before is Scenes.MergeSceneUI_1 or Scenes.MergeSceneUI_2 ? MergeSceneType.SOCIAL : null);
    }

    /// <summary>Nothing else is going on, so that a screen's own back handler may act.</summary>
    protected static bool IsManagerFree =>
        SSSceneManager.Instance is not { M_IsBusy: true } && !SceneManager.Instance.GetIsLoadingShield();
}

/// <summary>A screen with nothing but the backdrop, to pass through.</summary>
public sealed class EmptyScreen : SSController
{
    public override void OnCreate() => IsCache = false;
}
