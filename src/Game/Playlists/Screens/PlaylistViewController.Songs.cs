/*
 * Fills the page's song list from the song service, or from the songs this device knows, and
 * narrows it by search or by removing marked songs. A load ends in SetSongs, which replaces the
 * songs, rebuilds the search index and reapplies the typed text; that in turn sets the results
 * from which the rows are built. Removing and store events come back to the same method, so songs,
 * index and count stay in step. Marks live in a set of ids, apart from the cards, because a card
 * can be bound to another song.
 */
using kesso.UI;
using Starlume.Engine;
using Zelltone.Playlist.UI;
using static Starlume.PlaylistEventTracking;

namespace Starlume;

// The list of songs: loading, searching and removing.
public sealed partial class PlaylistViewController
{
    public UiList list = null!;
    public SearchField search = null!;
    public Node spinner = null!;
    public Node addSongsHint = null!;
    public Node nothingFound = null!;

    /// <summary>The usual buttons, the panel that ends the removing.</summary>
    public UiStates removePanel = null!;

    /// <summary>
    /// Holds each card once, as a record of which cards already have the click handler.
    /// </summary>
    private readonly List<SongCardUGUI> _cards = [];
    private readonly HashSet<string> _songsToRemove = [];
    private List<ConfigSongDataItem> _songs = [];
    /// <summary>
    /// What the rows show. It is the same list object as _songs while the search is blank.
    /// </summary>
    private List<ConfigSongDataItem> _results = [];
    private SearchIndex<ConfigSongDataItem>? _index;
    private bool _isRemoveMode;

    /// <summary>Counts the loads, so that only the answer to the latest is shown.</summary>
    private int _load;

    public static string SuggestByWord(string text) => SearchQuery.SuggestByWord(text);

    public void BtnTextField_OnClick() => search.OnSelect();

    public void BtnCancel_OnClick() => search.OnCancel();

    public void InputFieldSearch_OnValueChanged(string text)
    {
        _results = string.IsNullOrWhiteSpace(text) || _index == null ? _songs : _index.Search(text);
        // An empty playlist does not count as a failed search; it gets addSongsHint instead.
        nothingFound.Active = _results.Count == 0 && _songs.Count > 0;
        list.SetCount(_results.Count, resetPosition: true);
    }

    [Bindable]
    public void RemoveMode_OnClick()
    {
        LogRemovePlaylistButtonClick(Model.Name);
        if (Model.Count == 0) SceneManager.Instance.ShowMessage(Localization.Get("playlist.remove.0song"));
        else SetRemoveMode(true);
    }

    [Bindable]
    public void ButtonDoneRemove_OnClick()
    {
        // Saying no to the question keeps both the mode and the marks.
        if (_songsToRemove.Count == 0) SetRemoveMode(false);
        else Ask(Localization.Get("playlist.remove.warning", _songsToRemove.Count), RemoveMarked);
    }

    public void SongCard_OnSongPlayClicked(SongCardUGUI sender, ConfigSongDataItem song)
    {
        GlobalService.Instance.CurrentSongPlayType = "discovery_playlist";
        // Passes the present mode on unchanged, so a tap on a card does not itself start a
        // playlist run.
        Store.SetIsPlayingPlaylistMode(PlaylistManager.IsPlayingPlaylistMode, Model.Id);
    }

    public void SongCard_OnRemoveFromPlaylistToggle(string songId, bool isMarked)
    {
        // Add returns false for a song already marked, so a repeated mark is not logged twice.
        if (!isMarked) _songsToRemove.Remove(songId);
        else if (_songsToRemove.Add(songId)) LogRemoveSongPlaylist(Location.playlist_menu, NameOf(songId), Model.Name);
    }

    private string NameOf(string songId) => _songs.Find(song => song.qvnID == songId)?.songName ?? "";

    private void RefreshSongList(bool forceOffline)
    {
        // Makes older requests stale: if load 3 is pending and a refresh starts load 4, the answer
        // to 3 no longer matches and is dropped.
        var load = ++_load;
        spinner.Active = !forceOffline && Device.IsOnline && !IsInKidMode && Model.Count > 0;
        addSongsHint.Active = Model.Count == 0;
        // The ids are copied because OnSongs takes songs out of the playlist while it still reads
        // them, and then sorts by them.
        if (spinner.Active) FetchSongsFromQvn([.. Model.SongIds], () => !IsDestroyed && load == _load);
        else SetSongs(LocalSongs(Model.SongIds));
    }

