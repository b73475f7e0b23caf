/*
 * Back-fills events that the database lacks, taking one-off events from their stored count and
 * song events from the songs of the player's profile. Migrate is the entry point: the base form
 * queues one row without parameters, while the song form compares the profile with the recorded
 * songs and queues the missing ones as one list. Checks read the database at once, but inserts go
 * through SQLiteDBActionCoroutine, so rows may appear after Migrate has returned. The sealed
 * classes at the end supply the event name and, for songs, the least number of stars.
 */
using System.Globalization;

namespace Starlume;

/// <summary>Back-fills one event into the database. This base form is for one-off events, which are known from their counts.</summary>
public class MigratedEvent(string eventName)
{
    public readonly string eventName = eventName;

    public virtual void Migrate()
    {
        if (CheckMigratable()) InsertEventIntoDB(parameters: null);
    }

    public virtual bool CheckMigratable() => IsEventStoredInPlayerPref() && !IsEventExistInDB();

    public int GetAccumulatedCount() => AnalyticsHelper.GetAccumulatedCount(eventName, 0);
    public bool IsEventStoredInPlayerPref() => GetAccumulatedCount() > 0;
    public bool IsOrganizedEvent() => BaseEventEntity.IsOrganizedEvent(eventName);

    /// <summary>
    /// An organized event has a table of its own, where any row counts; the others share one table
    /// and are told apart by name. SQL cannot take a table name as a parameter, so it is put into
    /// the text.
    /// </summary>
    public bool IsEventExistInDB() => IsOrganizedEvent()
        ? CheckEventExistInDB("SELECT COUNT(*) > 0 FROM " + eventName)
        : CheckEventExistInDB($"SELECT COUNT(*) > 0 FROM {SQLiteTableEvent.TABLE_OTHER_EVENTS} WHERE name = ?1", eventName);

    /// <summary>
    /// The queries yield 1 or 0. If one fails, for example because the table does not exist yet,
    /// there is no row, the getter returns int.MinValue and the event counts as not recorded.
    /// </summary>
    public static bool CheckEventExistInDB(string query, params object?[] values) =>
        new SQLiteService().ExecuteQuery(query, values).GetIntValueInRow(0, 0) > 0;

    /// <summary>The recorded songs, each by its id or, without one, by its content id.</summary>
    public List<string> GetAllInDB()
    {
        if (!IsOrganizedEvent()) return [];
        var rows = new SQLiteService().ExecuteQuery("SELECT * FROM " + eventName).rows;
        // Columns 0 and 1 are the row's id and time, as the create statement orders them, so the
        // record's own fields start at 2.
        return [.. rows.Select(row => string.IsNullOrWhiteSpace(row[2]) ? row[3] : row[2]).Where(id => !string.IsNullOrWhiteSpace(id))];
    }

    public void InsertEventIntoDB(Dictionary<string, object>? parameters) => SQLiteTableEvent.Insert(eventName, parameters);

    public void InsertEventIntoDB(List<Dictionary<string, object>> rows) =>
        SQLiteDBActionCoroutine.Instance.Enqueue(new SQLiteTableEvent.EventMultiParamsDBAction(eventName, rows));
}

/// <summary>Writes one row for each song of the profile that has enough stars and is not recorded yet.</summary>
public abstract class MigratedSongEvent(string eventName, int minStars) : MigratedEvent(eventName)
{
    /// <summary>
    /// The stored count plays no part here, as CheckMigratable is not called; comparing song by
    /// song lets a partly filled table be completed.
    /// </summary>
    public override void Migrate()
    {
        var songs = PlayerDataService.Instance.GetPlayerData().SongData.Values.Where(song => song.star >= minStars).ToList();
        if (songs.Count == 0) return;
        var recorded = GetAllInDB().ToHashSet();
        // GetAllInDB gives one id for a row, which may be either kind, so both are looked up. If
        // nothing is missing, the list is empty and the queued insert returns without a write.
        InsertEventIntoDB(
        [
            .. from song in songs
               where !recorded.Contains(song.qvnId) && !recorded.Contains(song.id.ToString(CultureInfo.InvariantCulture))
               select new Dictionary<string, object> { ["song_id"] = song.id, ["song_qvn_id"] = song.qvnId },
        ]);
    }
}

// The class names are stored in the preferences.
public sealed class MigratedPassTutorial() : MigratedEvent("event_tutorial_discover_button_shown");
public sealed class MigratedDoneDemogSurvey() : MigratedEvent("demographic_survey");
public sealed class MigratedSongUnlock() : MigratedSongEvent("song_unlock", minStars: 0);
public sealed class MigratedUniqueSongStart() : MigratedSongEvent("unique_song_start", minStars: 0);
public sealed class MigratedUniqueSongEnd() : MigratedSongEvent("unique_song_end", minStars: 3);
public sealed class MigratedSongStart() : MigratedSongEvent("song_start", minStars: 0);
public sealed class MigratedSongResult() : MigratedSongEvent("song_result", minStars: 0);
public sealed class MigratedSongClick() : MigratedSongEvent("song_click", minStars: 0);
public sealed class MigratedSongAp() : MigratedSongEvent("song_ap", minStars: 0);
public sealed class MigratedMeStart() : MigratedSongEvent("me_start", minStars: 1);
public sealed class MigratedMeResult() : MigratedSongEvent("me_result", minStars: 1);
public sealed class MigratedSongEnd() : MigratedSongEvent("song_end", minStars: 3);
