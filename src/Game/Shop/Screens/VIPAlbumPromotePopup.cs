namespace Starlume;

/// <summary>Stub of an album's promotion.</summary>
public static class VIPAlbumPromotePopup
{
    public sealed record PromoteData(string albumId, int songStart, int level, PromoteAlbumConfig? config);
}
