using Starlume.Engine;

namespace Starlume;

/// <summary>Plays the game's own video about membership in place of an ad that cannot be shown.</summary>
public static class PromoteVIPVideoHelper
{
    public const string REWARD = "rw";
    public const string INTERSTITIAL = "is";

    internal const float FadeSeconds = 0.25f;

    public static bool isShowing { get; private set; }

    /// <summary>The test's option data, else the configured record.</summary>
    public static PromoteAdsConfig? PromoteAdsConfig => field ??=
        AbtestController.Instance.GetDataOptionAb(ABName.AB_PROMOTE_VIP_VIDEO) is { Length: > 0 } json
        && JsonMapper.General.TryRead(json, out PromoteAdsConfig? option, out _)
            ? option
            : ConfigManager.Instance.configsFrb.defaultConfig.promoteAdsConfig;

    public static bool IsActivePromoteAds =>
        AbtestController.Instance.GetOptionAb(ABName.AB_PROMOTE_VIP_VIDEO) >= 0 || PromoteAdsConfig is { enable: true };

    public static float GetAdsShowPercent(string type) => ByKind(type, PromoteAdsConfig?.reward, PromoteAdsConfig?.interstitial);
    public static float GetAdsShowTime(string type) => ByKind(type, PromoteAdsConfig?.rewardTime, PromoteAdsConfig?.interstitialTime);
    public static string GetVideoName() => "video_2";

    /// <summary>From now on the video may follow a full-screen ad that failed.</summary>
    public static void Init()
    {
        AdsV2.eventHook -= OnAdEvent;
        AdsV2.eventHook += OnAdEvent;
    }

    /// <summary>Shows the video and then the paywall, or returns false if the caller must go on without them.</summary>
    /// <param name="callback">Told whether the countdown ran out, once the paywall has closed. Not called if a video was already
    /// showing.</param>
    public static bool CheckAndShowPromoteVIPVideo(string type, string from, Action<bool>? callback)
    {
        if (!Device.IsOnline || !IsActivePromoteAds) return false;
        if (isShowing) return true;
        if (PlayerDataService.Instance.GetVipPass() || Rand.Value * 100 >= GetAdsShowPercent(type)) return false;
        Show(type, from, result => ShowVIPSubPopup(type, result, from, GetAdsShowTime(type), callback));
        return true;
    }

    /// <summary>Shows the video alone, without any condition.</summary>
    public static void ShowPromotionVideo(string type, string from, Action<bool>? callback) => Show(type, from, result =>
    {
        MenuMusic.Restore(FadeSeconds);
        callback?.Invoke(result);
    });

    public static void ShowVIPSubPopup(string type, bool result, string from, float timeWait, Action<bool>? callback)
    {
        var placement = (type == REWARD ? "rw_promote01" : "is_promote01") + (string.IsNullOrEmpty(from) ? "" : "_" + from);
        VipSubcriptionCtrl.OpenVipSubPopup(placement, "promotevip_rw", from == "reborn" ? "free_revive" : "diamond", () =>
        {
            MenuMusic.Restore(FadeSeconds);
            if (result) MessageBus.Annouce(new Message(MessageBusType.InhouseVideoAdsShown));
            callback?.Invoke(result);
        });
    }

    private static float ByKind(string type, float? reward, float? interstitial) =>
        type switch { REWARD => reward, INTERSTITIAL => interstitial, _ => null } ?? 0;

    private static void OnAdEvent(AdsEvent ad)
    {
        if (ad.type is AdsEventType.INTER_SHOW_NOTREADY or AdsEventType.INTER_SHOW_FAILED)
            CheckAndShowPromoteVIPVideo(INTERSTITIAL, AdHelper.fullads_call_from_scene, null);
    }

    private static void Show(string type, string from, Action<bool> onClosed)
    {
        AnalyticsHelper.LogNormalAnalytic(type == REWARD ? "VideoAds_Ready_promote01" : "FullAds_Game_Ready_promote01", "placement", from);
        MenuMusic.Duck(FadeSeconds);
        VipBarHelper.shouldFadeInBGMusic = false;
        ViewFramework.CloseAllOverlays();
        isShowing = true;
        SceneManager.Instance.OpenPopup(Scenes.PromoteVIPVideoPopup, new PromoteVIPVideoData
        {
            type = type,
            time = GetAdsShowTime(type),
            closeWhenComplete = type == REWARD,
            placement = from,
            OnPromoteClosed = result =>
            {
                isShowing = false;
                onClosed(result);
            },
        });
    }
}

/// <summary>What the video's popup is opened with.</summary>
public sealed class PromoteVIPVideoData
{
    public string type = "";

    /// <summary>Seconds of the countdown.</summary>
    public float time = 5;

    public bool closeWhenComplete;
    public string placement = "";

    /// <summary>Told whether the countdown ran out.</summary>
    public Action<bool>? OnPromoteClosed;

    public string videoName = PromoteVIPVideoHelper.GetVideoName();
}
