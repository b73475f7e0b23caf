namespace Starlume;

/// <summary>Stub of the services behind the player's public profile.</summary>
public static class UserProfileServices
{
    public static void Initialize() { }
}
