/*
 * Runs the song loader against a made-up server and records what it tells the player. The
 * constructor redirects folders, network and web calls, and turns loader callbacks into short
 * lines in one list; Load starts a load, steps the host until it succeeds or fails, and returns
 * those lines. Tests change the server table, the song or the files on disk between loads and
 * compare lines and requests. ContentService takes the place of the content service where a song
 * is fetched from there.
 */
using System.IO.Pipelines;
using System.Net;
using Music.QVN;
using Starlume.Engine;
using Starlume.Game.Tests.Audio;

namespace Starlume.Game.Tests.Charts;

public sealed class LevelLoaderTests : IDisposable
{
    private const string ChartUrl = "https://songs.example/one.mid";
    private const string AudioUrl = "https://songs.example/one.wav";
    private static readonly byte[] LoginPage = "<html>Please log in</html>"u8.ToArray();

    /// <summary>
    /// Field initialisers run from top to bottom, so the host exists before the node of the loader
    /// below is made.
    /// </summary>
    private readonly Headless host = new();
    private readonly Dictionary<string, byte[]> server = new()
    {
        [ChartUrl] = new ChartWriter().Notes("main", "96@0+100 97@480+100 98@960+480").ToArray(),
        [AudioUrl] = Wave.Silence(3),
    };
    private readonly List<string> requests = [];
    private readonly List<string> events = [];
    private Level? last;
    private readonly LevelLoader2 loader = new Node("loader").Add<LevelLoader2>();
    private readonly ConfigSongDataItem song = new()
    {
        id = 7,
        songName = "One",
        urlNoteData = ChartUrl,
        urlAudioFile = AudioUrl,
        versionNoteData = 2,
        noteTimeUnit = 250,
        str_SongClip = "0;1;2",
        str_SongSpeed = "1;1;1",
    };

    public LevelLoaderTests()
    {
        // Lies under the data folder, so tests can add shipped songs and keys without touching the
        // real content.
        Files.ContentFolder = Path.Combine(Files.DataFolder, "content");
        Directory.CreateDirectory(Path.Combine(Files.ContentFolder, "Resources", "local_song"));
        Device.IsForcedOffline = false;
        Device.HasNetwork = static () => true;
        // Notes down the address first, so that requests also counts those that end in 404. An
        // address without an entry in the table is not found.
        WebCall.Transport = (request, _) =>
        {
            var url = request.RequestUri!.ToString();
            requests.Add(url);
            return Task.FromResult(server.TryGetValue(url, out var answer)
                ? new HttpResponseMessage { Content = new ByteArrayContent(answer) }
                : new HttpResponseMessage(HttpStatusCode.NotFound));
        };
        // Later lines of a message are cut off, which keeps the expected lists to one short entry
        // per message.
        loader.OnUpdateStatus += (busy, text) => events.Add((busy ? "busy " : "failed ") + text.Split('\n')[0]);
        loader.OnMidiParsed += _ => events.Add("notes");
        loader.OnSongParsed += level =>
        {
            // The level is kept because Load returns only text, and tests also look into the chart
            // and the song that was handed over.
            last = level;
            // The ending tells which way the audio came: " s clip" for a loaded clip, " s" alone
            // for the native player.
            events.Add($"{level.Chart.Notes.Count} notes of {level.Song.songName}, "
                + (level.Clip.Alive() ? $"{level.Clip.Length} s clip" : $"{StarlumeNativeAudio.Instance.GetClipLength()} s"));
        };
        Prefs.SetInt("gm_use_superpowered", 1);
    }

    public void Dispose() => host.Dispose();

