using System.Globalization;

namespace Starlume;

/// <summary>Reporting: what was counted since the last time goes out in bulk.</summary>
public partial class LogActionModel
{
    /// <summary>Reports the counters and resets them, in their file too.</summary>
    public void LogDataForZelAnalytic()
    {
        Send("af_ruby_receive", nameof(ruby_receive), ruby_receive);
        (string Name, int Count)[] received =
        [
            (nameof(ruby_from_iap), ruby_from_iap),
            (nameof(ruby_from_levelup), ruby_from_levelup),
            (nameof(ruby_from_daily), ruby_from_daily),
            (nameof(ruby_from_login_facebook), ruby_from_login_facebook),
            (nameof(ruby_from_first_time), ruby_from_first_time),
            (nameof(ruby_from_quest), ruby_from_quest),
            (nameof(ruby_from_challenge), ruby_from_challenge),
            (nameof(ruby_from_online), ruby_from_online),
            (nameof(ruby_from_video_rewarded), ruby_from_video_rewarded),
            (nameof(ruby_from_other), ruby_from_other),
        ];
        foreach (var (name, count) in received)
            Report("af_ruby_receive", name, count);
        (string Name, int Count)[] spends =
        [
            (nameof(spent_for_song), spent_for_song),
            (nameof(spent_for_continue), spent_for_continue),
            (nameof(spent_for_life), spent_for_life),
            (nameof(spent_for_other), spent_for_other),
        ];
        foreach (var (name, count) in spends)
            Report("af_ruby_spent", name, count);
        if (coin_spent > 0)
            AnalyticsHelper.LogIntAnalyticDic(nameof(coin_spent), new() { [nameof(coin_spent)] = coin_spent, ["level"] = Level });

        // A record that was just loaded is not marked, yet its file must be emptied too, or every start would report it again.
        var isFileStale = is_need_save || is_need_sync || HasUpdateData();
        Reset();
        if (isFileStale)
            LogActionService.Instance.ForceSave();
    }

    /// <summary>Zeroes the counters and clears both flags. Lists and maps are replaced, since one may be the profile's own.</summary>
    public void Reset()
    {
        var empty = new LogActionModel();
        foreach (var field in typeof(LogActionModel).GetFields())
            field.SetValue(this, field.GetValue(empty));
    }

    /// <summary>Whether anything was counted, apart from full-screen ads and the lists of purchases.</summary>
    public bool HasUpdateData() =>
        song_play.Count + song_download_time.Count + item_spend_ruby.Count > 0
        || typeof(LogActionModel).GetFields().Any(field => field.Name != nameof(fullScreen_ads) && field.GetValue(this) is int and > 0);

    private static void Report(string channel, string name, int count)
    {
        if (count <= 0)
            return;
        AnalyticsHelper.LogNormalAnalyticParamInt(name + "_new", name + "_new", count);
        if (name == nameof(ruby_from_video_rewarded))
            AnalyticsHelper.LogEventPer2Times("ruby_from_video_rewarded_new_2");
        Send(channel, name, count);
    }

    private static void Send(string channel, string name, int count)
    {
        if (count > 0)
            AnalyticsHelper.LogAFAnalyticDic(channel,
                new() { ["af_content_type"] = name, ["af_quantity"] = count.ToString(CultureInfo.InvariantCulture) });
    }
}
