/*
 * Supplies the sample screens for the places where ads, offers and consent questions appear. A
 * sample pairs a name with an action that brings a running game to the wanted screen; Banner and
 * Promotion wrap that action with the setup their group needs. Banner samples switch banners on in
 * Prepare, while promotion samples load their data just before showing. Other tests reuse
 * SwitchBannersOn and ShowResult.
 */
using Starlume.Engine;

namespace Starlume.Game.Tests.Ads;

internal sealed class AdPlaceSamples : ISamples
{
    public Sample[] All =>
    [
        Banner("home", game => game.Run(0.5)),
        Banner("backfill", game => game.Run(0.5)) with { Prepare = _ => SwitchBannersOn(fill: 0) },
        Banner("splash", _ => { }) with { Until = () => GameDriver.CanReach("BackfillBanner") },
        Banner("result", ShowResult),
        Banner("board", game =>
        {
            PlayerDataService.Instance.isTutorialDone = true;
            game.LoadSong();
            game.Run(0.5);
        }),
        new("Offers/once", game => ScrollTo<OfferItemSonglistOncetime>(game)) { MayCut = ["title", "artist"] },
        new("Offers/video", game => ScrollTo<OfferItemSonglist>(game)) { MayCut = ["title", "artist"] },
        Promotion("promotion", game => ScrollTo<ItemCrossPromotionSongList_UI>(game)) with { MayCut = ["title", "artist"] },
        Promotion("more", game => game.Open(Scenes.CrossPromotionPopup)),
        Promotion("native", game => Open(game, nameof(NativeAdPreview))),
        new("Offers/none", game => game.Open(Scenes.CrossPromotionPopup)),
        new("Consent/form", game => Open(game, nameof(ConsentFormPopup))),
        new("Consent/tracking", game => game.Open(Scenes.ATTConsentPromptPopup, IDFAHelper.PromptData(MessagePopupType.Later))),
    ];

    public static void SwitchBannersOn(float fill = 1)
    {
        Prefs.SetInt(AdsHelperV2.TestBannersKey, 1);
        HouseAds.Fill = fill;
        // No banner is requested while the game is offline.
        _ = new FakeWeb();
    }

    /// <summary>
    /// The song must be set before the scene opens, since the result screen is opened here without
    /// a game having been played.
    /// </summary>
    public static void ShowResult(GameDriver game)
    {
        GlobalService.Instance.SetSongToPlay(GameDriver.Song(101), "", GAME_PLAY_MODE.NORMAL, "");
        game.OpenScene(Scenes.ResultUI);
        game.Run(0.5);
    }

    /// <summary>Returns the row of the home's list, or null when the list has none.</summary>
    public static T? ScrollTo<T>(GameDriver game) where T : ItemInSongList
    {
        var list = GameDriver.Find<UGUI_Home>().list;
        // A row's node need not exist while it is out of view, so the list is walked in strides of
        // three with a frame after each, until a row of the type turns up.
        for (var index = 0; index < list.Count; index += 3)
        {
            list.ScrollTo(index);
            game.Host.Step();
            if (SceneTree.Find<T>() is not { } row) continue;
            // Scrolling to two places before the row moves it away from the edge. The row is then
            // looked up again, as this scroll may have changed which rows exist.
            list.ScrollTo(list.IndexOf(row.Node) - 2);
            game.Host.Step(2);
            return SceneTree.Find<T>();
        }

        return null;
    }

    private static Sample Banner(string name, Action<GameDriver> show) =>
        new("Banner/" + name, show) { Prepare = _ => SwitchBannersOn(), MayCut = ["BannerSong"] };

    private static Sample Promotion(string name, Action<GameDriver> show) => new("Offers/" + name, game =>
    {
        SamplePromotions.Load();
        show(game);
    });

    private static void Open(GameDriver game, string view)
    {
        ViewFramework.OpenPopup(view);
        game.Settle();
    }
}
