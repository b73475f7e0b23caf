/*
 * Checks song, artist and licence queries by sending them through the SDK to a real server started
 * by the rig. The rig is signed in before a test body runs, and signing in empties its request
 * record, so a test sees only its own traffic. Searches go through the rig's fluent search
 * helpers, other calls through its callback wrapper, and the small helpers at the end reduce
 * answers to ids, artists or bytes. Some tests compare answers with the catalogue's content, while
 * others replace the server's reply or inspect the exact query strings.
 */
using System.Runtime.CompilerServices;

namespace Music.QVN.Tests;

public sealed class QueryTests : IDisposable
{
    private readonly SdkRig _rig = new SdkRig().SignIn();

    private GameService Service => _rig.Service;

    public void Dispose() => _rig.Dispose();

    [Fact]
    public void Pages_follow_each_other_also_by_their_token_alone()
    {
        // Filter, sort and direction are given only here. The later pages send just a token and a
        // limit, so the token has to carry the rest of the query.
        SearchSongResponse First(int limit) =>
            _rig.Search(search => search.Where("music_genres!=Folk").SortBy(SortBy.Name, Sort_Type.DESC).Limit(limit));
        // One large page serves as the reference for the small ones; this works as long as no more
        // than 1000 songs match.
        var whole = First(1000);
        // The list starts with the first page so that the loop can read the newest page's token; a
        // null or empty token ends it.
        var pages = new List<SearchSongResponse> { First(5) };
        while (pages[^1].paging.cursors.after is { Length: > 0 } token) pages.Add(_rig.Search(search => search.PageToken(token).Limit(5)));

        // Division rounded up: 12 songs at 5 a page give (12 + 4) / 5 = 3 pages, and 10 songs give
        // 14 / 5 = 2.
        Assert.Equal((whole.total + 4) / 5, pages.Count);
        // With fewer than three pages, no middle page would be reached by a token and left by
        // another.
        Assert.True(pages.Count > 2);
        Assert.Equal(Ids(whole), pages.SelectMany(Ids));
        Assert.All(pages, page => Assert.Equal(whole.total, page.total));
        // The second page's backward token must lead to exactly the first page.
        Assert.Equal(Ids(pages[0]), Ids(_rig.Search(search => search.PageToken(pages[1].paging.cursors.before).Limit(5))));
        Assert.DoesNotContain(whole.data, song => song.genres.Contains("Folk"));
        var names = whole.data.Select(song => song.name).ToList();
        // The sort is stable, so names that differ only in case keep their order and cannot fail
        // the comparison.
        Assert.Equal(names.OrderDescending(StringComparer.InvariantCultureIgnoreCase), names);
    }

    /// <summary>
    /// Each row names a song that must be found and one that must not. The second guards against a
    /// type or keyword being ignored, which would let the first pass on an unfiltered list.
    /// </summary>
    [Theory]
    [InlineData("", "fur ELISE", "song-105", "song-101")]
    [InlineData("", "beethoven", "song-101", "song-103")]
    [InlineData("name", "swan", "song-109", "song-101")]
    [InlineData("artist", "mozart", "song-110", "song-101")]
    [InlineData("artist_id", "paris-nights", "song-113", "song-101")]
    [InlineData("music_genres", "lo-fi", "song-108", "song-104")]
    [InlineData("tag", "children", "song-118", "song-110")]
    public void Songs_are_found_by_each_type_of_keyword(string type, string keyword, string found, string absent)
    {
        var ids = Ids(_rig.Search(search => search.Type(type).Keyword(keyword)));
        Assert.Contains(found, ids);
        Assert.DoesNotContain(absent, ids);
    }

