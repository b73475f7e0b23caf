/*
 * Checks how configuration texts become records and indexes. Song tables are lenient: a wrong cell
 * is logged and gets a fallback, and the song stays. The user level table is strict: one mistake
 * refuses the whole text. The remaining tests cover loading over several frames, records with
 * equal keys, and the summary that follows the installed main list.
 */
using Starlume.Engine;

namespace Starlume.Game.Tests.Songs;

public class SongTableTests
{
    [Fact]
    public void A_long_list_loads_over_several_frames_into_indexed_records()
    {
        using var game = new Headless();
        // Only songs 40, 80 and 120 get a position, and in reverse: 160, 120 and 80. Sorted by it
        // they come out as 120, 80, 40, and the rest stay out of the index.
        var rows = Enumerable.Range(1, 120).Select(id => SongTable.Row(id, (3, "1"), (38, id % 40 == 0 ? (200 - id).ToString() : "")));
        var table = new ConfigSongData();
        bool? loaded = null;

        ConfigManager.Instance.StartRoutine(table.ManualParseDataSequence(SongTable.Of(rows), success => loaded = success));
        // The first portion of 51 rows is read as soon as the routine starts, before any step. The
        // next frame brings 102, and the last 18 follow later.
        Assert.Equal(51, table.count);
        game.Step();
        Assert.Equal(102, table.count);
        game.Until(() => loaded is not null);

        Assert.True(loaded);
        Assert.Equal("Song 77", table.GetSongDataItemById(77)!.songName);
        Assert.Null(table.GetSongDataItemById(121));
        Assert.Equal([120, 80, 40], table.positions.Select(song => song.id));
    }

    [Fact]
    public void A_wrong_cell_is_reported_with_line_and_column_and_costs_no_song()
    {
        using var game = new Headless();
        var text = SongTable.Of([SongTable.Row(1), SongTable.Row(2, (4, "many"), (27, "GIFT")), SongTable.Row(3, (27, "99"))]);

        var table = new ConfigSongData();
        table.ManualParseFromString(text);

        Assert.Equal([1, 2, 3], table.Select(song => song.id));
        Assert.Equal(0, table.GetSongDataItemById(2)!.priceRuby);
        // An unknown word and an unknown number both fall back to the video type.
        Assert.All([2, 3], id => Assert.Equal(SongTypes.UNLOCK_BY_VIDEO, table.GetSongDataItemById(id)!.Types_S));
        Assert.Contains(game.Log, line => line.Contains("line 3, column 5 (priceRuby): \"many\""));
        Assert.Contains(game.Log, line => line.Contains("line 3, column 28 (types_Str): \"GIFT\""));
    }

    [Theory]
    [InlineData("1\t50\t50\t0\t0\t\n2\t100\tmany\t0\t0\t", "Line 3, column 3 (expNextToLevelUp): \"many\"")]
    [InlineData("1\t50\t50\t0\t0\t\n\n// a comment\n2\t100\t50", "Line 5, column 4 (rewardCoin): the value is missing")]
    [InlineData("1\t50\t50\t0\t0\t\tmore", "Line 2: 7 values for 6 columns")]
    [InlineData("1\t\t50\t0\t0\t", "Line 2, column 2 (expTotal)")]
    public void Other_tables_refuse_a_text_with_a_wrong_cell_and_keep_what_they_had(string rows, string mistake)
    {
        using var game = new Headless();
        var table = new ConfigUserLevel();
        Assert.True(table.AppendConfigFromData("heading\n1\t50\t50\t10\t0\t"));

        Assert.Contains(mistake, table.AppendConfigFromDataForCheck("heading\n" + rows));

        Assert.Equal(1, table.count);
        // The texts bring a new row for level 1 with a reward of 0. The old 10 shows that even
        // correct rows ahead of the mistake are not taken over.
        Assert.Equal(10, table.GetConfigUserByLevel(1)!.rewardCoin);
    }

    [Fact]
    public void Records_that_share_a_key_are_all_found()
    {
        using var game = new Headless();
        var table = new ConfigSongData();
        table.ManualParseFromString(SongTable.Of([SongTable.Row(1, (23, "HOT")), SongTable.Row(2), SongTable.Row(3, (23, "HOT"))]));

        Assert.Equal([1, 3], table.GetAllHotSong().Select(song => song.id));
        // A query for a single song gives the first in table order when several share the type.
        Assert.Equal(1, table.GetSongByTypeSong("HOT")!.id);
        Assert.Empty(table.GetAllNewSong());
    }

    [Fact]
    public void Installing_a_new_main_list_replaces_the_old_one_in_the_summary()
    {
        using var game = new Headless();
        var config = ConfigManager.Instance;
        config.configSongData = SongTable.Load(SongTable.Row(1), SongTable.Row(2));
        // The assignment itself updates the summary. Song 1 has to vanish from it, or it could
        // still be found after leaving the list. The blanks around the address are trimmed on
        // reading.
        config.configSongData = SongTable.Load(SongTable.Row(2), SongTable.Row(3, (10, " https://a.example/3.mid ")));

        Assert.Equal([2, 3], config.ConfigSongDataSummary.TotalIDConfig[SongConfigType.Main]);
        Assert.Equal("https://a.example/3.mid", config.ConfigSongDataSummary.GetSongDataItem(3)!.urlNoteData);
        Assert.Null(config.ConfigSongDataSummary.GetSongDataItem(1));
    }
}
