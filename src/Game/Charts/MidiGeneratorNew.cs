using System.Text.Json;
using Starlume.Engine;

namespace Starlume;

/// <summary>
/// Turns the bytes of a chart into the notes that are played. The level loader makes one for each chart.
/// </summary>
public sealed partial class MidiGeneratorNew(ChartFeatures features)
{
    /// <summary>Songs with a shorter tile, in milliseconds, have no tile length.</summary>
    private const float ShortestTile = 0.1f;

    /// <summary>Length in ticks of one tile of the chart that is played.</summary>
    public static float tickPerTile;

    /// <summary>That chart lets the perfect line follow the player's touches.</summary>
    public static bool canMovePerfectLine = true;

    /// <summary>
    /// Reads a chart. What its header says of the song goes into the song item, and only when the whole chart is good.
    /// The callbacks run before the call returns, as a rule one of <paramref name="onComplete"/> and <paramref name="onError"/>.
    /// </summary>
    /// <exception cref="JsonException">A text of the chart is not a header.</exception>
    public void GenerateNotes(
        byte[]? source,
        ConfigSongDataItem? songItem,
        Action<float, List<NoteData>>? onProgress = null,
        Action<Chart>? onComplete = null,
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

        var headers = file.MetaEvents.Where(midiEvent => midiEvent.IsText)
            .Select(midiEvent => JsonMapper.General.Read<MidiJsonHeader>(midiEvent.Text)).ToList();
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
            if (!headers.TrueForAll(header => header.IsUsable))
                throw new InvalidDataException("The header has a number that is out of range");
            var chart = !hasMainTrack ? new FallbackParser(new Random(SeedOf(source))).Parse(settings, file)
                : tracks!.IsMain2 ? new MidiParserMainTrack2(features).ParseDataME(settings, file, tracks)
                : new MidiParserDefault(features).ParseDataME(settings, file, tracks);
            headers.ForEach(header => header.ApplyTo(songItem));
            LogV2.Log(LogV2Type.NOTE_GENERATIOR_META,
                $"MIDI file loaded, BPM: {chart.BeatsPerMinute}, ticks of a tile: {chart.TickPerTile}");
            onProgress?.Invoke(1, chart.Notes);
            onComplete?.Invoke(chart with { MayOverlap = true, CanMoveLine = tracks is not { IsMain2: true } });
        }
        catch (Exception exception)
        {
            onError?.Invoke($"{reader}: exception: {exception.Message}");
        }
    }

    /// <summary>Lanes that are drawn come out the same each time the same chart is read.</summary>
    private static int SeedOf(byte[] source) => source.Aggregate(17, (seed, value) => unchecked(seed * 31 + value));
}
