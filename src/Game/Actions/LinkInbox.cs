using Starlume.Engine;

namespace Starlume;

/// <summary>A second start of the program leaves its link in the data folder. The open game follows it, but interrupts no song.</summary>
public sealed class LinkInbox : Component
{
    private const string FileName = "link";
    private const double SecondsBetweenLooks = 1;

    private double _nextLook;

    /// <summary>
    /// There is a link, and nothing keeps the game from following it. A host that draws no frames asks, and shows the game.
    /// </summary>
    public static bool HasLink =>
        NotificationDeepLink.isRunning
        && SceneManager.Instance.CurrentScene is not (Scenes.GamePlay or Scenes.GamePlayOnline)
        && File.Exists(InboxFile);

    private static string InboxFile => Path.Combine(Files.DataFolder, FileName);

    public static void Leave(string dataFolder, string link) => Files.Write(Path.Combine(dataFolder, FileName), link);

    /// <summary>One that a game did not get to belongs to the past.</summary>
    public override void OnCreate() => Files.Delete(InboxFile);

    public override void OnFrame()
    {
        if (Clock.RealTime < _nextLook) return;
        _nextLook = Clock.RealTime + SecondsBetweenLooks;
        // Following a link closes all popups, also one that waits for a video's reward or switches the mode.
        if (!HasLink || AdHelper.Instance.IsBusy || SceneManager.Instance.IsGameComing
            || ViewFramework.CurrentScreen == nameof(Scenes.SwitchModePopup)) return;
        var link = File.ReadAllText(InboxFile);
        Files.Delete(InboxFile);
        Device.ShowWindow();
        NotificationDeepLink.OpenLink(link);
    }
}
