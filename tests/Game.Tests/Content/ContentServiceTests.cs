/*
 * Checks the game's sign-in and its reading of song records against the local services. The
 * services are connected and the configuration file is written before the start. The test then
 * waits for the sign-in and the fetched configuration, sends a search and a recommendation request
 * side by side, and compares the records with the game's own song table.
 */
using Music.QVN;
using Starlume.Engine;

namespace Starlume.Game.Tests.Content;

public class ContentServiceTests
{
    [Fact]
    public void The_game_signs_in_at_its_start_and_reads_the_records_of_the_service_as_its_own_songs()
    {
        using var game = new GameDriver(prepare: _ =>
        {
            LocalServices.Connect();
            Files.Write(Path.Combine(Files.DataFolder, RemoteConfigFile.FileName), """{ "qvn_unity_downloader": true }""");
        });
        var sdk = QVNSDK.Instance;
        SearchSongResponse? page = null;
        List<string>? recommended = null;
        // Both conditions are needed: the downloader choice comes with the configuration, which is
        // separate from the sign-in.
        LocalServices.WhileTimeStandsStill(() => sdk.CurrentInitState != InitState.Initializing && sdk.IsFirebaseConfigFetched);
        Assert.Equal((InitState.Successful, true), (sdk.CurrentInitState, sdk.IsUseFrameDownloader));
        // The limit of 1000 is meant to bring the catalogue in one page, as the comparison covers
        // the whole table.
        new QVNSearchAction(sdk.GameService).Limit(1000).OnSuccess(answer => page = answer).Run();
        new ArbeloHelper(ABTestManager.Instance.ABTestKWR.recommendAPI!).SetListQVNIDs(["song-104"]).Set_OnComplete(
            ids => recommended = ids).Request(sdk);
        LocalServices.WhileTimeStandsStill(() => page != null && recommended != null);

        // Without the main list every record is read column by column.
        var table = ConfigManager.Instance.configSongData!;
        ConfigSongDataItem.cacheSongMainList = null;
        // Tuples sort by their first item, the id, so both sides are in the same order.
        Assert.Equal(
            table.records.OrderBy(song => song.id).Select(Facts), page!.data.Select(record => Facts((ConfigSongDataItem)record)).Order());
        Assert.Contains("Folk", page.data.Single(song => song.id == recommended![0]).genres);
        Assert.DoesNotContain("song-104", recommended!);

        static (int, string, string, string, string, string) Facts(ConfigSongDataItem song) =>
            (song.id, song.songName, song.singerName, song.urlNoteData, song.urlAudioFile,
                $"{song.noteTimeUnit} {song.levelUnlock} {song.genre}");
    }
}
