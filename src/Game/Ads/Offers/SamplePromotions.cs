/*
 * Puts built-in promotions into the loaded configuration where it has none. Load fills the
 * promotion list and the native slot separately, so a configured value in either is kept. It then
 * has the session's promotions manager pick the entries to show and announces a song list refresh.
 */
namespace Starlume;

/// <summary>Promotions for testers. Players get none until the configuration names a product to promote.</summary>
public static class SamplePromotions
{
    private const string Cover = "covers/playlist_night";
    private const string FanCover = "covers/playlist_favourites";

    /// <summary>Fills the list and the native slot where the configuration leaves them empty, for this run.</summary>
    public static void Load()
    {
        // Both configurations have to be loaded; until then the call does nothing.
        if (ConfigManager.Instance is not { configs: { } game, configsFrb: { } remote }) return;
        if (CrossPromotionsManager.GetAllData().Count == 0)
        {
            // PromotionEntry reads fields by position. The "##" leaves index 3 empty, which keeps
            // the click event at index 4.
            remote.crossPromotionStore =
            [
                $"{Cover}#{Cover}#{Deployment.MusicService}##promo_music_click#promo.soundtrack#promo_music_popup#promo_music_list",
                $"{FanCover}#{FanCover}#{Deployment.FanPage}##promo_fans_click#promo.fans#promo_fans_popup#promo_fans_list",
            ];
        }

        game.crosspromotion ??= new()
        {
            crossdefault = Record("promo_soundtrack", "promo.soundtrack", Cover, Deployment.MusicService),
            data = [Record("promo_fans", "promo.fans", FanCover, Deployment.FanPage)],
        };
        // Init ignores repeated calls, so the manager's selection is recomputed directly, before
        // the refresh is announced.
        GlobalService.Instance.crossPM.RefeshData(remote.crossPromotionStore);
        MessageBus.Annouce(new Message(MessageBusType.OnRefreshSonglist));
    }

    private static CrossPromotionModel Record(string name, string subtitle, string icon, string link) => new()
    {
        crossname = name,
        title = HouseAds.Name,
        subtitle = subtitle,
        textbtn = "promo.open",
        socialcontext = "promo.opens_browser",
        enableinandroid = true,
        iconURL = icon,
        googleplayURL = link,
    };
}
