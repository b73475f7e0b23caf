/*
 * Describes the states of the discovery page to be shown as samples, and holds the steps that the
 * discovery tests share. Each sample enters the tab, brings the page to its state by a path, a
 * search or a scroll, and lets the game run a little before it counts as ready. Enter has to come
 * before Go, which looks for the page in the running game.
 */
using Starlume.Engine;
using Starlume.Game.Tests.Songs;

namespace Starlume.Game.Tests.Discovery;

internal sealed class DiscoverySamples : ISamples
{
    public Sample[] All =>
    [
        Page("rows", _ => { }),
        Page("playlists", game =>
        {
            OfferShardSongs();
            GameDriver.Find<LayoutDiscovery>().ScrollShard();
        }),
        Page("artists", _ => Go("ARTIST")),
        Page("all-playlists", _ => Go("PLAYLIST")),
        Page("genres", _ => Go("GENRE")),
        Page("albums", _ => Go("ALBUM")),
        Page("album", _ => Go("ALBUM/4/133")),
        Page("artist", _ => Go("ARTIST/pyotr-ilyich-tchaikovsky")),
        Page("search", game => game.Type("SearchInput", "beet")),
        Page("search-artists", game => game.Type("SearchInput", "folk")),
        Page("search-nothing", game => game.Type("SearchInput", "xylophone")),
    ];

    public static void Enter(GameDriver game)
    {
        game.Tap("DiscoverTab");
        game.Run(0.6);
    }

    /// <summary>
    /// Splits the path at its slashes, so "ALBUM/4/133" becomes kind, entry and song. Returns
    /// whether the place could be opened.
    /// </summary>
    public static bool Go(string path) => GameDriver.Find<DiscoveryScrollview>().Navigate(path.Split('/'), skipAnim: true);

    /// <summary>Four shard songs, of which the player has won 130.</summary>
    public static void OfferShardSongs()
    {
        AbTestNextEvolution.Default.isUsingSongShard = true;
        AbTestNextEvolution.Default.unlockShard = 10;
        // The table has one song a line with the id in the first of its tab-separated cells; four
        // of these lines become the shard table.
        var rows = BuiltIn.Need<string>("KPop_Songlist_Main_420_newBG").Split('\n');
        ConfigManager.Instance.ConfigSongShard =
            SongTable.Load([.. rows.Where(row => row.Split('\t')[0] is "110" or "122" or "124" or "130")]);
        PlayerDataService.Instance.UnlockWithShard(GameDriver.Song(130));
    }

    private static Sample Page(string name, Action<GameDriver> show) => new("Discovery/" + name, game =>
    {
        Enter(game);
        show(game);
        game.Run(0.3);
    })
    {
        StaysOpen = true,
        MayCut = ["TileName", "TileDetail", "artist"],
    };
}
