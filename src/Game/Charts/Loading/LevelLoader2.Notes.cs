using System.Security.Cryptography;
using Starlume.Engine;

namespace Starlume;

/// <summary>From the bytes of a chart to the notes of the level.</summary>
public partial class LevelLoader2
{
    private const string NoSections = "0;0;0";
    private const string NoSpeeds = "1;1;1";

    /// <summary>Reads the chart into the level; answers what is wrong with it, or null.</summary>
    private string? ReadNotes(byte[] data, bool isCrypto, string from)
    {
        LogV2.Log($"PrepareNoteData: from: {from}\tisCrypto: {isCrypto}");
        LogLoading("parse_midi_start", from);
        string? error = null;
        try
        {
            if (isCrypto) data = CryptoHelper.DeCryptMidiFile(data);
            var generator = new MidiGeneratorNew(ChartFeatures.Current);
            if (isBlueprint && from == "qvn") generator.GenerateScoreVane(data, NoSections, NoSpeeds, OnProgress, TakeLevelWithItsSpeeds, OnError);
            else if (isBlueprint) generator.GenerateScoreVane(data, song.str_SongClip, song.str_SongSpeed, OnProgress, TakeLevel, OnError);
            else generator.GenerateNotes(data, song, OnProgress, TakeNotes, OnError);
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

        void OnProgress(float progress, List<NoteData> notes)
        {
            if (from != "qvn") ReportProgress(progress);
        }

        void OnError(string text) => error = text;
    }

    /// <summary>For levels of the content service, whose songs have no speeds of their own.</summary>
    private void TakeLevelWithItsSpeeds(List<NoteData> notes, float speed)
    {
        (song.gameSpeedBegin, song.gameSpeedIncrease, song.addExtraDistance) = (1, 0.25f, 0);
        song.UpdateSongTrackClip(NoSections);
        song.UpdateSongSpeed(NoSpeeds);
        TakeLevel(notes, speed);
    }

    private void TakeLevel(List<NoteData> notes, float speed)
    {
        Keep(notes);
        song.SetChartBeginDistance((GlobalService.Instance.CurrentSongPlay?.songBPM ?? 0) * TilePerBPM);
        // The speeds of an older chart would count more than that of the level.
        song.speedByTempo = null;
        if (speed > 0) song.speedByNoteBot = speed;
    }

    private void TakeNotes(List<NoteData> notes, List<(float time, float speed)>? speeds)
    {
        Keep(notes);
        if (speeds is not { Count: > 0 }) return;

        // A moment before the song stands for the song's tempo, not for a speed of the board.
        var isTempo = speeds[0].time < 0;
        song.speedByTempo = isTempo ? null : speeds;
        if (isTempo) song.SetChartBeginDistance(speeds[0].speed * TilePerBPM);
    }

    private void Keep(List<NoteData> notes)
    {
        LogV2.Log($"Notes count: {notes.Count} difficult: {StarlumeGameplayData.Instance.difficult}");
        AddLatency(notes);
        notesData = notes;
    }

    /// <summary>Moves the notes by what the player's sound device was measured to take.</summary>
    internal static void AddLatency(List<NoteData> notes)
    {
        var config = ConfigManager.Instance.configs;
        var latency = Prefs.GetFloat(config.KEY_AUDIO_LATENCY, config.DEFAULT_AUDIO_LATENCY);
        foreach (var note in notes) note.timeAppear += latency;
    }
}
