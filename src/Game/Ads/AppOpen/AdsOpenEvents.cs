/*
 * Names the events that AppOpenAdController logs, and lets both kinds of ad share one set of
 * constants by translating a name at the time of logging.
 */
namespace Starlume;

/// <summary>The analytics events of app-open ads. The image interstitial has the same with <see cref="ImagePrefix"/>.</summary>
public static class AdsOpenEvents
{
    public const string EVENT_ADOPEN_IMPRESSION_ZEL = "ad_impression_zel";
    public const string EVENT_ADOPEN_IMPRESSION = "ad_impression";
    public const string EVENT_ADOPEN_REQUEST = "openads_request";
    public const string EVENT_ADOPEN_REQUEST_FAILED = "openads_request_failed";
    public const string EVENT_ADOPEN_REQUEST_SUCCESS = "openads_request_success";
    public const string EVENT_ADOPEN_SHOW_READY = "openads_show_ready";
    public const string EVENT_ADOPEN_SHOW_NOTREADY = "openads_show_notready";
    public const string EVENT_ADOPEN_SHOW = "openads_show";
    public const string EVENT_ADOPEN_SHOW_FAILED = "openads_show_failed";
    public const string EVENT_ADOPEN_FINISH = "openads_finish";
    public const string EVENT_ADOPEN_CLICK = "openads_click";

    private const string ImagePrefix = "fullads_img_";

    /// <summary>
    /// For the interstitial, "openads_show" becomes "fullads_img_show". Names without "openads_",
    /// such as "ad_impression", stay the same for both kinds, so a new constant needs that prefix
    /// to be told apart.
    /// </summary>
    public static string For(OpenAppAdType type, string name) =>
        type == OpenAppAdType.interstitial ? name.Replace("openads_", ImagePrefix) : name;
}
