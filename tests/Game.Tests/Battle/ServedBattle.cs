using System.Net;
using Starlume.Engine;
using Starlume.Services;
using Starlume.Services.Tests;

namespace Starlume.Game.Tests.Battle;

/// <summary>A battle of the game, as "Ada", with scripted players on a server of its own. The board plays by itself.</summary>
internal sealed class ServedBattle : IDisposable
{
    private readonly DirectoryInfo _data = Directory.CreateTempSubdirectory("starlume-battle-");
    private readonly Server _server;
    private bool _isStopped;

    /// <summary>
    /// All are in the room, and the game has its screen open. Four players meet in a quick match, fewer in Ada's own room.
    /// </summary>
    public ServedBattle(params string[] others)
        : this(static () => SceneManager.Instance.OpenScene(Scenes.GamePlayOnline), others)
    {
        Until(() => SceneTree.Find<GamePlayOnlineCtrl>() is { canvasGroup.Node.Active: false }, 60);
        BattleStage.Core.isAutoplay = true;
    }

    /// <param name="open">Opens another generation of the screen.</param>
    public ServedBattle(Action open, params string[] others)
    {
        _server = Task.Run(() => Server.Start(new ServerOptions(_data.FullName, Files.ContentFolder) { PassphraseRounds = 10 })).Result;
        Game = new GameDriver(prepare: _ =>
        {
            Device.IsForcedOffline = false;
            ServiceLink.Connect(Task.FromResult<EndPoint>(_server.EndPoint));
        });
        var manager = SocketIOManager.Instance!;
        var ada = manager.Node.Add<ClientHandler>();
        ada.Connect(others.Length < 3 ? MutiplayerMode.CustomMatch : MutiplayerMode.QuickMatch);
        Until(manager.IsConnected);
        ada.Login(new ServerPlayerView { user_id = "UserId_1", user_name = "Ada", elo = 1000, version = 1, maxReport = 3 },
            static (_, _) => { });
        Until(() => manager.isLogin);
        Others = [.. others.Select(name => Task.Run(() => ScriptedPlayer.LogIn(_server.EndPoint, name)).Result)];
        if (ada.mode == MutiplayerMode.QuickMatch) Meet(ada);
        else OpenRoom(ada);
        Until(() => manager.Room is { RoomStatus: ROOM_STATUS.WAIT_SYNC });
        var song = GameDriver.Song(101);
        GlobalService.Instance.SetSongToPlay(song, song.ActionPhase, GAME_PLAY_MODE.ONLINE, "");
        open();
    }

    public GameDriver Game { get; }
    public ScriptedPlayer[] Others { get; }
    public string Sid => SocketIOManager.Instance!.sid;

    /// <summary>Names and scores as the live board shows them.</summary>
    public List<(string Name, int Score)> Board =>
        [.. BattleStage.Manager.ingameCtrl.listItem.Where(card => card.Node.Active).Select(
            card => (card.m_player!.user_name, (int)card.score.Value))];

    /// <summary>The others are ready too.</summary>
    public void GetReady()
    {
        foreach (var other in Others) other.Send(BattleRequest.Ready);
        Until(() => BattleStage.Manager.countdown.Node.Active);
    }

    public void Play()
    {
        GetReady();
        Until(() => BattleStage.Core.isPlaying);
    }

    /// <summary>Runs the game several times as fast as the others live.</summary>
    public void Until(Func<bool> condition, double seconds = 10)
    {
        const int pause = 2;
        for (var left = (int)(seconds * 1000); !condition(); left -= pause)
        {
            if (left <= 0) throw new TimeoutException($"Nothing came within {seconds} s.\n{string.Join('\n', Game.Host.Log.TakeLast(20))}");
            Game.Host.Step();
            Thread.Sleep(pause);
        }
    }

    public void StopServer()
    {
        if (!_isStopped) Task.Run(async () => await _server.DisposeAsync()).Wait();
        _isStopped = true;
    }

    public void Dispose()
    {
        foreach (var other in Others) other.Dispose();
        StopServer();
        Game.Dispose();
        _data.Delete(recursive: true);
    }

    private void Meet(ClientHandler ada)
    {
        ada.JoinQuickMatch();
        foreach (var other in Others) other.QuickMatch();
    }

    private void OpenRoom(ClientHandler ada)
    {
        ada.CreateRoom("Ada's room", "", static _ => { });
        Until(() => ada.Room != null);
        foreach (var other in Others) Assert.Equal(BattleResult.Ok, Task.Run(() => other.JoinRoom(ada.Room!.unique_id)).Result);
        ada.Move2GamePlay();
    }
}
