using Starlume.Engine;

namespace Starlume;

// The ways out of the room, wanted or not.
public sealed partial class LobbySceneHandler
{
    /// <summary>How long the server may take to let the player go.</summary>
    private const float LeaveSeconds = 5;

    private bool _isLeaving;

    /// <summary>A link may lead away: the others must not wait for a player who has gone.</summary>
    public override void OnDisable()
    {
        base.OnDisable();
        if (World.IsRunning && !_isOver && !_isLeaving && Room != null) LeaveRoom(static _ => { });
    }

    public void GoBackToRoomList()
    {
        if (IsPlay || _isLeaving) return;
        AnalyticsHelper.LogNormalAnalytic("MP Player Leave Room");
        if (Room == null)
        {
            SceneManager.Instance.OpenScene(Scenes.RoomPlayer);
            return;
        }

        _isLeaving = true;
        var limit = Tween.Call(this, IsConnected() ? LeaveSeconds : 0, CannotLeave).RealTime();
        LeaveRoom(result =>
        {
            if (limit.IsDone) return;
            limit.Kill();
            if (result == ResponseType.Ok) SceneManager.Instance.OpenScene(Scenes.RoomPlayer);
            else CannotLeave();
        });
    }

    public void GoBackToMainMenu()
    {
        if (IsPlay) return;
        AnalyticsHelper.LogNormalAnalytic("MP Player Leave Room");
        GoHome();
    }

    /// <summary>The way home after an error, whatever was under way.</summary>
    public void FallbackAfterError()
    {
        IsPlay = false;
        GoBackToMainMenu();
    }

    public void OnConnectionError(string text, Action action) => BattleNotice.ShowError(text, action);

    public override void OnPlayerWasKicked(ReasonKickOut reason)
    {
        // A search that found nobody ends like a room that closes.
        var foundNobody = type == ROOM_TYPE.RANK && backMaking.Active && reason == ReasonKickOut.RoomClosed;
        if (reason == ReasonKickOut.RoomClosed) OnlineAnalyticHelper.LogUnknownError("Room closed msg, lobby scene");
        var text = reason switch
        {
            ReasonKickOut.OwnerKicked => "869",
            ReasonKickOut.TimeOutReady => LateKey,
            ReasonKickOut.TimeOutSyncScore => "872",
            _ => foundNobody ? "battle.nobody_found" : RoomClosedKey,
        };
        End(() => OnConnectionError(Localization.Get(text), () =>
        {
            IsPlay = false;
            // The player may have been on the way out.
            _isLeaving = false;
            if (type == ROOM_TYPE.NORMAL) GoBackToRoomList();
            else GoBackToMainMenu();
        }));
    }

    public override void OnDisconnected() => End(() =>
    {
        UnregisterEvent();
        CheckInternet(hasInternet => BattleNotice.Show(hasInternet ? "312" : "142", GoHome));
    });

    public override void OnRoomErrorToPlay() => Fail(Localization.Get(RoomClosedKey), "The server cannot start the game");

    public override void OnServerMaintain() => End(() =>
    {
        UnregisterEvent();
        Close();
        BattleNotice.Show("193", GoHome);
    });

    private void CannotLeave() => End(() => OnConnectionError(Localization.Get("868"), GoHome));

    private void GoHome()
    {
        Close();
        SceneManager.Instance.OpenScene(Scenes.MergeSceneUI_3);
    }

    /// <summary>Tells of an error that ends the room, and goes home.</summary>
    private void Fail(string text, string reason) => End(() => OnConnectionError(text, () =>
    {
        OnlineAnalyticHelper.LogUnknownError(reason);
        FallbackAfterError();
    }));

    /// <summary>An error while a room is drawn must not leave the player on half a screen.</summary>
    private void Guard(string step, string reason, Action draw)
    {
        try
        {
            draw();
        }
        catch (Exception exception)
        {
            LogV2.LogError($"{exception.Message}. {exception.StackTrace}");
            Fail($"{Localization.Get(RoomClosedKey)}\n{step}{exception.Message}", reason + exception.Message);
        }
    }

    private void End(Action tell)
    {
        if (_isOver) return;
        _isOver = true;
        // Nothing can be chosen for the room any more.
        ViewFramework.CloseAll();
        tell();
    }
}
