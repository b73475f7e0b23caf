using Starlume.Engine;

namespace Starlume.Game.Tests.Gameplay;

/// <summary>The game as it starts, with a song chosen as the song list does it.</summary>
internal sealed class PlayScreen : IDisposable
{
    public PlayScreen(double framesPerSecond = 60) => Driver = new GameDriver(framesPerSecond);

    public GameDriver Driver { get; }
    public Headless Host => Driver.Host;
    public static GamePlayCore Core => GamePlayCore.Instance;
    public static GamePlaySceneController Screen =>
        SceneTree.Find<GamePlaySceneController>() ?? throw new InvalidOperationException("The play screen is not open.");

    /// <summary>Nothing covers the board.</summary>
    public static bool IsUncovered => SceneTree.Find<GamePlaySceneController>() is { canvasGroup.Node.Active: false };

    public static bool IsOpen(Scenes screen) => GameDriver.IsOpen(screen);
    public static ConfigSongDataItem Song(int id) => GameDriver.Song(id);

    public static void Choose(ConfigSongDataItem song) => GameDriver.ChooseSong(song);

    /// <summary>Chooses a song and begins its game.</summary>
    public void Play(ConfigSongDataItem song)
    {
        Choose(song);
        Host.Until(TakesTap, what: "The start tile");
    }

    /// <summary>Taps where the start tile is; true when the game begins by it.</summary>
    public bool TakesTap() => Driver.TapStartTile();

    public void Dispose() => Host.Dispose();
}
