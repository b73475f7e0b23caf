using Starlume.Engine;

namespace Starlume;

/// <summary>A player's card on the live board. Once the player's own game is lost, a tap on it watches that player.</summary>
public sealed class PlayerInGame : PlayerCard
{
    /// <summary>The badges of the places, best first.</summary>
    public Sprite[] rankSprite = [];

    /// <summary>Frames while watching: of a player who plays, of the one who is watched, and of one who is out.</summary>
    public Sprite[] spectatorSprite = [];
    public UiNumber score = null!;
    public UiText rank = null!;
    public UiImage rankImg = null!;

    /// <summary>Covers the picture of a player who is out.</summary>
    public Node die = null!;
    public Node viewMeBtn = null!;
    public EmotionComponent emotionComp = null!;
    public EmotionGFXComponent emotionGfxComp = null!;

    private bool isStopEmotes;

    public ServerPlayerView? m_player { get; private set; }

    public EmotionSystem? _EmotionSystem { get; private set; }

    private static GamePlayCore Core => GamePlayCore.Instance;

    /// <summary>The older engine has no board on which others could be watched.</summary>
    private static bool IsWatching => GamePlayCore.IsInstanceValid() && Core.isInSpectatorMode;

    public override void OnEnable()
    {
        _EmotionSystem ??= new EmotionSystem(emotionComp, emotionGfxComp);
        this.Listen(MessageBusType.StopAllEmotes, StopEmotes);
    }

    public override void OnFrame()
    {
        if (!isStopEmotes && !IsWatching && m_player is { } player && player.IsRunning()) _EmotionSystem!.Tick();
        // Also later, or an emoticon that a spectator sends would stay.
        _EmotionSystem!.Tick2();
    }

    public void SetupRankImg(int seat)
    {
        if (seat < rankSprite.Length) rankImg.Sprite = rankSprite[seat];
    }

    public void Refresh(string ownSid, ServerPlayerView player)
    {
        m_player = player;
        ShowFace(ownSid, player);
        UpdateStatus(player);
        score.Value = player.score;
        rank.Text = player.SeasonRank();
        _EmotionSystem?.UpdateSid(player.sid, player.rank);
        viewMeBtn.Active = IsWatching && player.IsRunning() && player.sid != ownSid;
        if (IsWatching) ShowPlainFrame(spectatorSprite[player.IsOut() ? 2 : IsWatched(player) ? 1 : 0]);
    }

    public void UpdateStatus(ServerPlayerView player)
    {
        die.Active = player.IsOut();
        if (player.IsOut()) medal.IfAlive()?.Node.Active = false;
    }

    /// <summary>The player has just lost or left. A board that shows this player's game loses too.</summary>
    public void TellLoss()
    {
        _EmotionSystem?.ShowDieEmotion();
        if (IsWatching && IsWatched(m_player!)) Core.FakeDieOnline((PLAYER_VIEW_STATUS)m_player!.status);
    }

    /// <summary>For a player who has changed places, unless one was shown just now.</summary>
    public void ShowPassEmotion(EmotionType type)
    {
        if (emotionComp.CurrentPassCooldown <= 0) _EmotionSystem?.ShowEmotion(type, true);
    }

    /// <summary>Shows what the player has sent.</summary>
    public void ShowEmoticon(int emo) => _EmotionSystem?.ShowEmotion((EmotionType)emo, true);

    /// <summary>No more emotions come by themselves on this screen.</summary>
    public void StopEmotes() => isStopEmotes = true;

    [Bindable]
    public void ViewPlayer()
    {
        if (m_player is not { } player || IsWatched(player)) return;
        AnalyticsHelper.LogSpectatorModeSwitch();
        Core.Watch(player);
        Core.StartFakeLoading(GamePlayCore.SwitchSeconds, withSound: true);
    }

    private static bool IsWatched(ServerPlayerView player) => Core.inspectedPlayer?.sid == player.sid;
}
