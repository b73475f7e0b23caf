using Starlume.Engine;

namespace Starlume;

/// <summary>A second start of the program leaves its link in the data folder. The open game follows it, but interrupts no song.</summary>
public sealed class LinkInbox : Component
{
    private const string FileName = "link";
    private const double SecondsBetweenLooks = 1;

    private double _nextLook;

    public static void Leave(string dataFolder, string link) => Files.Write(Path.Combine(dataFolder, FileName), link);

    /// <summary>One that a game did not get to belongs to the past.</summary>
    public override void OnCreate() => Files.Delete(Path.Combine(Files.DataFolder, FileName));

    public override void OnFrame()
    {
        if (Clock.RealTime < _nextLook || !NotificationDeepLink.isRunning) return;
        _nextLook = Clock.RealTime + SecondsBetweenLooks;
        if (SceneManager.Instance.CurrentScene is Scenes.GamePlay or Scenes.GamePlayOnline) return;
        var path = Path.Combine(Files.DataFolder, FileName);
        if (!File.Exists(path)) return;
        var link = File.ReadAllText(path);
        Files.Delete(path);
        Device.ShowWindow();
        NotificationDeepLink.OpenLink(link);
    }
}
