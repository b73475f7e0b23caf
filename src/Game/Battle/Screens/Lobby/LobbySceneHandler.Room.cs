using Starlume.Engine;

namespace Starlume;

// A custom room: its members, the host's controls and the automatic start.
public sealed partial class LobbySceneHandler
{
    /// <summary>Seconds left at which the automatic start fires, and after which its request goes out.</summary>
    private const int TIME_TO_OFF_AUTO_MODE = 3;
    private const int LongestCountdown = 1000;
    private const string HostOnlyKey = "506";

    /// <summary>The room is about to start by itself. One in which nothing counts down yet has a day left.</summary>
    private bool IsCounting => auto_play && MemberCount > 1 && GetWaitingNum() < LongestCountdown;

    private static string EntryFee =>
        Localization.Get("182") + ConfigManager.Instance.configsFrb.rubyForOnline + Localization.Get("183");

    public void ShowNormalLobby()
    {
        normalBaner.Active = false;
        customBaner.Active = true;
        backMaking.Active = false;
        backNoMaking.Active = false;
        layOut.Active = true;
        if (Room is not { } room) return;
        auto_play = room.auto_mode;
        lbRoomId.Text = room.unique_id;
        lbShowRubyForOnline.Text = Config.onAutoModeOnline ? "" : EntryFee;
        SetOnOffAutoMode();
        UpdatePlayerLobbyStatus();
        songItem.CheckCurrentSong();
    }

    /// <summary>Shows the room as it is now.</summary>
    public void UpdatePlayerLobbyStatus()
    {
        layOut.Active = true;
        if (Room is not { } room)
        {
            Fail("Room null while updating status", "Room null updating");
            return;
        }

        Guard("Update Lobby Status: ", "Room update status: ", () =>
        {
            for (var seat = 0; seat < listItemView.Length; seat++)
                listItemView[seat].RefeshUI(Sid, room.list_player_view?.ElementAtOrDefault(seat), room.RoomType == ROOM_TYPE.NORMAL, seat);
            // Nobody can go back to a quick match by its number.
            if (type != ROOM_TYPE.NORMAL) return;
            ShowHostControls();
            if (!isVipChooseSongOnline) return;
            ShowVipOffer();
            PlayerDataService.Instance.RecentRoomNum = room.unique_id;
        });
    }

    public override void OnRoomInfoStatus(RoomServerData room)
    {
        if (_isOver) return;
        if (type == ROOM_TYPE.RANK) ShowSearch(isOn: MemberCount < 2);
        UpdatePlayerLobbyStatus();
    }

    /// <summary>The host's start button.</summary>
    [Bindable]
    public void OnPlayBtnClicked()
    {
        if (IsPlay) return;
        AnalyticsHelper.LogNormalAnalytic("MP Play Click");
        if (Room == null)
        {
            Fail("Room error while try to connect to gameplay", "Room null click play");
            return;
        }

        IsPlay = true;
        Move2GamePlay();
    }

    /// <summary>The host's switch for the automatic start.</summary>
    [Bindable]
    public void SetAutoPlayGame()
    {
        if (!IsOwner())
        {
            BattleNotice.Show(HostOnlyKey);
            return;
        }

        if (autoModeController.IsProgressing) return;
        autoModeController.LoadingWhenSwitchMode();
        ChangeAutoMode(!auto_play, result =>
        {
            if (IsDestroyed || result != ResponseType.Ok || Room is not { } room) return;
            auto_play = room.auto_mode;
            UpdatePlayerLobbyStatus();
            autoModeController.InitMode(auto_play);
        });
    }

    public void SetOnOffAutoMode()
    {
        var isOn = type != ROOM_TYPE.RANK && Config.onAutoModeOnline;
        autoModeController.Node.Active = isOn;
        if (isOn) autoModeController.InitMode(auto_play);
    }

    public override void OnRoomChangedMode(RoomServerData room)
    {
        if (auto_play == room.auto_mode) return;
        auto_play = room.auto_mode;
        SetOnOffAutoMode();
    }

    /// <summary>The host can start as soon as somebody else is there.</summary>
    private void ShowHostControls()
    {
        var isHost = IsOwner();
        MasterUI(isHost && MemberCount > 1);
        playOnlineBtn.Node.Active = isHost && isVipChooseSongOnline;
        SetStartButton(isHost && MemberCount > 1);
        note.Key = isHost ? MemberCount > 1 ? null : "battle.room_invite" : IsCounting ? null : "battle.host_starts";
        if (note.Key == null) note.Text = "";
    }

    private void MasterUI(bool isHost) => playBtn.Active = isHost && !isVipChooseSongOnline;

    private void TickAutoStart()
    {
        autoModeSeconds.Text = IsCounting ? GetWaitingText() : "";
        if (!IsCounting || !autoModeController.Node.Active || GetWaitingNum() > TIME_TO_OFF_AUTO_MODE) return;
        autoModeController.Node.Active = false;
        Tween.Call(this, TIME_TO_OFF_AUTO_MODE, Move2GamePlay).RealTime();
        // If no game comes of it, the control comes back.
        Tween.Call(this, TIME_TO_OFF_AUTO_MODE + LockSeconds, SetOnOffAutoMode).RealTime();
    }
}
