/*
 * Takes the player from the first connection to the opened game. StartJoinQuickMatch logs in
 * through modeLogin, then shows either the search screen or just the entry fee, and both ways end
 * in JoinQuickMatch. When the server starts the game, OnRoomMove2GamePlay sets IsPlay; a RANK room
 * first plays the animation in ShowStart, while other rooms call GoToGameplayScene directly. That
 * method shares _isOver with the code for leaving, so whichever end comes first wins.
 */
using System.Collections;
using Starlume.Engine;

namespace Starlume;

// The search for a quick match, and the move to the game.
public sealed partial class LobbySceneHandler
{
    private const float StartingSeconds = 3.1f;
    private const string RoomClosedKey = "870";
    private const string LateKey = "871";

    public void ShowRankLobby()
    {
        foreach (var card in listItemView) card.Node.Active = false;
        customBaner.Active = false;
        normalBaner.Active = true;
        lbShowRubyForOnline.Text = "";
        layOut.Active = false;
        backMaking.Active = false;
        backNoMaking.Active = true;
        note.SetKey("battle.connecting");
    }

    public void StartJoinQuickMatch() => modeLogin.ConnectBattleMode(MutiplayerMode.QuickMatch, () =>
    {
        // The server counts from here, too.
        RestartClock();
        if (Config.isEnableMakingOnline)
        {
            ShowUILoadingMaking();
            return;
        }

        lbShowRubyForOnline.Text = EntryFee;
        JoinQuickMatch();
    });

    public void ShowUILoadingMaking()
    {
        layOut.Active = true;
        SetStartButton(isOn: false);
        backNoMaking.Active = false;
        ShowSearch(isOn: true);
        AnalyticsHelper.LogNormalAnalytic("MP_quickmatch_Click");
        // Seat 0 takes the player's own login record and the rest are drawn with null until
        // UpdatePlayerLobbyStatus fills the seats from the room's list.
        for (var seat = 0; seat < listItemView.Length; seat++)
            listItemView[seat].RefeshUI(Sid, seat == 0 ? PlayerDataService.Instance.CurrentBattleUser : null, isCustomMatch: false, seat);
        JoinQuickMatch();
    }

    /// <summary>The clock counts up while the player is alone, and then down to the start.</summary>
    private void ShowSearch(bool isOn)
    {
        backMaking.Active = isOn;
        note.SetKey(isOn ? "battle.searching" : "502");
        ShowMatchClock();
    }

    private void ShowMatchClock()
    {
        // 75 seconds show as 01:15. Hours are not part of the format, so a full hour would read
        // 00:00 again. Once IsPlay is set, the second branch leaves alone the text that ShowStart
        // puts here.
        if (backMaking.Active) lbCountDownTour.Text = $"{TimeSpan.FromSeconds(countSecond):mm\\:ss}";
        else if (MemberCount > 1 && !IsPlay) lbCountDownTour.Text = GetWaitingText();
    }

    /// <summary>Hands the room's song to the game and opens it.</summary>
    public void GoToGameplayScene()
    {
        // ShowStart waits before it calls this, and a disconnection or a kick in those seconds may
        // already have ended the room.
        if (_isOver) return;
        if (!IsConnected())
        {
            Fail(Localization.Get(LateKey), "lost connection GoToGameplayScene");
            return;
        }

        if (Room is not { } room)
        {
            Fail("Error while trying loading gameplay", "Room null GoToGameplayScene1");
            return;
        }

        // This must be set before the scene changes: OnDisable leaves the room while it is false,
        // which would take the player out of the game that is opening.
        _isOver = true;
        // The game does not wait for a player who looks at the songs or at an offer.
        ViewFramework.CloseAll();
        var place = GlobalService.Instance.GetDetailSongLoc(type == ROOM_TYPE.NORMAL ? songItem.CheckPosSong() : -1, "");
        // A room without song data still goes on, with a new ConfigSongDataItem, and a blank
        // ActionPhase falls back to the theme "StageNew".
        var song = room.songData is { } record ? RoomSongs.ToSong(record) : new ConfigSongDataItem();
        var theme = string.IsNullOrWhiteSpace(song.ActionPhase) ? "StageNew" : song.ActionPhase;
        new SongStart(song) { Place = place, Theme = theme, Mode = GAME_PLAY_MODE.ONLINE }.Choose();
        SceneManager.Instance.OpenScene(Scenes.GamePlayOnline);
        AnalyticsHelper.LogNormalAnalytic("MP MoveTo Gameplay");
        OnlineAnalyticHelper.SetTimer();
        AnalyticsHelper.LogTimeBeginToMovetoGP();
    }

    public override void OnRoomMove2GamePlay(RoomServerData room)
    {
        if (_isOver) return;
        // From here the back key and the start button do nothing, so the player cannot walk out
        // during the start animation.
        IsPlay = true;
        if (room.RoomType == ROOM_TYPE.RANK)
        {
            StartRoutine(ShowStart());
            return;
        }

        AnalyticsHelper.LogNormalAnalytic($"MP start {MemberCount}");
        GoToGameplayScene();
    }

    private IEnumerator ShowStart()
    {
        OnlineAnalyticHelper.SetCurrentLocation(OnlineAnalyticHelper.LOCATION.in_room_qm);
        backMaking.Active = false;
        backNoMaking.Active = false;
        note.Key = null;
        note.Text = "";
        lbCountDownTour.SetKey("502");
        OnlineAnalyticHelper.LogEventOnlineWithResult(OnlineAnalyticHelper.ONLINEMODE_QM_SEARCHINGPLAYER,
            OnlineAnalyticHelper.STATE_EVENT.successful);
        animation_starting_making.Play("starting");
        yield return Wait.RealSeconds(StartingSeconds);
        GoToGameplayScene();
        AnalyticsHelper.LogNormalAnalytic("MP_quickmatch_start");
    }
}
