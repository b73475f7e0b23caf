/*
 * Holds the parameter layout of the simple events and turns a caller's bare values into named
 * parameters. Build walks the keys of one event in order, takes the next value for each ordinary
 * key and fills in the connection and the count itself. The markers at the end of a key decide
 * what an empty value does. The count is taken from AnalyticsHelper only once the event is certain
 * to be kept, so Build has a side effect and should run once for each event sent.
 */
namespace Starlume;

/// <summary>
/// The simple events, each with the keys of its parameters in order. The caller gives one value for each key, except for the
/// connection and the event's own count, which are filled in. A key that ends in "?" is left out when its value is empty;
/// an empty value for a key that ends in "!" drops the whole event.
/// </summary>
internal static class EventCatalogue
{
    /// <summary>
    /// Build recognises this key by its exact text. It takes no value from the caller and, with a
    /// marker added, would be treated as an ordinary key.
    /// </summary>
    private const string Count = AnalyticsHelper.ACCUMULATED_COUNT;

    /// <summary>The same count under the spelling by which the reports know it for some events.</summary>
    private const string Count2 = "accummulated_count";

    /// <summary>
    /// Filled from AnalyticsHelper.OnlineStatus() when the event is built, so callers pass no value
    /// for it.
    /// </summary>
    private const string Connection = "connection";

    /// <summary>
    /// Values are matched by position alone, so reordering the keys of an entry means reordering
    /// the arguments of its callers. The two "Song_replay_3stars" entries, for example, take id
    /// before no, while the other replay entries take no before id. Names are case-sensitive, and a
    /// name entered twice would silently keep the later entry.
    /// </summary>
    private static readonly Dictionary<string, string[]> Keys = new()
    {
        // Songs
        ["song_preview"] = ["song_id", "No?"],
        ["Song_start_unique_recommend"] = ["quantity"],
        ["Song_start_unique_special"] = ["quantity"],
        ["Song_end_recommend"] = ["time_played"],
        ["Song_replay_3stars_songlist_normal"] = ["id", "no"],
        ["Song_replay_3stars_result_normal"] = ["id", "no"],
        ["Song_replay_songlist_normal"] = ["no", "id"],
        ["Song_replay_songlist_special"] = ["no", "id"],
        ["Song_replay_result_normal"] = ["no", "id"],
        ["Song_replay_result_special"] = ["no", "id"],
        ["fn_song_end_tutorial_v2"] = [],
        ["reward_3songs_free1h"] = [Count2],
        ["song_force_close"] = [Count, "song_play_type"],

        // Economy and themes
        ["Normal song purchase"] = ["song_name", "source", "from?"],
        ["shop_popup_show"] = [Count, "location!"],
        ["theme_preview"] = ["theme_id", "order", "unlock_type", "location", "preview_section_loading", Connection, Count2],
        ["theme_unlock"] = ["theme_id", "order", "unlock_type", "location", "preview_section_loading", Connection, Count2],
        ["PaymentSuccess"] = ["From"],

        // Rewards and ads
        ["is_reward_song_shown"] = ["song_name?", "reward_song_name?", "progress", Count],
        ["is_reward_song_close"] = [],
        ["is_reward_song_received"] = ["song_name", "is_reward_song_progress", "is_ad_unlock_song", Count],
        ["song_shard_received"] = ["amount", "source"],
        ["song_shard_click"] = [],
        ["song_unlock_shard_received"] = [],
        ["fullscreen_started"] = [],
        ["rewarded_started"] = ["for"],
        ["Lvlup"] = ["Level"],

        // Missions, tournaments and live events
        ["quest_click"] = ["quest_id", "reward_pack_no", "category", "progression", Count2],
        ["quest_completed"] = ["quest_id", "reward_pack_no", "quest_completed_no", Count2],
        ["mission_reward_received"] = ["reward_type", "location", Count2],
        ["tour_popup_intro_shown"] = [],
        ["tour_popup_confirmed"] = [],
        ["tour_info_shown"] = [],
        ["tour_reward_received"] = ["season", "highscore", "crown_no", "rank", "reward_received", Count2],
        ["crosspromo_click"] = ["party_id", Count],

        // Account and social
        ["fb_login_click"] = [Count, "location!"],
        ["login_fail_popup_show"] = [Count, "location!"],
        ["fb_login_success"] = [Count, "location!"],
        ["data_sync_popup_show"] = [Count, "option", "location!"],
        ["FB Invite Friend Click"] = [],
        ["FB Invite Friend Click setting"] = [],
        ["Fb Invite Success"] = [],
        ["Fb Invite Success setting"] = [],
        ["avt_change_close"] = [Count, "id!", "own_number"],
        ["ldb_click"] = [Count, "location!"],

        // Screens and navigation
        ["Open scene"] = ["scene Name"],
        ["screen_view"] = ["screen_view"],
        ["screen_force_close"] = ["screen", Count],
        ["bottom_click"] = ["placement", Count],
        ["profile_impression"] = [Count],
        ["leaderboard_impression"] = [Count],
        ["ranking_enter"] = [Count],
        ["battle_impression"] = [Count],
        ["profile_engagement"] = [Count],
        ["leaderboard_engagement"] = [Count],
        ["battle_engagement"] = [Count],
        ["search_impression"] = [Count],
        ["search_engagement"] = [Count],
        ["search"] = [Count, "search_text"],
        ["song_search"] = ["action_after_search", "search_keywords", "number_of_results", Connection, "mode"],
        ["sub_cata_show"] = ["screen", "time", Count],
        ["button_click"] = ["button_name", Count],
        ["artist_select"] = ["artist", "artistid"],
        ["genre_select"] = ["genre"],
        ["artist_select_done"] = ["count"],
        ["genre_select_done"] = ["count"],

        // Tutorials and onboarding
        ["tutorial_popup_shown"] = ["feature", Count],
        ["tutorial_button_click"] = ["feature", Count],
        ["tutorial_exit_click"] = ["feature", Count],
        ["VIP_tutorial_benefit_click"] = ["benefit_screen", Count],
        ["Onboarding"] = ["Onboarding"],
        ["Challenge beginer"] = [],
        ["Challenge skilled"] = [],

        // Battle
        ["MP Step1  Begin To Moveto"] = ["Time_Range"],
        ["MP Step2 Moveto To ReadySong"] = ["Time_Range"],
        ["MP Step3 ReadySong To BattleStart"] = ["Time_Range"],
        ["MP Room Range Song"] = ["MP Room Range Song"],
        ["MP Player Score Range"] = ["Song"],
        ["MP Battle Finish"] = ["Finish_Time"],
        ["MP Player New User"] = [],
        ["Battle Mode finish"] = [],
        ["Battle Mode Win"] = [],
        ["Battle Mode Lose"] = [],
        ["emo_sent"] = [Count2, "emo_type"],
        ["spectator_mode_switch"] = [],
        ["spectator_mode_click"] = [],

        // Devices, loading and install
        ["event_device_system_info"] = ["cpu_count", "cpu_frequency", "ram"],
        ["dev_error"] = ["info"],
        ["extaudio_connect"] = ["type!", "name", "raw_type", Count],
        ["extaudio_disconnect"] = ["type!", "name", "raw_type", Count],
        ["ln_click"] = ["id", Count],
        ["loading_result"] =
            ["loading_type", "song_id", "song_name", "time", "internet_status", "result", "error_id?", "sqlite_size_kb?",
                "loading_session_id?"],
        ["check_songlist_ota"] = ["check", Connection],
        ["songlist_ota_load_start"] = ["url", Connection],
        ["songlist_ota_load_end"] = ["url", "duration", Connection],
        ["check_album_ota"] = ["check", Connection],
        ["album_ota_load_start"] = ["url", Connection],
        ["album_ota_load_end"] = ["url", "duration", Connection],
        ["new_user_installation"] = ["appsflyer_id", "media_source", "install_time", "af_message"],
        ["af_user"] = ["af_ad_id", "af_adset_id"],
    };

