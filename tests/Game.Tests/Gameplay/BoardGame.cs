using System.Numerics;
using Starlume.Engine;
using Starlume.Game.Tests.Charts;

namespace Starlume.Game.Tests.Gameplay;

/// <summary>The board in the headless host with a song of its own, and the screen around it reduced to its answers.</summary>
internal sealed class BoardGame : IDisposable
{
    private readonly SoundRecorder sound = new();

    /// <summary>A song of clicks, one at every note.</summary>
    public BoardGame(List<NoteData> notes, float speed = 1500, double framesPerSecond = 60, Action? configure = null,
        float contentSpeed = 1)
        : this(notes, ClickSong(speed, contentSpeed), null, framesPerSecond, configure) { }

    private BoardGame(List<NoteData> notes, ConfigSongDataItem song, string? soundFile, double framesPerSecond, Action? configure)
    {
        Host = new Headless(framesPerSecond);
        MessageBus.Instance.Initialize();
        MessageBus.Instance.Subscribe(MessageBusType.EndGame, message => EndReason = (string)message.data!);
        ConfigManager.Instance.configsFrb = new GameConfigFirebase();
        ConfigManager.Instance.configs = new GameConfigModel();
        PlayerDataService.Instance.isTutorialDone = true;
        configure?.Invoke();
        GlobalService.Instance.CurrentSongPlay = song;
        // No screen of the game is open, so the menus would have their music.
        AudioEffectManager.Instance.MuteBGSound(true);
        AudioOutput.Listener = sound.Hear;
        Node = Template.Find("Gameplay/Board").Build();
        Screen = Node.Add<TestScreen>();
        Core = GamePlayCore.Instance;
        Start = Template.Find("Gameplay/Tiles").Build().Need<TileSet>().Apply(Core);
        NoteHitPrecisionLogic.OnTileHit_PointerDown += (_, _, hit, _) => Hits.Add(hit);
        if (soundFile != null)
        {
            StarlumeNativeAudio.Instance.OpenAudio(soundFile);
            Host.Until(() => SP.isReadyToPlay);
        }

        var chart =
            new Chart(notes, GlobalService.Instance.moodMapListNew, MidiGeneratorNew.tickPerTile, 120)
            {
                MayOverlap = GlobalService.Instance.checkOverlappedNotes,
            };
        Core.Setup(new Level(song, chart, soundFile == null ? Clicks(notes) : null));
        Start.ShowAtLane(1);
    }

    public Headless Host { get; }
    public Node Node { get; }
    public GamePlayCore Core { get; }
    public TileStart Start { get; }
    public TestScreen Screen { get; }
    public List<HitPrecision> Hits { get; } = [];
    public string? EndReason { get; private set; }

    /// <summary>Real times at which clicks of the song could be heard.</summary>
    public IReadOnlyList<double> HeardClicks => sound.Clicks;

    /// <summary>A shipped song with every kind of tile, with its own sound or with a click at every note.</summary>
    public static BoardGame Of(string name, bool isHeard)
    {
        var reading = ChartReading.Of(BuiltIn.Need<byte[]>($"local_song/1_{name}.mid"), ChartReading.Everything, ChartReading.Song250());
        var song = reading.Song;
        (song.id, song.songName) = (1, name);
        return new(reading.Notes ?? throw new InvalidDataException(reading.Error), song,
            isHeard ? BuiltIn.FileOf($"local_song/1_{name}", typeof(AudioClip)) : null, 60, null);
    }

    /// <summary>Short tiles at even distances, the first one between two frames.</summary>
    public static List<NoteData> Beats(int count, float seconds = 0.5f) =>
        [.. Enumerable.Range(0, count).Select(
            i =>
                new NoteData
                {
                    timeAppear = 1.007f + i * seconds,
                    timeAppearScaleApplied = 1.007f + i * seconds,
                    noteOrder = i,
                    indexTrack = 1,
                    midiTimeOn = i * 480,
                })];

    /// <summary>Puts the player into a test, with the option's data.</summary>
    public static void Join(string test, string data, int option = 0) =>
        AbtestController.Instance.listAllAbtestModel.Add(new AbTestModel { abName = test, focusOp = option, listData = [data, data] });

    public void PressStart()
    {
        Host.Step();
        Host.Tap(Core.cam.WorldToScreen(Start.Node.WorldPosition + new Vector2(0, 2)));
    }

    public void Dispose() => Host.Dispose();

    private static ConfigSongDataItem ClickSong(float speed, float contentSpeed) =>
        new()
        {
            id = 1,
            songName = "clicks",
            str_SongClip = "0",
            str_SongSpeed = "1",
            beginDistanceBySecond = speed,
            manualContentSpeed = contentSpeed,
        };

    /// <summary>A sound that clicks at every note and is silent otherwise.</summary>
    public static AudioClip Clicks(List<NoteData> notes)
    {
        const int frequency = 48000;
        var samples = new float[(int)((notes[^1].timeAppearScaleApplied + notes[^1].durationScaleApplied + 2) * frequency)];
        foreach (var note in notes)
            for (var i = 0; i < 96; i++) samples[(int)(note.timeAppearScaleApplied * frequency) + i] = i % 2 == 0 ? 0.8f : -0.8f;
        return new AudioClip("clicks", samples, 1, frequency);
    }
}

/// <summary>Answers for the screen: the endless mode is accepted as often as it is offered.</summary>
internal sealed class TestScreen : Component, IGamePlayScreen
{
    public bool AcceptsEndless { get; set; } = true;
    public bool isInSafetyNet { get; set; }
    public bool IsReviveTileShowing => false;
    public bool IsEndLessPopupShowing => false;

    public void ShowEndlessPopup(Action onFinishShowAds, Action onYes, Action onNo)
    {
        if (AcceptsEndless) onYes();
        else onNo();
    }

    public void ReloadTileSet() { }
}

/// <summary>Finds the clicks in what the game plays.</summary>
internal sealed class SoundRecorder
{
    private const double SilenceBetween = 0.05;
    private readonly List<double> clicks = [];
    private long frames;

    public IReadOnlyList<double> Clicks => clicks;

    public void Hear(ReadOnlySpan<float> stereo)
    {
        for (var i = 0; i < stereo.Length; i += 2, frames++)
        {
            if (Math.Abs(stereo[i]) < 0.2f) continue;
            var time = (double)frames / Mixer.Frequency;
            if (clicks.Count == 0 || time - clicks[^1] > SilenceBetween) clicks.Add(time);
        }
    }
}
