using System.Text.Json;
using Starlume.Engine;

namespace Starlume;

/// <summary>
/// Turns the bytes of a chart into the notes that are played. The level loader makes one for each chart; what a chart says
/// about the board stays in the static values until the next one is read.
/// </summary>
public sealed partial class MidiGeneratorNew(ChartFeatures features)
{
    /// <summary>Songs with a shorter tile, in milliseconds, have no tile length.</summary>
    private const float ShortestTile = 0.1f;

    /// <summary>Length in ticks of one tile of the chart read last.</summary>
    public static float tickPerTile;

    /// <summary>The chart read last lets the perfect line follow the player's touches.</summary>
    public static bool canMovePerfectLine = true;

    /// <summary>The kinds of tiles in the chart read last.</summary>
    private static TileLessons _lessons;

    /// <summary>Keeps what the chart read last says about the board. The returned action puts it back after another one was read.</summary>
    public static Action Remember()
    {
        var session = GlobalService.Instance;
        var (tile, canMove, tempo, lessons) = (tickPerTile, canMovePerfectLine, session.SongBPM, _lessons);
        var (moods, looksForOverlaps, lesson) = (session.moodMapListNew, session.checkOverlappedNotes, session.music_tut);
        return () =>
        {
            (tickPerTile, canMovePerfectLine, _lessons) = (tile, canMove, lessons);
            (session.moodMapListNew, session.checkOverlappedNotes, session.music_tut) = (moods, looksForOverlaps, lesson);
            session.CalcSpeedAnimBG(tempo);
        };
    }

    /// <summary>
    /// Reads a chart. What its header says of the song goes into the song item, and only when the whole chart is good.
    /// The callbacks run before the call returns, as a rule one of <paramref name="onComplete"/> and <paramref name="onError"/>.
    /// </summary>
    /// <exception cref="JsonException">A text of the chart is no header.</exception>
    public void GenerateNotes(
        byte[]? source,
        ConfigSongDataItem? songItem,
        Action<float, List<NoteData>>? onProgress = null,
        Action<List<NoteData>, List<(float time, float speed)>?>? onComplete = null,
        Action<string>? onError = null)
    {
        if (songItem == null)
        {
            LogV2.LogError("GenerateNotes => songItem is NULL.");
            return;
        }
        if (source is not { Length: > 0 })
        {
            onError?.Invoke("BeginParse: MIDI file is empty");
            return;
        }

        MidiFile file;
        try
        {
            file = MidiReader.Read(source);
        }
        catch (InvalidDataException exception)
        {
            LogV2.LogError("Midi Failed to Load!: " + exception.Message);
            onError?.Invoke("Midi Failed to Load!");
            return;
        }

        var headers = file.MetaEvents.Where(midiEvent => midiEvent.IsText).Select(midiEvent => JsonMapper.General.Read<MidiJsonHeader>(midiEvent.Text)).ToList();
        var settings = songItem.CopyForChart();
        headers.ForEach(header => header.ApplyTo(settings));

        var tracks = ChartTracks.Find(file);
        var hasMainTrack = tracks != null && settings.noteTimeUnit > ShortestTile;
        var reader = hasMainTrack ? "ParseME" : "ParseOld";
        if (!file.Tracks.Any(track => track.Events.Count > 0))
        {
            onError?.Invoke(reader + ": midiEvents null");
            return;
        }

        try
        {
            if (!headers.TrueForAll(header => header.IsUsable)) throw new InvalidDataException("The header has a number that is out of range");
            var chart = !hasMainTrack ? new FallbackParser(new Random(SeedOf(source))).Parse(settings, file)
                : tracks!.IsMain2 ? new MidiParserMainTrack2(features).ParseDataME(settings, file, tracks)
                : new MidiParserDefault(features).ParseDataME(settings, file, tracks);
            headers.ForEach(header => header.ApplyTo(songItem));
            if (tracks != null) canMovePerfectLine = !tracks.IsMain2;
            Publish(chart);
            onProgress?.Invoke(1, chart.Notes);
            onComplete?.Invoke(chart.Notes, chart.TempoSpeeds);
        }
        catch (Exception exception)
        {
            onError?.Invoke($"{reader}: exception: {exception.Message}");
        }
    }

    private static void Publish(Chart chart)
    {
        LogV2.Log(LogV2Type.NOTE_GENERATIOR_META, $"MIDI file loaded, BPM: {chart.BeatsPerMinute}, ticks of a tile: {chart.TickPerTile}");
        tickPerTile = chart.TickPerTile;
        var session = GlobalService.Instance;
        session.CalcSpeedAnimBG(chart.BeatsPerMinute);
        session.moodMapListNew = chart.Moods;
        session.checkOverlappedNotes = true;
        // Two notes at once are played like a companion and its tile.
        var hasPairs = chart.Notes.Exists(note => note.type is NoteDataType.Dual_Single or NoteDataType.Dual_Multi or NoteDataType.Dual_Slide);
        _lessons = chart.Lessons | (hasPairs ? TileLessons.Companion : TileLessons.None);
        session.music_tut = NextLesson();
    }

    /// <summary>The first kind of tile in the chart read last that the player has not been taught: 1 slides, 2 pairs, 3 big tiles; 0 for none.</summary>
    public static int NextLesson()
    {
        var newToPlayer = _lessons & ~(TileLessons)Prefs.GetInt(GameConsts.LessonsKey);
        return newToPlayer.HasFlag(TileLessons.Slider) ? 1
            : newToPlayer.HasFlag(TileLessons.Companion) ? 2
            : newToPlayer.HasFlag(TileLessons.BigTile) ? 3 : 0;
    }

    /// <summary>Lanes that are drawn come out the same each time the same chart is read.</summary>
    private static int SeedOf(byte[] source) => source.Aggregate(17, (seed, value) => unchecked(seed * 31 + value));
}
