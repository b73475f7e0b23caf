/*
 * Covers the lazy loader that swaps the song catalogue between normal and kid mode, and the helper
 * that fetches the regional addresses. A switch only drops the tables; the loading waits for the
 * static IsStartLazyLoading flag, which Finish raises and then watches until the loader lowers it.
 * The tests run this with working, failing and absent services and compare catalogue, preferences
 * and cached files.
 */
using System.Net;
using System.Text;
using Starlume.Engine;

namespace Starlume.Game.Tests;

public class LazyLoaderTests
{
    private static ConfigManager Config => ConfigManager.Instance;
    private static LazyConfigLoader Loader => LazyConfigLoader.Instance;

    /// <summary>
    /// Call it after a switch or a download request. Without raising the flag first, the wait would
    /// end at once with nothing loaded.
    /// </summary>
    internal static void Finish(GameDriver game)
    {
        LazyConfigLoader.IsStartLazyLoading = true;
        game.Until(() => !LazyConfigLoader.IsStartLazyLoading, 60);
    }

    [Fact]
    public void Kid_mode_and_back_change_the_catalogue_without_a_download()
    {
        using var game = LocalServices.StartGame(ServiceFault.Stopped);
        var all = Config.configSongData!.count;
        var completions = 0;
        // Counts finished passes: kid mode, normal mode and the explicit download make the 3
        // expected at the end.
        Loader.NextLazyParseConfig = () => completions++;
        Loader.SwitchToKidMode();
        // Time alone must not bring the catalogue back, as the flag is still down.
        game.Run(0.25);
        Assert.Null(Config.configSongData);
        Finish(game);
        // The upper bound all - 1 makes sure that kid mode shows fewer songs than the full
        // catalogue.
        Assert.InRange(Config.configSongData!.count, 6, all - 1);
        Assert.All(Config.configSongData, song => Assert.Equal(1, song.levelUnlock));
        Assert.All(Config.configSongPack!, pack => Assert.Equal(TypesPack.FREE, pack.TypeP));
        Assert.Equal(7, Config.configKidModeAvatar!.GetAvatars().Count);
        Assert.Equal(GameConfigModel.DEFAULT_KID_SONG_URL, Prefs.GetString("GM_KID_SONG_CONFIG"));
        game.PlaySong(118);

        Loader.SwitchToNormalMode();
        Finish(game);
        Loader.LazyDownloadAndParseConfigData();
        Finish(game);
        Assert.Equal((all, 6, 3), (Config.configSongData.count, Config.configSongPack!.count, completions));
        Assert.NotEmpty(Config.ConfigOnlineSong!);
        Assert.DoesNotContain(LocalServices.Requests, path => path.EndsWith(".txt"));
    }

    [Theory]
    [InlineData(ServiceFault.None)]
    [InlineData(ServiceFault.Stopped)]
    [InlineData(ServiceFault.Slow)]
    [InlineData(ServiceFault.Garbled)]
    public void A_newer_version_is_downloaded_and_the_switch_ends_whatever_the_services_do(ServiceFault fault)
    {
        // The services work during the start; the fault is set afterwards and, through FaultPath,
        // only hits the content downloads.
        using var game = LocalServices.StartGame();
        var isSound = fault == ServiceFault.None;
        game.Expect("Could not re download");
        game.Expect("Fail to parse Configdata");
        LocalServices.Fault = fault;
        LocalServices.FaultPath = "/content/";
        // The served pack table has one row where the shipped one has two, so the pack count tells
        // which was used. Null leaves the other paths to the normal answer.
        LocalServices.Override = path => path.Contains("kid_songpack")
            ? Encoding.UTF8.GetBytes(TableStartTests.FirstRows(ShippedTables.KidPacks, 1)) : null;
        // Version 2 is above the stored 1 and so asks for a download. If that fails, the
        // preference must stay at 1.
        Config.versionsData!.ConfigKidSongPack_Version = 2;
        Config.versionsData.ConfigSongDataKid_Version = 2;
        Config.versionsData.ConfigKidModeAvatar_Version = 2;
        // Longer frames let the world's time pass in fewer steps while the slow answers are waited
        // for.
        if (fault == ServiceFault.Slow) game.Host.FrameSeconds = 0.5;
        Loader.SwitchToKidMode();
        Finish(game);
        Assert.Equal(isSound ? 1 : 2, Config.configSongPack!.count);
        Assert.Equal(isSound ? 2 : 1, Prefs.GetInt("PREF_CONFIG_SONGPACK_KID_VERSION"));
        Assert.All(["kid_songpack_2", "kid_songdata_2", "Avt_Kid%20Mode_map_2"], file => Assert.Equal(isSound, TableCache.Exists(file)));
        Assert.NotNull(Config.configSongData!.GetSongDataItemById(118));
    }

    [Fact]
    public void The_regional_addresses_are_requested_once_and_kept()
    {
        using var host = new Headless();
        // Two bodies for three rounds. The first is no JSON and gives false, the second is kept,
        // and the third round must succeed without a request, since Dequeue on the empty queue
        // would throw.
        var bodies = new Queue<string>(["<html>", """{"url": "u", "meta": "m"}"""]);
        // Answers OK only if the request carries the access-key header.
        WebCall.Transport = (request, _) => Task.FromResult(new HttpResponseMessage(request.Headers.Contains("access-key")
            ? HttpStatusCode.OK : HttpStatusCode.Forbidden)
        {
            Content = new StringContent(bodies.Dequeue()),
        });
        Device.IsForcedOffline = false;
        Device.HasNetwork = () => true;
        var outcomes = new List<bool>();
        ConfigUrlHelper.OnRequestConfigCompleted = (isSuccess, _) => outcomes.Add(isSuccess);
        for (var i = 1; i <= 3; i++)
        {
            ConfigUrlHelper.RequestConfig();
            // A second call during a pending request must neither use up a body nor add an
            // outcome.
            if (ConfigUrlHelper.waitingRequest) ConfigUrlHelper.RequestConfig();
            host.Until(() => outcomes.Count == i);
        }

        Assert.Equal([false, true, true], outcomes);
        // No body is left in the queue, so u and m can only come from what was stored.
        host.Restart();
        ConfigUrlHelper.Init();
        Assert.Equal(("u", "m"), (ConfigUrlHelper.configUrl.url, ConfigUrlHelper.configUrl.meta));
    }
}
