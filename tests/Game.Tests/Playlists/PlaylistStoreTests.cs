/*
 * Drives the playlist store inside a running game: each test has its own GameDriver and works on
 * the single PlaylistManager.Instance. Make adds playlists through the store's own call, while
 * Record packs arbitrary text as a shared record, so that import can be given contents that no
 * export would write. The tests then compare what the store holds after renames, restarts, server
 * data, playback and imports. Limits, clock, membership and random seed are set before the call
 * they influence.
 */
using System.IO.Compression;
using System.Text;
using Starlume.Engine;

namespace Starlume.Game.Tests.Playlists;

public sealed class PlaylistStoreTests : IDisposable
{
    private readonly GameDriver _game = new();

    private static PlaylistManager Store => PlaylistManager.Instance;

    public void Dispose() => _game.Dispose();

    /// <summary>A shared record that holds this text.</summary>
    internal static string Record(string form, int version = 1)
    {
        var packed = new MemoryStream();
        // The compressor must be disposed before the bytes are read, because it writes its last
        // block only then; ToArray still works on the closed stream.
        using (var compressor = new DeflateStream(packed, CompressionLevel.Fastest)) compressor.Write(Encoding.UTF8.GetBytes(form));
        return $$"""{"Version":{{version}},"Data":"{{Convert.ToBase64String(packed.ToArray())}}"}""";
    }

    internal static Playlist Make(string name, params int[] songs)
    {
        // A refusal fails the test with the store's own error text. Song 101 is stored as
        // "song-101".
        Assert.True(Store.AddPlaylist(name, [.. songs.Select(song => $"song-{song}")], 1, false, "", out var error, out var id), error);
        return Store.GetPlaylistById(id)!;
    }

    [Fact]
    public void Names_and_the_limit_are_checked_and_the_editors_playlists_do_not_count()
    {
        var mine = Make(new string('x', 32));
        // The rows fix both the limit and the order of checks: 32 characters passed above and 33
        // fail, and an unknown id with a long name reports the name, so the name is checked before
        // the id.
        foreach (var (id, name, expected) in new[]
        {
            (mine.Id, "   ", PlaylistManager.ErrorEmptyName), ("gone", new string('x', 33), PlaylistManager.ErrorLongName),
            ("gone", "Fine", PlaylistManager.ErrorUnknown), (mine.Id, "Fine", ""),
        })
        {
            Assert.Equal((expected == "", expected), (Store.RenamePlaylist(id, name, out var error), error));
        }

        Assert.Equal((2, 5), (Store.Count, Store.CountOfPersistentPlaylist));
        Assert.All(Store.PersistentPlaylists.SelectMany(list => list.SongIds),
            id => Assert.NotNull(QVNHelper.Instance.GetSongDataFromCache(0, id)));
        // The store holds two playlists, so "Last" fills the third place and the next add is
        // refused and logged.
        Store.LimitPlaylists = 3;
        // With the clock back at 1970, a choice by creation time would not favour "Last", yet it
        // must be returned because it was added last.
        Clock.WallClock = () => DateTime.UnixEpoch;
        Assert.Same(Make("Last"), Store.GetMostCreatedPlaylist());
        var logged = EventLog.Listen().Of(() => Assert.False(Store.AddPlaylist("More", [], 0, false, "", out _, out _)));
        Assert.Equal("add_playlist_limit_reached accumulated_count=1", logged);
    }

    [Fact]
    public void The_gift_comes_once_and_stands_between_the_favourites_and_the_newest()
    {
        Make("Old", 101);
        _game.Run(0.1);
        GMTool.isCheatVip = true;
        MessageBus.Annouce(new Message(MessageBusType.ProductPurchased, "vip"));
        _game.Run(0.1);
        Make("New");
        var favouritesId = Store.GetFavorites()!.Id;
        _game.Restart(kill: true);
        Assert.Equal(["My Favorites", "Premium Playlist", "New", "Old"], Store.Playlists.Select(list => list.Name));
        Assert.Equal(favouritesId, Store.GetFavorites()!.Id);
        Assert.Equal(["covers/playlist_favourites", "covers/playlist_premium"], Store.Playlists.Take(2).Select(PlaylistCover.AddressOf));

        // Membership is on while the playlists load again, so a gift handed out twice would
        // reappear after its removal.
        GMTool.isCheatVip = true;
        Store.RemovePlaylist(Store.Playlists[1].Id);
        Store.Load(PlayerDataService.Instance.GetPlayerData().playlists);
        Assert.Equal(["My Favorites", "New", "Old"], Store.Playlists.Select(list => list.Name));
    }

