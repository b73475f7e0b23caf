using Starlume.Engine;

namespace Music.QVN;

/// <summary>A table of parameters by song id, which replace or extend those that the service sends.</summary>
public interface ISongReader
{
    /// <summary>Length of the source text in characters.</summary>
    int ContentSize { get; }

    /// <summary>SHA-256 of the source text.</summary>
    string ContentHash { get; }

    /// <summary>Seconds spent reading.</summary>
    float ReadTime { get; }

    /// <summary>The number of distinct ids.</summary>
    int SongCount { get; }

    /// <summary>The ids in the order read, repeats included.</summary>
    string[] GetQvnSongIds();

    /// <summary>Null for an id that the table lacks.</summary>
    SongParam[]? GetSongParams(string songId);
}

/// <summary>The table that both readers fill. Of two entries for one id the later wins.</summary>
public abstract class SongReader(string text) : ISongReader
{
    private readonly double _started = Clock.RealTime;
    private readonly List<string> _ids = [];
    private readonly Dictionary<string, SongParam[]> _params = [];

    public int ContentSize { get; } = text.Length;
    public string ContentHash { get; } = Utils.GetHashSHA(text);
    public float ReadTime { get; private set; }
    public int SongCount => _params.Count;

    public string[] GetQvnSongIds() => [.. _ids];

    public SongParam[]? GetSongParams(string songId) => _params.TryGetValue(songId, out var found) ? [.. found] : null;

    /// <summary>Returns whether the id is new.</summary>
    private protected bool Add(string songId, IEnumerable<SongParam> songParams)
    {
        var isNew = !_params.ContainsKey(songId);
        _params[songId] = [.. songParams];
        _ids.Add(songId);
        return isNew;
    }

    private protected void EndReading() => ReadTime = (float)(Clock.RealTime - _started);
}
