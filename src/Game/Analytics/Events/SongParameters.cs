/*
 * Assembles the parameters of one song event from the song, the current run, the player's profile
 * and the running tests. Build first settles the play type, then the location, then the unlock
 * type; Location and UnlockType receive the play type by reference and may replace it, so their
 * order matters. The optional parts are added afterwards, most of them by looking the event name
 * up in the lists at the top. Building "song_result" can also reset the coin counter, so it should
 * be built once for each result.
 */
using System.Globalization;

namespace Starlume;

/// <summary>Builds the parameters that the song events share: where a song was started, how it was unlocked, and the like.</summary>
internal static class SongParameters
{
    /// <summary>
    /// Serves both as the reported location and as the sign by which UnlockType recognises the
    /// reward screen.
    /// </summary>
    private const string RewardScreen = "is_reward_screen";
    private const int UnlockByVideo = -1;

    // The events that carry a parameter or value
    private static readonly string[] WithFreeHour = ["song_start", "song_result", "song_revive", "song_fail", "song_end"];
    private static readonly string[] WithEarnedMultiplier = ["song_click", "song_unlock"];
    private static readonly string[] WithBooster = ["song_start", "song_end", "song_result", "song_ap", "me_start", "me_result"];

    /// <summary>
    /// Shares no name with WithEarnedMultiplier. Both feed "multi_score", so a name in both lists
    /// would have its total replaced by the current multiplier.
    /// </summary>
    private static readonly string[] WithTotalMultiplier =
        ["song_result", "song_fail", "song_end", "song_revive", "song_ap", "me_result", "me_start", "song_revive_free", "song_start"];

    private static readonly string[] WithSession =
        ["song_result", "song_fail", "song_end", "song_revive", "song_ap", "me_start", "song_start", "song_revive_impression"];

    private static GlobalService Run => GlobalService.Instance;
    private static PlayerDataModel Profile => PlayerDataService.Instance.GetPlayerData();

    /// <summary>The player's record of the song; null when there is none.</summary>
    public static PlayerSongModel? RecordOf(ConfigSongDataItem song) =>
        Profile.GetPlayerSongData(song.GetCorrectSongId(), out var record) ? record : null;

    public static Dictionary<string, object> Build(string name, ConfigSongDataItem song, string mode, string detail, int count)
    {
        // Each rule for the play type overrides those before it.
        var playType = RecommendedPlayType(song) ?? Run.CurrentSongPlayType;
        // The album rule applies only to the stored location. A detail given by the caller leaves
        // the play type alone even if it contains "album".
        if (string.IsNullOrEmpty(detail))
        {
            detail = Run.detailedSongLocation;
            if (detail.Contains("album")) playType = "album";
        }

        // Has to run before UnlockType, which needs the location and has the last word on the play
        // type.
        var location = Location(ref playType, out var playlistName);
        var unlockType = UnlockType(song, mode, location, ref playType);
        // The rules from here on replace one another, the later one winning: multi_ads, free1h,
        // no_ads_user and finally mega_reward in the dictionary below. A video song with
        // totalVideoUnlock 2 becomes "multi_ads" even if UnlockType returned "shard".
        if (song.levelUnlock == UnlockByVideo && song.totalVideoUnlock >= 2) unlockType = "multi_ads";
        if (song.levelUnlock == UnlockByVideo && UnlockSongToFreePlayController.IsFreePlayAllSong && IsIn(WithFreeHour, name))
            unlockType = "free1h";
        if (PlayerDataService.Instance.GetUnLockAllFreeSongs()) unlockType = "no_ads_user";

        var data = new Dictionary<string, object>(capacity: 29)
        {
            ["song_id"] = song.id,
            ["song_name"] = song.songName,
            ["song_unlock_type"] = IsMegaReward(song) ? "mega_reward" : unlockType,
            ["song_play_type"] = ProgressionSongReward.enablePopupReward ? unlockType : playType,
            ["connection"] = AnalyticsHelper.OnlineStatus(),
            ["location"] = location,
            ["detailed_song_location"] = detail,
            ["audiodevice_info"] = AnalyticsHelper.GetAudioDeviceInfo(),
            ["accumulated_count"] = count,
            ["filter_source"] = "tab_" + AnalyticsContext.SelectedSongTab,
        };
        if (name == "song_result") AddProgression(data, song);
        if (!string.IsNullOrWhiteSpace(playlistName)) data["playlist_name"] = playlistName;
        // Takes the number after the last dot: "home.list.12" gives 12. Without a dot LastIndexOf
        // returns -1 and the whole text is tried, so "7" gives 7. Text that is no number, a number
        // too large for an int, zero and negative numbers add no order.
        if (int.TryParse(detail[(detail.LastIndexOf('.') + 1)..], CultureInfo.InvariantCulture, out var order) && order > 0)
            data["song_order"] = order;
        AddBoosts(data, name);
        // The key is present for these events even without a current play; its value is then
        // empty.
        if (IsIn(WithSession, name)) data["song_session_id"] = Run.CurrentSessionSongPlay?.GUID ?? "";
        if (ABTestManager.Instance.EnableCosmeticShop) AddCosmetics(data);
        return data;
    }

