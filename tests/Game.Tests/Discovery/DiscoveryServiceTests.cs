/*
 * Runs the discovery page, the playlist search and the weekly ranking against the services that
 * LocalServices starts with the game. Answers arrive outside the game's own clock, so the tests
 * wait with WhileTimeStandsStill until a condition on the visible result holds. Forget takes songs
 * out of the local tables, so that finding them again proves that they came from the service.
 */
using Starlume.Engine;
using static Starlume.Game.Tests.LocalServices;
using static Starlume.Game.Tests.Discovery.DiscoverySamples;

namespace Starlume.Game.Tests.Discovery;

/// <summary>Discovery and the weekly ranking with the real services.</summary>
public sealed class DiscoveryServiceTests
{
    private static List<int> ShownSongs =>
        [.. GameDriver.Find<LayoutDiscovery>().Node.AllInChildren<SongCardUGUI>().Select(card => card.Model.id)];

    /// <summary>Leaves a song to the service alone.</summary>
    private static void Forget(int id)
    {
        // The song has to leave the index, the records and the summary, or a search or list could
        // still find it locally.
        var config = ConfigManager.Instance;
        config.ConfigGenreSong = null;
        config.configSongData!.RemoveFromIndex(GameDriver.Song(id));
        config.configSongData.records.RemoveAll(song => song.id == id);
        config.ConfigSongDataSummary.RemoveSongFromMainList(id);
    }

    [Fact]
    public void A_song_that_only_the_service_has_joins_searches_and_lists_once_and_is_found_offline()
    {
        using var game = LocalServices.StartGame();
        // The service has to be reachable before the song is removed and the page is opened.
        WhileTimeStandsStill(() => ContentPages.IsAvailable);
        Forget(109);
        Enter(game);

        // A search, an artist and a genre each mix local songs with those of the service: song 109
        // has to join the others, and no song may appear twice.
        foreach (var show in (Action[])[() => game.Type("SearchInput", "tchaik"), () => Go("ARTIST/20109"), () => Go("GENRE/cinematic")])
        {
            show();
            game.Run(0.5);
            WhileTimeStandsStill(() => ShownSongs.Contains(109));
            Assert.Distinct(ShownSongs);
            Assert.True(ShownSongs.Count > 1);
        }

        // From here on the service can't answer, so song 109 has to come from what was kept.
        // "swan" is a new search text, so the song itself must be searchable and not just the
        // earlier result.
        Device.IsForcedOffline = true;
        game.Press("Escape");
        game.Type("SearchInput", "swan");
        Assert.Equal([109], ShownSongs);
        foreach (var path in (string[])["ARTIST/20109", "GENRE/cinematic"])
        {
            Go(path);
            game.Run(0.5);
            Assert.Contains(109, ShownSongs);
            Assert.Distinct(ShownSongs);
        }
    }

    [Fact]
    public void Searches_and_an_album_of_the_service_go_on_past_the_first_page()
    {
        using var game = LocalServices.StartGame();
        WhileTimeStandsStill(() => ContentPages.IsAvailable);
        // With one song a page, a result of two or more songs proves that later pages were asked
        // for.
        LocalServices.PageSize = 1;
        var config = ConfigManager.Instance;
        // Collected into an array first, because Forget removes from the very list that is
        // searched here.
        int[] theirs = [.. config.configSongData!.records.Where(song => song.singerName.Contains("Baroque")).Select(song => song.id)];
        foreach (var id in theirs) Forget(id);
        Assert.True(theirs.Length > 1);
        Enter(game);
        game.Type("SearchInput", "baroque");
        game.Run(0.5);
        WhileTimeStandsStill(() => ShownSongs.Count == theirs.Length);
        game.Press("Escape");

        // Ties the album to a playlist of the service, whose songs are then added to the album's
        // own. More than 2 cached songs mean at least three pages.
        config.configSongPack!.GetPackById(4)!.qvnPlaylistId = "drama";
        Go("ALBUM/4");
        WhileTimeStandsStill(() => QVNHelper.Instance.CachePlaylists.GetValueOrDefault("drama") is { Count: > 2 });
        Assert.True(GameDriver.Find<DiscoverySongList>().rows.Count > config.configSongPack.GetPackById(4)!.SongIDs.Count + 2);

        SearchSongToAddViewController.Create(Playlists.PlaylistSamples.Make("Ballet").Id, null);
        game.Settle();
        var page = GameDriver.Find<SearchSongToAddViewController>();
        page.OnSearchTextfieldChange("baroque");
        // This page loads on when its list is scrolled, so the scroll event is repeated until the
        // songs are there.
        WhileTimeStandsStill(() =>
        {
            page.ScrollRect_OnValueChanged(default);
            return page.list.Count == theirs.Length;
        });
    }

    [Fact]
    public void A_finished_game_enters_the_weekly_ranking_and_its_sale()
    {
        using var game = LocalServices.StartGame();
        var chart = ChartRankingManager.Instance;
        WhileTimeStandsStill(() => chart.data != null);
        // A song without an entry counts as 0 plays. In the wait below a missing entry compares as
        // false, so the waiting goes on until it appears.
        var before = chart.data!.Find(entry => entry.id == 128)?.plays ?? 0;
        GlobalService.Instance.SetSongToPlay(GameDriver.Song(128), "", GAME_PLAY_MODE.NORMAL, "");
        game.OpenScene(Scenes.ResultUI);
        WhileTimeStandsStill(() => chart.data.Find(entry => entry.id == 128)?.plays > before);

        var ranked = ConfigManager.Instance.configSongData!.GetListChart();
        Assert.Contains(ranked, song => song.id == 128);
        // The first song of the chart gets a rate of 0.1 and one outside it gets 0. The rate is
        // taken off the price: 300 coins less a tenth make 270.
        Assert.Equal((0.1f, 0f), (chart.SongInTopChart(ranked[0].id), chart.SongInTopChart(999)));
        var sold = new ConfigSongDataItem { id = ranked[0].id, types_Str = "COIN", priceCoin = 300 };
        Assert.Equal(new SongOffer(SongAccess.Coins, 270), SongOffer.Of(sold));
    }
}
