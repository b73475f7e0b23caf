/*
 * Opens a page for one playlist by id, wires it to the store, purchases, search and shuffle, and
 * runs its buttons. Create puts the page on the stack, and OnInitialized looks up the playlist,
 * draws what is known at once and then starts the song load. Play, share and shuffle are for
 * members and otherwise offer the membership; adding is also open for the favourites. What was
 * changed is gathered in _hasUpdate, which the caller receives when the page closes.
 */
using System.Text;
using Starlume.Engine;
using Zelltone.Playlist.UI;
using static Starlume.PlaylistEventTracking;

namespace Starlume;

/// <summary>The page of one playlist: its songs, and the buttons that play, change and share it. Most of them are for members.</summary>
public sealed partial class PlaylistViewController : PlaylistPage
{
    public const string FromDiscovery = "discovery";
    public const string FromCreate = "createPlaylist";
    private const float LockedOpacity = 0.5f;

    public UiText title = null!;
    public UiText quantity = null!;
    public PictureView cover = null!;

    /// <summary>The player's own playlist, an editorial one.</summary>
    public UiStates state = null!;

    public UiGroup buttonPlay = null!;
    public UiGroup buttonShare = null!;
    public UiGroup buttonAdd = null!;
    public UiToggle shuffle = null!;
    public Node buttonRename = null!;
    public Node buttonDelete = null!;

    /// <summary>
    /// Null until a change or a rename result is reported; once true it stays true.
    /// </summary>
    private bool? _hasUpdate;

    /// <summary>
    /// Set only once OnInitialized has found the playlist. A reload of the store can replace the
    /// object, so handlers should read it afresh instead of keeping a copy.
    /// </summary>
    public Playlist Model { get; private set; } = null!;

    public static void Create(string playlistId, string sourceView, Action<bool?>? onClosed) =>
        Create(playlistId, sourceView, false, onClosed);

    /// <param name="onClosed">Gets true if the playlist was renamed or deleted, or lost songs.</param>
    public static void Create(string playlistId, string sourceView, bool triggerTryNow, Action<bool?>? onClosed)
    {
        // No playlist page opens directly over another; onClosed is then not called.
        if (StackViewController.Instance.IfAlive()?.Peek() is PlaylistViewController) return;
        var view = Open<PlaylistViewController>(
            new() { ["playlistId"] = playlistId, ["sourceView"] = sourceView, [TryNowOption] = triggerTryNow });
        // The field is read at closing time, so changes made while the page was open are included.
        view?.OnClosed += () => onClosed?.Invoke(view._hasUpdate);
    }

    public override void OnInitialized()
    {
        if (Store.GetPlaylistById(TextOption("playlistId")) is not { } playlist)
        {
            // Leaves before Model is set or anything is subscribed, since what follows needs a
            // playlist.
            Close();
            return;
        }

        Model = playlist;
        state.Set(playlist.IsPersistent ? 1 : 0, animated: false);
        Publish();
        title.Text = playlist.Name;
        quantity.Text = SongCount(playlist.Count);
        cover.Show(PlaylistCover.AddressOf(playlist));
        list.Show(0, OnGetItemByIndex);
        // Gives the list, index and search a valid empty state until the load answers. It sets the
        // list's count, so it comes after list.Show.
        SetSongs([]);
        RefreshSongList(forceOffline: false);
        RefreshButtonStatus();
        this.Listen(MessageBusType.ProductPurchased, OnProductPurchased, Until.Destroyed);
        DayPass.Follow(this, OnProductPurchased, Until.Destroyed);
        SongCardUGUI.RefreshWhenChanged(this, list);
        // Kept in a local so that the handlers are taken off the same manager they were added to.
        var store = Store;
        store.OnPlaylistChanged += FollowFavorites;
        UntilDestroyed(() => store.OnPlaylistChanged -= FollowFavorites);
        store.OnLoaded += FollowLoad;
        UntilDestroyed(() => store.OnLoaded -= FollowLoad);
        Listen(search.onValueChanged, InputFieldSearch_OnValueChanged, Until.Destroyed);
        Listen(shuffle.Changed, OnShuffleButton_ValueChanges, Until.Destroyed);
        // Silent, since the change handler would show a toast or offer the membership on opening.
        shuffle.SetWithoutNotify(Store.IsShuffleModeON(playlist.Id));
        // A child does not see all songs of an adult's playlist, and so may not delete it.
        var isAdults = IsInKidMode && LocalSongs(playlist.SongIds).Count < playlist.Count;
        // In kid mode, a playlist of 10 songs of which this device knows 7 hides both buttons; if
        // all 10 are known they stay, except for the favourites.
        buttonRename.Active = !playlist.IsFavorite && !isAdults;
        buttonDelete.Active = buttonRename.Active;
        AnalyticsHelper.LogNormalAnalyticMultipleKeyValue(
            "playlist_open", ["location", playlist.IsPersistent ? "playlist_for_you" : "my_playlist", "playlist_name", playlist.Name]);
    }

