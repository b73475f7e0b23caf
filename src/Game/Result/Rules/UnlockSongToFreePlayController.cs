namespace Starlume;

/// <summary>Opens songs for some hours. The offer is not made yet.</summary>
public static class UnlockSongToFreePlayController
{
    /// <summary>Every song may be played for now.</summary>
    public static bool IsFreePlayAllSong => false;
}
