/*
 * Holds the tag texts of log lines as constants and lists them by reflection, so a newly added
 * constant joins the list by itself.
 */
namespace Starlume;

/// <summary>The tags of log lines.</summary>
public static class LogV2Type
{
    public const string LOADING_TIME = "loading_time";
    public const string IAP = "iap";
    public const string SUBSCRIPTION = "subscription";
    public const string EVENT_ANALYTICS = "event_analytics";
    public const string ADS = "ads";
    public const string DEV = "dev";
    public const string DEVICEINFO = "deviceinfo";
    public const string NOTE_GENERATIOR_META = "notegenerator_meta";
    public const string SCENE_TRANSITION = "scene_trasition";
    public const string AB_TEST = "ab_test";
    public const string PUSH_NOTIFICATION = "push_notification";
    public const string NYXA = "nyxa";
    public const string LOG_CONFIG = "log_config";
    public const string LOAD_SONG_DATA = "load_song_data";
    public const string LOG_AUTO_BUILD = "log_auto_build";
    public const string HTTP_REQUEST = "http_request";

    /// <summary>
    /// Reflection promises no order of fields, so sorting by metadata token gives declaration
    /// order, "loading_time" first. Public fields here must be string constants, or reading or
    /// casting the raw value throws.
    /// </summary>
    public static List<string> GetAllValueFields() =>
        [.. typeof(LogV2Type).GetFields().OrderBy(field => field.MetadataToken).Select(field => (string)field.GetRawConstantValue()!)];
}
