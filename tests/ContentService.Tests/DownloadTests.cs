/*
 * Tests how GameService fetches the file of a song from SdkRig's server, keeps it on the device
 * and reports failures. Faults replace the server's answer for a path, while Paths and Requests
 * record what arrived. Most tests go through Download, which can run a meanwhile action while the
 * call is still open. Pass moves the game's clock in that time, so that limits run out in
 * simulated seconds.
 */
using Microsoft.AspNetCore.Http;

namespace Music.QVN.Tests;

public sealed class DownloadTests : IDisposable
{
    private const string ChartSlot = "a1f35c00-b68c-4739-996d-5aa88ceb10d6";
    private const string Main = "/songs/ode_to_joy.mid";
    private const string Backup = "/starlume/production/media" + Main;

    private readonly SdkRig _rig = new SdkRig().SignIn();
    private readonly RecordedAnalytics _analytics = new();
    private readonly List<float> _progress = [];

    private static string LocalFile => Utils.ToSavablePath("ode_to_joy.mid");
    private static byte[] Chart => File.ReadAllBytes(Path.Combine(Files.ContentFolder, "Resources/local_song/1_ode_to_joy.mid"));
    /// <summary>
    /// Backup ends in Main, so the paths are compared whole; a comparison of endings would count a
    /// backup request twice.
    /// </summary>
    private (int Main, int Backup) Attempts => (_rig.Paths.Count(path => path == Main), _rig.Paths.Count(path => path == Backup));

    public void Dispose() => _rig.Dispose();

    /// <summary>
    /// A failing main address gets three requests before the backup gets one. The reported retry is
    /// 0 just for the plain downloader that succeeds at once; the frame downloader already reports
    /// 1 there.
    /// </summary>
    [Theory]
    [InlineData(false, false, 1, 0, 0)]
    [InlineData(true, false, 1, 0, 1)]
    [InlineData(false, true, 3, 1, 1)]
    [InlineData(true, true, 3, 1, 1)]
    public void A_file_comes_from_its_url_or_the_backup(bool frames, bool mainFails, int main, int backup, long retry)
    {
        _rig.Sdk.SetUseFrameDownloader(frames);
        if (mainFails) _rig.Faults[Main] = SdkRig.Reply(500, "");
        var info = Download().Data!;
        Assert.Equal(Chart, info.bytes);
        Assert.Equal((LocalFile, (main, backup), 1f), (info.localPath, Attempts, _progress[^1]));
        // The end of the host name is part of the check because the backup path ends in the main
        // path and would match it too.
        Assert.EndsWith(".example" + (mainFails ? Backup : Main), info.url);
        Assert.Equal("bundleID=game.test", _rig.Requests.Last().Headers["Cookie"]);
        Assert.Equal(retry, _analytics.Single("qvn_download_content_success")["retry_time"]);
        Assert.Empty(_rig.Sdk.HoneycombManager.OpenSpans);

        // Collects the places where a token could show up: log, spans, analytics values and the
        // names, not the contents, of the files in the data folder.
        var everything = string.Join('\n', [
            .. _rig.Game.Log, .. _rig.Spans.Select(span => JsonMapper.General.Write(span)), .. Directory.GetFiles(Files.DataFolder),
            .. _analytics.Events.SelectMany(sent => sent.Parameters.Values).Select(value => value.ToString())]);
        Assert.All([_rig.Service.CurrentToken, _rig.Service.RefreshToken], token => Assert.DoesNotContain(token, everything));
    }

