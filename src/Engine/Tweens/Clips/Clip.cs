namespace Starlume.Engine;

/// <summary>A short animation of a <see cref="ClipPlayer"/>: values of nodes over time, and events.</summary>
[AuthoredRecord]
public sealed class Clip
{
    public string Name = "";
    public float Seconds = 1;
    public bool Loop;
    public List<ClipTrack> Tracks = [];
    public List<ClipMark> Marks = [];
}

/// <summary>One animated value of a clip.</summary>
[AuthoredRecord]
public sealed class ClipTrack
{
    public Node Of = null!;

    /// <summary>As <see cref="UiStateValue.Member"/>.</summary>
    public string Member = "";

    /// <summary>
    /// The keyframes, as seconds = value: "0 = 1 1; 0.2 = 1.3 1.3; 0.5 = 1 1". Values between them are interpolated linearly.
    /// </summary>
    public string Keys = "";
}

/// <summary>An event raised at a moment of a clip.</summary>
[AuthoredRecord]
public sealed class ClipMark
{
    public float At;
    [Authored] public Signal Reached { get; } = new();
}
