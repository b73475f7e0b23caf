using Starlume.Engine;

namespace Starlume;

/// <summary>How much of the profile a reset that the server orders replaces.</summary>
internal enum ResetScope { Balances, Whole }

/// <summary>Compares the device's profile with the server's copy, and applies the choice between them.</summary>
internal static class ProfileCopies
{
    public const string OldUserKey = "PREF_IS_OLD_USER";
    private const string DoubleExpKey = "DOUBLE_EXP_MAR1";

    private static PlayerDataService Player => PlayerDataService.Instance;

    public static bool AreSame(PlayerDataModel local, PlayerDataModel server) =>
        local.Coin == server.Coin && local.Ruby == server.Ruby && CrownsOf(local) == CrownsOf(server);

    /// <summary>The server's copy is this device's last upload, whose reply never arrived.</summary>
    public static bool IsOwnUpload(PlayerDataModel local, PlayerDataModel server) =>
        server.index_update == local.index_update + 1 && server.device_sync_name == local.device_sync_name;

    /// <summary>
    /// Another device has uploaded since, and this device's next upload would drop what was won there. Takes over all that only grows,
    /// and the name and picture, which the player chose last.
    /// </summary>
    public static void Merge(PlayerDataModel local, PlayerDataModel server)
    {
        if (server.facebook_id != local.facebook_id) return;
        if ((server.levelNew, server.xp).CompareTo((local.levelNew, local.xp)) > 0)
            (local.levelNew, local.xp) = (server.levelNew, server.xp);
        if (server.level > local.level) (local.level, local.exp_next_level) = (server.level, server.exp_next_level);
        TakeOwned(local, server);
        if (server.username.Length == 0 || server.avatarId.Length == 0) return;
        if ((server.username, server.avatarId) == (local.username, local.avatarId)) return;
        (local.username, local.facebook_name, local.avatarId) = (server.username, server.facebook_name, server.avatarId);
        UserProfileServices.Instance.OnProfileReplaced();
    }

    /// <summary>Lets the local profile go on from the server's copy: its next upload replaces that.</summary>
    public static void Continue(PlayerDataModel local, PlayerDataModel server)
    {
        local.device_id = server.device_id;
        local.index_update = server.index_update;
        Player.ForceSaveButNotNeedSync();
        SystemHelper.SetNewDeviceId(local.device_id);
    }

    public static void Reset(PlayerDataModel server, ResetScope scope)
    {
        var local = Player.GetPlayerData();
        // A record that is not this player's, such as an empty one, must not wipe the balances.
        if (server.facebook_id != local.facebook_id) return;
        local.index_update = server.index_update;
        local.level = Math.Max(1, server.level);
        local.exp_next_level = Math.Max(0, server.exp_next_level);
        local.ruby = Math.Max(0, server.ruby);
        local.coin = server.coin;
        local.song_buy = server.song_buy;
        local.songpack_buy = server.songpack_buy;
        if (scope == ResetScope.Whole)
        {
            local.device_id = server.device_id;
            local.gacha_key = server.gacha_key;
            local.elo_system = server.elo_system;
            local.favorite = server.favorite;
            local.favoriteKid = server.favoriteKid;
            local.online_win = server.online_win;
            local.online_lose = server.online_lose;
        }

        Player.ForceSaveButNotNeedSync();
    }

    public static void Choose(PlayerDataModel server, PlayerDataModel local, bool isUsingServer, Action<bool>? callback)
    {
        if (isUsingServer)
        {
            Adopt(server, local);
            callback?.Invoke(true);
            MarkReturning();
        }
        else
        {
            TakeOwned(local, server);
            Continue(local, server);
            callback?.Invoke(true);
        }

        CloudUpload.Upload();
        MessageBus.Annouce(new Message(MessageBusType.PlayerDataSyncFinished));
    }

    public static void MarkNew()
    {
        MessageBus.Annouce(new Message(MessageBusType.LogedinFBIsNew));
        LogActionService.Instance.logRubyReceive(ConfigManager.Instance.configs.REWARD_FIRST_TIME_LOGIN,
            RubyReceiveType.From_Login_Facebook);
        Prefs.SetInt(OldUserKey, 0);
    }

    public static void MarkReturning()
    {
        if (Prefs.GetInt(DoubleExpKey) != 0) return;
        Player.UpdateStateDailyRewardAds(false);
        Prefs.SetInt(DoubleExpKey, 1);
        if (Prefs.GetString(GameConsts.DoubleExpKey).Length > 0) Prefs.SetString(GameConsts.DoubleExpKey, "");
        Prefs.Save();
    }

    /// <summary>
    /// Counts the adult's records and the child's, whichever mode is on. Those of the player's own songs stay on each device.
    /// </summary>
    private static int CrownsOf(PlayerDataModel profile) =>
        (profile.new_song_data ?? []).Concat(profile.song_data_kid ?? [])
            .Where(entry => BoardTotals.IsRanked(entry.Value.id)).Sum(entry => Math.Clamp(entry.Value.crown, 0, 3));

    /// <summary>The local profile takes over what was won and bought on the player's other devices.</summary>
    private static void TakeOwned(PlayerDataModel local, PlayerDataModel server)
    {
        MergeWon(local, server);
        KeepPurchases(server);
        MessageBus.Annouce(new Message(MessageBusType.FavoriteChanged));
        MessageBus.Annouce(new Message(MessageBusType.UserDataChanged));
        MessageBus.Annouce(new Message(MessageBusType.ResetSongsList));
    }

