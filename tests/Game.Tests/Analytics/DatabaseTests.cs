/*
 * Tests the local SQLite storage: table classes that replace rows by a natural key, the query
 * service, the event tables, the size-based cleaner and the back-filling of tables at the start of
 * a new version. Writes through InsertOrUpdateIfExist and SQLiteTableEvent.Insert pass through a
 * queue that runs the first action at once and later ones a frame apart, so tests step the host
 * before reading. Rows turns a query result into text for comparison and serves both test classes.
 */
using Microsoft.Data.Sqlite;
using Starlume.Engine;

namespace Starlume.Game.Tests.Analytics;

public sealed class DatabaseTests : IDisposable
{
    private readonly Headless _host = new();

    public void Dispose() => _host.Dispose();

    [Fact]
    public void A_natural_key_replaces_its_row_and_values_stay_as_they_are()
    {
        // Has a curly quote, a plain quote and SQL text. Queries turn curly quotes into plain
        // ones, as the cells test shows, so this value comes back intact only if it never becomes
        // part of the statement.
        const string hostile = "it\u2019s'); DROP TABLE IAPHistory; --";
        SQLiteTableIAPHistory.InsertOrUpdateIfExist(new("first", 1, "monday"));
        SQLiteTableIAPHistory.InsertOrUpdateIfExist(new("other", 1, "tuesday"));
        SQLiteTableIAPHistory.InsertOrUpdateIfExist(new(hostile, 1, "monday"));
        // Only the first write has run by now. One step adds tuesday, the next replaces monday,
        // which keeps its id 1.
        Assert.Equal("1 monday first", Rows("SELECT * FROM IAPHistory"));
        _host.Step();
        Assert.Equal("1 monday first|2 tuesday other", Rows("SELECT * FROM IAPHistory"));
        _host.Step();
        Assert.Equal($"1 monday {hostile}|2 tuesday other", Rows("SELECT * FROM IAPHistory"));

        Assert.Empty(SQLiteTableLocalNotification.GetAllUnloggedNotification());
        // The time of 5,000,000,000 doesn't fit into an int, so it also checks that the column is
        // read as a long.
        var pending = new LocalNotificationEntity("a'b", 1, 5_000_000_000, 2, 3, false);
        // A different show time makes a second row, while a changed eventLogged replaces the row
        // it belongs to. Three writes therefore leave two rows, of which only pending is unlogged.
        var moved = pending with { expectedShowTimeUnix = 7 };
        foreach (var row in new[] { pending, moved, moved with { eventLogged = true } })
            new SQLiteTableLocalNotification().InsertOrReplace(row);
        Assert.Equal([pending], SQLiteTableLocalNotification.GetAllUnloggedNotification());
        Assert.Equal("False|True", Rows("SELECT eventLogged FROM LocalNotification"));
    }

    [Fact]
    public void Cells_tell_absent_from_unreadable()
    {
        var result = new SQLiteService().ExecuteQuery("SELECT \u2018abc\u2019, 7, NULL, 1.5");
        Assert.Equal("abc\t7\t\t1.5\n\n", result.ToStringFull());
        // Text that is no number reads as 0, while a cell outside the result gives the smallest
        // value of the type. A failed query has no cells, so it answers like the latter.
        Assert.Equal((0, 7, int.MinValue), (result.GetIntValueInRow(0, 0), result.GetIntValueInRow(0, 1), result.GetIntValueInRow(-1, 0)));
        Assert.Equal(long.MinValue, new SQLiteService().ExecuteQuery("SELECT COUNT(*) FROM missing").GetLongValueInRow(0, 0));
    }

