/*
 * Builds the parameters of the song events from the shared song set, the running game's counters
 * and the values that only a caller knows. SendSong starts with InitProductParams, adds the keys
 * of the event's row in SongKeys through AddSongValues and sends the result. GetSongResultParams
 * does the same for a fixed set of keys but leaves the sending to its caller, so that a forced
 * close can store the parameters instead. The counters and the board are read at the time of the
 * call, so the events must be built before the game's state is reset.
 */
namespace Starlume;

/// <summary>The parameters of the song events: the shared set, followed by the keys of each event's row.</summary>
public sealed partial class AnalyticsHelper
{
    /// <summary>
    /// GetModeLog falls back to this text and ListPosition compares with it, so changing it affects
    /// both the events and the choice of list positions.
    /// </summary>
    private const string NormalMode = "normal";

    /// <summary>
    /// Must stand above SongKeys: static fields are initialized in the order of the text, and the
    /// rows below spread this array.
    /// </summary>
    private static readonly string[] GameKeys = ["song_progress", "song_score", "song_playtime", "song_last_note", "song_playtime_midi"];

    /// <summary>
    /// An empty row still sends the shared set, but a missing row makes SendSong throw. Keys such
    /// as count, by, obstacle_type and unlock_progress have no computed value, so the caller has to
    /// give them.
    /// </summary>
    private static readonly Dictionary<string, string[]> SongKeys = new()
    {
        ["song_click"] = [],
        ["song_impression"] = [],
        ["song_ap"] = ["genre", "category"],
        ["song_unlock"] = [],
        ["song_start"] = ["genre", "category", "theme_id"],
        ["unique_song_start"] = ["genre", "category"],
        ["song_end"] = ["song_playtime"],
        ["unique_song_end"] = ["song_playtime"],
        ["song_fail"] = [.. GameKeys, "obstacle_type", "able_to_revive", "theme_id"],
        ["song_revive"] = ["count", "song_playtime", "song_progress", "revive_type", "theme_id"],
        ["song_revive_free"] = ["count", "by", "song_playtime"],
        ["song_revive_impression"] = ["song_progress", "song_playtime", "theme_id"],
        ["song_revive_impression_free"] = [],
        ["me_start"] = ["theme_id"],
        ["me_result"] = GameKeys,
        ["multi_ads_progress"] = ["accummulated_count", "unlock_progress", "unlock_required"],
        ["multi_ads_continue"] = ["accummulated_count", "unlock_progress", "unlock_required"],
    };

    /// <summary>The song parameter set. It advances the event's count, unless only the parameters are wanted.</summary>
    public static Dictionary<string, object> InitProductParams(
        string name, ConfigSongDataItem song, string songMode = NormalMode, string detailedLocation = "", bool paramsOnly = false) =>
        SongParameters.Build(name, song, songMode, detailedLocation, paramsOnly ? GetAccumulatedCount(name, 1) : TakeCount(name));

    /// <summary>The song parameter set with the outcome of the game.</summary>
    public static Dictionary<string, object> GetSongResultParams(
        ConfigSongDataItem song, string songMode, string baseEvent = "song_result", bool paramsOnly = false)
    {
        var data = InitProductParams(baseEvent, song, songMode, "", paramsOnly);
        AddSongValues(data, song, [.. GameKeys, "accuracy", "continue_count", "achievement", "theme_id"]);
        // Replaces the value that AddSongValues has just computed from the exact share of notes.
        // This one uses the rounded percent: 1 hit of 3 notes in a clip of 90 seconds gives 34
        // percent and so 30.6 seconds, not 30.
        data["song_playtime_midi"] = GetSongPlayTimeMidi();
        return data;
    }

    /// <summary>The kind of place from which the song is played.</summary>
    public static string GetModeLog(ConfigSongDataItem? song)
    {
        var run = GlobalService.Instance;
        if (song == null) return NormalMode;
        // The order of the checks decides where several apply: a recommended song played from the
        // search scene is "search", not "dailymix", and a challenge comes before everything else.
        if (run.IsChallengeMode) return "challenge";
        if (run.PlayMode == GAME_PLAY_MODE.ONLINE) return "online";
        // Modes outside these three skip the checks of scene and song type.
        if (run.PlayMode is not (GAME_PLAY_MODE.NORMAL or GAME_PLAY_MODE.TRIALTHEMES or GAME_PLAY_MODE.DAILY_QUEST)) return NormalMode;
        if (ConfigManager.Instance.CurrentSceneType is MergeSceneType.SEARCH or MergeSceneType.DISCOVERY) return "search";
        if (song.IsSongRecommend) return "dailymix";
        if (song.Types_S is SongTypes.PACK_POPULAR or SongTypes.PACK_POPULAR_NOR or SongTypes.PACK or SongTypes.PACK_COIN
            or SongTypes.PACK_DIAMOND or SongTypes.PACK_VIDEO) return "album";
        return string.IsNullOrEmpty(run.songPlayFrom) ? NormalMode : run.songPlayFrom;
    }

