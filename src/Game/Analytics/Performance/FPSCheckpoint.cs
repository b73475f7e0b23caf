using System.Globalization;
using System.Text;
using Microsoft.Win32.SafeHandles;
using Starlume.Engine;

namespace Starlume;

/// <summary>
/// Keeps the text form of the run in progress in a small file. Saving a preference instead would allocate in the middle of a song;
/// this overwrites a fixed block in place. File errors are ignored: they only lose the report of a killed game.
/// </summary>
internal sealed class FPSCheckpoint
{
    private readonly byte[] _block = new byte[1024];
    private SafeFileHandle? _file;
    private int _length;

    private static string FilePath => Path.Combine(Files.DataFolder, "fps_checkpoint");

    /// <summary>Empty when there is none.</summary>
    public static string Read()
    {
        var text = "";
        ZelAnalytics.Utils.IgnoreFileErrors(() => text = File.Exists(FilePath) ? File.ReadAllText(FilePath).TrimEnd(' ', ';') : "");
        return text;
    }

    public static void Delete() => ZelAnalytics.Utils.IgnoreFileErrors(static () => Files.Delete(FilePath));

    public void Open()
    {
        Close();
        ZelAnalytics.Utils.IgnoreFileErrors(
            () => _file = File.OpenHandle(FilePath, FileMode.Create, FileAccess.Write, FileShare.ReadWrite | FileShare.Delete));
    }

    public void Close()
    {
        _file?.Dispose();
        _file = null;
    }

    /// <summary>Drop times that do not fit the block are left out.</summary>
    public void Write(FPSTrackerData run)
    {
        if (_file == null) return;
        _length = 0;
        Array.Fill(_block, (byte)' ');
        Add(run.avgFPS);
        Add(run.highestFPS);
        Add(run.lowestFPS);
        Add(run.duration);
        if (Encoding.UTF8.TryGetBytes(run.gameContext, Free, out var written)) EndField(written);
        Add(run.fpsDropCount);
        foreach (var time in run.fpsTimesDropped) Add(time);
        try
        {
            RandomAccess.Write(_file, _block, 0);
        }
        catch (IOException)
        {
            Close();
        }
    }

    /// <summary>The rest of the block, but for the room of one separator.</summary>
    private Span<byte> Free => _block.AsSpan(_length, Math.Max(0, _block.Length - _length - 1));

    private void Add(float value)
    {
        if (value.TryFormat(Free, out var written, provider: CultureInfo.InvariantCulture)) EndField(written);
    }

    private void EndField(int written)
    {
        _block[_length + written] = (byte)';';
        _length += written + 1;
    }
}
