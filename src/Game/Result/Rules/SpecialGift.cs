using System.Globalization;
using Starlume.Engine;

namespace Starlume;

/// <summary>Diamonds for a video, once a day. The daily calendar leads to them.</summary>
public static class SpecialGift
{
    public const string TimeKey = "SPECIAL_GIFT_CACHE";
    public const string StartKey = "SPECIAL_GIFT_START";

    public static bool IsDue => Prefs.GetInt(StartKey) != 1
        || (Prefs.GetString(TimeKey) is { Length: > 0 } last && TimeHelper.GetDifferenceDayBetweenTimestampsWithNow(last) is >= 1 or <= -1);

    public static void MarkTaken()
    {
        Prefs.SetString(TimeKey, Clock.Now.Ticks.ToString(CultureInfo.InvariantCulture));
        Prefs.SetInt(StartKey, 1);
        Prefs.SaveSoon();
    }
}