    /// <summary>Percent of the notes that were hit, rounded up; computed in whole numbers, since 3 of 5 in floats comes to 61.</summary>
    public static float GetSongProgress() =>
        AnalyticsContext.Notes.Count is > 0 and var notes ? (Counter.tile_hit * 100L + notes - 1) / notes : 0;

    /// <summary>Seconds of the song that the progress stands for; 0 once the board is gone.</summary>
    public static float GetSongPlayTimeMidi() => AnalyticsContext.HasBoard ? GetSongProgress() / 100 * AnalyticsContext.ClipLength : 0;

    /// <summary>
    /// The order is fixed, so 12 perfect, 3 great, 1 good and no bad hits give "[12, 3, 1, 0]".
    /// </summary>
    public static string GetAccuracy() => "[" + Counter.pefect + ", " + Counter.great + ", " + Counter.good + ", " + Counter.bad + "]";

    /// <summary>Percent, cut to two decimals.</summary>
    public static float GetPct(int value, int total) => total == 0 ? 0 : value * 10000L / total / 100f;

    public static void AppendThemeId(Dictionary<string, object> data) => data["theme_id"] = AnalyticsContext.SelectedTheme;

    /// <summary>
    /// A song without a record counts as not having three stars.
    /// </summary>
    public static bool IsPlayed3Stars(ConfigSongDataItem song) => SongParameters.RecordOf(song) is { star: > 2 };

    public static bool IsInGameplay() => SceneManager.Instance.CurrentScene is Scenes.GamePlay or Scenes.GamePlayOnline;

    /// <summary>Sends an event of <see cref="SongKeys"/> and returns its parameters.</summary>
    /// <param name="given">The values that only the caller knows.</param>
    private static Dictionary<string, object> SendSong(
        string name, ConfigSongDataItem song, string songMode, string detail, params ReadOnlySpan<(string Key, object Value)> given)
    {
        // This takes the event's next number, so each call uses one up. The dictionary is also
        // returned to the caller, and LogStart keeps it.
        var data = InitProductParams(name, song, songMode, detail);
        AddSongValues(data, song, SongKeys[name], given);
        LogNormalAnalyticMultipleKeyValue(name, data);
        return data;
    }

    /// <summary>
    /// Adds the values of the listed keys to data. A given value goes before a computed one, and
    /// one whose key is not listed is ignored: "quantity" reaches the old form of song_unlock but
    /// not the standardized one, whose row is empty.
    /// </summary>
    private static void AddSongValues(
        Dictionary<string, object> data, ConfigSongDataItem song, string[] keys, params ReadOnlySpan<(string Key, object Value)> given)
    {
        foreach (var key in keys)
        {
            object? value = null;
            foreach (var (name, known) in given)
                if (name == key) value = known;
            // Computes only what was not given; otherwise a key like "quantity" would reach
            // OldFormValue and throw. The accummulated_count entry copies a value that must
            // already be in data, so it works only on top of the shared set.
            value ??= key switch
            {
                "genre" => NullIfEmpty(song.genre),
                "category" or "item_source" => NullIfEmpty(PlayerDataService.Instance.DiscoverySection),
                "theme_id" => AnalyticsContext.SelectedTheme,
                "song_progress" => GetSongProgress(),
                "song_score" => Counter.score,
                "song_playtime" or "time_played" or "playtime" => Counter.time_played,
                "song_last_note" or "tile_count" => Counter.tile_hit,
                "song_playtime_midi" =>
                    AnalyticsContext.Notes.Count is > 0 and var notes ? AnalyticsContext.ClipLength * Counter.tile_hit / notes : 0f,
                "accuracy" => GetAccuracy(),
                "continue_count" or "revive_count" => Counter.continue_count,
                "achievement" => Counter.star,
                "revive_type" => MegaChestController.getReviveType,
                "accummulated_count" => data[ACCUMULATED_COUNT],
                "unlock_required" => song.totalVideoUnlock,
                _ => OldFormValue(key, song),
            };
            // An unknown value leaves its key out of the event instead of sending an empty one.
            if (value != null) data[key] = value;
        }
    }

    /// <summary>
    /// Turns empty text into null, which AddSongValues drops.
    /// </summary>
    private static string? NullIfEmpty(string? text) => string.IsNullOrEmpty(text) ? null : text;

    /// <summary>The song's position in its list, for the places where that means something.</summary>
    private static int? ListPosition(ConfigSongDataItem song) =>
        GetModeLog(song) is NormalMode or "recommended_result" ? song.indexSong : null;
}