    [Fact]
    public void A_song_comes_from_the_server_once_and_then_from_the_machine()
    {
        string[] whole = ["busy 141", "notes", "busy 144", "3 notes of One, 3 s"];
        Assert.Equal(whole, Load());
        var first = last!.Chart.Notes[0].timeAppear;
        // Nothing more may be reported after success, such as a late notice that loading is slow.
        host.Run(40);
        Assert.Equal(whole, events);
        // The latency must move the notes by 0.2 s even though the file comes from disk, so a load
        // has to apply the current setting anew.
        Prefs.SetFloat(ConfigManager.Instance.configs.KEY_AUDIO_LATENCY, 0.2f);
        Device.IsForcedOffline = true;
        Assert.Equal(whole, Load());
        Assert.Equal(first + 0.2f, last.Chart.Notes[0].timeAppear, 0.001f);
        Assert.Equal([ChartUrl, AudioUrl], requests);
        // The name is made of note version 2, song id 7 and the file name from the address.
        Assert.True(File.Exists(Path.Combine(Files.DataFolder, "2_7_one.mid")));
    }

    [Fact]
    public void A_shipped_song_needs_no_connection()
    {
        Device.IsForcedOffline = true;
        // The shipped chart carries the version in its name but not the song id; the audio carries
        // neither.
        Ship("2_one.mid", server[ChartUrl]);
        Ship("one.wav", server[AudioUrl]);
        Assert.Equal("3 notes of One, 3 s", Load()[^1]);

        // A copy that is valid, but not what the game ships, does not count.
        File.WriteAllBytes(song.GetLocalNoteDataPath(), new ChartWriter().Notes("main", "97@0+100 96@480+100 99@960+480").ToArray());
        File.WriteAllBytes(song.GetLocalAudioFilePath(), Wave.Silence(1));
        SP.CloseAudio();
        Assert.Equal("3 notes of One, 3 s", Load()[^1]);
        // The wrong copy on disk must have been replaced by the shipped bytes, not just passed
        // over.
        Assert.Equal(server[ChartUrl], File.ReadAllBytes(song.GetLocalNoteDataPath()));

        // The chart is still at hand, so the load gets as far as the audio and fails there for
        // want of a connection. The query of the address must not reach the log.
        song.urlAudioFile = "https://songs.example/two.wav?token=SECRET";
        Assert.Equal(["busy 141", "notes", "busy 144", "failed 140"], Load());
        Assert.DoesNotContain(host.Log, line => line.Contains("SECRET"));
    }

    [Fact]
    public void Without_the_song_player_the_audio_comes_as_a_clip()
    {
        Prefs.SetInt("gm_use_superpowered", 0);
        Assert.Equal("3 notes of One, 3 s clip", Load()[^1]);
        var progress = 0f;
        loader.OnDownloadSongProgress += value => progress = value;
        Load();
        // The second load must end its progress at 1 as well, although nothing needs to be fetched
        // again.
        Assert.Equal(1, progress);
    }

    [Theory]
    [InlineData(ChartUrl, "143")]
    [InlineData(AudioUrl, "145")]
    public void A_bad_download_is_told_and_not_kept(string url, string text)
    {
        host.Expect("Midi Failed to Load");
        var good = server[url];
        // A web page that arrives with a success status, as from a network that asks for a login.
        // The status alone cannot reveal it, so the content has to be checked.
        server[url] = LoginPage;
        Assert.Equal("failed " + text, Load()[^1]);

        server[url] = good;
        // Would fail if the page had been stored as the song, because the next load would then
        // read it from disk.
        Assert.Equal("3 notes of One, 3 s", Load()[^1]);
    }

    [Fact]
    public void Files_that_went_bad_on_the_machine_are_fetched_anew()
    {
        host.Expect("Midi Failed to Load");
        Load();
        SP.CloseAudio();
        // Cut off after 50 bytes, so the file exists and begins well but does not parse.
        File.WriteAllBytes(song.GetLocalNoteDataPath(), server[ChartUrl][..50]);
        File.WriteAllBytes(song.GetLocalAudioFilePath(), [1, 2, 3]);

        Assert.Equal("3 notes of One, 3 s", Load()[^1]);
        Assert.Equal([ChartUrl, AudioUrl, ChartUrl, AudioUrl], requests);
    }

