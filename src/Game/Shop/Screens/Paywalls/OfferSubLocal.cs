using System.Globalization;
using Starlume.Engine;

namespace Starlume;

/// <summary>One session of the day.</summary>
public sealed class OfferSubData
{
    /// <summary>From 1.</summary>
    public int session;

    /// <summary>On how many results the offer may show.</summary>
    public int total;

    /// <summary>The results counted so far.</summary>
    public int timeeachsession;
}

/// <summary>Today's count of the results that may carry the membership offer. A new configuration applies from the next day.</summary>
public sealed class OfferSubLocal
{
    private const string RecordKey = "OFFER_SUB_LOCAL";
    private const string DayKey = "OFFER_SUB_RESULT_YESTERDAY";

    public List<OfferSubData> data = [];

    public static OfferSubLocal LoadToday()
    {
        long.TryParse(Prefs.GetString(DayKey), CultureInfo.InvariantCulture, out var lastCheck);
        Prefs.SetString(DayKey, Clock.Now.Ticks.ToString(CultureInfo.InvariantCulture));
        if (lastCheck < Clock.Today.Ticks) Prefs.Delete(RecordKey);
        if (JsonMapper.General.TryRead(Prefs.GetString(RecordKey), out OfferSubLocal? stored, out _)) return stored;
        return new()
        {
            data = [.. Config().vipresult_timeeachsession.Select(static (total, i) => new OfferSubData { session = i + 1, total = total })],
        };
    }

    /// <summary>This session's entry, while its showings last.</summary>
    public OfferSubData? GetValidateData() =>
        data.Find(static entry => entry.session == PlayerDataService.Instance.session_in_day && entry.timeeachsession <= entry.total);

    public bool IsShowOfferSub() => GetValidateData() != null;

    /// <summary>Counts a result.</summary>
    public void SaveLocal()
    {
        if (GetValidateData() is not { } entry) return;
        entry.timeeachsession++;
        Prefs.SetString(RecordKey, JsonMapper.General.Write(this));
        Prefs.SaveSoon();
    }

    private static OfferResultConfig Config()
    {
        var option = AbtestController.Instance.GetDataOptionAb(ABName.AB_OFFER_SUBSCRIPTION_RESULT);
        if (JsonMapper.General.TryRead(option, out OfferResultConfig? tested, out _)) return tested;
        return ConfigManager.Instance.configsFrb.globalConfig.offerResultConfig is { vipresult_session: > 0 } remote ? remote : new();
    }
}
