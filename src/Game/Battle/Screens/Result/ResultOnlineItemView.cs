/*
 * Draws one player's row, first while the battle runs and then with what the place has brought.
 * The panel calls SetIndex first, then RefreshItem with the server's data, and ShowRubyResult once
 * the room has ended. Score, status and player id are cached, so repeated refreshes only touch
 * what has changed. A guest in a ranked room may see a sign-in button instead of the normal row,
 * until the sign-in message arrives.
 */
using Starlume.Engine;

namespace Starlume;

/// <summary>A place in the result of a battle.</summary>
public sealed class ResultOnlineItemView : PlayerCard
{
    public UiText lbName = null!;
    public UiNumber lbScore = null!;
    public UiText lbIndex = null!;
    public UiText rank = null!;

    /// <summary>The points for the season.</summary>
    public UiText lbCupShow = null!;
    public Node cupObj = null!;

    /// <summary>The states "Top", "Running", "Die", "Out" and "Normal".</summary>
    public UiStates statusVS = null!;
    public Node normalObj = null!;

    /// <summary>Stands in place of the row for a guest, whose points would be lost.</summary>
    public Node loginObj = null!;
    public Node viewMeBtn = null!;

    private bool enableRanking;
    /// <summary>
    /// The player for whom name, season rank and sign-in button were last filled in.
    /// </summary>
    private string _shownSid = "";
    /// <summary>
    /// Starts below real scores, so that a first score of 0 is still written.
    /// </summary>
    private int cacheScore = int.MinValue;
    private int cacheStatus = int.MinValue;

    /// <summary>From 1.</summary>
    public int index { get; private set; }

    public bool isMe { get; private set; }
    public ServerPlayerView? M_player { get; private set; }

    protected override bool TintsFrame => false;

    public override void OnCreate()
    {
        enableRanking = ConfigManager.Instance.configsFrb.defaultConfig?.battleRankConfig.IsEnable() ?? false;
        // Without ranking RefreshItem and ShowRubyResult never offer the sign-in, so there is
        // nothing to take back.
        if (enableRanking) this.Listen(MessageBusType.FinishGetInfoFacebook, LoggingFb, Until.Destroyed);
    }

    /// <summary>
    /// Call this before RefreshItem and ShowRubyResult: the status mark, the points and the coins
    /// are looked up by index.
    /// </summary>
    public void SetIndex(int place)
    {
        index = place;
        if (place is < 1 or > 4) lbIndex.Text = "";
        else lbIndex.SetKey(place switch { 1 => "battle.first", 2 => "battle.second", 3 => "battle.third", _ => "battle.fourth" });
    }

    public void SetScore(int score)
    {
        if (score == cacheScore) return;
        lbScore.Value = cacheScore = score;
    }

    public void RefreshItem(string ownSid, ServerPlayerView? player, ROOM_TYPE roomType)
    {
        if (player == null) return;
        M_player = player;
        SetScore(player.score);
        UpdateStatus(player);
        // Only another player who is still running can be watched, and only by someone already in
        // spectator mode. The instance is checked before it is read.
        viewMeBtn.Active = player.sid != ownSid && player.IsRunning() && GamePlayCore.IsInstanceValid()
            && GamePlayCore.Instance.isInSpectatorMode;
        ShowFace(ownSid, player);
        // What follows depends on who the player is, so it is skipped while the same player stays
        // in the row. Score, status and face above are handled on each call.
        if (player.sid == _shownSid) return;
        _shownSid = player.sid;
        isMe = player.sid == ownSid;
        if (isMe) lbName.SetKey("569");
        else lbName.Text = player.user_name;
        rank.Text = player.SeasonRank();
        ShowLoginButton(roomType == ROOM_TYPE.RANK && enableRanking && isMe && IsGuest(player));
    }

