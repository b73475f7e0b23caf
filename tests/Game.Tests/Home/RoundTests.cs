using System.Numerics;
using Starlume.Engine;
using Starlume.Game.Tests.Gameplay;

namespace Starlume.Game.Tests.Home;

/// <summary>The player's way round by touches alone: the list, a game, its result, the next game, and again after a restart.</summary>
public sealed class RoundTests : IDisposable
{
    private readonly Headless _world = new();

    public void Dispose() => _world.Dispose();

    [Fact]
    public void A_player_goes_from_song_to_song_and_finds_everything_again()
    {
        Start();
        Tap("Play");
        var score = Play("Ode to Joy");
        Assert.Equal((score, "Korobeiniki"), ((int)ResultSceneController.Instance!.score.Value, ResultSceneController.Instance.nextTitle.Text));
        Tap("Next");
        Play("Korobeiniki");
        Tap("Home");
        _world.Until(() => IsOpen(Scenes.MergeSceneUI_3), what: "The song list");
        var coins = PlayerDataService.Instance.GetCoin();

        _world.Restart();
        Start();
        Assert.Equal(coins, PlayerDataService.Instance.GetCoin());
        Assert.Contains(score.ToString("N0"), SceneTree.Find<SongCardUGUI>()!.best.Text);
    }

    [Fact]
    public void A_song_played_to_its_end_brings_stars_coins_and_experience()
    {
        Start();
        Tap("Play");
        Begin("Ode to Joy");
        new ScriptedPlayer(_world, GamePlayCore.Instance).PlayUntil(() => IsOpen(Scenes.ResultUI));
        var record = PlayerDataService.Instance.GetPlayerData().SongData["101"];
        Assert.Equal((3, Counter.score), (record.star, record.score));
        Assert.True(PlayerDataService.Instance.GetCoin() > 100);
        Assert.Equal((1, 30), (LevelProgress.Now.Level, LevelProgress.Now.Done));
    }

    private static bool IsOpen(Scenes screen) =>
        SSSceneManager.Instance is { M_IsBusy: false } stacks && stacks.IsSceneActive(screen.GetName());

    private void Start()
    {
        GameStart.Run();
        _world.Until(() => SceneTree.FindNode("Play") != null && IsOpen(Scenes.MergeSceneUI_3) && SceneTree.FindNode("Splash") == null, what: "The song list");
    }

    private void Tap(string button) => _world.Tap(SceneTree.FindNode(button)!.WorldPosition);

    /// <summary>Taps where the start tile is, until the game begins by it.</summary>
    private GamePlayCore Begin(string song)
    {
        _world.Until(() =>
        {
            if (SceneTree.Find<TileStart>() is not { } start) return false;
            var core = GamePlayCore.Instance;
            _world.Tap(core.cam.WorldToScreen(start.Node.WorldPosition + new Vector2(0, core.tileSizeY / 2)));
            return core.isPlaying;
        }, what: "The game");
        Assert.Equal(song, GlobalService.Instance.CurrentSongPlay!.songName);
        return GamePlayCore.Instance;
    }

    /// <summary>Hits a few tiles, ends the game, and waits until its result has been told.</summary>
    private int Play(string song)
    {
        new ScriptedPlayer(_world, Begin(song)).PlayUntil(() => Counter.tile_hit >= 5 && Touches.Count == 0);
        MessageBus.Annouce(new Message(MessageBusType.EndGame, "test"));
        _world.Until(() => IsOpen(Scenes.ResultUI), what: "The result");
        _world.Run(3);
        return Counter.score;
    }
}
