using System.Collections;
using System.Globalization;
using Starlume.Engine;

namespace Starlume;

/// <summary>When the free day pass is offered, and how many hours each kind of pass lasts.</summary>
public sealed class VipPassByDayConfig
{
    public int dayDiff = 1;
    public int songStartShowVipPass = 1;
    public List<VipPassByDayType> listVipPassByDayType = [];

    /// <summary>Song starts after a grant at which the player is told of the benefits.</summary>
    public int songStartHasVipPass = 1;

    /// <summary>Song starts after the pass has run out at which it is closed, so that it can be offered again.</summary>
    public int songStartExpireVipPass = 1;

    public ConfigSurveyItem configSurveyItem = new();
}

/// <summary>A kind of pass and its hours.</summary>
public sealed class VipPassByDayType
{
    public const string OneDay = "VIP_PASS_1_DAY";
    public const string SevenDays = "VIP_PASS_7_DAY";

    public string id = "";
    public int value;
}

/// <summary>The free pass of a day: when it is offered, and when the player is reminded of it.</summary>
public static class DayPass
{
    private const string LastOfferKey = "CACHE_DAY_VIP_PASS_BY_DAY";
    private const int Unset = -1;

    private static VipPassByDayConfig? vipPassByDayConfig;

    /// <summary>The pass has run out.</summary>
    public static event Action? Ended;

    public static VipPassByDayConfig GetVipPassByDayConfig =>
        vipPassByDayConfig ??= AbtestController.Instance.ReadOption<VipPassByDayConfig>(ABName.AB_VIP_PASS_BY_DAY);

    public static bool isDayDiff => Player.install_day_0h >= GetVipPassByDayConfig.dayDiff;
    public static bool isSongStart => SongStarts >= GetVipPassByDayConfig.songStartShowVipPass;

    /// <summary>The pass has not been offered today.</summary>
    public static bool isNextDay => !long.TryParse(Prefs.GetString(LastOfferKey), CultureInfo.InvariantCulture, out var ticks)
        || TimeHelper.IsNextDay(new DateTime(Math.Clamp(ticks, 0, DateTime.MaxValue.Ticks)), Clock.Now);

    /// <summary>The result screen offers the free pass now.</summary>
    public static bool CheckShowVipPass =>
        !Player.GetVipPass() && !Profile.GetActiveVip() && Option != -1 && isDayDiff && isSongStart && isNextDay;

    /// <summary>It is time to name the benefits of the running pass, or of the one that ran out. Answering so closes the latter.</summary>
    public static bool isShowBenefitsPopup
    {
        get
        {
            var config = GetVipPassByDayConfig;
            if (Profile.CheckVipPassByDay())
                return Profile.GetSongStartHasVipPass() is not Unset and var granted && SongStarts - granted == config.songStartHasVipPass;
            var expired = Profile.GetSongStartExpireVipPass();
            if (expired == Unset || SongStarts - expired - 1 != config.songStartExpireVipPass) return false;
            Profile.SetDeactiveVip();
            return true;
        }
    }

    public static int Option => AbtestController.Instance.GetOptionAb(ABName.AB_VIP_PASS_BY_DAY);
    private static int SongStarts => GlobalService.Instance.GetSongStartTotal(addOne: false);
    private static PlayerDataService Player => PlayerDataService.Instance;
    private static PlayerDataModel Profile => Player.GetPlayerData();

    /// <summary>The hours of a kind of pass; 0 for an unknown one.</summary>
    public static int GetValueTypeVipPass(string id) => GetVipPassByDayConfig.listVipPassByDayType.Find(type => type.id == id)?.value ?? 0;

    /// <summary>Calls back when hours are granted and when they run out.</summary>
    public static void Follow(Component owner, Action onChanged, Until until = Until.Disabled)
    {
        owner.Listen(MessageBusType.ActiveVipPassByDay, onChanged, until);
        Ended += onChanged;
        owner.Defer(until, () => Ended -= onChanged);
    }

    /// <summary>Announces the end of each pass. It runs for the whole session, since most screens have no banner.</summary>
    public static IEnumerator WatchForEnd()
    {
        var wasRunning = false;
        while (true)
        {
            // Free hours announce their end when somebody asks.
            _ = UnlockSongToFreePlayController.IsFreePlayAllSong;
            var isRunning = Profile.CheckVipPassByDay();
            if (wasRunning && !isRunning && !Player.IsVipSubcriptionPurchase) Helpers.Callback(Ended);
            wasRunning = isRunning;
            yield return null;
        }
    }

    /// <summary>Records the song start at which a pass has run out.</summary>
    public static void RecordEnd()
    {
        if (Player.GetVipPass() || !Profile.GetActiveVip() || Profile.GetSongStartExpireVipPass() != Unset) return;
        Profile.SetSongStartExpireVipPass(reset: false);
        Player.Save();
    }

    /// <summary>Closes a pass whose one closing song was passed without a result, so that it too can be offered again.</summary>
    public static void CloseIfOverdue()
    {
        var expired = Profile.GetSongStartExpireVipPass();
        if (expired != Unset && Profile.GetActiveVip() && SongStarts - expired - 1 > GetVipPassByDayConfig.songStartExpireVipPass)
            Profile.SetDeactiveVip();
    }

    /// <summary>Opens the gift of a day, which uses up today's offer. Returns false if the configuration gives it no hours.</summary>
    public static bool OfferOneDay()
    {
        var hours = GetValueTypeVipPass(VipPassByDayType.OneDay);
        if (hours <= 0) return false;
        Prefs.SetString(LastOfferKey, Clock.Now.Ticks.ToString(CultureInfo.InvariantCulture));
        Prefs.Save();
        SceneManager.Instance.OpenPopup(Scenes.VipPassByDayActivePopup, hours);
        return true;
    }

    /// <summary>Tells the player what the pass gives.</summary>
    public static void ShowBenefits() => SceneManager.Instance.ShowMessage(Localization.Get("985"), "340");
}
