using Starlume.Engine;

namespace Starlume;

// The result panel's visibility, the way out, and a connection that breaks.
public sealed partial class OnlineHandleManager
{
    /// <summary>Shows the result, or hides it so that the player can watch the others.</summary>
    public void ShowResult(bool show)
    {
        if (show)
        {
            GamePlayCore.Instance.StartFakeLoading(GamePlayCore.SwitchSeconds, withSound: false);
            result.TellShown();
        }
        else if (BannerLayout.CheckTopBannerShown())
        {
            MessageBus.Annouce(new Message(MessageBusType.SplashSceneClose));
        }

        result.Node.Active = show;
        preventClick.Active = !show;
    }

    public void OnKeyBack()
    {
        if (SSSceneManager.Instance is { M_IsBusy: true } || SceneManager.Instance.GetIsLoadingShield()) return;
        if (result.Node.ActiveInHierarchy && result.CanBack()) result.CloseResult();
    }

    public void CloseConnection()
    {
        Unsubscribe();
        Close();
    }

    /// <summary>Back from watching to the result.</summary>
    [Bindable]
    public void OnBackClick() => MessageBus.Annouce(new Message(MessageBusType.HideOnlineResult, false));

    [Bindable]
    public void ShowEmoticon() => emoChoices.Active = !emoChoices.Active;

    public void SendEmoticon(int emo)
    {
        emoChoices.Active = false;
        ShowEmo(emo);
    }

    public override void OnDisconnected()
    {
        if (isRoomFinish) LogV2.Log("Room Da finish roi ne");
        var isForgiven = !isRoomFinish && ForgivesLoss();
        if (isForgiven) result.Outcome?.Forgive();
        // Before the connection forgets the room
        StopGame();
        Close();
        if (isRoomFinish || noNeedToCallBackToMM) return;
        noNeedToCallBackToMM = true;
        CheckInternet(hasInternet =>
        {
            if (!hasInternet) BattleNotice.End("142", BattleNotice.GoHome);
            else BattleNotice.End(isForgiven ? "195" : "188", static () =>
            {
                AnalyticsHelper.LogNormalAnalytic(AdHelper.Instance.cacheAdsShowForLogOnline ? "MP_Disconnect_Ads" : "MP_Disconnect_User");
                BattleNotice.GoHome();
            });
        });
    }

    /// <summary>The player still had a place to lose.</summary>
    public bool CanBackupRuby()
    {
        var players = Room?.list_player_view ?? [];
        var place = players.FindIndex(player => player.sid == Sid);
        return place == 0 || (place > 0 && players[place].status != (int)PLAYER_VIEW_STATUS.DIE);
    }

    /// <summary>From time to time a lost connection does not count as a loss, unless the player has left the game alone.</summary>
    private bool ForgivesLoss()
    {
        if (isAppHasPause || !CanBackupRuby()) return false;
        var profile = PlayerDataService.Instance.GetPlayerData();
        var seconds = (Clock.Now.Ticks - profile.LastTimeDisconnect) / TimeSpan.TicksPerSecond;
        // Below 0, the last time was noted while the clock was ahead.
        if (seconds >= 0 && seconds <= ConfigManager.Instance.configs.TIME_DISCONNECT_ALLOW)
        {
            LogV2.LogWarning($"Khong thoa dieu kien:1,{seconds}");
            return false;
        }

        profile.LastTimeDisconnect = Clock.Now.Ticks;
        return true;
    }

    /// <summary>Song shards for the place in a quick match, up to a number a day.</summary>
    public void RewardShard(int place)
    {
        var rules = ABTestManager.Instance.ABTestNextEvolution;
        if (roomType != ROOM_TYPE.RANK || !rules.isUsingSongShard) return;
        result.Init(place);
        var profile = PlayerDataService.Instance;
        var local = profile.GetPlayerData().SyncLocalData;
        if (local.LastDate.Date < Clock.Today) (local.CurrentDailyShard, local.LastDate) = (0, Clock.Now);
        if (local.CurrentDailyShard >= rules.dailyShard || SongShards.Songs.TrueForAll(profile.IsSongPurchased)) return;
        var amount = rules.shardClaimPerRank.ElementAtOrDefault(place)
            + Math.Min(0, rules.dailyShard - local.CurrentDailyShard - rules.shardClaim);
        if (amount <= 0) return;
        local.CurrentSongShard += amount;
        local.CurrentDailyShard += amount;
        result.SaveSong();
        profile.ForceSave(true);
        AnalyticsHelper.LogSongShardReceived(amount, "quickmatch");
    }
}
