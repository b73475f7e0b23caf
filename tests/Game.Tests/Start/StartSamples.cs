/*
 * Lists the start screens as samples and holds the helpers that the start tests share. For a
 * sample, Prepare acts before the start, Until tells when to interrupt it, and the action then
 * brings the screen to the state to be shown, mostly by halting the chain first.
 */
using Starlume.Engine;

namespace Starlume.Game.Tests.Start;

internal sealed class StartSamples : ISamples
{
    public Sample[] All =>
    [
        new("Start/logo", game => game.Run(0.6)) { Until = () => true },
        new("Start/loading", Hold) { Until = () => GameInitializer.dataStep >= 40 },
        new("Start/winter", Hold) { Prepare = _ => Decorate(), Until = () => GameInitializer.dataStep >= 40 },
        new("Start/failed", Fail) { Until = () => GameInitializer.dataStep >= 20 },
        new("Start/low on space", game => game.Settle()) { Prepare = _ => Device.FreeMegabytes = () => 31, Until = () => Overlays.Any },
        new("Start/disk full", ShowStorage) { Until = () => GameInitializer.dataStep >= 20, Leave = game => game.Tap("no") },
        new("Start/update", game => game.Settle()) { Prepare = _ => DemandUpdate(), Until = () => Overlays.Any, StaysOpen = true },
        new("Start/older splash", ShowOlder) { Until = () => GameInitializer.dataStep >= 20 },
    ];

    /// <summary>
    /// Looked up at each use, because the initializer can be replaced while the game runs, as
    /// ShowOlder does.
    /// </summary>
    public static GameInitializer Chain => GameDriver.Find<GameInitializer>();

    /// <summary>The configuration before the start has read it, to be changed.</summary>
    public static GameConfigFirebase Configuration()
    {
        FireBaseConfigManager.Instance.InitDefaultData();
        return ConfigManager.Instance.configsFrb!;
    }

    /// <summary>
    /// No build's version code can exceed int.MaxValue, so the demand holds whatever the build.
    /// </summary>
    public static void DemandUpdate() => Configuration().versionCodeForceUpdate = int.MaxValue;

    private static void Hold(GameDriver game)
    {
        // Stops the chain's routines so that loading cannot move on while the half second runs.
        Chain.StopAllRoutines();
        game.Run(0.5);
    }

    private static void Fail(GameDriver game)
    {
        Hold(game);
        Chain.OnInitFailed("sample");
        game.Settle();
    }

    private static void ShowStorage(GameDriver game)
    {
        Hold(game);
        // Reports success without opening anything.
        Device.Opener = _ => true;
        Chain.ShowPopUpStorage();
        game.Settle();
    }

    private static void ShowOlder(GameDriver game)
    {
        // The running chain goes first, so that Fail, which looks Chain up again, finds the
        // initializer that the template brings.
        Chain.Node.DestroyNow();
        Template.Find("Prefabs/SplashScreenController").Build();
        game.Host.Step(2);
        Fail(game);
    }

    private static void Decorate()
    {
        Configuration().showXmasSnow2 = true;
        Configuration().showXmasHat2 = true;
    }
}