    [Fact]
    public void Ids_and_playlists_come_in_their_own_order()
    {
        // The answer follows the order of the requested ids, not the catalogue's, and an unknown
        // id is left out without an error.
        Assert.Equal(["song-118", "song-101"], Ids(_rig.Search(search => search.SongIds(["song-118", "gone", "song-101"]))));
        Assert.Equal(["song-109", "song-111"], Ids(_rig.Search(search => search.InPlaylist("drama").IsOnlyPlaylist(true).Limit(2))));
        Assert.Contains("song-107", Ids(_rig.Search(search => search.InPlaylist("genre-folk").Where(true))));
        Assert.Equal(["song-104"], Ids(_rig.Search(search => search.ParamKey("id").ParamValue("104"))));

        // A canned reply bypasses the server's sorting, so the order seen next is made on the
        // client. Requested ids b, a come last in that order, and the unrequested c goes before
        // them. The unknown field on b must not disturb reading.
        _rig.Faults["/search"] = SdkRig.Reply(200, """{"data":[{"id":"a"},{"id":"b","unknown":1},{"id":"c"}]}""");
        Assert.Equal(["c", "b", "a"], Ids(_rig.Search(search => search.SongIds(["b", "a"]))));
    }

    [Fact]
    public void What_the_service_cannot_answer_is_an_error_with_its_reason()
    {
        Assert.Equal("There is no such playlist", _rig.TrySearch(search => search.InPlaylist("../x")).ErrorMessage);
        Assert.Equal("The page token is invalid", _rig.TrySearch(search => search.PageToken("?")).ErrorMessage);
        Assert.Equal("'colour' is not a field", _rig.TrySearch(search => search.Where("colour=red")).ErrorMessage);
        // An id that climbs out of its path must not be answered with the search result as if it
        // were a song.
        Assert.Equal(ResultCode.NullResponseData, _rig.Call<SingleSongResponse>(done => Service.GetSong("../search", done)).ResultCode);
    }

    [Fact]
    public void Parameters_go_out_in_order_and_a_keyword_cannot_change_the_request()
    {
        // Unescaped, the & would begin a new parameter and the # would end the query. The space
        // must become %20, and é its two UTF-8 bytes, C3 A9.
        _rig.Search(search => search.Keyword("rock & roll#100%+é").Limit(20));
        // The setters are called in an order unlike that of the expected query, which shows that
        // the query's order is fixed and does not follow the calls. No limit is set, so 50 is
        // expected.
        _rig.Search(search => search.ExtraFields("x").OrderBy("song_popularity:DESC").Where("speed>=1").IncludeContentIds(["c", "d"])
            .SongIds(["a", "b"]).SortBy_SongParam(Sort_Type.DESC, "k").ParamValue("v").ParamKey("k").Type("name").InPlaylist("fast")
            .Where(true));
        Artists("", SearchArtistType.Popularity, 10, 90);
        _rig.Call<SingleSongResponse>(done => Service.GetSong("song-101", done));
        var language = "language=" + Service.Language;
        // The language is pasted unescaped into the expected queries, so its form is checked
        // first.
        Assert.Matches("^[a-z]+-[A-Z0-9]+$", Service.Language);
        Assert.Equal(
            [
                $"?keyword=rock%20%26%20roll%23100%25%2B%C3%A9&only_playlist=false&{language}&limit=20",
                "?playlist=fast&type=name&song_params_key=k&song_params_value=v&sort_by=song_params.k&sort_type=DESC&only_playlist=true"
                    + $"&id_list=a,b&include_contents=c,d&{language}&limit=50&where=speed%3E=1&order_by=song_popularity:DESC&extra_fields=x",
                $"?popularity=popularity%3E=10,popularity%3C=90&{language}&limit=50",
                "?" + language,
            ],
            _rig.Requests.Select(request => request.Query));
    }

