namespace Music.QVN;

/// <summary>Stub: the content files of songs and artists.</summary>
public sealed partial class GameService
{
    /// <summary>Song records fetched for their files, oldest first. Signing in empties it.</summary>
    private readonly List<SingleSongResponse> _songContentCache = [];
}