    [Fact]
    public void An_enciphered_chart_opens_with_the_pass_phrase_of_the_game()
    {
        host.Expect("decrypt");
        host.Expect("Decrypt");
        var key = Path.Combine(Files.ContentFolder, "Resources", "GameKey.xml");
        // Must be written before the first load, since the chart below can only be opened with
        // this pass phrase.
        File.WriteAllText(key, """<Node name="GameKey"><GameKey midiKey="open sesame" /></Node>""");
        song.urlNoteData = "https://songs.example/one.encrypted";
        server[song.urlNoteData] = Cipher.Encipher(server[ChartUrl], "open sesame");
        Assert.Equal("3 notes of One, 3 s", Load()[^1]);
        // Loaded a second time to cover the copy on disk, not just the download.
        Assert.Equal("3 notes of One, 3 s", Load()[^1]);

        song.urlNoteData = "https://songs.example/two.encrypted";
        // One letter differs from the pass phrase of the game, so deciphering must fail and be
        // told like any other bad chart.
        server[song.urlNoteData] = Cipher.Encipher(server[ChartUrl], "open sesami");
        Assert.Equal("failed 143", Load()[^1]);
    }

    [Fact]
    public void A_song_that_finds_no_room_is_not_played()
    {
        host.Expect("7_two.wav");
        Load();
        song.urlAudioFile = "https://songs.example/two.wav";
        server[song.urlAudioFile] = Wave.Silence(4);
        // A folder with the name of the audio file makes storing the download fail on any system,
        // without filling a disk.
        Directory.CreateDirectory(song.GetLocalAudioFilePath());
        Assert.Equal("failed 145", Load()[^1]);
    }

    [Fact]
    public void A_new_load_takes_the_place_of_one_that_still_runs()
    {
        var other = new ConfigSongDataItem { id = 8, songName = "Other", urlNoteData = ChartUrl, urlAudioFile = AudioUrl };
        (other.str_SongClip, other.str_SongSpeed) = ("0", "1");
        // Left unfinished on purpose: the host is not stepped before Load asks for the song One.
        loader.DownLoadAndCacheSongData(other, 0);
        Assert.Equal("3 notes of One, 3 s", Load()[^1]);
        // Gives the replaced load time to report itself, if it were still running.
        host.Run(1);
        Assert.DoesNotContain(events, entry => entry.Contains("Other"));
    }

    [Fact]
    public void What_arrives_after_the_player_has_left_is_kept_for_the_next_time()
    {
        var (transport, answer) = (WebCall.Transport, new TaskCompletionSource<HttpResponseMessage>());
        // Holds back the audio answer until the test sets it; all other requests go to the usual
        // server.
        WebCall.Transport = (request, cancel) => request.RequestUri!.ToString() == AudioUrl ? answer.Task : transport(request, cancel);
        loader.DownLoadAndCacheSongData(song, 0);
        // The loader must be waiting for the audio when its node goes; destroyed earlier, it would
        // never have asked for the file.
        host.Until(() => events.Contains("busy 144"));
        loader.Node.Destroy();
        host.Step();
        answer.SetResult(new HttpResponseMessage { Content = new ByteArrayContent(server[AudioUrl]) });
        host.Until(() => File.Exists(song.GetLocalAudioFilePath()));
    }

    [Fact]
    public void A_song_that_is_chosen_again_goes_on_loading_and_stops_for_another_one()
    {
        var (transport, stopped) = (WebCall.Transport, false);
        WebCall.Transport = async (request, cancel) =>
        {
            if (request.RequestUri!.ToString() != AudioUrl) return await transport(request, cancel);
            requests.Add(AudioUrl);
            await using var watch = cancel.Register(() => stopped = true);
            // Never completes by itself and ends only by cancellation, which the line above
            // records.
            return await new TaskCompletionSource<HttpResponseMessage>().Task.WaitAsync(cancel);
        };
        // Two visits, each with its own loader that is destroyed while the audio is under way. The
        // second must join the running download, so the address is requested once and not
        // cancelled.
        foreach (var _ in (int[])[1, 2])
        {
            events.Clear();
            var visit = new Node("visit").Add<LevelLoader2>();
            visit.OnUpdateStatus += (_, text) => events.Add(text);
            visit.DownLoadAndCacheSongData(song, 0);
            host.Until(() => events.Contains("144"));
            visit.Node.Destroy();
            host.Run(1);
        }

        host.Until(() => requests.Contains(AudioUrl));
        Assert.Equal((1, false), (requests.Count(url => url == AudioUrl), stopped));
        // Choosing a different song is what finally cancels the abandoned download.
        loader.DownLoadAndCacheSongData(new() { id = 8, urlNoteData = "https://songs.example/two.mid" }, 0);
        host.Until(() => stopped);
    }