    private void FetchSongsFromQvn(List<string> ids, Func<bool> isWanted)
    {
        quantity.Text = SongCount(ids.Count);
        QVNHelper.Instance.GetSongsByIds(ids, OnError, OnSongs, ids.Count);

        void OnError(string error)
        {
            if (!isWanted()) return;
            if (IsOnTop) ShowFetchError();
            // Forced offline, this cannot fetch again, so a failing service causes no loop.
            RefreshSongList(forceOffline: true);
        }

        void OnSongs(List<ConfigSongDataItem> songs, int total, string nextPage, string keyword)
        {
            if (!isWanted()) return;
            if (songs.Count == 0)
            {
                // Rather a fault of the service than the end of every song.
                RefreshSongList(forceOffline: true);
                return;
            }

            spinner.Active = false;
            // A song that the service no longer has leaves the playlist. An incomplete answer proves nothing, nor does any answer
            // for a favourite that is named by its catalogue id.
            var gone = songs.Count == total ? ids.Except(songs.Select(song => song.qvnID)) : [];
            // With ids a, b, c and a total of 2, an answer of a and c removes b; with a total of 3
            // the same answer removes nothing. In the favourites a missing "123" stays, since it
            // parses as a number.
            foreach (var id in gone.Where(id => !Model.IsFavorite || !int.TryParse(id, out _))) Store.RemoveSongFromPlaylist(Model.Id, id);
            // Checked against the playlist again, which may have lost songs while the request ran.
            SetSongs(InOrderOf(ids, songs.FindAll(song => Model.IsSongInPlaylist(song.qvnID))));
        }
    }

    private void SetSongs(List<ConfigSongDataItem> songs)
    {
        _songs = songs;
        _index = SongListSearchCache.SearchSongInPlaylistByAll(songs, reInit: true);
        quantity.Text = SongCount(songs.Count);
        addSongsHint.Active = Model.Count == 0;
        InputFieldSearch_OnValueChanged(search.inputField.Text);
        // A late answer must not disturb a run that has begun.
        if (!PlaylistManager.IsPlayingPlaylistMode) Store.SetUpSongSelectedPlaylist(songs);
    }

    /// <summary>A heart on one of the cards has taken its song out of the favourites.</summary>
    private void FollowFavorites(PlaylistManager sender, PlaylistManager.PlaylistEventArgs change)
    {
        if (change.eventType != PlaylistManager.PlaylistEventArgs.EventType.FAVORITE_CHANGE) return;
        // Only losses are followed here; a song that joined the favourites appears with the next
        // load.
        if (_songs.Exists(song => !Model.IsSongInPlaylist(song.qvnID)))
            SetSongs(_songs.FindAll(song => Model.IsSongInPlaylist(song.qvnID)));
    }

    /// <summary>The server's copy of the profile has replaced all playlists. An editorial one has only changed its id.</summary>
    private void FollowLoad(PlaylistManager sender, PlaylistManager.PlaylistEventArgs change)
    {
        if (Model.IsPersistent) return;
        if (sender.GetPlaylistById(Model.Id) is not { } playlist)
        {
            StackViewController.Instance?.PopUntil(this);
            // Not Back, which might only end a hint or the remove mode and leave the page open on
            // a playlist that is gone.
            Close();
            return;
        }

        Model = playlist;
        title.Text = playlist.Name;
        RefreshSongList(forceOffline: false);
    }

    private Node OnGetItemByIndex(UiList rows, int index)
    {
        var song = _results[index];
        var isFeatured = SOTDFeature.Current != null && GlobalService.Instance.IsSongOfTheDay(song.qvnID, song.id);
        var row = rows.NewRow(isFeatured ? "ItemSOTD" : "ItemSong3");
        // The featured row wraps its card in a first child; the plain row is the card itself.
        var card = (isFeatured ? row.Children[0] : row).Need<SongCardUGUI>();
        card.Model = song;
        card.OnRemoveFromPlaylistToggle = SongCard_OnRemoveFromPlaylistToggle;
        card.SetRemovePlaylistMode(_isRemoveMode);
        card.RefreshButtonRemoveStatus(_songsToRemove.Contains(song.qvnID));
        card.tempPos = index + 1;
        card.TxtIndex = index + 1;
        card.from = "playlist";
        // A card that comes round again must not subscribe twice, or one tap would run the handler
        // twice. The callback above is assigned, not added, so it needs no such check.
        if (_cards.Contains(card)) return row;
        _cards.Add(card);
        card.OnSongPlayClicked += SongCard_OnSongPlayClicked;
        return row;
    }

    private void SetRemoveMode(bool isOn)
    {
        _isRemoveMode = isOn;
        _songsToRemove.Clear();
        removePanel.Set(isOn ? 1 : 0);
        list.Refresh();
    }

    private void RemoveMarked()
    {
        // ToList runs the removals now and once; a lazy query would repeat them at each reading.
        // Ids that the store refuses are left out.
        var removed = _songsToRemove.Where(id => Store.RemoveSongFromPlaylist(Model.Id, id)).ToList();
        if (removed.Count > 0)
        {
            _hasUpdate = true;
            // The name is looked up in _songs, so this must come before SetSongs drops the removed
            // song.
            if (removed is [var only]) Toast("playlist.remove.success.single", NameOf(only));
            else Toast("playlist.remove.success.multi", removed.Count);
            SetSongs(_songs.FindAll(song => Model.IsSongInPlaylist(song.qvnID)));
        }

        SetRemoveMode(false);
    }
}
