using System.Numerics;
using Starlume.Engine;

namespace Starlume.Game.Tests.Gameplay;

/// <summary>The game as it starts, with a song chosen as the song list does it.</summary>
internal sealed class PlayScreen : IDisposable
{
    public PlayScreen(double framesPerSecond = 60)
    {
        Host = new Headless(framesPerSecond);
        GameStart.Run();
        Host.Until(() => SceneTree.Find<SongCardUGUI>() != null && !SSSceneManager.Instance!.M_IsBusy, what: "The song list");
    }

    public Headless Host { get; }
    public static GamePlayCore Core => GamePlayCore.Instance;
    public static GamePlaySceneController Screen => SceneTree.Find<GamePlaySceneController>() ?? throw new InvalidOperationException("The play screen is not open.");

    /// <summary>Nothing covers the board.</summary>
    public static bool IsUncovered => SceneTree.Find<GamePlaySceneController>() is { canvasGroup.Node.Active: false };

    public static bool IsOpen(Scenes screen) => SSSceneManager.Instance!.IsSceneActive(screen.GetName()) && !SSSceneManager.Instance.M_IsBusy;
    public static ConfigSongDataItem Song(int id) => ConfigManager.Instance.configSongData!.GetSongDataItemById(id)!;

    public static void Choose(ConfigSongDataItem song)
    {
        GlobalService.Instance.SetSongToPlay(song, song.ActionPhase, GAME_PLAY_MODE.NORMAL, "");
        SceneManager.Instance.SetSmoothChangeToMainGame();
    }

    /// <summary>Chooses a song and begins its game.</summary>
    public void Play(ConfigSongDataItem song)
    {
        Choose(song);
        Host.Until(TakesTap, what: "The start tile");
    }

    /// <summary>Taps where the start tile is; true when the game begins by it.</summary>
    public bool TakesTap()
    {
        if (SceneTree.Find<TileStart>() is { } start) Host.Tap(Core.cam.WorldToScreen(start.Node.WorldPosition + new Vector2(0, Core.tileSizeY / 2)));
        return GamePlayCore.IsInstanceValid() && Core.isPlaying;
    }

    public void Dispose() => Host.Dispose();
}