    [Fact]
    public void A_membership_from_another_device_brings_the_gift_too()
    {
        PlayerDataService.Instance.SetDataFromServer(new() { UserSubscriptionType = (int)StorePackage.VIP_subscription_1week });
        _game.Run(0.1);
        Assert.Single(Store.Playlists, list => list.Name == "Premium Playlist");
    }

    [Fact]
    public void A_run_plays_every_song_once_in_order_or_shuffled()
    {
        List<int> ids = [101, 102, 103, 104, 105, 106];
        Assert.Equal(ids, Run(shuffle: false));
        // Six songs have 720 orders, one of them unshuffled, so a fixed seed keeps the next
        // comparison from failing by chance.
        Rand.Seed(1);
        var shuffled = Run(shuffle: true);
        Assert.NotEqual(ids, shuffled);
        Assert.Equal(ids, shuffled.Order());

        List<int> Run(bool shuffle)
        {
            // Songs, shuffle choice and playing mode are set in this order before the first index
            // is asked for. The run ends when the next song is null.
            Store.SetUpSongSelectedPlaylist(ids.ConvertAll(GameDriver.Song));
            Store.updateShufflePlaylist("p", shuffle);
            Store.SetIsPlayingPlaylistMode(true, "p");
            List<int> played = [ids[Store.GetNextSongIndex(isFirstSong: true)]];
            while (Store.GetNextSongInSelectedPlaylist() is { } song) played.Add(song.id);
            return played;
        }
    }

    [Fact]
    public void Shared_records_come_back_whole_and_bad_ones_give_nothing()
    {
        // Accents, Korean letters and descending songs would expose a lost encoding or a sorted
        // list.
        var mine = Make("Été 노래", 102, 101);
        var record = Store.ExportPlaylist(mine.Id);
        Assert.Matches("""^\{"Version":1,"Data":"[A-Za-z0-9+/=]+"\}$""", record);
        var copy = Store.ImportPlaylist(record)!;
        Assert.Equal(("", mine.Name, mine.IconUrl), (copy.Id, copy.Name, copy.IconUrl));
        Assert.Equal(mine.SongIds, copy.SongIds);
        Assert.Equal(3, Store.ImportPlaylist(Record("""{"name":"Old","iconIndex":3,"songIds":[]}""", version: 7))!.IconIndex);

        // Covers broken JSON, wrong kinds of value, bad data and missing or repeated fields. The
        // cut record loses twelve characters and regains its closing quote and brace, so ten
        // characters of data are missing. The last row packs small but unpacks to over two million
        // characters.
        string[] bad =
        [
            "<html>", "null", "[1]", """{"Version":1,"Data":"%%"}""", """{"Version":1,"Data":"////"}""", record[..^12] + "\"}",
            Record("null"),
            Record("""{"name":"A","iconUrl":null,"widecardUrl":null}"""), Record("""{"iconUrl":null,"songIds":[]}"""),
            Record("""{"name":7,"iconIndex":0,"songIds":[]}"""), Record("""{"iconIndex":0,"iconIndex":1,"songIds":[{}]}"""),
            Record($$"""{"name":"{{new string('a', 2_000_000)}}","iconIndex":0,"songIds":[]}"""),
        ];
        Assert.All(bad, text => Assert.Null(Store.ImportPlaylist(text)));
    }

    [Fact]
    public void The_editors_table_keeps_its_order_and_ends_at_a_blank_line()
    {
        var table = new ConfigPersistentPlaylist();
        // Columns are split at tabs and songs at semicolons, so "a;b;" gives three entries, the
        // last one empty. Row 9 stays ahead of row 1, and "Late" is never read because a blank
        // line comes first.
        table.ManualParse("header\r\n9\tCafé\ta;b;\tx\ticon\twide\textra\r\n1\r\n \r\n3\tLate\tc");
        var rows = table.GetSortedPlaylists();
        Assert.Equal([(9, "Caf?", 3, "wide"), (1, null, null, null)],
            rows.Select(row => (row.position, row.name, row.songIds?.Count, row.widecardUrl)));
        Store.Load([]);
        Store.InitPersistentPlaylists(table);
        // Two rows went in, but the one with only a position makes no playlist.
        Assert.Equal("icon", Assert.Single(Store.PersistentPlaylists).IconUrl);
    }
}
