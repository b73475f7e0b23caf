/*
 * Shows the songs of a received playlist and puts a copy of it into the player's own store. Create
 * passes the playlist through the page options; OnInitialized bounds it and asks for its songs,
 * and ShowSongs fills the list when they arrive. Saving starts from the button for a member, or
 * from a purchase made in the offer that the button opens for others. _copyId and _isOfferOpen tie
 * these paths together: the first allows one copy only, the second decides whether Save or
 * OnOfferClosed opens the copy's page.
 */
using Starlume.Engine;
using static Starlume.PlaylistEventTracking;

namespace Starlume;

/// <summary>The page that shows a playlist received from another player; a member can save a copy of it.</summary>
public sealed class SavePlaylistViewController : PlaylistPage
{
    public UiText title = null!;
    public UiText quantity = null!;
    public PictureView cover = null!;
    public UiList list = null!;
    public Node spinner = null!;
    public Node empty = null!;
    public Node buttonSave = null!;
    public PlaylistHint tutorial = null!;

    private Playlist _model = null!;
    private List<ConfigSongDataItem> _songs = [];
    private bool _isOfferOpen;
    /// <summary>
    /// Null until a copy is stored; a refused save leaves it null, so the player can try again.
    /// </summary>
    private string? _copyId;

    /// <summary>A stranger's address is never loaded: it only chooses one of the game's own icons.</summary>
    private int IconIndex =>
        ConfigManager.Instance.configPlaylistIcons?.records.FindIndex(row => row.iconUrl == _model.IconUrl) is >= 0 and var index
            ? index
            : _model.IconIndex;

    public static void Create(Playlist playlist, Action? onClosed) =>
        Open<SavePlaylistViewController>(new() { ["model"] = playlist }, onClosed);

    public override void OnInitialized()
    {
        if (Options.GetValueOrDefault("model") is not Playlist playlist)
        {
            Close();
            return;
        }

        // One line and bounded lengths, whatever the record holds.
        playlist.Name = string.Concat(playlist.Name.ReplaceLineEndings(" ").EnumerateRunes().Take(64));
        // Cut here so that the count, the request and the saved copy share one bounded list. This
        // changes the caller's Playlist object itself.
        playlist.SongIds = [.. playlist.SongIds.Take(Store.LimitSongsPerPlaylist)];
        _model = playlist;
        title.Text = playlist.Name;
        quantity.Text = SongCount(playlist.Count);
        cover.Show(PlaylistCover.AddressOf(new Playlist { IconIndex = IconIndex }));
        // Starts with no rows, since BuildRow indexes _songs, which stays empty until ShowSongs.
        list.Show(0, BuildRow);
        spinner.Active = true;
        if (IsInKidMode) ShowSongs(LocalSongs(playlist.SongIds));
        else QVNHelper.Instance.GetSongsByIds(playlist.SongIds, OnFetchFailed, (songs, _, _, _) => ShowSongs(songs), playlist.Count);
        LogSharedPlaylistPopupShown(playlist.Name, playlist.Count);
        this.Listen(MessageBusType.ProductPurchased, OnProductPurchased, Until.Destroyed);
        if (!PlaylistHint.TakeFirstTime(PlaylistTutorial.PREF_USER_COMPLETE_SAVE_PLAYLIST)) return;
        AnalyticsHelper.LogNormal("save_playlist_popup_shown");
        tutorial.Show(buttonSave);
    }

    public override void Back() => ButtonBack_OnClick();

    public void ButtonBack_OnClick()
    {
        if (!IsOnTop || EndHint(tutorial)) return;
        LogSharedPlaylistPopupClose();
        AnnounceClose();
        Close();
    }

    [Bindable]
    public void ButtonSave_OnClick()
    {
        // Must come before Hide, or a click made under the hint could no longer be told from
        // others.
        if (tutorial.IsShown) AnalyticsHelper.LogNormal("save_playlist_popup_click");
        tutorial.Hide();
        if (IsVip)
        {
            Save();
            return;
        }

        // Set before the offer opens, because a purchase can reach Save while it is up.
        _isOfferOpen = true;
        OfferVip(OnOfferClosed);
    }

    private void OnOfferClosed()
    {
        _isOfferOpen = false;
        if (!IsOnTop) return;
        // A stored copy is opened now. Without one, a player who is still no member leaves the
        // page, while a new member whose save was refused stays and can press the button again.
        if (_copyId != null) ShowCopy(_copyId);
        else if (!IsVip) Close();
    }

    private void OnProductPurchased()
    {
        if (VipSubcriptionPopUp.isBuySubClicked && IsVip) Save();
        // The cards do not listen for purchases themselves, as BuildRow unsubscribes them, so the
        // list is redrawn from here.
        list.Refresh();
    }

    private void OnFetchFailed(string error)
    {
        if (IsDestroyed) return;
        spinner.Active = false;
        ShowFetchError(Close);
    }

    private void ShowSongs(List<ConfigSongDataItem> songs)
    {
        // The answer can come after the player has left.
        if (IsDestroyed) return;
        _songs = InOrderOf(_model.SongIds, songs);
        spinner.Active = false;
        empty.Active = songs.Count == 0;
        quantity.Text = SongCount(songs.Count);
        list.SetCount(_songs.Count, resetPosition: true);
    }

    private Node BuildRow(UiList rows, int index)
    {
        var card = rows.NewRow("ItemSong4").Need<SongCardUGUI>();
        card.Model = _songs[index];
        card.tempPos = index + 1;
        card.TxtIndex = 0;
        card.SetActiveSongCardControls(false, false);
        card.UnsubscribeProductPurchasedEvent();
        return card.Node;
    }

    private void Save()
    {
        if (!IsOnTop || _copyId != null) return;
        if (!Store.AddPlaylist(_model.Name, _model.SongIds, IconIndex, false, _model.OriginalId, out var error, out var id))
        {
            SceneManager.Instance.ShowMessage(error);
            return;
        }

        _copyId = id;
        Toast("1231", _model.Name);
        // The copy's page would cover the paywall's welcome.
        if (!_isOfferOpen) ShowCopy(id);
        LogSharedPlaylistPopupSaved(_model.Name, _model.Count);
        LogOpenSharedPlaylist(_model.OriginalId, _model.Name);
        LogAddPopupShown();
    }

    private void ShowCopy(string id)
    {
        Close();
        PlaylistViewController.Create(id, "", null);
    }
}