    /// <summary>
    /// The main address gets three attempts in each case. With the plain downloader the backup gets
    /// two after a network fault and one after a disk error. The frame downloader gives it three,
    /// and reports silence as a failure instead of a time-out.
    /// </summary>
    [Theory]
    [InlineData(false, "500", ResultCode.DownloadFailure, 2)]
    [InlineData(false, "cut off", ResultCode.DownloadFailure, 2)]
    [InlineData(false, "silence", ResultCode.DownloadTimeOut, 2)]
    [InlineData(false, "full disk", ResultCode.DownloadFullDisk, 1)]
    [InlineData(false, "in use", ResultCode.DownloadSharingViolation, 1)]
    [InlineData(false, "in the way", ResultCode.DownloadFileAlreadyExist, 1)]
    [InlineData(true, "500", ResultCode.DownloadFailure, 3)]
    [InlineData(true, "cut off", ResultCode.DownloadFailure, 3)]
    [InlineData(true, "silence", ResultCode.DownloadFailure, 3)]
    public void Each_failure_ends_in_its_code_and_leaves_no_file(bool frames, string fault, ResultCode code, int backupAttempts)
    {
        _rig.Sdk.SetUseFrameDownloader(frames);
        // Becomes the HResult of the IOException, and 0 marks the faults that the server plays.
        // 0x80070020 is larger than int.MaxValue, so the cast needs unchecked.
        var diskError = fault switch { "full disk" => 28, "in the way" => 17, "in use" => unchecked((int)0x80070020), _ => 0 };
        if (diskError != 0) MyWebClient.WriteFile = (_, _) => throw new IOException(fault, diskError);
        else _rig.Faults[Main] = _rig.Faults[Backup] =
            fault switch { "500" => SdkRig.Reply(500, ""), "silence" => SdkRig.Silence, _ => CutOff };

        var response = Download(meanwhile: _ =>
        {
            // Silence needs the clock moved once for each attempt, six times with the frame
            // downloader (3 + 3). Each request has to arrive first, or the time would pass before
            // its attempt is under way.
            for (var attempt = 1; fault == "silence" && attempt <= 3 + backupAttempts; attempt++)
            {
                _rig.Until(() => Attempts.Main + Attempts.Backup == attempt);
                Pass(15.1);
            }
        });
        Assert.Equal((code, (3, backupAttempts)), (response.ResultCode, Attempts));
        // The pattern also finds a partial file under a longer name.
        Assert.Empty(Directory.GetFiles(Files.DataFolder, "ode*"));
        Assert.Equal("qvn_result_fail", _analytics.Single("qvn_get_content_result")["result"]);
        // The cache names the local file even after a failure, so a name from it does not prove
        // that the file exists.
        Assert.Equal("ode_to_joy.mid", _rig.Sdk.GetCacheSongData().GetLocalFileNameBySongIdAndSlotId("song-101", ChartSlot, ""));
        Assert.Empty(_rig.Service.Stopwatches);
    }

    [Theory]
    [InlineData(false, 45)]
    [InlineData(true, 67.5)]
    public void A_stalled_transfer_gets_the_whole_time_of_an_attempt(bool frames, double seconds)
    {
        _rig.Sdk.SetUseFrameDownloader(frames);
        _rig.Faults[Main] = async (context, next) =>
        {
            await SendMost(context);
            await SdkRig.Silence(context, next);
        };
        var response = Download(meanwhile: _ =>
        {
            // SendMost delivers 800 of 1,000 bytes, so a fraction above one half shows that the
            // transfer has got that far.
            _rig.Until(() => _progress.Exists(fraction => fraction > 0.5f));
            // The stalled request is already inside its handler, so this changes the answer to the
            // next attempt alone.
            _rig.Faults.Clear();
            // Brackets the limit: with 45, the first attempt is still open after 44.5 seconds and
            // nothing stands under the final name. One more second takes it past the limit, and a
            // second attempt succeeds.
            Pass(seconds - 0.5);
            Assert.Equal((1, false), (Attempts.Main, File.Exists(LocalFile)));
            Pass(1);
        });
        Assert.Equal((true, (2, 0)), (response.IsSuccess, Attempts));
    }

