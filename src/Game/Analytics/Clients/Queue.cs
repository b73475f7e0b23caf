using Starlume;
using Starlume.Engine;

namespace ZelAnalytics;

/// <summary>
/// The requests that wait to be sent, mirrored in a file with one line each. The lines are enciphered, since they hold the
/// application's key and the player's name.
/// </summary>
public sealed class Queue
{
    private readonly string _filename = Path.Combine(Files.DataFolder, "ZelAnalytics_Queue.dat");
    private readonly Queue<(string Request, string Line)> _queue = new(128);
    private readonly int _maxCapacity;
    private readonly bool _useStorage;

    public Queue(int maxCapacity, bool useStorage)
    {
        _maxCapacity = maxCapacity;
        _useStorage = useStorage;
        WithStorage(EnqueueFromFile);
    }

    public int Count => _queue.Count;

    public string Peek() => _queue.Peek().Request;

    /// <summary>A full queue drops the new request.</summary>
    public void Enqueue(string request)
    {
        if (Count >= _maxCapacity) return;
        var line = FileUtilities.EncodeData(request);
        _queue.Enqueue((request, line));
        WithStorage(() => GDKFileUtils.Append(_filename, line + "\n"));
    }

    public void Dequeue()
    {
        if (_queue.TryDequeue(out _)) WithStorage(SaveToFile);
    }

    /// <summary>The newest stored request becomes the head.</summary>
    private void EnqueueFromFile()
    {
        if (!File.Exists(_filename)) return;
        var lines = File.ReadAllLines(_filename);
        for (var i = lines.Length - 1; i >= 0 && Count < _maxCapacity; i--)
        {
            // A line that cannot be deciphered comes back as it is, and is dropped unless it is a plain request.
            var request = FileUtilities.DecodeData(lines[i]);
            if (request.StartsWith("app_key=", StringComparison.Ordinal) || request.StartsWith("at/", StringComparison.Ordinal))
                _queue.Enqueue((request, lines[i]));
        }
    }

    private void SaveToFile()
    {
        if (Count == 0) Files.Delete(_filename);
        else Files.Write(_filename, string.Concat(_queue.Select(entry => entry.Line + "\n")));
    }

    private void WithStorage(Action work)
    {
        if (_useStorage) Utils.IgnoreFileErrors(work);
    }
}
