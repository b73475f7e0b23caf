/*
 * Runs LevelLoader against an in-memory server and reads back what a load reports. The constructor
 * points folders, network and song at test values, routes web calls to `_server` and logs their
 * addresses in `_requests`. The loader's two events become short texts in `_events`, and `Load`
 * starts a load and returns the first of them. Tests therefore compare a text such as "3 notes, 3
 * s" or a three-digit code, after changing the song, the server, the disk or the connection.
 */
using System.Net;
using Starlume.Engine;
using Starlume.Game.Tests.Audio;
using Starlume.Game.Tests.Charts;
using Zelltone.Rovevazaz;

namespace Starlume.Game.Tests.OlderEngine;

public sealed class OlderLoaderTests : IDisposable
{
    private const string ChartUrl = "https://songs.example/one.mid";
    private const string AudioUrl = "https://songs.example/one.wav";

    /// <summary>
    /// Initialisers run in textual order, so this world exists before the loader's node is created
    /// below.
    /// </summary>
    private readonly Headless _world = new();
    /// <summary>
    /// The tests expect three notes of this chart at the song's initial difficulty and one at
    /// Normal, so the entries must keep that split.
    /// </summary>
    private readonly Dictionary<string, byte[]> _server = new()
    {
        [ChartUrl] = new ChartWriter().Notes("main", "96@0+100 97@480+100 98@960+480 84@0+40").ToArray(),
        [AudioUrl] = Wave.Silence(3),
    };
    private readonly List<string> _requests = [];
    private readonly List<string> _events = [];
    private readonly LevelLoader _loader = new Node("Loader").Add<LevelLoader>();
    /// <summary>
    /// Tests change this object freely, as xUnit builds a new instance of the class for each test
    /// case.
    /// </summary>
    private readonly ConfigSongDataItem _song = new()
    {
        id = 7,
        songName = "One",
        urlNoteData = ChartUrl,
        urlAudioFile = AudioUrl,
        versionNoteData = 2,
        str_SongClip = "0;1;2",
        str_SongSpeed = "1;1;1",
    };

    public OlderLoaderTests()
    {
        Files.ContentFolder = Path.Combine(Files.DataFolder, "content");
        // Needs ContentFolder from the line before, since the path is built from it.
        Directory.CreateDirectory(Path.Combine(Files.ContentFolder, "Resources", "local_song"));
        Device.IsForcedOffline = false;
        Device.HasNetwork = static () => true;
        WebCall.Transport = (request, _) =>
        {
            // Logged before the lookup, so an address that ends in NotFound is counted too, and
            // `_requests[^1]` is the present request.
            _requests.Add(request.RequestUri!.ToString());
            return Task.FromResult(_server.TryGetValue(_requests[^1], out var answer)
                ? new HttpResponseMessage { Content = new ByteArrayContent(answer) }
                : new HttpResponseMessage(HttpStatusCode.NotFound));
        };
        GlobalService.Instance.CurrentSongPlay = _song;
        // Only the leading code is kept, so tests do not depend on the wording after it. A text
        // shorter than three characters would throw here.
        _loader.OnDownloadSongError += error => _events.Add(error[..3]);
        // Count and length are read from the shared singletons, so the text shows what a load left
        // there for the game.
        _loader.OnSongParsed += _ =>
            _events.Add($"{StarlumeGameplayData.Instance.notesData!.Count} notes, {StarlumeNativeAudio.Instance.GetClipLength()} s");
    }

    public void Dispose() => _world.Dispose();

    [Fact]
    public void The_session_s_song_comes_from_the_server_once_and_then_from_the_machine()
    {
        // The argument is only logged.
        Assert.Equal("3 notes, 3 s", Load(new ConfigSongDataItem { songName = "Other" }));
        Assert.True(_loader.CheckSongpased());
        SP.CloseAudio();
        Device.IsForcedOffline = true;
        Assert.Equal("3 notes, 3 s", Load());
        // Still two addresses after two loads: the offline one was served from the disk.
        Assert.Equal([ChartUrl, AudioUrl], _requests);

        _song.difficult = Difficulty.Normal;
        Assert.Equal("1 notes, 3 s", Load());
    }

