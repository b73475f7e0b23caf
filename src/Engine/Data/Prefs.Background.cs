using System.Text.Json;

namespace Starlume.Engine;

/// <summary>Changes that nobody waits for are written on a worker thread, because the disk can take longer than a frame.</summary>
public static partial class Prefs
{
    /// <summary>The write in progress; its result says whether it succeeded.</summary>
    private static Task<bool>? _writing;

    /// <summary>Starts writing the changes at the end of this frame, without waiting for the disk.</summary>
    public static void SaveSoon()
    {
        if (_due != null) _due = Clock.RealTime;
    }

    internal static void SaveIfDue()
    {
        if (_writing is { IsCompleted: false }) return;
        if (!FinishWriting())
        {
            // Save reports the failure and plans the next attempt.
            _due = Clock.RealTime;
            Save();
        }
        else if (_due <= Clock.RealTime)
        {
            _due = null;
            _writing = WriteInBackground(FilePath, PreviousPath, new Dictionary<string, object>(Values));
        }
    }

    private static Task<bool> WriteInBackground(string path, string previous, Dictionary<string, object> values) => Background.Run(() =>
    {
        try
        {
            Files.Write(path, stream => JsonSerializer.Serialize(stream, values), previous);
            return true;
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            return false;
        }
    });

    /// <summary>Waits for the write in progress, so that it cannot overwrite a newer one. Returns false when it failed.</summary>
    internal static bool FinishWriting()
    {
        var writing = _writing;
        _writing = null;
        if (writing is { Result: true }) SaveError = null;
        return writing?.Result ?? true;
    }
}
