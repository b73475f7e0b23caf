using System.Security.Cryptography;
using Starlume.Engine;

namespace Starlume;

/// <summary>From the bytes of a chart to the notes of the level.</summary>
public partial class LevelLoader2
{
    /// <summary>Reads the chart into the level; answers what is wrong with it, or null.</summary>
    private string? ReadNotes(byte[] data, bool isCrypto, string from)
    {
        LogLoading("parse_midi_start", from);
        string? error = null;
        try
        {
            if (isCrypto) data = CryptoHelper.DeCryptMidiFile(data);
            new MidiGeneratorNew(ChartFeatures.Current).GenerateNotes(
                data, song, (progress, _) => ReportProgress(progress), TakeNotes, text => error = text);
        }
        catch (CryptographicException exception)
        {
            LogV2.LogError("Loi khi decrypt file mini: " + exception.Message);
            error = "error while decrypt midi file, " + exception.Message;
        }
        catch (Exception exception)
        {
            error = exception.Message;
        }

        if (error != null) LogV2.LogError("error = " + error);
        LogLoading(error == null ? "parse_midi_success" : "parse_midi_fail", from, error);
        return error;
    }

    private void TakeNotes(List<NoteData> notes, List<(float time, float speed)>? speeds)
    {
        LogV2.Log($"Notes count: {notes.Count} difficult: {StarlumeGameplayData.Instance.difficult}");
        var latency = ConfigManager.Instance.configs is { } config ? Prefs.GetFloat(config.KEY_AUDIO_LATENCY, config.DEFAULT_AUDIO_LATENCY) : 0;
        foreach (var note in notes) note.timeAppear += latency;
        notesData = notes;
        if (speeds is not { Count: > 0 }) return;

        // A moment before the song stands for the song's tempo, not for a speed of the board.
        var isTempo = speeds[0].time < 0;
        song.speedByTempo = isTempo ? null : speeds;
        if (isTempo) song.SetChartBeginDistance(speeds[0].speed * TilePerBPM);
    }
}
