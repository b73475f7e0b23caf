using Starlume.Engine;

namespace Starlume;

/// <summary>Small steps that every membership offer takes.</summary>
public static class PaywallVisit
{
    private static int _openOffers;
    private static SceneLocationForAnalytics _previousScene;

    /// <summary>Seconds since the start of the game.</summary>
    public static float Now => (float)Clock.RealTime;

    public static bool IsAtHome => SceneManager.Instance.CurrentScene is Scenes.MergeSceneUI_1 or Scenes.MergeSceneUI_3;

    /// <summary>Rounded as the events report it: halves go to the even number.</summary>
    public static int SecondsSince(float time) => (int)MathF.Round(Now - time);

    /// <summary>Events count as sent from an offer until the last one is disabled; one may open while another fades.</summary>
    public static void MarkLocation(Component offer, SceneLocationForAnalytics location = SceneLocationForAnalytics.sub_offer)
    {
        var scenes = SceneManager.Instance;
        if (!IsOffer(scenes.SceneLocation)) _previousScene = scenes.SceneLocation;
        if (scenes.SceneLocation != location) scenes.SceneLocation = location;
        _openOffers++;
        offer.UntilDisabled(() =>
        {
            if (--_openOffers == 0 && IsOffer(scenes.SceneLocation)) scenes.SceneLocation = _previousScene;
        });

        static bool IsOffer(SceneLocationForAnalytics place) =>
            place is SceneLocationForAnalytics.sub_offer or SceneLocationForAnalytics.kid_sub_offer;
    }

    /// <summary>A song waits behind the offer and goes on with a purchase, so no thanks may cover it.</summary>
    public static bool IsFromSong(DataOnLoad? data) => data?.fromSceneName is "skip_to_checkpoint" or "revive";

    /// <summary>The splash's banner must go before an offer covers it.</summary>
    public static void LeaveSplash()
    {
        if (AdsHelperV2.enableBanner && SceneManager.Instance.CurrentScene == Scenes.SplashScreen)
            MessageBus.Annouce(new Message(MessageBusType.SplashSceneClose));
    }

    /// <summary>A plan's price and period: "$4.99/month".</summary>
    public static string PlanPrice(string plan) =>
        IAPManager.Instance.GetCurrentPriceItem(plan) + "/" + Localization.Get(StorePackages.PlanOf(plan) switch
        {
            VIPSUBCRIPTION_TYPE.WEEK => "vipsub.week",
            VIPSUBCRIPTION_TYPE.YEAR => "vipsub.year",
            _ => "vipsub.month",
        });

    public static void ShowPlanPrice(this UiText label, string plan) => label.Text = PlanPrice(plan);

    public static void OpenPrivacyPolicy() => Device.OpenUrl(ConfigManager.Instance.configsFrb.privatePolicesIOS);
    public static void OpenTermsOfUse() => Device.OpenUrl(ConfigManager.Instance.configsFrb.termsOfUserLinkIOS);
}
