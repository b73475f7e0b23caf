using System.Numerics;
using Starlume.Engine;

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
        Assert.Contains(score.ToString("N0"), Scenery.Find<SongCardUGUI>()!.best.Text);
    }

    private static bool IsOpen(Scenes screen) =>
        SSSceneManager.Instance is { M_IsBusy: false } stacks && stacks.IsSceneActive(screen.GetName());

    private void Start()
    {
        GameStart.Run();
        _world.Until(() => Scenery.FindNode("Play") != null && IsOpen(Scenes.MergeSceneUI_3) && Scenery.FindNode("Splash") == null, what: "The song list");
    }

    private void Tap(string button) => _world.Tap(Scenery.FindNode(button)!.WorldPosition);

    /// <summary>Hits a few tiles, lets the game be lost, and waits until its result has been told.</summary>
    private int Play(string song)
    {
        TileStart? start = null;
        _world.Until(() => (start = Scenery.Find<TileStart>()) != null, what: "The start tile");
        Assert.Equal(song, GlobalService.Instance.CurrentSongPlay!.songName);
        var core = GamePlayCore.Instance;
        _world.Tap(core.cam.WorldToScreen(start!.Node.WorldPosition + new Vector2(0, core.tileSizeY / 2)));
        while (Counter.tile_hit < 5)
        {
            if (core.activeTiles.Find(tile => tile.MiddleY <= core.perfectLine.WorldPosition.Y && tile is TileShort { isHit: false }) is { } tile)
                _world.Tap(core.cam.WorldToScreen(new Vector2(core.LaneX(tile.lane), tile.MiddleY)));
            _world.Step();
        }

        MessageBus.Annouce(new Message(MessageBusType.EndGame, "test"));
        _world.Until(() => IsOpen(Scenes.ResultUI), what: "The result");
        _world.Run(3);
        return Counter.score;
    }
}
