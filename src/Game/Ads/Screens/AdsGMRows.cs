/*
 * Gives testers live control of the ads: fields and switches write to HouseAds, to the configs
 * behind Remote and Pacing and to the fill rate readout, while calls start interstitials, videos
 * and popups. The mock switch takes more than assignments, so UseMock hands the ad core a new set
 * of networks and queues.
 */
using static Starlume.GMGroup;

namespace Starlume;

/// <summary>The testers' rows of the ad layer and of our own network. They hold for one run.</summary>
internal sealed class AdsGMRows : IGMRows
{
    /// <summary>
    /// Some setters adjust the input before storing it: a fill of 1.5 becomes 1, load seconds of -2
    /// become 0, and 2.9 seconds between ads become 2. The choices by enum cast a list position to
    /// the value, which holds only while the enum's numbers follow the order of its names.
    /// </summary>
    public IEnumerable<GMRow> Rows =>
    [
        GMField.Number(Services, "Ads: fill, 0 to 1", () => HouseAds.Fill, value => HouseAds.Fill = (float)Math.Clamp(value, 0, 1)),
        GMField.Number(Services, "Ads: load seconds", () => HouseAds.LoadSeconds,
            value => HouseAds.LoadSeconds = (float)Math.Max(0, value)),
        GMField.Number(Services, "Ads: video seconds", () => HouseAds.VideoSeconds,
            value => HouseAds.VideoSeconds = (float)Math.Clamp(value, 0, 60)),
        GMField.Number(Services, "Ads: revenue", () => HouseAds.Revenue, value => HouseAds.Revenue = value),
        new GMChoice(Services, "Ads: fault", Enum.GetNames<HouseAdFault>(), () => (int)HouseAds.Fault,
            index => HouseAds.Fault = (HouseAdFault)index),
        GMField.Number(Services, "Ads: seconds between", () => Pacing.ISAdsInterval, value => Pacing.ISAdsInterval = (int)value),
        new GMSwitch(Services, "Ads: none in the first songs", () => Pacing.me_start15_ads, isOn => Pacing.me_start15_ads = isOn),
        new GMSwitch(Services, "Ads: missing video pays", () => !Remote.enableVideoAdsLocal, isOn => Remote.enableVideoAdsLocal = !isOn),
        new GMSwitch(Services, "Ads: before endless mode", () => Remote.showFSForEndlessMode, isOn => Remote.showFSForEndlessMode = isOn),
        new GMSwitch(Services, "Ads: after a fail", () => Remote.ad_song_fail.isFSAdType, isOn =>
        {
            // Switching off clears enable alone; the type is written as "fs" either way.
            Remote.ad_song_fail.enable = isOn;
            Remote.ad_song_fail.type = "fs";
        }),
        new GMSwitch(Services, "Ads: fill rate readout", () => AdsV2_FillRate.IsShown, isOn => AdsV2_FillRate.IsShown = isOn),
        new GMSwitch(Services, "Ads: mock interstitials", () => AdsStart.EnsureCore().config.interQueue is not [AdsV2_IronSrc.ID], UseMock),
        new GMCall(Actions, "Interstitial by the rules", () => AdHelper.Instance.StartCoroutine_ShowFullAds(null, "")),
        new GMCall(Actions, "Interstitial now", AdHelper.GMIronAds),
        new GMCall(Actions, "Interstitial, also if late", AdHelper.GMAds),
        new GMCall(Actions, "Rewarded video", () => AdHelper.Instance.GMIronVideoAds()),
        // Also for the kinds that no screen asks for.
        new GMChoice(Actions, "Rewarded video for", Enum.GetNames<TypeReward>(), () => (int)AdHelper.Instance.typeReward,
            kind => AdHelper.Instance.ShowRewardedVideoAds((TypeReward)kind, "gm", "gm")),
        new GMCall(Screens, "InterstitialBreakPopup", () => AdHelper.Instance.StartRoutine(InterstitialBreakHandler.Instance.ShowPopup())),
        GMScreen.Popup(Scenes.ProgressAdsPopup, () => ConfigManager.Instance.configSongData?.records.FirstOrDefault()),
    ];

    private static GameConfigFirebase Remote => ConfigManager.Instance.configsFrb;
    /// <summary>
    /// Creates the config when there is none and stores it in the manager, so that a row's write
    /// and its next read meet the same object.
    /// </summary>
    private static GameSpinoffConfig Pacing => ConfigManager.Instance.spinoffConfig ??= new();

    private static void UseMock(bool isOn)
    {
        if (!isOn)
        {
            AdsHelperV2.Init();
            return;
        }

        var core = AdsStart.EnsureCore();
        var mock = core.Node.GetOrAdd<AdsV2_Mockup>();
        // The mock goes first in the interstitial queue, with IronSrc behind it. The switch then
        // reads as on, since it reads off only for a queue of IronSrc alone. The reward and banner
        // queues are carried over unchanged.
        core.RefreshAdsNetworks(new()
        {
            adNetworkConfigs = [.. core.config.adNetworkConfigs, new() { id = mock.id }],
            interQueue = [mock.id, AdsV2_IronSrc.ID],
            rewardQueue = core.config.rewardQueue,
            bannerQueue = core.config.bannerQueue,
        });
    }
}
