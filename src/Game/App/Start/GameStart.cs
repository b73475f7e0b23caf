using Starlume.Engine;
using Zelltone.Playlist.UI;

namespace Starlume;

/// <summary>The composition root: creates what lives for the whole run and shows the logo. README.md describes what follows.</summary>
public static class GameStart
{
    /// <summary>The game has been entered and the splash is gone: the first screen takes input.</summary>
    public static bool IsOver => GameInitializer.accessGame && !SplashSceneUGUI.me.Alive();

    public static void Run()
    {
        new Node(nameof(LogV2Helper)).Add<LogV2Helper>().Node.Keep();
        new Node(nameof(LinkInbox)).Add<LinkInbox>().Node.Keep();
        Resources2.Api.Node.Add<Resource2Config>();
        ExtendedGameObject.Behaviour = GamePreinitializer.Instance;
        Device.LinkFailed += static link => ToastMessage.Instance.ShowText(Localization.Get("link.failed", link));
        Zelltone.Tindra.REradiv.OnBeforeSceneLoad();
        SceneTree.Load(Scenes.IntroScene.GetName());
        KeepNewServices();
    }

    /// <summary>Services create themselves in the current scene, and those of the start must outlive the logo and the splash.</summary>
    internal static void KeepNewServices() => SceneTree.Current = SceneTree.Kept;
}
