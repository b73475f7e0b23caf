/*
 * Checks the song lists that the SDK returns, using a signed-in SdkRig that xUnit builds anew for
 * each test. One test compares the packaged playlists with the service's, one stops the server to
 * see which stored page answers instead, and one lays parameter overrides over songs. Playlist
 * searches run through Try, which returns the whole response, while Playlist also insists on a
 * page.
 */
namespace Music.QVN.Tests;

public sealed class SongListTests : IDisposable
{
    private readonly SdkRig _rig = new SdkRig().SignIn();

    public void Dispose() => _rig.Dispose();

    [Fact]
    public void The_packaged_playlists_hold_the_songs_that_the_service_lists()
    {
        Assert.NotEmpty(_rig.Sdk.EmbeddedPlaylistIds);
        foreach (var id in _rig.Sdk.EmbeddedPlaylistIds)
        {
            var page = Playlist(id);
            // With the variable set to 1, the page just fetched is written to the packaged path
            // before the comparison below.
            if (Environment.GetEnvironmentVariable("STARLUME_PACK_PLAYLISTS") == "1")
                Files.Write(Utils.GetEmbeddedPlaylistPath(id + ".playlist"), JsonMapper.Plain.Write(page) + "\n");
            // The order of the ids counts as well as their presence. A loader that returns null is
            // treated as an empty page, so the failure shows the message below and not a null
            // reference.
            Assert.True(
                Ids(page).SequenceEqual(Ids(GameService.LoadEmbeddedPurePlaylist(id) ?? new())),
                $"The packaged playlist '{id}' is out of date. Run this test once with STARLUME_PACK_PLAYLISTS=1.");
        }
    }

    [Fact]
    public void Without_the_service_the_cached_page_shows_or_else_the_packaged_one()
    {
        var first = Playlist("drama", limit: 2);
        // Neither this search for the next page nor the keyword search after it may replace the
        // cached page: offline, "drama" must still give the two songs of the first search.
        _rig.Search(search => search.InPlaylist("drama").IsOnlyPlaylist(true).PageToken(first.paging.cursors.after));
        _rig.Search(search => search.InPlaylist("drama").Keyword("e"));
        var folk = Playlist("genre-folk");
        // This saved page cannot be parsed, and "fast" must later yield NullResponseData instead
        // of an exception.
        File.WriteAllText(Utils.ToSavablePath("fast.playlist"), "{ broken");
        _rig.StopServer();

        // The overrides arrive after the page was cached, so the 77 found below shows that they
        // are applied to cached songs too.
        _rig.Sdk.SetOverrideData("qvn_id,priceRuby\n" + first.data[0].id + ",77", SongReaderCSV.Delimiter.Comma);
        Assert.Equal(Ids(first), Ids(Playlist("drama")));
        Assert.Contains(Playlist("drama").data[0].song_params, pair => pair is { key: "priceRuby", value: "77" });
        Assert.Equal(Ids(folk), Ids(Playlist("genre-folk")));
        // This test has not fetched "night", so its songs cannot come from a page cached here.
        Assert.NotEmpty(Playlist("night").data);
        // An unreadable saved page, a list that was not fetched, and an id spelling a path to the
        // packaged "night" list all end without data.
        foreach (var id in (string[])["fast", "genre-classical", "../EmbeddedPlaylists/night"])
            Assert.Equal(ResultCode.NullResponseData, Try(id, 50).ResultCode);
    }

    [Fact]
    public void Overrides_replace_known_keys_and_append_new_ones()
    {
        // The header names are trimmed, and blank lines and the row with a blank id are skipped.
        // The last row for song-101 wins, so priceRuby becomes 5 and not 1, and "extra" has no
        // header to belong to.
        _rig.Sdk.SetOverrideData(
            "priceRuby\t qvn_id \tmood\r\n1\tsong-101\r\n\r\n9\t \tx\r\n5\tsong-101\tcalm\textra\r\n", SongReaderCSV.Delimiter.AutoDetect);
        // A blank text, a header without qvn_id and a row too short to hold its id each count as
        // an error, and the values set before them stay in force.
        foreach (var bad in (string[])[" ", "id,priceRuby\nsong-101,0", "priceRuby,qvn_id\n0"])
            _rig.Sdk.SetOverrideData(bad, SongReaderCSV.Delimiter.Comma);
        Assert.Equal([false, true, true, true], _rig.Spans.Select(span => span.error));

        var single = _rig.Call<SingleSongResponse>(done => _rig.Service.GetSong("song-101", done)).Data!;
        // A replaced key keeps its place, here index 4, while the unknown "mood" goes to the end.
        // Search and single lookup must agree.
        Assert.All([Search().song_params, single.song_params],
            pairs => Assert.Equal(("5", "mood", "calm"), (pairs[4].value, pairs[^1].key, pairs[^1].value)));
        Assert.Equal(["song-101"], _rig.Service.GetSongIdOfOverridedParams());

        var json = SongReaderJSON.ReadFromJson("""
            {"configs":[{"id":"song-101","song_params":[]},{"id":"song-101","song_params":[{"key":"new","value":"1"}]}]}
            """);
        // The same id comes twice, first without parameters. That gives two ids but a SongCount of
        // 1, and the parameter of the second entry still reaches the song.
        _rig.Sdk.SetSongParams(json);
        Assert.Equal(("new", 1, 2), (Search().song_params[^1].key, json.SongCount, json.GetQvnSongIds().Length));
        Assert.Empty(_rig.Service.GetSongIdOfOverridedParams());

        SongData Search() => _rig.Search(search => search.SongIds(["song-101"])).data[0];
    }

    private static IEnumerable<string> Ids(SearchSongResponse page) => page.data.Select(song => song.id);

    /// <summary>
    /// IsType demands exactly this class, so null data fails the test here, before a caller reads
    /// the page.
    /// </summary>
    private SearchSongResponse Playlist(string id, int limit = 50) => Assert.IsType<SearchSongResponse>(Try(id, limit).Data);

    private SdkResponse<ISearchSongResponse> Try(string id, int limit) =>
        _rig.TrySearch(search => search.InPlaylist(id).IsOnlyPlaylist(true).Limit(limit));
}
