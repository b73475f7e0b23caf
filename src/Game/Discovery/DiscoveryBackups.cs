namespace Starlume;

/// <summary>The open grid of the discovery page. <see cref="PlayerDataService"/> holds it, so that it survives a game.</summary>
public sealed class BackupGridDiscovery(DiscoveryKind kind)
{
    public DiscoveryKind Kind => kind;

    /// <summary>1 at the top, 0 at the end.</summary>
    public float ScrollY { get; set; } = 1;
}

/// <summary>An open song list of the discovery page, held like <see cref="BackupGridDiscovery"/>.</summary>
/// <param name="position">Of its tile, from 1.</param>
public sealed class BackupSongListDiscovery(DiscoveryEntry entry, int position)
{
    public DiscoveryEntry Entry => entry;
    public int Position => position;
    public float ScrollY { get; set; } = 1;

    /// <summary>The search that led here and opens again on the way back; empty for none.</summary>
    public string Search { get; init; } = "";
}