    [Fact]
    public void A_song_names_files_that_both_media_addresses_serve_and_songs_that_go_with_it()
    {
        var song = _rig.Call<SingleSongResponse>(done => Service.GetSong("song-105", done)).Data!;
        Assert.Equal(("Für Elise", "Fur Elise", "ogg", "Ludwig van Beethoven"),
            (song.Name, song.song_name.romanized_name, song.FileType, song.artists[0].name));
        Assert.InRange(int.Parse(song.Duration), 60, 300);
        Assert.InRange(song.BitRates, 32, 320);
        // Distinct keeps the order of first appearance, so this checks the order of the kinds as
        // well as their presence.
        Assert.Equal(["audio", "chart", "preview", "cover"], song.contents.Select(file => file.content_type).Distinct());
        // The artist's first file is added to the song's own, and Distinct avoids fetching a
        // shared path twice.
        foreach (var path in song.contents.Select(file => file.content_url).Append(song.artists[0].contents[0].content_url).Distinct())
            Assert.Equal(Download(Service.MediaBaseUrl + path), Download(QVNConstant.BACKUP_CDN_DOWNLOAD_BASE_URL + path));

        // ToDictionary throws on a repeated key, so the hints must also be unique.
        var hints = song.song_params.ToDictionary(param => param.key, param => param.value);
        // The song carries its recommendations twice, as a playlist name and as ids parted by
        // semicolons. Both must give the same songs in the same order.
        var similar = Ids(_rig.Search(search => search.InPlaylist(hints["reco_playlist_global_v1"]).IsOnlyPlaylist(true)));
        Assert.Equal(hints["reco_song_ids"].Split(';'), similar);
        Assert.DoesNotContain("song-105", similar);
        // IndexOf returns -1 for a missing song, so the lower bound is needed as well as the upper
        // one.
        Assert.True(Array.IndexOf(similar, "song-101") is >= 0 and < 10, "A song of the same composer comes early.");
    }

    [Fact]
    public void Artists_are_found_by_name_genre_and_popularity_and_rights_by_id()
    {
        Assert.Equal("edvard-grieg", Assert.Single(Artists("grieg", SearchArtistType.Name)).id);
        Assert.All(Artists("dance", SearchArtistType.Genre), artist => Assert.Contains("Dance", artist.genres));
        Assert.All(Artists("", SearchArtistType.Popularity, 10, 90), artist => Assert.InRange(artist.spotifyPopularity, 10, 90));
        var rights = _rig.Call<ILicenseCheckResponse>(done => Service.CheckLicenseBySongIds(["song-102", "gone", "song-101"], done)).Data!;
        Assert.Equal(["song-102", "song-101"], rights.Data);
    }

    [Fact]
    public void A_search_that_is_dropped_without_running_says_so()
    {
        // This search is run, so it must not be reported; the single log line expected below
        // covers both cases.
        _rig.Search(search => search);
        Drop();
        GC.Collect();
        // The message comes from finalization, which runs on another thread after the collection,
        // so the log may be read only after this wait.
        GC.WaitForPendingFinalizers();
        Assert.Single(_rig.Game.Log, line => line.Contains("SearchAction is NOT executed"));
    }

    private static string[] Ids(SearchSongResponse page) => [.. page.data.Select(song => song.id)];

    /// <summary>
    /// Kept out of line so that no local or register of the calling test still holds the action
    /// when the collector runs.
    /// </summary>
    [MethodImpl(MethodImplOptions.NoInlining)]
    private void Drop() => new QVNSearchAction(Service).Keyword("forgotten");

    private Artist[] Artists(string keyword, SearchArtistType type, int from = 0, int to = 0)
    {
        var artists = _rig.Call<ArtistResponse>(done => Service.SearchArtist(keyword, type, from, to, "", "", 50, done)).Data!.data;
        // Assert.All passes on an empty list, so callers rely on this check for their own to mean
        // something.
        Assert.NotEmpty(artists);
        return artists;
    }

    private byte[] Download(string url)
    {
        using var call = WebCall.Get(url).Start();
        // Frames must keep running while the download is under way, so the test pumps them instead
        // of blocking.
        _rig.Until(() => call.IsDone);
        Assert.Null(call.Error);
        return call.Bytes;
    }
}