    [Fact]
    public void Shipped_songs_and_the_player_s_own_need_no_connection()
    {
        Device.IsForcedOffline = true;
        // The chart's name begins with 2, the song's versionNoteData, while the sound's name
        // carries no version.
        File.WriteAllBytes(Path.Combine(Files.ContentFolder, "Resources", "local_song", "2_one.mid"), _server[ChartUrl]);
        File.WriteAllBytes(Path.Combine(Files.ContentFolder, "Resources", "local_song", "one.wav"), _server[AudioUrl]);
        Assert.Equal("3 notes, 3 s", Load());

        (_song.urlNoteData, _song.urlAudioFile, _song.isLocalFile) = ("own.mid", "own.wav", 1);
        // Both paths are computed from the song, so the fields above must be set before the files
        // are written.
        File.WriteAllBytes(_song.GetLocalNoteDataPath(), _server[ChartUrl]);
        File.WriteAllBytes(_song.GetLocalAudioFilePath(), Wave.Silence(4));
        Assert.Equal("3 notes, 4 s", Load());

        (_song.isLocalFile, _song.urlNoteData) = (0, "https://songs.example/two.mid");
        Assert.Equal("140", Load());
        Assert.Empty(_requests);
    }

    [Theory]
    [InlineData(ChartUrl, "143")]
    [InlineData(AudioUrl, "145")]
    public void A_bad_file_is_told_and_not_kept(string url, string text)
    {
        var good = _server[url];
        // The server answers successfully with a web page; the loader must notice from the content
        // that it is no chart or sound.
        _server[url] = "<html>"u8.ToArray();
        Assert.Equal(text, Load());
        _server[url] = good;
        Assert.Equal("3 notes, 3 s", Load());

        // One that went bad on the machine fails once.
        SP.CloseAudio();
        File.WriteAllBytes(url == ChartUrl ? _song.GetLocalNoteDataPath() : _song.GetLocalAudioFilePath(), [1, 2, 3]);
        Assert.Equal(text, Load());
        // Succeeds only if the failed load did not leave the three bad bytes in use.
        Assert.Equal("3 notes, 3 s", Load());

        _song.urlNoteData = "https://songs.example/missing.mid";
        Assert.Equal("142", Load());
    }

    [Fact]
    public void The_current_engine_s_chart_of_the_same_song_is_another_file()
    {
        ConfigManager.Instance.configsFrb = new GameConfigFirebase();
        ConfigManager.Instance.configsFrb.MusicalizationConfig.generalEnabled = true;
        _song.musicaliztionMidi = "https://songs.example/one-musical.mid";
        // The path is asked for after the musical chart is set, and the file holds one note. A
        // result of three notes proves that the loader did not read it.
        File.WriteAllBytes(_song.GetLocalNoteDataPath(), new ChartWriter().Notes("main", "96@0+100").ToArray());
        Assert.Equal("3 notes, 3 s", Load());
    }

    [Fact]
    public void A_full_disk_ends_the_load_and_keeps_nothing()
    {
        ConfigManager.Instance.configs = new GameConfigModel { IS_CHECK_HARDDISK = true };
        // The chart gets through and the sound fails, as 145 is the code the sound gives
        // elsewhere.
        Device.FreeMegabytes = static () => 0;
        Assert.Equal("145", Load());
        Assert.False(File.Exists(_song.GetLocalAudioFilePath()));
    }

    [Fact]
    public void A_song_that_cannot_be_kept_does_not_play_as_the_one_before()
    {
        _world.Expect("7_two.wav");
        Load();
        _song.urlAudioFile = "https://songs.example/two.wav";
        _server[_song.urlAudioFile] = Wave.Silence(4);
        // A folder in the place of the file makes writing the sound impossible. The load has to
        // fail then, not report the 3 s clip still loaded from the first song.
        Directory.CreateDirectory(_song.GetLocalAudioFilePath());
        Assert.Equal("145", Load());
    }

    [Fact]
    public void It_fades_away_and_covers_the_screen_again_the_next_time()
    {
        _loader.BG = _loader.Node.Add<UiGroup>();
        _loader.Hide();
        // The fade lasts about a second: half done here, and over by 1.1 s, when the node is
        // switched off.
        _world.Run(0.5);
        Assert.InRange(_loader.BG.Alpha, 0.1, 0.9);
        _world.Run(0.6);
        Assert.False(_loader.Node.Active);
        // Called while the node is off. Switching it on must drop this fade, or the node would be
        // off again within the 1.2 s.
        _loader.Hide();
        _loader.Node.Active = true;
        _world.Run(1.2);
        Assert.Equal((true, 1), (_loader.Node.Active, _loader.BG.Alpha));
    }

    /// <summary>
    /// Without an argument the session's song is passed. Old events are cleared first, so the text
    /// returned belongs to this load.
    /// </summary>
    private string Load(ConfigSongDataItem? asked = null)
    {
        _events.Clear();
        _loader.DownLoadAndCacheSongData(asked ?? _song);
        _world.Until(() => _events.Count > 0);
        return _events[0];
    }
}
