namespace Starlume;

/// <summary>The social network. Nobody can sign in to it yet.</summary>
public static class FacebookManager
{
    public static bool CanLogin => false;
    public static bool IsLogin => false;
    public static string UserId => "";
    public static string UserName => "";

    public static void FBLogout()
    {
    }
}