    [Fact]
    public void A_load_that_takes_long_says_so_once_and_can_still_succeed()
    {
        var (chart, pipe, progress) = (server[ChartUrl], new Pipe(), 0f);
        var transport = WebCall.Transport;
        // The stated length lets the loader turn the bytes received so far into a fraction; the
        // pipe lets the test hand them out one by one.
        var answer =
            new HttpResponseMessage { Content = new StreamContent(pipe.Reader.AsStream()) { Headers = { ContentLength = chart.Length } } };
        WebCall.Transport = (request, cancel) => request.RequestUri!.ToString() == ChartUrl ? Task.FromResult(answer)
            : transport(request, cancel);
        loader.OnDownloadSongProgress += value => progress = value;
        loader.DownLoadAndCacheSongData(song, 0);
        // Every byte must raise the progress, so the download is slow but alive throughout. The
        // notice must still come a single time.
        for (var i = 0; i < 20; i++)
        {
            var before = progress;
            pipe.Writer.AsStream().Write(chart, i, 1);
            host.Until(() => progress > before);
            host.Run(3);
        }
        Assert.Single(events, entry => entry.StartsWith("failed loading.slow", StringComparison.Ordinal));

        // A second try goes on waiting for the same file.
        Assert.True(loader.IsLoading);
        // The same answer object serves each chart request and its stream can be read just once,
        // so this works only if the new load joins the transfer in progress.
        loader.DownLoadAndCacheSongData(song, 1);
        pipe.Writer.AsStream().Write(chart, 20, chart.Length - 20);
        pipe.Writer.Complete();
        host.Until(() => events[^1] == "3 notes of One, 3 s");
        Assert.Equal((1, false), (requests.Count(url => url == AudioUrl), loader.IsLoading));
    }

    [Fact]
    public void A_song_of_the_content_service_plays_from_there_or_else_from_the_song_server()
    {
        host.Expect("Midi Failed to Load");
        song.qvnID = "abc";
        // The second "busy 141" is the new start from the song server, after the content service
        // gave nothing.
        Assert.Equal(["busy 141", "busy 141", "notes", "busy 144", "3 notes of One, 3 s"], Load());

        // The existing service has to go before the fake one is added in its place.
        QVNHelper.Instance.DestroyNow();
        var service = new Node("service").Add<ContentService>();
        service.Files = [server[ChartUrl], server[AudioUrl]];
        requests.Clear();
        // Here "notes" follows "busy 144": the chart is read after both files have arrived, unlike
        // with the song server.
        Assert.Equal(["busy 141", "busy 144", "notes", "3 notes of One, 3 s"], Load());
        Assert.Empty(requests);

        service.Files = [LoginPage, server[AudioUrl]];
        // The bad chart is told, and the loader then starts over with the song server by itself.
        Assert.Equal(["busy 141", "failed 143", "busy 141", "notes", "busy 144", "3 notes of One, 3 s"], Load());

        File.WriteAllBytes(FileUtilities.GetWritablePath("content.mid"), server[ChartUrl]);
        service.GetCacheSongData.UpdateSongIdSlotIdLocalName("abc", service.CurrentLevelDataSlotId, "content.mid", "");
        service.GetCacheSongData.UpdateSongIdSlotIdLocalName("abc", service.CurrentBGMSlotId, "content.wav", "");
        service.GetCacheSongData.SaveData();
        // The index is saved in the background. Reading it with a new CacheSongService before that
        // is done could miss the entries.
        host.Until(() => !Background.IsBusy);
        Assert.Equal("content.wav", new CacheSongService().GetLocalFileNameBySongIdAndSlotId("abc", service.CurrentBGMSlotId, ""));
        // With no files the fake would throw on any download call, so success proves that the
        // cached copies were used. The audio is the content.wav that the fake wrote earlier.
        service.Files = [];
        Device.IsForcedOffline = true;
        var progress = new List<float>();
        loader.OnDownloadSongProgress += progress.Add;
        Assert.Equal(["busy 141", "busy 144", "notes", "3 notes of One, 3 s"], Load());
        Assert.Equal([0, 0.5f, 0, 1, 0], progress);

        host.Expect("cannot be used");
        var handOvers = 0;
        loader.OnSongParsed += _ =>
        {
            // Throwing keeps the handlers added later from running, including the counter in Load,
            // so Load goes on waiting for the second hand-over. That one must come from a fresh
            // start, hence two "busy 141".
            if (handOvers++ == 0) throw new InvalidOperationException();
        };
        Assert.Equal(2, Load().Count(entry => entry == "busy 141"));
    }

