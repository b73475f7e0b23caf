using System.Globalization;

namespace Starlume.Engine;

/// <summary>Plays clips by their names, one at a time; a trigger is the name of a clip.</summary>
public sealed class ClipPlayer : Component
{
    private readonly Dictionary<Clip, Track[]> _tracks = [];
    private Clip? _clip;
    private float _time;

    public List<Clip> Clips = [];

    /// <summary>Plays whenever the node is shown.</summary>
    public string First = "";

    public float Speed = 1;

    /// <summary>A clip came to its end; the value is its name.</summary>
    [Authored] public Signal<string> Ended { get; } = new();

    /// <summary>The name of the clip that plays; empty when none does.</summary>
    public string Playing => _clip?.Name ?? "";

    public void Play(string name)
    {
        if (Find(name) is not { } found)
        {
            EngineLog.Exception(new ArgumentException($"There is no clip '{name}'."), this);
            return;
        }

        (_clip, _time) = (found, 0);
        Show(found, 0);
        Reach(found, -1, 0);
    }

    /// <summary>Stops and leaves all values as they are.</summary>
    public void Stop() => _clip = null;

    public override void OnEnable()
    {
        if (First.Length > 0) Play(First);
    }

    public override void OnDisable() => Stop();

    public override void OnFrame()
    {
        if (_clip is not { } clip) return;
        var before = _time;
        _time += Clock.Delta * Speed;
        Show(clip, Math.Min(_time, clip.Seconds));
        Reach(clip, before, _time);
        // A mark may have stopped the clip or begun another.
        if (_clip != clip || _time < clip.Seconds) return;
        if (clip.Loop)
        {
            _time -= clip.Seconds;
            return;
        }

        Stop();
        Ended.Raise(clip.Name);
    }

    /// <summary>Throws if the track's member or keys cannot be read.</summary>
    internal static void Check(ClipTrack track) => _ = new Track(track);

    private static void Reach(Clip clip, float before, float now)
    {
        foreach (var mark in clip.Marks)
            if (mark.At > before && mark.At <= now) mark.Reached.Raise();
    }

    private Clip? Find(string name)
    {
        foreach (var clip in Clips)
            if (clip.Name == name) return clip;
        return null;
    }

    private void Show(Clip clip, float time)
    {
        if (!_tracks.TryGetValue(clip, out var tracks)) _tracks[clip] = tracks = [.. clip.Tracks.Select(static track => new Track(track))];
        foreach (var track in tracks) track.Show(time);
    }

    private sealed class Track
    {
        private readonly NodeMember _member;
        private readonly (float At, object? Value)[] _keys;

        public Track(ClipTrack track)
        {
            _member = new NodeMember(track.Of, track.Member);
            _keys = [.. track.Keys.Split(';', StringSplitOptions.RemoveEmptyEntries).Select(key => key.Split('=', 2) is [var at, var value]
                ? (float.Parse(at, CultureInfo.InvariantCulture), _member.Read(value.Trim()))
                : throw new FormatException($"'{key}' is no key: seconds = value."))];
            if (_keys.Length == 0) throw new FormatException($"The track of '{track.Member}' has no keys.");
        }

        public void Show(float time)
        {
            var next = 0;
            while (next < _keys.Length && _keys[next].At <= time) next++;
            if (next == 0) _member.Value = _keys[0].Value;
            else if (next == _keys.Length) _member.Value = _keys[^1].Value;
            else _member.SetMixed(_keys[next - 1].Value, _keys[next].Value,
                (time - _keys[next - 1].At) / (_keys[next].At - _keys[next - 1].At));
        }
    }
}
