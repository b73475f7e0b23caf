/*
 * Keeps the player's age, gender, paying state and creation date as strings in the preferences and
 * builds the SDK's segment from them. Survey answers are mapped to a key and value, saved, and
 * followed by SetSegmentationIRS, which reads all four again and replaces the whole segment. The
 * preferences are therefore the source: a value must be saved before the segment is rebuilt.
 * AdsV2_IronSrc also rebuilds it once the SDK is ready.
 */
using System.Globalization;
using System.Text.Json;
using Starlume.Engine;

namespace Starlume;

/// <summary>The player's targeting segment: kept in the preferences and pushed to the ad SDK.</summary>
public static class SegmentationForIRS
{
    public const string AGE = "age";
    public const string GENDER = "gender";
    public const string IS_PAYING = "isPaying";
    public const string USER_CREATION_DATE = "userCreationDate";
    public const string MALE = "male";
    public const string FEMALE = "female";
    /// <summary>
    /// Each age bracket is stored as one number, because the segment holds an age and not a range.
    /// </summary>
    public const string AGE_UNDER_15 = "15";
    public const string AGE_15_TO_24 = "19";
    public const string AGE_25_TO_34 = "29";
    public const string AGE_35_TO_54 = "39";
    public const string AGE_55_AND_ABOVE = "55";

    public static void SetSegmentationIRS()
    {
        // Missing or unreadable numbers become null, meaning unknown. The paying state has no
        // unknown: anything but "1" is false.
        HouseAdSdk.Instance.Segment = new AdSegment(
            int.TryParse(GetPlayerPref(AGE), CultureInfo.InvariantCulture, out var age) ? age : null,
            string.IsNullOrWhiteSpace(GetPlayerPref(GENDER)) ? null : GetPlayerPref(GENDER),
            GetPlayerPref(IS_PAYING) == "1",
            long.TryParse(GetPlayerPref(USER_CREATION_DATE), CultureInfo.InvariantCulture, out var created) ? created : null);
        LogCurrentSegment();
    }

    /// <summary>Takes an answer of the demographic survey.</summary>
    public static void SetDemographicInfo(int questionId, string answerIds)
    {
        // Question 7 with the answer "44,45" gives the key "age" and the value "19". An unknown
        // question or answer leaves the stored value as it was.
        var (key, value) = (MapDemographicQuestion(questionId), MapDemographicAnswer(answerIds));
        if (key.Length == 0 || value.Length == 0) return;
        SavePlayerPref(key, value);
        SetSegmentationIRS();
    }

    public static void SetUserCreationDate()
    {
        // Whole seconds since the Unix epoch, so one day after it is 86400. Another call
        // overwrites the earlier date.
        SavePlayerPref(USER_CREATION_DATE, ((long)(Clock.UtcNow - DateTime.UnixEpoch).TotalSeconds).ToString(CultureInfo.InvariantCulture));
        SetSegmentationIRS();
    }

    /// <summary>
    /// Stores nothing itself: IS_PAYING must already be saved when this is called.
    /// </summary>
    public static void SetPayingInfo() => SetSegmentationIRS();

    public static void SavePlayerPref(string key, string value)
    {
        Prefs.SetString(key, value);
        Prefs.Save();
    }

    public static string GetPlayerPref(string key) => Prefs.GetString(key);

    public static string MapDemographicQuestion(int id) => id switch { 7 or 8 => AGE, 10 => GENDER, _ => "" };

    /// <summary>
    /// Only the first id of a comma-separated list counts; null falls through to the empty string.
    /// </summary>
    public static string MapDemographicAnswer(string? ids) => ids?.Split(',')[0].Trim() switch
    {
        "43" => AGE_UNDER_15,
        "44" => AGE_15_TO_24,
        "40" => AGE_25_TO_34,
        "45" => AGE_35_TO_54,
        "46" => AGE_55_AND_ABOVE,
        "35" => MALE,
        "36" => FEMALE,
        _ => "",
    };

    /// <summary>Age and gender are personal data, so the log only tells whether they are known.</summary>
    public static void LogCurrentSegment()
    {
        if (HouseAdSdk.Instance.Segment is not { } segment) return;
        var shown = new { age = segment.age != null, gender = segment.gender != null, segment.isPaying, segment.userCreationDate };
        AdLog.Info("[SegmentationForIRS] Current info: " + JsonSerializer.Serialize(shown));
    }
}