    [Fact]
    public void A_song_without_tile_length_gets_its_board_speed_from_the_tempo_each_time_anew()
    {
        server[ChartUrl] = new ChartWriter("").Notes("piano", "60@0+20 61@100+20 62@200+20 63@300+20 64@400+20 65@500+600").ToArray();
        (song.noteTimeUnit, song.beginDistanceBySecond) = (0, 48);
        for (var i = 0; i < 2; i++)
        {
            Assert.Equal("6 notes of One, 3 s", Load()[^1]);
            // The tile is 48 * 1.125 = 54 ticks, and the board speed is 120 beats per minute times
            // 15.75. The second round would differ if the first had written its result back into
            // the song, as it would then start from 1890 instead of 48.
            Assert.Equal((54, 120 * 15.75f), (last!.Chart.TickPerTile, last.Song.beginDistanceBySecond));
        }
    }

    /// <summary>What the loader says until it has succeeded or failed.</summary>
    private List<string> Load()
    {
        // The condition below looks at the last entry, so the loader must have reported something
        // by the time the host first checks it.
        events.Clear();
        var parsed = 0;
        void Count(Level level) => parsed++;
        // Added after the handler of the constructor, so the line about the finished song is
        // already in the list when the count rises.
        loader.OnSongParsed += Count;
        loader.DownLoadAndCacheSongData(song, 0);
        host.Until(() => parsed > 0 || events[^1].StartsWith("failed", StringComparison.Ordinal), what: string.Join(", ", events));
        // The loader lives as long as the test, so without this each further load would add one
        // more counter.
        loader.OnSongParsed -= Count;
        // A copy, as the next load clears the shared list.
        return [.. events];
    }

    private static void Ship(string name, byte[] content) =>
        File.WriteAllBytes(Path.Combine(Files.ContentFolder, "Resources", "local_song", name), content);

    private sealed class ContentService : QVNHelper
    {
        /// <summary>
        /// The chart comes first and the audio second. Tests replace the array to change what the
        /// service delivers.
        /// </summary>
        public byte[][] Files = [];

        /// <summary>
        /// Answers within the call itself and hands the chart over as bytes; no file is written for
        /// it.
        /// </summary>
        public override void DownloadLevelData(string songId, string? contentId, Action<string>? onError, Action<float>? onProgress,
            Action<DownloadInfo>? onSuccess, CancellationToken unwanted) =>
            onSuccess!(new DownloadInfo { localPath = "chart.mid", bytes = Files[0], downloadedTime = 1 });

        public override void DownloadMp3(string songId, string? contentId, Action<string>? onError, Action<float>? onProgress,
            Action<DownloadInfo>? onSuccess, CancellationToken unwanted)
        {
            // The qualified name is needed because the field Files hides the class of that name
            // here.
            var path = Path.Combine(Engine.Files.DataFolder, "content.wav");
            File.WriteAllBytes(path, Files[1]);
            onSuccess!(new DownloadInfo { localPath = path, downloadedTime = 1 });
        }
    }
}
