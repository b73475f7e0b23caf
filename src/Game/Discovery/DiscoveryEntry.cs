using Starlume.Engine;

namespace Starlume;

/// <summary>A tile of the discovery page: an album, a genre, an artist, a playlist or a shard song.</summary>
/// <param name="Picture">An address for a <see cref="PictureView"/>.</param>
public sealed record DiscoveryEntry(DiscoveryKind Kind, string Id, string Name, string Picture)
{
    /// <summary>The text key that translates the name, if there is one.</summary>
    public string? NameKey { get; init; }

    /// <summary>The id in the content service; empty for none.</summary>
    public string ContentId { get; init; } = "";

    public string Description { get; init; } = "";

    /// <summary>Null when the tile shows no count.</summary>
    public int? SongCount { get; init; }

    public bool IsLocked { get; init; }

    public string ShownName => NameKey == null ? Name : Localization.Get(NameKey);

    public bool IsCalled(string id) =>
        id.Length > 0 && (id.Equals(Id, StringComparison.OrdinalIgnoreCase) || id.Equals(ContentId, StringComparison.OrdinalIgnoreCase));
}