    public override void Back()
    {
        // One press undoes one layer: a shown hint first, then the remove mode, then the page.
        if (EndHint(tutorialPlay, tutorialShuffle)) return;
        AnnounceClose();
        if (_isRemoveMode) SetRemoveMode(false);
        else Close();
    }

    [Bindable]
    public void PressPlayButton()
    {
        if (!IsVip)
        {
            OfferVip();
            return;
        }

        if (Model.Count == 0)
        {
            Ask(Localization.Get("1232"), ButtonAdd_OnClick);
            return;
        }

        if (tutorialPlay.IsShown) AnalyticsHelper.LogNormal("play_playlist_popup_click");
        tutorialPlay.Hide();
        if (_songs.Count == 0 || _cards.Count == 0)
        {
            // While the spinner turns the songs are still on their way, so the press is passed
            // over without an error.
            if (!spinner.Active) ShowFetchError();
            return;
        }

        // An earlier press may have met a locked song.
        Store.SetUpSongSelectedPlaylist(_songs);
        // Must precede OnSongPlay, because the card's click handler passes on whatever mode is
        // set.
        Store.SetIsPlayingPlaylistMode(true, Model.Id);
        // A negative index, such as -1, falls back to the first song.
        var song = _songs[Math.Max(0, Store.GetNextSongIndex(isFirstSong: true))];
        // Any card will do to start a song, so the first is lent the chosen one; the refresh below
        // binds it to its own row again.
        var card = _cards[0];
        card.Model = song;
        card.OnSongPlay();
        list.Refresh();
        // A song that is not open starts no run, so the mode set above is taken back.
        if (!SongOffer.Of(song).IsOpen) Store.SetIsPlayingPlaylistMode(false, Model.Id);
        LogNonstopClick(_results.Count, Model.Name);
        if (IsTryNow) AnalyticsHelper.LogTutorialButtonClick(FeatureScreen.nonstop);
    }

    public void OnShuffleButton_ValueChanges(bool isOn)
    {
        tutorialShuffle.Hide();
        Store.updateShufflePlaylist(Model.Id, isOn && IsVip);
        if (IsVip)
        {
            ToastMessage.Instance.ShowText(Localization.Get(isOn ? "1435" : "1436"), showInCenter: false, 0.25f);
            return;
        }

        // Puts the toggle back without calling this handler again.
        shuffle.SetWithoutNotify(false);
        OfferVip();
    }

    [Bindable]
    public void ButtonAdd_OnClick()
    {
        if (!IsOnTop) return;
        // Taken before the search page opens, so that its closing can be compared: 12 then and 14
        // now means a reload, 12 and 12 none.
        var lastSongCount = Model.Count;
        if (IsVip || Model.IsFavorite) SearchSongToAddViewController.Create(Model.Id, IsTryNow, () => OnSongsAdded(lastSongCount));
        else OfferVip();
        LogAddSongPlaylistClick(Location.playlist_menu, "");
    }

