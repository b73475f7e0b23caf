namespace Starlume;

/// <summary>Stub of the tracking consent.</summary>
public static class IDFAHelper
{
    public static string RefreshSongDataURL(string defaultUrl) => defaultUrl;
}
