/*
 * Turns one ad impression into four reports: two analytics events with the same parameters, then a
 * revenue record and an event for the attribution service. Report gathers the values twice, as a
 * parameter list and as a string dictionary, so a new value for both services must be added in
 * both places. SongParametersOf supplies the song and play session for the two.
 */
using System.Globalization;
using Starlume.Engine;

namespace Starlume;

/// <summary>Sends the revenue of one impression of the mediation service straight to the analytics and attribution services.</summary>
public static class AdRevenue
{
    private const string Currency = "USD";
    private const string ResumeFormat = "fs_app_resume";

    public static void Report(AdInfo ad, double revenue)
    {
        var attributionId = AnalyticsHelper.GetAppsFlyerId();
        var deviceId = Prefs.GetString(GameConsts.ZelDeviceIdKey);
        // When the shared scene field says app resume, that replaces the ad unit as the format;
        // ad_placement still carries the unit, so the two can differ.
        var format = AdHelper.fullads_call_from_scene == ResumeFormat ? ResumeFormat : ad.AdUnit;
        var song = SongParametersOf(ad.AdUnit);
        SdkParameter[] parameters =
        [
            new("ad_platform", HouseAds.Name), new("ad_source", ad.Network), new("ad_unit_name", ad.InstanceName), new("ad_format", format),
            new("currency", Currency), new("value", revenue), new("appsflyerid", attributionId), new("zel_device_id", deviceId),
            new("ad_placement", ad.AdUnit), .. song.Select(static pair => new SdkParameter(pair.Key, pair.Value)),
        ];
        AnalyticsSdk.LogEvent("ad_impression", parameters);
        AnalyticsSdk.LogEvent("ad_impression_zel", parameters);

        var mediation = HouseAds.Name.ToLowerInvariant();
        // These values are strings, so the revenue is written in the invariant culture: 0.01 stays
        // "0.01" even where the decimal mark is a comma.
        var values = new Dictionary<string, string>
        {
            ["ad_unit_name"] = ad.InstanceName,
            ["appsflyerid"] = attributionId,
            ["zel_device_id"] = deviceId,
            ["monetizationNetwork"] = ad.Network,
            ["mediationNetwork"] = mediation,
            ["eventRevenue"] = revenue.ToString(CultureInfo.InvariantCulture),
            ["revenueCurrency"] = Currency,
            ["ad_placement"] = ad.AdUnit,
            ["ad_format"] = format,
        };
        foreach (var (key, value) in song) values[key] = value;
        AttributionSdk.LogAdRevenue("monetizationNetworkEx", mediation, Currency, revenue, values);
        AttributionSdk.SendEvent("ad_impression", values);
    }

    private static Dictionary<string, string> SongParametersOf(string unit)
    {
        var run = GlobalService.Instance;
        var isVideo = unit == AdInfo.RewardedUnit;
        // rewardedSongData wins over the song being played. Banners, and ads without a song, get
        // an empty dictionary, so the reports simply lack the song fields.
        if ((run.rewardedSongData ?? run.CurrentSongPlay) is not { } song || !(isVideo || unit == AdInfo.InterstitialUnit)) return [];
        // An interstitial falls back to the previous session when none is current; a video does
        // not, and then reports an empty session id.
        var session = run.CurrentSessionSongPlay ?? (isVideo ? null : run.PreviousSessionSongPlay);
        var parameters = new Dictionary<string, string>
        {
            ["song_session_id"] = session?.GUID ?? "",
            ["song_name"] = song.songName,
            ["song_id"] = song.id.ToString(CultureInfo.InvariantCulture),
        };
        if (isVideo) parameters["reward"] = AdHelper.Instance.CurrentVideoAdReward;
        return parameters;
    }
}
