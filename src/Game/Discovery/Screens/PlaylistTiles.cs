using Starlume.Engine;

namespace Starlume;

/// <summary>What the playlist tiles of the discovery page open. Making a playlist and the premium playlist need membership.</summary>
internal static class PlaylistTiles
{
    /// <summary>The number by which the events of kid mode know the favourites.</summary>
    private const int KidFavouritesId = 14;

    public static void Choose(DiscoveryEntry entry)
    {
        DiscoveryPlace.ReportSection(entry.Kind);
        var creates = entry.Id == DiscoveryCatalogue.Create;
        if (creates)
        {
            var location = DiscoveryPlace.Grid != null ? PlaylistEventTracking.Location.playlist_category
                : OnboardingManager.Instance.IsTryNowPlaylist ? PlaylistEventTracking.Location.discovery_tutorial
                : PlaylistEventTracking.Location.discovery;
            GlobalService.Instance.createPlaylistLocation = location.ToString();
            PlaylistEventTracking.LogCreatePlaylistClick(location.ToString(), "");
        }

        if (entry.ContentId == DiscoveryCatalogue.Favorite && ABTestManager.Instance.IsInKidMode)
            KidModeEventTracking.LogDiscoverPlaylistClick(KidFavouritesId);
        if (entry.IsLocked) VipSubcriptionCtrl.OpenVipSubPopup("playlist", "", "playlist");
        else if (creates) CreatePlaylistViewController.Create("", OnboardingManager.Instance.IsTryNowPlaylist, "", "", null);
        else PlaylistViewController.Create(entry.Id, "discovery", null);
    }

    /// <summary>The step of the membership's tour that points at the tile which creates a playlist.</summary>
    public static void PointAtCreate(Node tile) => OnboardingManager.Instance.AppendVip(
        tile, null, Localization.Get("new.trynow.playlist.discovery"), (int)OnboardingManager.TOOLTIPPOS.TOP,
        lockBackgroundTouch: true, unmaskScale: 1.06f, haveExit: true,
        onShow: static () => AnalyticsHelper.LogTutorialPopupShown(FeatureScreen.create_playlist),
        onHighlightClick: static () => AnalyticsHelper.LogTutorialButtonClick(FeatureScreen.create_playlist),
        onExit: static () => AnalyticsHelper.LogTutorialExitClick(FeatureScreen.create_playlist));
}
