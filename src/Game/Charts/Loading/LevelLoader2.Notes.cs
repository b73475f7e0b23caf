using System.Security.Cryptography;
using Starlume.Engine;

namespace Starlume;

/// <summary>From the bytes of a chart to the notes of the level.</summary>
public partial class LevelLoader2
{
    private const string NoSections = "0;0;0";
    private const string NoSpeeds = "1;1;1";

    /// <summary>Reads the chart into the level; returns false, and logs why, when it cannot be played.</summary>
    private bool ReadNotes(byte[] data, bool isCrypto, string from, string origin)
    {
        LogV2.Log($"PrepareNoteData: from: {from}\tisCrypto: {isCrypto}");
        LogLoading("parse_midi_start", from);
        string? error = null;
        try
        {
            if (isCrypto) data = CryptoHelper.DeCryptMidiFile(data);
            played = song.CopyForChart();
            if (isBlueprint && from == "qvn") UseUsualSpeeds();
            var generator = new MidiGeneratorNew(ChartFeatures.Current);
            if (isBlueprint)
                generator.GenerateScoreVane(data, played.str_SongClip, played.str_SongSpeed, OnProgress, TakeGenerated, OnError);
            else generator.GenerateNotes(data, played, OnProgress, Take, OnError);
        }
        catch (CryptographicException exception)
        {
            LogV2.LogError("Loi khi decrypt file mini: " + exception.Message);
            error = "Decrypt: " + exception.Message;
        }
        catch (Exception exception)
        {
            error = exception.Message;
        }

        if (error != null) LogV2.LogError("error = " + error);
        LogLoading(error == null ? "parse_midi_success" : "parse_midi_fail", origin, error);
        return error == null;

        void OnProgress(float progress, List<NoteData> notes)
        {
            if (from != "qvn") ReportProgress(progress);
        }

        void OnError(string text) => error = text;
    }

    /// <summary>For levels of the content service, whose songs have no speeds of their own.</summary>
    private void UseUsualSpeeds()
    {
        (played.gameSpeedBegin, played.gameSpeedIncrease, played.addExtraDistance) = (1, 0.25f, 0);
        played.UpdateSongTrackClip(NoSections);
        played.UpdateSongSpeed(NoSpeeds);
        played.IsBlueprint = true;
    }

    private void TakeGenerated(Chart read, float speed)
    {
        Take(read);
        played.songBPM = read.BeatsPerMinute;
        played.beginDistanceBySecond = read.BeatsPerMinute * TilePerBPM;
        if (speed > 0) played.speedByNoteBot = speed;
    }

    private void Take(Chart read)
    {
        LogV2.Log($"Notes count: {read.Notes.Count} difficult: {StarlumeGameplayData.Instance.difficult}");
        AddLatency(read.Notes);
        chart = read;
        if (read.TempoSpeeds is not { Count: > 0 } speeds) return;

        // A moment before the song stands for the song's tempo, not for a speed of the board.
        if (speeds[0].time < 0) played.beginDistanceBySecond = speeds[0].speed * TilePerBPM;
        else played.speedByTempo = speeds;
    }

    /// <summary>Moves the notes by what the player's sound device was measured to take.</summary>
    internal static void AddLatency(List<NoteData> notes)
    {
        var config = ConfigManager.Instance.configs;
        var latency = Prefs.GetFloat(config.KEY_AUDIO_LATENCY, config.DEFAULT_AUDIO_LATENCY);
        foreach (var note in notes) note.timeAppear += latency;
    }
}
