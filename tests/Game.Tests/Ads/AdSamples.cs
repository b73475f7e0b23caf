/*
 * Supplies the sample screens for ads that are running, awaited or announced. Each action sets the
 * house ad network as needed, starts the ad through the game's own calls and stops at the moment
 * to be captured.
 */
namespace Starlume.Game.Tests.Ads;

internal sealed class AdSamples : ISamples
{
    private static readonly string[] SongNames = ["Song", "Artist"];

    public Sample[] All =>
    [
        new("Ads/video", game =>
        {
            // A video of 60 seconds is still playing after the 1.2 seconds run below.
            HouseAds.VideoSeconds = 60;
            game.Until(() => HouseAdSdk.Instance.Rewarded.IsReady);
            AdHelper.Instance.ShowRewardedVideoAds(TypeReward.Ruby, "", "");
            game.Run(1.2);
        }) { MayCut = SongNames },
        new("Ads/interstitial", game =>
        {
            HouseAdSdk.Instance.Interstitial.Load();
            // The show needs a cached ad, so the load has to reach the core first.
            game.Until(() => AdsV2.Api!.nAdsCached > 0);
            AdHelper.GMIronAds();
            game.Run(3.2);
        }) { MayCut = SongNames },
        new("Ads/waiting", game =>
        {
            // With no fill the video cannot be served, so the game settles in its waiting state.
            HouseAds.Fill = 0;
            AdHelper.Instance.ShowRewardedVideoAds(TypeReward.Ruby, "", "");
            game.Settle();
        }),
        new("Ads/break", game =>
        {
            InterstitialBreakHandler.Instance.optData.adBreakLifeSpan = 5;
            AdHelper.Instance.StartRoutine(InterstitialBreakHandler.Instance.ShowPopup());
            // The break goes on after the capture; leaving waits until its overlays are gone, so
            // that none covers what follows.
            game.Settle();
        }) { Leave = game => game.Until(() => !Overlays.Any) },
        new("Ads/progress", game =>
        {
            game.Open(Scenes.ProgressAdsPopup, GameDriver.Song(112));
            game.Settle();
        }) { MayCut = SongNames },
    ];
}
