namespace Starlume;

/// <summary>The decade variant of the tutorial: where its songs come from.</summary>
public sealed partial class ABDecadeTutorial
{
    public bool enabled;
    public string? url;
    public int urlVersion;
}