    /// <summary>Whichever balances the player keeps, each song keeps the better of its two results, and nothing is locked again.</summary>
    private static void MergeWon(PlayerDataModel kept, PlayerDataModel other)
    {
        MergeRecords(kept.AdultSongData, other.AdultSongData);
        MergeRecords(kept.song_data_kid ??= [], other.song_data_kid ?? []);
        foreach (var (song, time) in other.song_buy) kept.song_buy.TryAdd(song, time);
        foreach (var (pack, time) in other.songpack_buy) kept.songpack_buy.TryAdd(pack, time);
        if (SocialSignIn.IsProgressOfGuest)
        {
            // Later, a heart that one copy lacks may have been taken back.
            kept.favorite = [.. kept.favorite.Union(other.favorite)];
            kept.favoriteKid = [.. kept.favoriteKid.Union(other.favoriteKid)];
        }

        foreach (var avatar in other.unlockedAvatars.Keys) kept.AddUnlockAvatar(avatar);
        foreach (var avatar in other.BattleModeRanking.allAvatar) kept.BattleModeRanking.AddAvatar(avatar);
        if (other.SyncLocalData.shopData is { } shop) (kept.SyncLocalData.shopData ??= shop).TakeUnlocked(shop);
        // The song came over, so its claim must too, or the reward would be paid again in coins.
        foreach (var level in (other.level_reward_claimed ?? []).Except(kept.level_reward_claimed ?? []).ToList())
            if (ConfigManager.Instance.Config_Level_Reward?.GetLevelRewardByLevel(level) is { song: > 0 }) kept.ClaimedLevelReward(level);
        var (claims, others) = (kept.SyncLocalData.GetRewardClaims(), other.SyncLocalData.GetRewardClaims());
        TakeHigher(claims.claimedSteps, others.claimedSteps);
        TakeHigher(claims.counters, others.counters);

        static void TakeHigher(Dictionary<string, int> kept, Dictionary<string, int> others)
        {
            foreach (var (key, count) in others) kept[key] = Math.Max(count, kept.GetValueOrDefault(key));
        }
    }

    /// <summary>What the other copy has bought with money stays the player's.</summary>
    private static void KeepPurchases(PlayerDataModel other)
    {
        var profile = Player.GetPlayerData();
        if (other.isVip > profile.isVip) Player.SetVipPass(1);
        if (other.remove_ads > profile.remove_ads) Player.SetRemoveAds(1);
        if (other.unlimitedLife > profile.unlimitedLife) Player.SetUnlimitedlife(1);
        if (other.unlock_all_free_song > profile.unlock_all_free_song) Player.SetUnlockAllFreeSong(1);
        if (other.starter_pack > profile.starter_pack) Player.SetStarerPack(1);
        profile.UserSubscriptionType = Math.Max(profile.UserSubscriptionType, other.UserSubscriptionType);
    }

    private static void MergeRecords(Dictionary<string, PlayerSongModel> kept, Dictionary<string, PlayerSongModel> others)
    {
        foreach (var (key, other) in others)
        {
            // The ids of own songs mean other songs on every device.
            if (!BoardTotals.IsRanked(other.id) || kept.TryAdd(key, other)) continue;
            var song = kept[key];
            (song.star, song.crown) = (Math.Max(song.star, other.star), Math.Max(song.crown, other.crown));
            (song.score, song.scoreMult) = (Math.Max(song.score, other.score), Math.Max(song.scoreMult, other.scoreMult));
            // A song that a link has opened for good stays open. The video that opened it for battles is noted before its method changes.
            song.isWatchRewarded |= song.IsAdReward() || other.IsAdReward();
            if (other.unlockMethod == (int)UNLOCK_METHOD.ACTION_REWARD_SONG) song.unlockMethod = other.unlockMethod;
        }
    }

    private static void Adopt(PlayerDataModel server, PlayerDataModel local)
    {
        // With the other device's name, that device's next upload would pass for one of ours and be overwritten unasked.
        server.device_sync_name = local.DeviceSyncName;
        if (!SocialSignIn.IsProgressOfOther(server.facebook_id)) MergeWon(server, local);
        else RewardSongs.ForgetCounts();
        foreach (var (key, song) in server.SongData.ToList())
            if (!BoardTotals.IsRanked(song.id)) server.SongData.Remove(key);
        foreach (var (key, song) in local.SongData)
            if (!BoardTotals.IsRanked(song.id)) server.SetSongData(key, song);
        Player.SetDataFromServer(server);
        SystemHelper.SetNewDeviceId(local.device_id);
        Player.ForceSaveButNotNeedSync();

        KeepPurchases(local);
        foreach (var id in local.songpack_buy.Keys.Except(server.songpack_buy.Keys).ToList())
            if (ConfigManager.Instance.configSongPack?.GetPackById(id) is { TypeP: TypesPack.CASH } pack)
                Player.SetSongPackRestore(id, pack);
        Player.ForceSave(true);
        MessageBus.Annouce(new Message(MessageBusType.ResetSongsList));
        UserProfileServices.Instance.OnProfileReplaced();
        LevelRankingService.OnProfileReplaced();
    }
}
