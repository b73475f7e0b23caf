using Starlume.Engine;

namespace Starlume;

/// <summary>Push messages. A desktop receives none, so the token is whatever was stored.</summary>
public static class FirebaseMessageService
{
    public static string GetToken() => Prefs.GetString("Firebase_Push");
}