    private static bool IsIn(string[] events, string name) => Array.IndexOf(events, name) >= 0;

    /// <summary>The play type on the result screen; null elsewhere.</summary>
    private static string? RecommendedPlayType(ConfigSongDataItem song)
    {
        // Null lets Build fall back on the play type of the current run.
        if (SceneManager.Instance.SceneLocation != SceneLocationForAnalytics.result || ProgressionSongReward.enablePopupReward) return null;
        var lists = QVNHelper.Instance.CachePlaylists;
        // The list under qvnID is tried only when the first lookup finds no list, not when that
        // list lacks the song. The ?? "" is there because a dictionary does not accept a null key.
        var isSuggested = Run.CurrentSongPlay is { } played
            && (lists.GetValueOrDefault(played.reco_playlist_global_v1 ?? "") ?? lists.GetValueOrDefault(played.qvnID))
                ?.Contains(song) == true;
        if (!isSuggested) return "recommended_result";
        return ABTestManager.Instance.AbQVNRecommend < 0 ? "recommended_result_playlist" : "recommended_result_arbelo";
    }

    /// <summary>
    /// The first match wins: reward screen, autoplay playlist, viewed playlist, scene. Only the
    /// playlist branch changes the play type, and it returns the same text as the location.
    /// </summary>
    private static string Location(ref string playType, out string playlistName)
    {
        playlistName = "";
        if (Run.isInRewardScreen) return RewardScreen;
        var autoplay = PlaylistManager.Instance.AutoplayPlaylistID;
        var isAutoplay = !string.IsNullOrWhiteSpace(autoplay);
        var playlist = isAutoplay ? PlaylistManager.Instance.GetPlaylistById(autoplay) : AnalyticsContext.ViewedPlaylist?.Invoke();
        // An autoplay id counts even when no playlist is found for it; the result is then
        // "discovery_playlist" without a name.
        if (isAutoplay || playlist != null)
        {
            // The names that players give their own playlists are not reported.
            if (playlist is { IsPersistent: true } or { IsFavorite: true }) playlistName = playlist.Name;
            playType = playlist is { IsPersistent: true } ? "playlist_for_you" : "discovery_playlist";
            return playType;
        }

        var scenes = SceneManager.Instance;
        // For the offer screen the scene before it is reported, which tells where the player came
        // from.
        var tag = scenes.SceneLocation == SceneLocationForAnalytics.sub_offer ? scenes.PreviousSceneLocation : scenes.SceneLocation;
        return tag == SceneLocationForAnalytics.home ? AnalyticsContext.SelectedSongTab : tag.ToString();
    }

