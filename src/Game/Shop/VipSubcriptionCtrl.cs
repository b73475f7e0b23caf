using System.Globalization;
using Starlume.Engine;

namespace Starlume;

/// <summary>
/// Decides whether membership offers run for this player, and opens the paywall. <see cref="PlayerDataService.GetVipPass"/> tells
/// whether the player is a member.
/// </summary>
public static class VipSubcriptionCtrl
{
    public const string PrefShownSessionMaintain = "shownMaintainPopup";
    public const string PREF_DELAY_NEXT_RESULT = "PREF_DELAY_NEXT_RESULT";
    internal const string KidOfferKey = "PREF_IS_INTRO_KIDMODE_SUBS_POPUP";

    private const string DiamondCollectKey = "last_time_collect_diamond_vip";
    private const string KeyCollectKey = "last_time_collect_key_vip";
    private const int LeastDiamonds = 5;

    public static bool isInit { get; private set; }

    /// <summary>The player's option of the offers' test; -1 outside it.</summary>
    public static int optionAB { get; private set; } = -1;

    /// <summary>The paywalls offer the monthly plan until one of them closes.</summary>
    public static bool retainMonthlyPackage { get; set; }

    public static bool IsShowAllPlans { get; set; }

    /// <summary>The offer counts as shown in the first session.</summary>
    public static bool hasShownFirstSession { get; set; }

    /// <summary>In the level-based song table, the song at position p (from 1) opens at level p.</summary>
    public static ReadOnlySpan<int> idSongUnlockByLevel =>
    [
        35, 1, 57, 53, 64, 81, 74, 55, 70, 3, 17, 80, 2, 32, 56, 31, 40, 8, 48, 15, 78, 65, 4, 25, 72, 21, 79, 66, 69, 43, 50, 27, 77, 51,
        44, 45, 38, 18, 162, 42, 68, 39, 5, 63, 34, 62, 67, 75, 60, 41, 7, 71, 20, 22, 59, 73, 33, 58, 116, 117, 118, 122, 123, 124, 191,
        192, 193, 194, 195, 196, 197, 198, 199, 200, 201, 202, 203, 204, 205, 206,
    ];

    /// <summary>The offer was put off to the next result.</summary>
    public static bool DelayNextResult
    {
        get => Prefs.GetInt(PREF_DELAY_NEXT_RESULT) == 1;
        set => SetDelayNextResult(value);
    }

    /// <summary>The membership's offers and daily diamonds run for this player.</summary>
    public static bool CanUsingAB
    {
        get
        {
            if (!isInit) LogV2.LogError("isInit = false");
            return optionAB != -1;
        }
    }

    /// <summary>The home may open offers by itself.</summary>
    public static bool CanShowVipPromote => GetFlagConfigVip(VipSubcriptionConfig.IdVipTab.PROMOTE_POPUP);

    public static bool CanShowFreeDiamondByDay => CanUsingAB;

    /// <summary>A player who is short of diamonds gets the paywall instead of the shop.</summary>
    public static bool CanShowVipByContextual => GetFlagConfigVip(VipSubcriptionConfig.IdVipTab.SHOWVIP_BY_CONTEXTUAL);

    /// <summary>Kid mode is offered, and the player has met its paywall only through the kid-mode button, if at all.</summary>
    public static bool IsKidOfferUnseen => Prefs.GetInt(KidOfferKey) < 1 && ABTestManager.Instance.IsABTestKidMode;

    public static bool CanAddAlbumToSong => CanUsingAB && Config.addAlbumToSong.Count > 0;

    // Variants of the membership that are switched off for everybody.
    public static bool CanShowVipUISongItem => false;
    public static bool CanShowContinueByDiamond => false;
    public static bool CanUseConfigSong => false;
    public static bool CanUseConfigLevel => false;
    public static bool CanStopFeaturesPopup => false;
    public static bool CanUseAdsInterval => false;
    public static bool CanUnlockPack => false;
    public static bool StopFeatures => false;

    /// <summary>The player must watch a video for its reward. If not, a member collects it once in 24 hours.</summary>
    public static bool IsEnableRewardVideoVIP =>
        ConfigManager.Instance.configsFrb.globalConfig is not { SLa_rewardvideo_VIP: false } || !Player.GetVipPass();