    [Bindable]
    public void Rename_OnClick()
    {
        LogRenamePlaylistButtonClick(Model.Name);
        if (Model.IsFavorite) SceneManager.Instance.ShowMessage(Localization.Get("playlist.rename.notallow"));
        else if (IsOnTop) CreatePlaylistViewController.Create(Model.Id, "", "", OnRenamed);
    }

    [Bindable]
    public void Delete_OnClick()
    {
        if (Model.IsFavorite) SceneManager.Instance.ShowMessage(Localization.Get("playlist.delete.notallow"));
        else Ask(Localization.Get("playlist.delete.warning"), Delete, () => LogDeletePlaylistClick(Model.Name, PopupChoice.no));
    }

    [Bindable]
    public void ButtonShare_OnClick()
    {
        LogSharePlaylistClick(Model.Name);
        if (!IsVip)
        {
            OfferVip();
        }
        else if (!Device.IsOnline)
        {
            SceneManager.Instance.ShowMessage(Localization.Get("253"));
        }
        else if (IsOnTop)
        {
            SharePlaylistViewController.Create(Model, null);
            // The share page is already open while this runs; only a failed upload is reported.
            FirebaseStorageService.Instance.UploadPlaylist(Model.Id, Encoding.ASCII.GetBytes(Store.ExportPlaylist(Model.Id)), OnUploaded);
        }
    }

    /// <summary>Without this notice the player would pass on a link that leads nowhere, or to older songs.</summary>
    private static void OnUploaded(bool isStored)
    {
        if (!isStored) ToastMessage.Instance.ShowText(Localization.Get("playlist.share.failed"), 1);
    }

    /// <summary>Lets the session and the analytics know of this page while it is open.</summary>
    private void Publish()
    {
        var session = GlobalService.Instance;
        session.playVC = this;
        // Holds no page: each call looks at the top of the stack and gives null if another kind of
        // page, or none, is there.
        AnalyticsContext.ViewedPlaylist = static () => (StackViewController.Instance.IfAlive()?.Peek() as PlaylistViewController)?.Model;
        OnClosed += () =>
        {
            // A later page may have registered itself meanwhile and must not be cleared.
            if (session.playVC == this) session.playVC = null;
        };
    }

    private void RefreshButtonStatus()
    {
        buttonPlay.Alpha = IsVip ? 1 : LockedOpacity;
        buttonShare.Alpha = buttonPlay.Alpha;
        buttonAdd.Alpha = IsVip || Model.IsFavorite ? 1 : LockedOpacity;
    }

    private void OnProductPurchased()
    {
        RefreshButtonStatus();
        CheckShowTutorialPlay();
    }

    private void OnSongsAdded(int lastSongCount)
    {
        if (!IsOnTop) return;
        if (Model.Count != lastSongCount) RefreshSongList(forceOffline: false);
        if (IsTryNow) TryNowPlaylist();
        else CheckShowTutorialPlay();
    }

    private void OnRenamed(bool? isRenamed)
    {
        // Songs removed earlier still count: true followed by a rename that reports false or null
        // remains true.
        _hasUpdate = _hasUpdate == true ? true : isRenamed;
        if (isRenamed != true || IsDestroyed) return;
        // The title still shows the old name here, so the log gets old and new; setting the title
        // first would lose the old one.
        LogRenamePlaylistSuccess(title.Text, Model.Name);
        title.Text = Model.Name;
    }

    private void Delete()
    {
        LogDeletePlaylistClick(Model.Name, PopupChoice.yes);
        Store.RemovePlaylist(Model.Id);
        // Set before Close, because the caller's callback reads it on closing.
        _hasUpdate = true;
        AnnounceClose();
        Close();
    }
}
