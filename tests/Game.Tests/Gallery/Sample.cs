using Starlume.Engine;

namespace Starlume.Game.Tests;

/// <summary>The samples of one screen or feature. Every class that implements this is found by reflection.</summary>
public interface ISamples
{
    Sample[] All { get; }
}

/// <summary>One screen, popup or state of the game, and the way to it from a new player's home screen.</summary>
/// <param name="Name">"Subject/state", such as "Shop/empty".</param>
public sealed record Sample(string Name, Action<GameDriver> Show)
{
    /// <summary>Few frames keep the gallery quick; everything in the game moves by elapsed time.</summary>
    private const double FramesPerSecond = 20;

    /// <summary>Runs before the game starts: for files, preferences and transports.</summary>
    public Action<GameDriver>? Prepare { get; init; }

    /// <summary>For samples of the start itself: where to halt instead of at the home screen.</summary>
    public Func<bool>? Until { get; init; }

    /// <summary>How the player leaves the popup, if not by Escape.</summary>
    public Action<GameDriver>? Leave { get; init; }

    /// <summary>The popup is meant to stay, such as the demand for an update.</summary>
    public bool StaysOpen { get; init; }

    /// <summary>Nodes that show names which players or songs bring: their labels may end in "…" and use the system's fonts.</summary>
    public string[] MayCut { get; init; } = [];

    [field: KeptAcrossWorlds]
    public static IReadOnlyList<Sample> All => field ??=
    [
        .. typeof(Sample).Assembly.GetTypes()
            .Where(type => !type.IsAbstract && type.IsAssignableTo(typeof(ISamples)))
            .SelectMany(type => ((ISamples)Activator.CreateInstance(type)!).All)
            .OrderBy(sample => sample.Name, StringComparer.Ordinal),
    ];

    /// <summary>Starts a fresh game and brings it to this sample. The caller disposes of it.</summary>
    public GameDriver Open(string language, Action<GameDriver>? prepare = null)
    {
        prepare += _ => Garbage.IsCollected = false;
        var game = new GameDriver(FramesPerSecond, language, prepare + Prepare, Until);
        Show(game);
        return game;
    }
}