    public static bool CanCollectDiamondByRewardVideo => IsDue(DiamondCollectKey);
    public static bool CanCollectKeyByRewardVideo => IsDue(KeyCollectKey);

    /// <summary>Until a member can collect diamonds again, rounded up.</summary>
    public static int HoursToDiamonds => (int)Math.Ceiling(24 - (Since(DiamondCollectKey)?.TotalHours ?? 0));

    private static VipSubcriptionConfig Config => ConfigManager.Instance.configsFrb.vipsubConfig;
    private static PlayerDataService Player => PlayerDataService.Instance;

    public static void Initialize()
    {
        optionAB = AbtestController.Instance.GetOptionAb(ABName.AB_VIP_SUB_SLSO);
        isInit = true;
    }

    public static bool CanShowIntro() => CanUsingAB;
    public static bool GetFlagConfigVip(string key) => CanUsingAB && Config.data.Find(flag => flag.keyId == key) is { valueFlag: true };
    public static string GetConfigSongURL() => Config.songURL;
    public static string GetConfigLevelURL() => Config.levelURL;
    public static bool CanUnlockSong(int songId) =>
        idSongUnlockByLevel.IndexOf(songId) is >= 0 and var index && Player.GetPlayerData().Level > index;

    public static void SetDelayNextResult(bool delay)
    {
        Prefs.SetInt(PREF_DELAY_NEXT_RESULT, delay ? 1 : 0);
        Prefs.Save();
    }

    /// <summary>What a member collects in place of the video.</summary>
    public static int CollectableDiamonds => Math.Max(ConfigManager.Instance.configsFrb.videoAdsRewardRuby, LeastDiamonds);

    public static void CollectDiamond(bool recordTime)
    {
        Player.AddRuby(CollectableDiamonds, false);
        if (recordTime) Record(DiamondCollectKey);
    }

    public static void CollectKey(int key, bool recordTime)
    {
        Player.AddGachaKey(key);
        if (recordTime) Record(KeyCollectKey);
    }

    public static void CollectCoin(int coin)
    {
        if (coin > 0) Player.AddCoin(coin);
    }

    /// <summary>Where kid mode is offered, its paywall comes first, once, unless the configuration turns that off.</summary>
    public static Scenes GetPopupOption() => IsKidOfferUnseen && ConfigManager.Instance.configsFrb.kidPaywallFirst
        ? Scenes.KidModeSubscriptionPopup
        : Scenes.VipSubPopup5;

    /// <summary>Opens the paywall. <paramref name="onClose"/> runs when it closes, or at once if there is none to open.</summary>
    public static void OpenVipSubPopup(string placement, string source, string viewState = "diamond", Action? onClose = null,
        bool asPopup = false)
    {
        var paywall = GetPopupOption();
        if (!GlobalService.ENABLE_SUBSCRIPTION)
        {
            Helpers.Callback(onClose);
            return;
        }

        AnalyticsHelper.CurrentVipPopupPlacement = placement;
        var data = new DataOnLoad(viewState, source) { placement = placement, OnClose = onClose };
        if (asPopup) SceneManager.Instance.OpenPopup(paywall, data);
        else SceneManager.Instance.OpenScreen(paywall, data);
    }

    /// <summary>Shows members what they have, also those whose pass is not a plan.</summary>
    public static void ShowBenefits() => OpenVipSubPopup("vipscreen_click", "vipscreen_click");

    private static bool IsDue(string key) => Since(key)?.TotalHours >= 24;

    /// <summary>Null for a time that cannot be read. A later one comes from a clock that was ahead.</summary>
    private static TimeSpan? Since(string key) => long.TryParse(Prefs.GetString(key, "0"), CultureInfo.InvariantCulture, out var last)
        ? TimeSpan.FromTicks(Math.Abs(Clock.Now.Ticks - last)) : null;

    /// <summary>The reward is written first, so that the day is never used up without it.</summary>
    private static void Record(string key)
    {
        Player.ForceSave(true);
        Prefs.SetString(key, Clock.Now.Ticks.ToString(CultureInfo.InvariantCulture));
        Prefs.Save();
    }
}
