using System.Globalization;
using Starlume.Engine;

namespace Starlume;

/// <summary>What the features ask instead of the raw A/B tests: is the player in it, and with which settings.</summary>
public sealed partial class ABTestManager : Singleton<ABTestManager>
{
    internal const string KidModeKey = "PREF_KID_MODE";

    private KWRConfig? kwrConfig;
    private ABTestWordHunt? abTestWordHunt;
    private ABTestPlaylist? aBTestPlaylist;
    private ABCosmeticShop? _cosmeticShop;

    /// <summary>Settings of the song catalogue service. A test's record silences the one of the configuration.</summary>
    public KWRConfig ABTestKWR
    {
        get
        {
            if (kwrConfig != null)
                return kwrConfig;
            var config = ConfigManager.Instance.configsFrb;
            ABName? test = IsIn(ABName.AB_KWR) ? ABName.AB_KWR : IsIn(ABName.AB_KWR2) ? ABName.AB_KWR2 : null;
            kwrConfig = test == null ? config.KwrConfig ?? new() : Tests.ReadOption<KWRConfig>(test.Value);
            if (test != null)
                config.KwrConfig = null;
            SQLiteTableUserProperties.InsertOrUpdateIfExist(new UserPropertiesEntity("kwr", kwrConfig.enable.ToString()));
            return kwrConfig;
        }
    }

    public bool ABPlaylistForYou2 => IsIn(ABName.AB_PLAYLIST_FOR_YOU2);
    public string ABTutorialSongConfigUrl => Tests.GetDataOptionAb(ABName.AB_NEW_TUTORIAL_SONG);
    public bool ABRecommendPlaylist => IsIn(ABName.AB_RECOMMENDATION_PLAYLIST_FEATURE);
    public int ABPerfectLineOptimization3 => Tests.GetOptionAb(ABName.AB_PERFECT_LINE_OPTIMIZATION3);
    public bool IsABPerfectLineOptimization => IsIn(ABName.AB_PERFECT_LINE_OPTIMIZATION2);
    public ABPerfectLineOptimization abPerfectLineOptimization =>
        Tests.ReadOption<ABPerfectLineOptimization>(ABName.AB_PERFECT_LINE_OPTIMIZATION2);
    public int ABATTConsentPopupOption => Tests.GetOptionAb(ABName.AB_ATT_CONSENT_POPUP);
    public int AbQVNRecommend => Tests.GetOptionAb(ABName.AB_QVN_RECOMMEND);
    public bool IsOnboardingEnabled => IsIn(ABName.AB_ONBOARDING);
    public bool IsABISAdsRewardSong4Enabled => IsIn(ABName.AB_INTERSTITIAL_ADS_REWARD_SONG4);
    public bool IsABTestKidMode => IsIn(ABName.AB_KID_MODE);

    /// <summary>Song starts before the first full-screen ad.</summary>
    public int ABTestNoISNumMeStart =>
        int.TryParse(Tests.GetDataOptionAb(ABName.AB_NO_AD_NUM_ME_START), NumberStyles.Integer, CultureInfo.InvariantCulture,
            out var count) ? count : 0;

    /// <summary>The start does not know yet what the player owns, so nothing may put the kid-mode switch back.</summary>
    public bool IsMembershipPending { get; set; }

    /// <summary>Kid mode is switched on. A player who does not own it finds the switch put back.</summary>
    public bool IsInKidMode
    {
        get
        {
            if (!IsABTestKidMode || IsMembershipPending)
                return false;
            if (PlayerDataService.Instance.IsBoughtKidMode)
                return Prefs.GetInt(KidModeKey) > 0;
            Prefs.SetInt(KidModeKey, 0);
            return false;
        }
    }

    /// <summary>Playlists are there unless the configuration names their test with a negative option.</summary>
    public bool IsPlaylistEnabled
    {
        get
        {
            if (IsIn(ABName.AB_PLAYLIST3))
                _ = IsInKidMode;
            return Tests.GetModelAb(ABName.AB_PLAYLIST3) is not { focusOp: < 0 };
        }
    }

    public ABTestPlaylist ABTestPlaylist =>
        IsIn(ABName.AB_PLAYLIST3) ? aBTestPlaylist ??= Tests.ReadOption<ABTestPlaylist>(ABName.AB_PLAYLIST3) : ABTestPlaylist.Default;

    public ABTestWordHunt ABTestWordHunt => abTestWordHunt ??= Tests.ReadOption<ABTestWordHunt>(ABName.AB_WORD_HUNT2);

    public ABCosmeticShop CosmeticShop
    {
        get
        {
            if (_cosmeticShop != null)
                return _cosmeticShop;
            _cosmeticShop = Tests.ReadOption<ABCosmeticShop>(ABName.AB_COSMETIC_SHOP);
            _cosmeticShop.enable = IsIn(ABName.AB_COSMETIC_SHOP);
            return _cosmeticShop;
        }
    }

    public bool EnableCosmeticShop => CosmeticShop.enable;

    private static AbtestController Tests => AbtestController.Instance;

    private static bool IsIn(ABName test) => Tests.GetOptionAb(test) >= 0;
}
