using Starlume.Engine;

namespace Starlume;

/// <summary>The way to free diamonds. No offer wall is connected, so the shipped configuration offers a video instead.</summary>
public sealed class MyOfferWall : MonoSingleton<MyOfferWall>
{
    private const string Placement = "diamond_songlist";
    private const string ClaimedKey = "ONE_TIME_DIAMONDS_CLAIMED";

    public static bool IsOnceTimeClaimed => Prefs.GetInt(ClaimedKey) == 1;

    public static int OnceTimeDiamonds => Game.videoAdsRewardRubyLimitTime;

    public static bool UsesOfferWall => ConfigManager.Instance.configsFrb.useOfferWall;

    private static GameConfigModel Game => ConfigManager.Instance.configs;

    // Not left to the one-time row, which may be gone by the time its video ends.
    public override void OnEnable()
    {
        this.Listen<TypeReward>(MessageBusType.VideoAdsRewarded, static kind => TryClaim(kind));
        this.Listen<TypeReward>(MessageBusType.OnGotRewardadsByVip, static kind =>
        {
            if (!TryClaim(kind)) return;
            PlayerDataService.Instance.AddRuby(OnceTimeDiamonds, false);
            PlayerDataService.Instance.ForceSave(true);
        });
    }

    /// <summary>Counts an attempt to buy a song with diamonds. The 2nd, 5th, 8th and so on offer some to a player who has few.</summary>
    public void CheckShowOfferWall()
    {
        var attempts = Prefs.GetInt(GameConsts.COUNT_BUY_PREMIUMSONGS);
        if (attempts % 3 == 1 && PlayerDataService.Instance.GetRuby() < Game.rubyLessThanToshowOffser)
            ShowOfferwallButtonClicked("Less than 50 Diamonds");
        Prefs.SetInt(GameConsts.COUNT_BUY_PREMIUMSONGS, attempts + 1);
        Prefs.Save();
    }

    public void ShowOfferwallButtonClicked(string nameEventFrom)
    {
        if (!UsesOfferWall)
        {
            AdHelper.Instance.ShowRewardedVideoAds(TypeReward.Ruby, nameEventFrom, Placement);
            return;
        }

        LogV2.Log(LogV2Type.ADS, "The offer wall is not available.");
        SceneManager.Instance.SetLoadingVisible(false);
        ShowMessage(Localization.Get("253") + ".");
    }

    public void ShowOfferwallButtonClickedOnceTime(string nameEventFrom) =>
        AdHelper.Instance.ShowRewardedVideoAds(TypeReward.RubyOnceTime, nameEventFrom, Placement);

    internal static void ShowMessage(string text) =>
        SceneManager.Instance.OpenPopup(Scenes.MessageBoxPopup,
            new MessageBoxDataModel { message = text, messageYes = Localization.Get("254") });

    private static bool TryClaim(TypeReward kind)
    {
        if (kind != TypeReward.RubyOnceTime || IsOnceTimeClaimed) return false;
        Prefs.SetInt(ClaimedKey, 1);
        Prefs.Save();
        return true;
    }
}