    public void UpdateStatus(ServerPlayerView player)
    {
        // An unchanged status returns here even if the index has changed, so a new index alone
        // does not switch between "Top" and "Running".
        if (player.status == cacheStatus) return;
        cacheStatus = player.status;
        statusVS.Set((PLAYER_VIEW_STATUS)player.status switch
        {
            PLAYER_VIEW_STATUS.RUNNING => index == 1 ? "Top" : "Running",
            PLAYER_VIEW_STATUS.DIE => "Die",
            PLAYER_VIEW_STATUS.OUT_ROOM => "Out",
            _ => "Normal",
        });
    }

    /// <summary>The battle is over: shows what the place has brought.</summary>
    public void ShowRubyResult(RoomServerData? room, ServerPlayerView player, bool own)
    {
        if (room == null) return;
        // RefreshItem may just have shown the button, so this has to come after it.
        viewMeBtn.Active = false;
        isMe = own;
        var remote = ConfigManager.Instance.configsFrb;
        var isRanked = room.RoomType == ROOM_TYPE.RANK && enableRanking;
        cupObj.Active = isRanked && player.score > 0;
        // The list counts from 0: place 2 reads element 1. A place beyond its end gives "+0".
        lbCupShow.Text = $"+{remote.pointForRankBattle.ElementAtOrDefault(index - 1)}";
        ShowLoginButton(isRanked && own && IsGuest(player));
        if (player.score < 1)
        {
            // A player without points gets a dash instead of a place and keeps the status mark
            // from before.
            lbIndex.Text = "–";
            return;
        }

        var coins = remote?.coinForOnlie ?? [];
        // Sets the mark directly and leaves cacheStatus alone, so a later refresh with the same
        // status does not undo it. With coins of 50 and 20, place 2 is marked "Running" if the
        // room lists at least two players; place 3 finds no coins and keeps its mark.
        if (index == 1) statusVS.Set("Top");
        else if (coins.ElementAtOrDefault(index - 1) > 0 && room.list_player_view?.Count >= coins.Count) statusVS.Set("Running");
    }

    public void ShowLoginButton(bool isOffered)
    {
        // Someone who signs in during the battle is still a guest in its messages.
        isOffered &= FacebookManager.CanLogin && !FacebookManager.Instance.IsLogin();
        // Exactly one of the two is active, so the row never shows both or neither.
        normalObj.Active = !isOffered;
        loginObj.Active = isOffered;
    }

    [Bindable]
    public void LoginFacebook()
    {
        if (FacebookManager.Instance.IsLogin()) return;
        AnalyticsHelper.LogFBLoginClick("battle_result");
        GlobalService.Instance.LoginFacebook();
    }

    public void LoggingFb()
    {
        // The message reaches each listening row, but only the player's own can hold the offer.
        // The panel hears it too and has the picture replaced through RefreshAvatar.
        if (isMe) ShowLoginButton(false);
    }

    /// <summary>Hides the result and watches this player.</summary>
    [Bindable]
    public void ViewPlayer()
    {
        if (M_player is not { } player) return;
        AnalyticsHelper.LogSpectatorModeClick();
        GamePlayCore.Instance.Watch(player);
        GamePlayCore.Instance.StartFakeLoading(GamePlayCore.SwitchSeconds, withSound: true);
        MessageBus.Annouce(new Message(MessageBusType.HideOnlineResult, true));
    }

    /// <summary>The player with the score that the row shows.</summary>
    public ServerPlayerView? GetManualDataPlayer()
    {
        // Writes the shown score back into the player object itself, so a shared picture agrees
        // with the row.
        M_player?.score = cacheScore;
        return M_player;
    }

    /// <summary>The player has signed in: the account has a picture of its own.</summary>
    public void RefreshAvatar()
    {
        var id = PlayerDataService.Instance.GetPlayerData().facebook_id;
        if (id.Length == 0) return;
        // A picture address from the ranking service goes first; the account id serves only when
        // there is none.
        if (APIRankingController.Instance.Avatar is { Length: > 0 } avatar) DownloadAvatar(avatar);
        else DownloadFacebookAvatar(id);
    }
}
