/*
 * Checks how a song pack table picks the popular packs on offer as time passes and packs are
 * bought, and how a pack turns its list of ids into songs. Both tests build their tables by hand
 * beside a started game, which supplies the catalogue, the profile and the preferences.
 */
using Starlume.Engine;

namespace Starlume.Game.Tests;

public class SongPackTests
{
    [Fact]
    public void The_popular_offer_moves_on_after_its_days_and_its_grace()
    {
        const int hour = 3600;
        using var game = new GameDriver();
        var table = new ConfigSongPack();
        table.records.AddRange(Enumerable.Range(1, 5).Select(id =>
            new ConfigSongPackItem { id = id, position = id, group_pack = GROUP_PACK.POPULAR, countDownTime = 2.5f }));
        var changes = 0;
        MessageBus.Instance.Subscribe(MessageBusType.OnChangePopular, _ => changes++);

        Assert.Equal("1,2", After(0));
        // 71 hours change nothing and 2 more, 73 in all, do. That is later than the 60 hours in
        // 2.5 days.
        Assert.Equal("1,2", After(71));
        Assert.Equal("2", After(2));
        Assert.Equal("1,2", After(73));
        PlayerDataService.Instance.GetPlayerData().songpack_buy["1"] = 1;
        // While this is 1, the bought pack 1 is still offered; at -1 it drops out.
        Prefs.SetInt("SONGIN_BUY_COMMING", 1);
        Assert.Equal("1,2", After(0));
        Prefs.SetInt("SONGIN_BUY_COMMING", -1);
        Assert.Equal("2", After(0));
        PlayerDataService.Instance.GetPlayerData().songpack_buy["2"] = 1;
        Assert.Equal("", After(0));
        game.Run(0.2);
        // Four messages for the four times the result changed: to 2, back to 1,2, to 2 again, then
        // to nothing.
        Assert.Equal((-1, 4), (Prefs.GetInt("ID_CURR_SONG_POPULAR"), changes));

        string After(int hours)
        {
            // Moves the stored time back instead of the clock. After(0) writes nothing, so the
            // first call leaves the key to the table.
            if (hours > 0) Prefs.SetInt("TIME_LEFT_FOR_QUEST", Prefs.GetInt("TIME_LEFT_FOR_QUEST") - hours * hour);
            return string.Join(',', table.GetPacksByGroupActive(GROUP_PACK.POPULAR).Select(pack => pack.id));
        }
    }

    [Fact]
    public void A_pack_s_songs_are_copies_of_those_that_the_catalogue_has()
    {
        using var game = new GameDriver();
        // Split at semicolons this gives four entries, so x has index 1. The refresh reads the
        // first as 103, drops x and 99999, which the catalogue lacks, and so moves 101 to index 1.
        var pack = new ConfigSongPackItem { id = 9, str_songID = "103, 104;x;99999;101" };
        Assert.Equal(1, pack.FindSongIndex("x"));
        pack.RefreshSongDataItems();
        Assert.Equal(["103", "101"], pack.SongIDs);
        Assert.Equal((1, -1), (pack.FindSongIndex("101"), pack.FindSongIndex("x")));
        Assert.Equal(9, pack.GetSongChildByIndex(1)!.packid);
        // The catalogue's own song only gets fakePackid; the pack's copy carries packid 9.
        Assert.Equal(9, GameDriver.Song(101).fakePackid);
        Assert.NotEqual(9, GameDriver.Song(101).packid);
    }
}
