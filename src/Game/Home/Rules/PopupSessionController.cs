using System.Collections;

namespace Starlume;

/// <summary>Decides what the player meets on arriving at the home. So far that is a pending link, or else one queued popup.</summary>
public static class PopupSessionController
{
    public static bool haveSeenMainSonglist { get; set; }

    public static IEnumerator OnArrival()
    {
        // The screen manager takes no request until the home has finished opening.
        yield return null;
        NotificationDeepLink.Activate();
        if (NotificationDeepLink.HasDeepLinkAction) yield return NotificationDeepLink.HandleDeeplink();
        else if (!ANavigate.isNavigating && !Overlays.Any) SceneManager.Instance.ShowPopUpWithFlow();
    }
}
