/*
 * Resolves which album to show in OnSet, either from the data passed in or from the helper's last
 * due album, then fills the view from that album's pack and config. The buttons work from the same
 * _data, which stays set after Close so that logging and navigation can still read it. One album
 * gets a second layout and extra events; both hang on HasOwnEvents.
 */
using Starlume.Engine;

namespace Starlume;

/// <summary>Presents a promoted album, and leads to it or to its pages on the web.</summary>
public sealed class VIPAlbumPromotePopup : StateView
{
    /// <summary>One design for each album with events of its own; 0 for all others.</summary>
    public UiStates albumVS = null!;

    public LoadWebImage cover = null!;
    public UiText albumName = null!;
    public UiText description = null!;
    public Node videoLink = null!;
    public Node streamLink = null!;

    private PromoteData? _data;

    private bool HasOwnEvents => _data?.albumId == PromoteAlbumHelper.GLINTMOUSE;

    public override void OnSet(object? data)
    {
        // The home's queue outlasts a restart, but its data does not.
        _data = data as PromoteData ?? (PromoteAlbumHelper.LastDueAlbum is { } albumId ? PromoteData.For(albumId) : null);
        // With no album to present it closes before Log, which reads _data without a null check.
        if (_data == null)
        {
            Close();
            return;
        }

        albumVS.Set(HasOwnEvents ? 1 : 0);
        // An album without a pack still opens; cover, name and description then keep what they
        // had.
        if (ConfigManager.Instance.configSongPack?.GetPackById(_data.albumId) is { } pack)
        {
            cover.UpdateImageURL(PlaylistCover.AddressOf(pack.coverimage));
            albumName.Text = pack.albumName;
            description.Text = PackCard.Describe(pack);
        }

        // A link shows only if its address is not empty; the shared parent goes when neither does.
        videoLink.Active = _data.config is { youtubeUrl.Length: > 0 };
        streamLink.Active = _data.config is { spotifyUrl.Length: > 0 };
        videoLink.Parent!.Active = videoLink.Active || streamLink.Active;
        Log("show", ["condition_ss", $"{_data.songStart}", "condition_lv", $"{_data.level}"]);
    }

    public override void OnKeyBack() => OnCloseClicked();

    [Bindable]
    public void OnCloseClicked()
    {
        // A second press finds the popup closed, so the event is logged once.
        if (!IsOpen) return;
        Close();
        Log("close", ["", ""]);
    }

    [Bindable]
    public void OnDiscoverClicked()
    {
        if (!IsOpen || _data == null) return;
        // Closing first makes a second press return above. OnDiscover, which For sets to navigate
        // to the album's page, runs last.
        Close();
        PromoteAlbumHelper.SetShowAlbum(_data.albumId);
        Log("click", ["", ""]);
        _data.OnDiscover?.Invoke();
    }

    [Bindable]
    public void OnVideoClicked() => OpenLink("youtube", _data?.config?.youtubeUrl);

    [Bindable]
    public void OnStreamClicked() => OpenLink("spotify", _data?.config?.spotifyUrl);

    private void OpenLink(string placement, string? url)
    {
        if (string.IsNullOrEmpty(url)) return;
        if (HasOwnEvents) AnalyticsHelper.LogNormalAnalytic("popup_glintmouse_url_click", "placement", placement);
        Device.OpenUrl(url);
    }

    /// <summary>
    /// ownPairs reach only the extra event, so the calls with empty pairs matter only for the album
    /// that has one.
    /// </summary>
    private void Log(string action, object?[] ownPairs)
    {
        AnalyticsHelper.LogNormalAnalytic("popup_promote_album_" + action, "album_id", _data!.albumId);
        if (HasOwnEvents) AnalyticsHelper.LogNormalAnalyticMultipleKeyValue("popup_glintmouse_" + action, ownPairs);
    }

    /// <summary>What the popup is opened with.</summary>
    public sealed record PromoteData(string albumId, int songStart, int level, PromoteAlbumConfig? config, Action? OnDiscover = null)
    {
        /// <summary>The player's state now, and the way to the album's page.</summary>
        public static PromoteData For(string albumId) => new(
            albumId, GlobalService.Instance.GetSongStartTotal(addOne: false), PlayerDataService.Instance.GetPlayerData().Level,
            PromoteAlbumHelper.GetAlbumConfig(albumId),
            () => SceneTree.Find<INavigationTarget>()?.Navigate(
                new() { mergeScene = MergeSceneType.DISCOVERY, paths = ["ALBUM", albumId] }));
    }
}