    [Fact]
    public void A_file_is_fetched_once_for_each_version_and_outlasts_the_service()
    {
        Download();
        Assert.Equal("LocalCache - NA", Download().Data!.url);
        // The second Download added no request: one was for the song's record and one for the
        // file.
        Assert.Equal(["/song/song-101", Main], _rig.Paths);
        // A different id in the cached record makes the file on the device count as outdated.
        GameService.GetContent(_rig.Service.SongContent_GetFrom_MemCache("song-101")!.contents, ChartSlot, "")!.id = "newer";
        Assert.EndsWith(Main, Download().Data!.url);
        _rig.Sdk.GetCacheSongData().SaveData();
        // Background work has to end before the restart, so that the new service finds what was
        // saved.
        _rig.Until(() => !Background.IsBusy);

        _rig.Restart();
        _rig.StopServer();
        Assert.Equal(ResultCode.InvalidAccessKey, Download().ResultCode);
        // The server is down, so the result of Init is not checked. The call is still needed:
        // before it the service answers InvalidAccessKey, and after it the saved file is
        // delivered.
        _rig.Call<InitResponse>(done => _rig.Service.Init(_rig.Key, done));
        Assert.Equal(Chart, Download().Data!.bytes);
        Assert.Equal(ResultCode.SongNotFound, Download("song-102").ResultCode);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Who_asks_for_a_file_that_is_on_its_way_gets_it_from_the_same_transfer(bool frames)
    {
        _rig.Sdk.SetUseFrameDownloader(frames);
        SdkResponse<DownloadInfo>? second = null;
        // The second request comes while the first is open. Both answers have the full length, yet
        // the server saw one request.
        var first = Download(meanwhile: _ => _rig.Service.DownloadContent(ChartSlot, "song-101", "", answer => second = answer, null));
        Assert.Equal((Chart.Length, Chart.Length, 1), (first.Data!.Length, second!.Data!.Length, Attempts.Main));
    }

    [Fact]
    public void A_transfer_stops_when_nobody_wants_it_any_more()
    {
        _rig.Faults[Main] = SdkRig.Silence;
        using CancellationTokenSource first = new(), second = new();
        var answers = 0;
        foreach (var source in (CancellationTokenSource[])[first, second])
            _rig.Service.DownloadContent(ChartSlot, "song-101", "", _ => answers++, null, source.Token);
        _rig.Until(() => Attempts.Main == 1);
        first.Cancel();
        // Gives a wrong answer time to appear: as long as the second caller waits, the first
        // cancellation is not answered either. After the second one both callbacks run.
        Pass(1);
        Assert.Equal(0, answers);
        second.Cancel();
        _rig.Until(() => answers == 2);
        Assert.Equal(1, Attempts.Main);
    }

    [Fact]
    public void A_new_version_that_does_not_arrive_leaves_the_old_file_and_is_fetched_the_next_time()
    {
        Download();
        GameService.GetContent(_rig.Service.SongContent_GetFrom_MemCache("song-101")!.contents, ChartSlot, "")!.id = "newer";
        _rig.Faults[Main] = _rig.Faults[Backup] = SdkRig.Reply(500, "");
        Assert.Equal(ResultCode.DownloadFailure, Download().ResultCode);
        // The failed replacement must not touch the old file, nor count as fetched: once the
        // faults are gone, the next call goes to the main address again.
        Assert.Equal(Chart, File.ReadAllBytes(LocalFile));
        _rig.Faults.Clear();
        Assert.EndsWith(Main, Download().Data!.url);
    }

    [Fact]
    public void A_silent_service_does_not_hold_up_a_file_that_is_on_the_device()
    {
        Download();
        _rig.SignIn();
        _rig.Faults["/song/song-101"] = SdkRig.Silence;
        var response = Download(meanwhile: isAnswered =>
        {
            _rig.Until(() => !_rig.Requests.IsEmpty);
            // The answer has to come from the device within about five seconds, although the
            // request for the song's record stays open. The 60 seconds after it let that request
            // grow old with the call already answered.
            Pass(5.1);
            Assert.True(isAnswered());
            Pass(60);
        });
        Assert.Equal(Chart, response.Data!.bytes);
    }

    [Fact]
    public void Missing_songs_and_slots_and_the_switch_have_their_codes()
    {
        Assert.Equal(ResultCode.SongNotFound, Download("nothing").ResultCode);
        Assert.Equal(ResultCode.ContentNotFound, Download(slot: "nothing").ResultCode);
        // With the switch off, a song that exists is reported as missing too.
        _rig.Service.DeliversContent = false;
        Assert.Equal("Song does not found", Download().ErrorMessage);
        Assert.Equal((0, 0), Attempts);
    }

    [Fact]
    public void A_name_from_the_service_cannot_reach_other_files()
    {
        // Each name has to be refused before a request is sent: steps to a parent folder, an empty
        // name, a drive letter, a file such as preferences.json. The ordinary cover below shows
        // that the check lets normal names through.
        foreach (var url in (string[])["songs/..", "songs/", @"a\..\..\x.ogg", "x/preferences.json", "x/ProfileService", "C:x.ogg"])
            Assert.Equal(ResultCode.ExceptionFlow,
                _rig.Call<DownloadInfo>(done => _rig.Service.ContentFile_DownloadArtist(url, done, null)).ResultCode);
        Assert.Empty(_rig.Paths);
        Assert.True(
            _rig.Call<DownloadInfo>(
                done => _rig.Service.ContentFile_DownloadArtist("content/SongCover/ode_to_joy.jpg", done, null)).IsSuccess);
    }

    [Fact]
    public void Without_a_backup_the_last_failure_is_reported()
    {
        // The failure callback is what completes this call. With an empty backup link, three
        // attempts at the main address are the end.
        var response =
            _rig.Call<string>(done => new DownloaderAsync().OnDownloadFailure((code, message) => done(new(code, errorMessage: message)))
            .DownloadFileAsyncWithRetryAndBackupLink(_rig.Service.MediaBaseUrl + "songs/none.mid", "none.mid", ""));
        Assert.Equal((ResultCode.DownloadFailure, 3), (response.ResultCode, _rig.Paths.Length));
    }

    [Fact]
    public void A_record_comes_by_the_plain_request_with_or_without_compression()
    {
        foreach (var compressed in (bool[])[false, true])
        {
            _rig.Service.SetContentCompressed(compressed);
            Assert.NotEmpty(Record("song-101").contents);
            // The Accept-Encoding header is present just when compression is on.
            Assert.Equal(("", compressed), (_rig.Requests.Last().Query, _rig.Requests.Last().Headers.ContainsKey("Accept-Encoding")));
        }

        Assert.Equal(4040, Record("nothing").ResponseCode);

        SingleSongResponse Record(string id) => _rig.Await(_rig.Service.SongContent_Download(id, new("root"), new("song")));
    }

    [Fact]
    public void The_fortieth_record_leaves_the_thirty_newest()
    {
        // Ids 1 to 10 are gone afterwards and 11 to 40 remain, so the records added first are the
        // first to go.
        for (var i = 1; i <= 40; i++) _rig.Service.SongContent_SetTo_MemCache(new() { id = $"{i}" });
        Assert.Equal(Enumerable.Range(11, 30),
            Enumerable.Range(1, 40).Where(i => _rig.Service.SongContent_GetFrom_MemCache($"{i}") != null));
    }

    private static void Pass(double seconds)
    {
        // Steps of 0.1 seconds: 44.5 seconds take 445 frames.
        for (var i = 0; i < seconds * 10; i++) World.Frame(0.1);
    }

    private static async Task SendMost(HttpContext context)
    {
        // The announced length exceeds the 800 bytes sent, so the client can tell that the body is
        // incomplete. The flush sends them off before the caller stalls or aborts.
        context.Response.ContentLength = 1000;
        await context.Response.Body.WriteAsync(new byte[800]);
        await context.Response.Body.FlushAsync();
    }

    private static async Task CutOff(HttpContext context, RequestDelegate next)
    {
        await SendMost(context);
        context.Abort();
    }

    /// <summary>
    /// Calls within a test add to the same progress list; meanwhile receives a function that tells
    /// whether the answer has come.
    /// </summary>
    private SdkResponse<DownloadInfo> Download(string song = "song-101", string slot = ChartSlot, Action<Func<bool>>? meanwhile = null) =>
        _rig.Call<DownloadInfo>(done => _rig.Service.DownloadContent(slot, song, "", done, _progress.Add), meanwhile);
}