    /// <summary>Returns the parameters of the event and counts it; null when it is dropped. A null value leaves its key out.</summary>
    public static Dictionary<string, object>? Build(string name, params ReadOnlySpan<object?> values)
    {
        var data = new Dictionary<string, object>();
        // Remembers which of the two spellings the event uses, so that the real count lands under
        // the same key.
        string? countKey = null;
        // Advances only for keys that the caller supplies. For "song_search" it ends at 4,
        // although the entry has five keys, because the connection is filled in.
        var next = 0;
        // A name without an entry throws KeyNotFoundException, so a new event needs its entry
        // before it is sent through here.
        foreach (var key in Keys[name])
        {
            if (key is Count or Count2) countKey = key;
            // The 0 only holds the place of the count: it passes the empty checks below and is
            // overwritten after the loop. With too few values the index runs past the end and
            // throws here.
            var value = key switch
            {
                Count or Count2 => 0,
                Connection => AnalyticsHelper.OnlineStatus(),
                _ => values[next++],
            };
            // Leaves before the count is taken and before the number of values is checked.
            // "ldb_click" with an empty location returns null and its count stays as it was. Only
            // null and "" are empty here; a zero, false or a blank of spaces is kept.
            if (value is null or "" && key[^1] == '!') return null;
            // Null skips a key whatever its marker, but "" skips only a key with "?". In
            // "loading_result" an empty error id is left out, while an empty song id is sent as
            // "".
            if (value is null || (value is "" && key[^1] == '?')) continue;
            // The markers are not part of the reported name: "from?" is stored as "from" and
            // "location!" as "location".
            data[key.TrimEnd('?').TrimEnd('!')] = value;
        }

        // Reached only with enough values, so this catches surplus ones. "search" takes one value,
        // since its count is filled in; passing two ends the loop with next at 1 and throws.
        if (next != values.Length) throw new ArgumentException($"The event '{name}' takes {next} values, not {values.Length}.");
        // Counted last, so that a dropped event does not count.
        if (countKey != null) data[countKey] = AnalyticsHelper.TakeCount(name);
        // Events without keys, such as "song_shard_click", give an empty dictionary. That still
        // means send; only null means dropped.
        return data;
    }
}
