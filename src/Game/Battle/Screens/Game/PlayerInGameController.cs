using Starlume.Engine;

namespace Starlume;

/// <summary>The live board: the players of a battle with their scores, best first, while the song plays.</summary>
public sealed class PlayerInGameController : ClientHandler
{
    /// <summary>One for each seat.</summary>
    public List<PlayerInGame> listItem = [];

    /// <summary>Shows on the board whose game a spectator sees. The older engine has no such board.</summary>
    public PlayerItemViewInGame? watched;

    /// <summary>Who is out, so that each loss is told once however the cards change.</summary>
    private readonly HashSet<string> _out = [];

    /// <summary>The place of each player at the last refresh, by sid; 0 before the first.</summary>
    public Dictionary<string, int> LastRank { get; } = [];

    private List<ServerPlayerView> Players => Room?.list_player_view ?? [];

    public override void OnEnable()
    {
        base.OnEnable();
        this.Listen(MessageBusType.FakeDieOnline, OnFakeDie);
    }

    public override void OnFrame()
    {
        if (!watched.Alive()) return;
        var player = GamePlayCore.IsInstanceValid() && GamePlayCore.Instance is { isInSpectatorMode: true, spectatorReady: true } core
            ? core.inspectedPlayer : null;
        watched.Node.Active = player != null;
        watched.Refresh(Sid, player);
    }

    public void Setup()
    {
        var players = Players;
        if (players.Count == 0) return;
        for (var i = 0; i < listItem.Count; i++)
        {
            listItem[i].Node.Active = i < players.Count;
            listItem[i].SetupRankImg(i);
        }

        foreach (var player in players) LastRank[player.sid] = 0;
    }

    public void Refresh()
    {
        var players = Players;
        var numUserDie = _out.Count;
        for (var i = 0; i < listItem.Count; i++)
        {
            listItem[i].Node.Active = i < players.Count;
            if (i < players.Count) Refresh(listItem[i], players[i]);
        }

        if (_out.Count > numUserDie) AudioEffectManager.Instance.PlayOnlineDeath();
    }

    public override void OnRoomEmo(string sid, int emo)
    {
        var seat = Players.FindIndex(player => player.sid == sid);
        if (seat >= 0 && seat < listItem.Count) listItem[seat].ShowEmoticon(emo);
    }

    /// <summary>The player who was watched is out; the best of those who still play is next.</summary>
    public void OnFakeDie()
    {
        if (GamePlayCore.IsInstanceValid() && GamePlayCore.Instance is { isInSpectatorMode: true } core
            && Players.Find(PlayerStatus.IsRunning) is { } next) core.Watch(next);
    }

    private void Refresh(PlayerInGame card, ServerPlayerView player)
    {
        card.Refresh(Sid, player);
        var before = LastRank.GetValueOrDefault(player.sid);
        LastRank[player.sid] = player.rank;
        if (player.IsOut())
        {
            if (_out.Add(player.sid)) card.TellLoss();
        }
        else if (before != 0 && before != player.rank)
        {
            card.ShowPassEmotion(player.rank > before ? EmotionType.Cry : EmotionType.Laughing);
        }
    }
}
