using Starlume.Engine;

namespace Starlume;

/// <summary>The running live event's picture behind the profile and the leaderboards.</summary>
internal static class EventBackground
{
    /// <summary>False, with the image unchanged, unless the event's picture is already in the cache.</summary>
    public static bool ShowOn(UiImage image)
    {
        var url = PartyListener.CurrentMainMenuFeature?.backgroundUrl;
        if (!PartyListener.IsDataCached(url)) return false;
        var view = PictureView.On(image);
        view.defaultSprite ??= image.Sprite;
        view.Show(url);
        return true;
    }
}