    [Fact]
    public void A_query_can_only_read_and_no_statement_reaches_another_file()
    {
        new SQLiteTableIAPInfos().InsertOrReplace(new("k", "v"));
        var other = Path.Combine(Files.DataFolder, "other");
        // The last form gives the path as an expression, so looking for a plain quoted path
        // wouldn't recognise it.
        string[] outside = [$"VACUUM INTO '{other}'", $"ATTACH '{other}' AS o; CREATE TABLE o.t (a)",
            $"ATTACH '{other}' || '' AS o; CREATE TABLE o.t (a)"];
        foreach (var query in (string[])["DELETE FROM IAPInfos RETURNING id", "SELECT 1; DROP TABLE IAPInfos", "PRAGMA user_version = 3",
            .. outside])
            new SQLiteService().ExecuteQuery(query);
        foreach (var statement in outside) new SQLiteService().ExecuteNonQuery(statement);
        Assert.Equal("1 k v", Rows("SELECT * FROM IAPInfos"));
        Assert.False(File.Exists(other));
        // This recursion has no end. A finished COUNT would give one row, so the empty text shows
        // that the query was broken off.
        Assert.Equal("", Rows("WITH RECURSIVE n(x) AS (SELECT 1 UNION ALL SELECT x + 1 FROM n) SELECT COUNT(*) FROM n"));
        Assert.Contains(_host.Log, line => line.Contains("interrupted"));
    }

    [Fact]
    public void Writes_go_on_after_a_damaged_file_a_lock_and_a_failing_action()
    {
        var table = new SQLiteTableIAPInfos();
        table.InsertOrReplace(new("old", "1"));
        // Overwrites the database with text that SQLite can't open. The next query comes back
        // empty, and the unreadable file is set aside under the .damaged name.
        File.WriteAllText(SQLiteService.DatabasePath, new string('x', 5000));
        Assert.Equal("", Rows("SELECT * FROM IAPInfos"));
        Assert.True(File.Exists(SQLiteService.DatabasePath + ".damaged"));
        using (var holder = new SqliteConnection(table.DBConnectionString))
        {
            holder.Open();
            new SqliteCommand("BEGIN EXCLUSIVE", holder).ExecuteNonQuery();
            // The other connection holds the exclusive lock, so this row is lost without an
            // exception; it is missing from the final rows.
            table.InsertOrReplace(new("locked", "2"));
        }

        _host.Expect("broken action");
        // Runs and fails at once, being first in the queue. The write behind it must still be
        // carried out in the next step.
        SQLiteDBActionCoroutine.Instance.Enqueue(new BrokenAction());
        SQLiteTableIAPInfos.InsertOrUpdateIfExist(new("new", "3"));
        _host.Step();
        Assert.Equal("1 new 3", Rows("SELECT * FROM IAPInfos"));
    }

    [Fact]
    public void Events_go_to_their_own_table_or_to_the_common_one()
    {
        // Parameters with a column of their own go there, the rest into the JSON column.
        // song_id_old must not be taken for song_id, and commas and braces in values must not
        // split them.
        SQLiteTableEvent.Insert("song_start", new() { ["song_id"] = 12, ["song_name"] = "A, {B}", ["song_id_old"] = "x,y", ["score"] = 5 });
        SQLiteTableEvent.Insert("song_start", null);
        SQLiteTableEvent.Insert("shop'open", new() { ["a"] = "b" });
        SQLiteTableEvent.Insert("Open_scene", []);
        SQLiteTableEvent.InsertIntoEventEntityTable("song_end", []);
        // Of the queued inserts the first runs at once, so four steps are ample for those behind
        // it.
        _host.Step(4);
        Assert.Equal("""12 A, {B} {"song_id_old":"x,y","score":5}|  {}""",
            Rows("SELECT song_id, song_name, otherParamsJson FROM song_start"));
        Assert.Equal("""shop'open {"a":"b"}""", Rows("SELECT name, paramsJson FROM OtherEvents"));
        // Open_scene leaves no row, and an empty list of entities doesn't even create the song_end
        // table.
        Assert.Equal("song_start|OtherEvents", Rows("SELECT name FROM sqlite_master"));
    }

