using Starlume.Engine;

namespace Starlume;

/// <summary>
/// Runs a battle room before its game: a custom room, where players meet, talk and choose a song, or the search for a quick match.
/// Once a second it brings the clocks and the start button up to date. The room itself belongs to the connection.
/// </summary>
public sealed partial class LobbySceneHandler : ClientHandler
{
    private const string activeID = "playonlineactive";
    private const string deActiveID = "playonlinedeactive";
    private const float LockSeconds = 5;

    /// <summary>One for each seat.</summary>
    public MutilItemView[] listItemView = [];

    /// <summary>The host's start button, for players who may choose no song.</summary>
    public Node playBtn = null!;

    /// <summary>The host's start button beside the choice of the song.</summary>
    public UiButton playOnlineBtn = null!;
    public BtnStyleLoader playOnlineStyle = null!;

    public UiText lbShowRubyForOnline = null!;
    public UiText lbRoomId = null!;
    public UiText lbCountDownTour = null!;

    /// <summary>What the player waits for.</summary>
    public UiText note = null!;

    /// <summary>The heads of a custom room and of a quick match.</summary>
    public Node customBaner = null!;
    public Node normalBaner = null!;

    /// <summary>Seen while other players are searched for, with and without the cards.</summary>
    public Node backMaking = null!;
    public Node backNoMaking = null!;
    public ClipPlayer animation_starting_making = null!;
    public Node layOut = null!;

    /// <summary>1 shows the room's song and what belongs to it.</summary>
    public UiStates vipChooseSongOnlineState = null!;
    public SongItemChoose songItem = null!;
    public BattleModeLogin modeLogin = null!;
    public AutoStartModeController autoModeController = null!;
    public UiText autoModeSeconds = null!;
    public ChatCharController chatCharacter = null!;

    private ROOM_TYPE type;
    private bool auto_play;

    /// <summary>Whole seconds since the lobby was set up, and the time from which they count.</summary>
    private int countSecond;
    private double startTime;
    private bool _isPlay;
    private Tween? _unlocking;

    /// <summary>The player has been told why the room is over; whatever else happens to it is not news.</summary>
    private bool _isOver;

    public static bool isVipChooseSongOnline => AbtestController.Instance.GetOptionAb(ABName.AB_VIP_CHOOSE_SONG_ONLINE) >= 0;

    /// <summary>A move to the game is under way: start and back wait for it, but no longer than five seconds.</summary>
    public bool IsPlay
    {
        get => _isPlay;
        set
        {
            if (value == _isPlay) return;
            _isPlay = value;
            _unlocking?.Kill();
            _unlocking = value ? Tween.Call(this, LockSeconds, () => IsPlay = false).RealTime() : null;
        }
    }

    private static GameConfigModel Config => ConfigManager.Instance.configs;

    private int MemberCount => Room?.list_player_view?.Count ?? 0;

    public void SetupUI(ROOM_TYPE roomType)
    {
        type = roomType;
        SetupSongOffer();
        // During the search there is nobody to talk to.
        chatCharacter.Node.Active = AbtestController.Instance.GetOptionAb(ABName.AB_CUSTOM_MATCH_CHAT) >= 0
            && (type != ROOM_TYPE.RANK || !Config.isEnableMakingOnline);
        ResetUIData();
        ShowSongOffer();
        if (type == ROOM_TYPE.RANK)
        {
            AnalyticsHelper.LogNormalAnalytic("MP Open Online");
            ShowRankLobby();
            StartJoinQuickMatch();
        }
        else if (Room == null)
        {
            Fail($"{Localization.Get(RoomClosedKey)}\nRoom is null", "Room null setup");
        }
        else
        {
            Guard("Join: ", "Join: ", ShowNormalLobby);
            // The host may have started the game while this screen was on its way.
            if (Room is { RoomStatus: ROOM_STATUS.WAIT_SYNC or ROOM_STATUS.RUNNING } room) OnRoomMove2GamePlay(room);
        }
    }

    public void ResetUIData()
    {
        // The screen is kept when it closes, and what it had planned for the last room with it.
        Tween.Kill(this);
        _isOver = false;
        _isLeaving = false;
        lbCountDownTour.Text = "";
        SetStartButton(isOn: false);
        RestartClock();
        animation_starting_making.Stop();
        IsPlay = false;
        auto_play = false;
        vipChooseSongOnlineState.Set(type != ROOM_TYPE.RANK && isVipChooseSongOnline ? 1 : 0, animated: false);
        playBtn.Active = false;
        autoModeController.Node.Active = false;
        note.Key = null;
        note.Text = "";
    }

    public override void OnFrame()
    {
        TickSongCheck();
        var seconds = (int)(Clock.RealTime - startTime);
        if (seconds == countSecond) return;
        countSecond = seconds;
        ShowUIWithRomMaster();
    }

    /// <summary>Seconds until the room starts by itself; -1 without a room.</summary>
    public int GetWaitingNum() => Room is { } room ? Math.Max(0, room.time_to_start - countSecond) : -1;

    public string GetWaitingText() => GetWaitingNum() is >= 0 and var seconds ? $"{seconds}" : "##";

    public static bool CheckUserMute(ServerPlayerView player) => MutedPlayers.Contains(player);

    private void ShowUIWithRomMaster()
    {
        switch (type)
        {
            case ROOM_TYPE.RANK:
                ShowMatchClock();
                break;
            case ROOM_TYPE.NORMAL:
                ShowHostControls();
                TickAutoStart();
                break;
            default:
                RestartClock();
                break;
        }
    }

    private void RestartClock() => (startTime, countSecond) = (Clock.RealTime, 0);

    private void SetStartButton(bool isOn)
    {
        playOnlineBtn.Interactable = isOn;
        playOnlineStyle.id = isOn ? activeID : deActiveID;
    }
}
