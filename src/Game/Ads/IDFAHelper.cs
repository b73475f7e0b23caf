/*
 * Hands back the given URL unchanged and runs the callback at once, synchronously.
 */
namespace Starlume;

/// <summary>Stub of the tracking consent.</summary>
public static class IDFAHelper
{
    public static string RefreshSongDataURL(string defaultUrl) => defaultUrl;

    public static void CheckAndShowPopupToViewRW(Action? callback, string placement) => callback?.Invoke();
}
