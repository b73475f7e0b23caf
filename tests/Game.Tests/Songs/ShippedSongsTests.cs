/*
 * Checks that the songs built into the game can be parsed, looked up and opened from local files.
 * The table tests load the built-in text into a bare ConfigSongData under a Headless game, while
 * the genre count needs the fully started one. File checks go through
 * GlobalService.CheckCachedData, which replaces the address passed by reference when it finds a
 * local file.
 */
using Starlume.Engine;

namespace Starlume.Game.Tests.Songs;

public class ShippedSongsTests
{
    [Fact]
    public void Every_song_that_the_game_ships_can_be_found_and_has_its_files()
    {
        using var game = new Headless();
        var table = new ConfigSongData();
        table.ManualParseFromString(BuiltIn.Need<string>("KPop_Songlist_Main_420_newBG"));
        ConfigManager.Instance.configSongData = table;

        Assert.NotEmpty(table);
        Helpers.ValidateSongConfig(table.Select(song => (song.songName, song.str_SongClip)), "the shipped table");
        // The song parser reports a bad cell in the log and carries on, so a clean load can only
        // be told from the log.
        Assert.DoesNotContain(game.Log, line => line.Contains("Song table") || line.Contains("Error line") || line.Contains("Error parse"));
        foreach (var song in table)
        {
            // This also finds duplicate ids: the lookup returns one item per id, so the other
            // record would fail the check.
            Assert.Same(song, GlobalService.Instance.GetSongDataItemFromId("", song.id));
            // The clip times must be three different ones; equal times count once.
            Assert.Equal(3, song.SongTrackClip.Distinct().Count());
            AssertHasFile(song.GetNoteDataName(), song.versionNoteData, song.urlNoteData);
            AssertHasFile(song.GetAudioFileName(), song.versionAudioFile, song.urlAudioFile);
        }
    }

    [Fact]
    public void What_the_player_likes_is_counted_for_the_genre_of_every_song()
    {
        using var game = new GameDriver();
        Assert.All(ConfigManager.Instance.configSongData!, song =>
        {
            GlobalService.Instance.SetSongToPlay(song, "", GAME_PLAY_MODE.NORMAL, "");
            // Genres are counted under their lower-case names, whatever the case in the table.
            Assert.Contains(song.genre.ToLowerInvariant(), PlayerDataService.Instance.GetPlayerData().countGenre.Keys);
        });
    }

    [Fact]
    public void A_song_file_that_is_nowhere_keeps_its_address()
    {
        using var game = new Headless();
        var address = "https://songs.example.org/none.mid";
        GlobalService.Instance.CheckCachedData("1_none.mid", 3, ref address, out var isLocal);
        Assert.Equal((false, "https://songs.example.org/none.mid"), (isLocal, address));
        // The name searched for carries the version, 3, in place of the leading 1 of the file name
        // passed in.
        Assert.Contains(game.Log, line => line.Contains("Song is not embed: local_song/3_none.mid"));
    }

    [Fact]
    public void A_shipped_song_is_there_also_when_it_cannot_be_copied()
    {
        using var game = new Headless();
        const string taken = "1_taken.mid";
        // A directory under the target's name keeps a file from being written there, so the copy
        // must fail and the song has to be served in another way.
        Directory.CreateDirectory(FileUtilities.GetWritablePath(taken));
        AssertHasFile(taken, 1, "https://songs.example.org/ode_to_joy.mid");
    }

    /// <summary>
    /// The address is this method's own copy, so the change made through ref does not reach the
    /// caller. A size above 1000 bytes rules out empty files and mere stubs.
    /// </summary>
    private static void AssertHasFile(string name, float version, string address)
    {
        GlobalService.Instance.CheckCachedData(name, (int)version, ref address, out var isLocal);
        Assert.True(isLocal, name);
        Assert.True(new FileInfo(address["file://".Length..]).Length > 1000, name);
    }
}