    /// <summary>
    /// A limit of 0 turns the cleaner off, and 5000 KB is more than the data reaches. Above the
    /// limit, success depends on the file getting smaller: a statement that deletes nothing is
    /// reported as a failure.
    /// </summary>
    [Theory]
    [InlineData(0, "DELETE FROM song_click", "")]
    [InlineData(5000, "DELETE FROM song_click", "")]
    [InlineData(20, "DELETE FROM song_click WHERE id < 0", "fail same")]
    [InlineData(20, "DELETE FROM song_click", "success smaller")]
    public void The_cleaner_runs_from_its_size_on(int limit, string statement, string expected)
    {
        var log = EventLog.Listen();
        var row = new EventSongClickEntity { song_name = new string('x', 200) };
        // 250 rows with 200 characters each come to about 49 KB, well over the limit of 20 and far
        // below 5000.
        SQLiteTableEvent.InsertIntoEventEntityTable("song_click", [.. Enumerable.Repeat(row, 250)]);
        Assert.Equal("250", Rows("SELECT COUNT(*) FROM song_click"));
        ConfigManager.Instance.configsFrb = new() { sqliteDBCleanConfig = new() { sizeExceedKB = limit, handleQuery = statement } };
        SQLiteDBCleaner.CheckCleanDB();
        Assert.Equal(expected, string.Concat(log.Events.Select(done =>
            done["result"] + (int.Parse(done["size_kb_after"]) < int.Parse(done["size_kb_before"]) ? " smaller" : " same"))));
    }

    /// <summary>
    /// Cells are joined by blanks and rows by "|". A null cell becomes empty text, and a query that
    /// fails gives an empty string like one without rows.
    /// </summary>
    internal static string Rows(string query) =>
        string.Join('|', new SQLiteService().ExecuteQuery(query).rows.Select(row => string.Join(' ', row.Values)));

    private sealed class BrokenAction : DBAction
    {
        public void DoAction() => throw new InvalidOperationException("broken action");
    }
}

public sealed class MigrationTests
{
    [Fact]
    public void The_start_of_a_new_version_back_fills_the_tables_once()
    {
        using var game = new GameDriver();
        Assert.False(File.Exists(SQLiteService.DatabasePath));
        var songs = PlayerDataService.Instance.GetPlayerData().SongData;
        songs.Clear();
        // Song 101 has 2 stars, 102 has 3, and 103 has none but a qvnID that already has a start
        // row. Back-filling thus gives starts to 101 and 102 and an end to 102 alone.
        foreach (var (id, stars, qvnId) in new[] { (101, 2, ""), (102, 3, ""), (103, 0, "known") })
            songs[$"{id}"] = new PlayerSongModel(id, 0, stars, 1, 1, false, qvnId);
        // The restart reads the saved profile, so the changed songs must be written first.
        PlayerDataService.Instance.ForceSave(true);
        SQLiteTableEvent.InsertIntoEventEntityTable("song_start", new EventSongStartEntity(),
            new EventSongStartEntity { song_qvn_id = "known" });
        AnalyticsHelper.SetAccummulatedCount("demographic_survey", 3);
        // Without a stored last version the next start counts as that of a new one. Marking
        // MigratedSongAp as done keeps song_ap empty.
        Prefs.Delete(SQLiteEventMigration.PREF_LAST_APP_VERSION);
        Prefs.SetString(SQLiteEventMigration.PREF_DONE_MIGRATION, ",MigratedSongAp");
        // The second start must find the work done; otherwise the rows would double.
        for (var start = 0; start < 2; start++)
        {
            game.Restart();
            // Gives the queued writes some frames to reach the tables before they are read.
            game.Run(0.5);
            string[] tables = ["song_start", "me_start", "song_end", "song_ap"];
            Assert.Equal(["||101|102", "101|102", "102", ""], tables.Select(table => DatabaseTests.Rows("SELECT song_id FROM " + table)));
            Assert.Equal("demographic_survey ", DatabaseTests.Rows("SELECT name, paramsJson FROM OtherEvents"));
        }

        // The shipped statement, once the tables have grown to its limit.
        var log = EventLog.Listen();
        // Only the limit is changed, so the cleaning statement is the one the configuration
        // already holds.
        ConfigManager.Instance.configsFrb.sqliteDBCleanConfig.sizeExceedKB = 1;
        SQLiteDBCleaner.CheckCleanDB();
        Assert.Equal("success", log.Last(SQLiteDBCleaner.EVENT_CHECK_CLEAN_SQLITE_DONE)["result"]);
    }
}
