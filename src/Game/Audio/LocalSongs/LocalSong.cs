namespace Starlume;

/// <summary>Stub of the player's own songs.</summary>
public static class LocalSong
{
    public static bool IsActiveLocalSong => false;

    public static void Init() { }
}