    /// <summary>
    /// The first match wins, so kid mode hides every other reason. Branches that assign playType
    /// report the same text as unlock type and play type; the others keep the play type they were
    /// given.
    /// </summary>
    private static string UnlockType(ConfigSongDataItem song, string mode, string location, ref string playType)
    {
        if (ABTestManager.Instance.IsInKidMode) return "kid";
        if (Run.IsSongOfTheDay(song.qvnID, song.id))
            return playType = SOTDFeature.Current == null ? "song_of_the_day" : "song_of_the_day_party";
        if (Profile.song_buy.ContainsKey(song.GetCorrectSongId())) return "shard";
        if (mode == "battle_mode") return "default";
        if (location == RewardScreen) return "is_reward";
        // Reads the play type of the run, because the one passed in may already have been replaced
        // by the album, result or playlist rules.
        if (ActionFrom.IsFromActionSystem(Run.CurrentSongPlayType)) return playType = Run.CurrentSongPlayType;
        if (RecordOf(song) is not { } record) return AnalyticsHelper.ConvertSongUnlockType(song);
        // Runs even when the stored unlock type is returned below, because methods 1 and 2 also
        // set the play type. With method 1 and a stored type, the stored text is returned while
        // the play type becomes "wordhunt_reward".
        var type = record.unlockMethod switch
        {
            0 => AnalyticsHelper.ConvertSongUnlockType(song),
            1 => playType = "wordhunt_reward",
            2 => playType = "mission_reward",
            3 or 5 => "is_reward",
            _ => "",
        };
        return string.IsNullOrEmpty(record.songUnlockType) ? type : record.songUnlockType;
    }

    /// <summary>
    /// During the reward time this holds for any song, not just the unlocked or clicked one.
    /// </summary>
    private static bool IsMegaReward(ConfigSongDataItem song) =>
        MegaChestController.isMegaUnlocked(song.id) || MegaChestController.isInrewardTime
        || MegaChestController.idSongClickedInReward == song.id;

    private static void AddProgression(Dictionary<string, object> data, ConfigSongDataItem song)
    {
        // Without a progression setting the type is null, no case matches and nothing is added.
        switch (ConfigManager.Instance.configsFrb.song_reward_progression?.type)
        {
            case "coin" when Counter.coin_collected > 0:
                data["coin"] = Counter.coin_collected;
                // Reset once reported, so the next result does not repeat the coins. After 30
                // coins one result carries 30, and the next omits the key unless more were
                // collected.
                Counter.coin_collected = 0;
                break;
            case "star":
                // The record may be missing or lower than this run: a record of 2 and a run of 3
                // give 3, and no record counts as 0.
                data["highest_star"] = Math.Max(RecordOf(song)?.star ?? 0, Counter.star);
                data["new_star"] = Counter.star;
                break;
        }
    }

    private static void AddBoosts(Dictionary<string, object> data, string name)
    {
        var multiplier = MultiplierSystem.Instance;
        if (multiplier.IsUsingMultiplier && IsIn(WithTotalMultiplier, name)) data["multi_score"] = multiplier.TotalMultiplier;
        if (multiplier.IsUsingMultiplier && IsIn(WithEarnedMultiplier, name)) data["multi_score"] = multiplier.CurrentMultiplier;
        if (ABTestManager.Instance.ABTestNextEvolution.isUsingBooster && Run.boosterUsed.Length > 0 && IsIn(WithBooster, name))
            data["booster_use"] = Run.boosterUsed;
    }

    private static void AddCosmetics(Dictionary<string, object> data)
    {
        var shop = ConfigManager.Instance.CosmeticsShop;
        // A table from outside may have items of one kind only.
        if ((shop.GetTileById(Profile.ShopData.currentTileId) ?? shop.TileSets.FirstOrDefault()) is not { } tile) return;
        // Both items must be found before anything is written, so the two keys below appear
        // together or not at all.
        if ((shop.GetThemeById(Profile.ShopData.currentThemeId) ?? shop.Themes.FirstOrDefault()) is not { } theme) return;
        // Tile first, theme second, here and in the cost: ids 4 and 7 give "4_7".
        data["cosmetic_id"] = tile.id + "_" + theme.id;
        data["unlock_cost"] = tile.amount + "_" + theme.amount;
    }
}
