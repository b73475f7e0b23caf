/*
 * Collects facts about the machine and the game version and writes them as one JSON object for the
 * analytics server. Update has to run first: it reads the identity values once, the screen values
 * when the size changes and the language on each call. JSONSerializeMetrics reads nothing new and
 * formats what Update has stored.
 */
using System.Globalization;
using System.Numerics;
using Starlume;
using Starlume.Engine;

namespace ZelAnalytics;

/// <summary>What our analytics server is told of the machine.</summary>
public sealed class DeviceInfo
{
    private Vector2 _size;

    public string? UDID { get; private set; }

    /// <summary>The server knows the game under this one platform, whatever it runs on.</summary>
    public string Device => "Android";

    public string OSName => Device;
    public string? OSVersion { get; private set; }
    public string? Carrier => null;
    public string? Resolution { get; private set; }
    public string? Locale { get; private set; }
    public string? AppVersion { get; private set; }
    public string? DPI { get; private set; }

    /// <summary>
    /// The version is the token after a whole word: "Mac OS X 10.15.7" gives "10.15.7" and "Android
    /// OS 13" gives "13". If that word is missing or comes last, the result is "unknown".
    /// </summary>
    public static string GetOsVersion(string system) =>
        system.Contains("Mac") ? GetNextTokenAfter(system, "X")
        : system.Contains("Android") ? GetNextTokenAfter(system, "OS")
        : system.Contains("Windows") ? GetNextTokenAfter(system, "Windows")
        : "0";

    /// <summary>
    /// Upper bounds are inclusive, so 160 is MDPI and 161 is HDPI. Only NaN, which fails each
    /// comparison, reaches the last arm.
    /// </summary>
    public static string GetDPIAsStringValue(float dpi) => dpi switch
    {
        <= 120 => "LDPI",
        <= 160 => "MDPI",
        <= 240 => "HDPI",
        <= 320 => "XHDPI",
        <= 480 => "XXHDPI",
        > 480 => "XXXHDPI",
        _ => dpi.ToString(CultureInfo.InvariantCulture),
    };

    public void Update()
    {
        if (UDID == null)
        {
            // The full name is needed because Device alone means this class's own string property.
            UDID = Starlume.Engine.Device.Id;
            OSVersion = GetOsVersion(Starlume.Engine.Device.OperatingSystem);
            AppVersion = GameConsts.VERSION;
            SQLiteTableUserProperties.InsertOrUpdateIfExist(new UserPropertiesEntity("platform", OSName));
            SQLiteTableUserProperties.InsertOrUpdateIfExist(new UserPropertiesEntity("app_version", AppVersion));
        }

        // The client's timer also runs during a song, so the text is only rebuilt when the size has changed.
        if (_size != Screen.Pixels)
        {
            _size = Screen.Pixels;
            Resolution = $"{_size.X}x{_size.Y}";
            // The density is scaled by pixels per unit of screen height: 160 dpi with 2160 pixels
            // on a height of 1080 gives 320, so XHDPI.
            DPI = GetDPIAsStringValue(Screen.Dpi * _size.Y / Screen.Height);
        }

        Locale = Starlume.Engine.Device.Language;
    }

    public string JSONSerializeMetrics()
    {
        (string Name, string? Text)[] metrics =
        [
            ("_device", Device), ("_os", OSName), ("_os_version", OSVersion), ("_density", DPI), ("_carrier", Carrier),
            ("_resolution", Resolution), ("_locale", Locale), ("_app_version", AppVersion),
        ];
        // Null values are left out, so before the first Update only _device and _os are written.
        return Utils.JSONSerializeTexts(metrics.Where(metric => metric.Text != null).ToDictionary());
    }

    private static string GetNextTokenAfter(string text, string word) =>
        text.Split(' ').SkipWhile(token => token != word).ElementAtOrDefault(1) ?? "unknown";
}
