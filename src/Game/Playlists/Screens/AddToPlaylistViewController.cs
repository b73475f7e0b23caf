/*
 * Lists the player's playlists below a row that creates one, and adds the song from the page's
 * options to the one that is tapped. A tap runs through `Choose`, which checks membership and
 * space, then `AddTo` and `ButtonDone_OnClick`, which stores the song and closes the page. The
 * create row opens `CreatePlaylistViewController`, whose result comes back through
 * `OnCreateClosed` into the same path. `_results` and `_hasCreateRow` together decide what each
 * row shows, so they must change together with the row count.
 */
using kesso.UI;
using Starlume.Engine;
using static Starlume.PlaylistEventTracking;

namespace Starlume;

/// <summary>The page on which one song is put into a playlist, or into a new one.</summary>
public sealed class AddToPlaylistViewController : PlaylistPage
{
    public const string PLAYLIST_GRID_NAME = "PlaylistGridView";

    public UiText quantity = null!;
    public UiList loopList = null!;
    public Node buttonDoneAddToPlaylist = null!;
    public SearchField search = null!;
    public PlaylistHint tutorial = null!;
    public UiText textAddSong = null!;
    public Node nothingFound = null!;

    private readonly List<string> _selectedIds = [];
    private List<Playlist> _results = [];
    /// <summary>
    /// True while no search text is entered; it shifts each playlist down by one row.
    /// </summary>
    private bool _hasCreateRow = true;

    private string SongName => TextOption("songName");

    /// <summary>
    /// The result screen is tested first, so it wins whatever scene is current.
    /// </summary>
    private static Location Where =>
        ResultSceneController.Instance.Alive() ? Location.result
        : SceneManager.Instance.CurrentScene == Scenes.MergeSceneUI_3 && ConfigManager.Instance.CurrentSceneType == MergeSceneType.DISCOVERY
            ? Location.playlist_menu
            : Location.song_card;

    /// <param name="songId">The song's content id.</param>
    public static void Create(string songId, string songName, Action? onClosed = null) =>
        Open<AddToPlaylistViewController>(new() { ["songId"] = songId, ["songName"] = songName }, onClosed);

    public override void OnInitialized()
    {
        // Without a song there is nothing to add, so the page closes before it subscribes to
        // anything.
        if (TextOption("songId").Length == 0)
        {
            Close();
            return;
        }

        _results = Store.Playlists;
        CheckButtonDone();
        textAddSong.SetKey("playlist.add_song_to", SongName);
        ShowCount();
        loopList.Show(_results.Count + 1, BuildRow);
        Listen(search.onValueChanged, OnSearch, Until.Destroyed);
        this.Listen(MessageBusType.ProductPurchased, loopList.Refresh, Until.Destroyed);
        // The local keeps one instance for both lines, so the handler is removed from the very
        // object it was added to.
        var store = Store;
        store.OnPlaylistChanged += OnPlaylistChanged;
        UntilDestroyed(() => store.OnPlaylistChanged -= OnPlaylistChanged);
    }

    public override void OnAnimationEnded(bool isMoveIn)
    {
        // Row 0 creates a playlist, so row 1 is the first real one; with no playlists there is no
        // hint.
        if (isMoveIn && loopList.RowAt(1) is { } row && PlaylistHint.TakeFirstTime(PlaylistTutorial.PREF_USER_COMPLETE_SELECT_PLAYLIST))
            tutorial.Show(row);
    }

    public override void Back()
    {
        if (EndHint(tutorial)) return;
        if (_selectedIds.Count > 0) AskToDiscard(Leave);
        else Leave();
    }

    public void OnSearch(string text)
    {
        // Blank text brings back the full list with its create row; a search shows matches only.
        _hasCreateRow = string.IsNullOrWhiteSpace(text);
        _results = _hasCreateRow ? Store.Playlists : SongListSearchCache.SearchPlaylist.Search(text);
        textAddSong.Node.Active = _hasCreateRow || _results.Count > 0;
        nothingFound.Active = !textAddSong.Node.Active;
        loopList.SetCount(_results.Count + (_hasCreateRow ? 1 : 0), resetPosition: true);
    }

    public void CheckButtonDone() => buttonDoneAddToPlaylist.Active = _selectedIds.Count > 0;

    [Bindable]
    public void ButtonDone_OnClick()
    {
        if (!IsOnTop) return;
        foreach (var id in _selectedIds) Store.AddSongToPlaylist(id, TextOption("songId"));
        if (_selectedIds is [var only]) Toast("playlist.addedToPlaylist.single", Store.GetPlaylistById(only)?.Name);
        else if (_selectedIds.Count > 1) Toast("playlist.addedToPlaylist.multi", _selectedIds.Count);
        LogAddPopupShown();
        LogAddSongPlaylistDone();
        Close();
    }

    private void ShowCount() => quantity.Text = $"{Store.Count}/{Store.LimitPlaylists}";

    /// <summary>A player who becomes a member here is given a playlist.</summary>
    private void OnPlaylistChanged(PlaylistManager sender, PlaylistManager.PlaylistEventArgs change)
    {
        // Adding a song from this page raises the same event with another type, which must not
        // rebuild the list.
        if (change.eventType != PlaylistManager.PlaylistEventArgs.EventType.CREATE) return;
        ShowCount();
        // Runs the current search again, so a new playlist appears without losing the player's
        // filter.
        OnSearch(search.inputField.Text);
    }

    private void Leave()
    {
        AnnounceClose();
        Close();
    }

    private Node BuildRow(UiList list, int index)
    {
        var row = list.NewRow(PLAYLIST_GRID_NAME).Need<AddPlaylistItemView>();
        // With the create row, index 0 becomes -1, which yields null and so the create row, and
        // index 3 shows `_results[2]`. In a search, index 0 shows `_results[0]`.
        row.Model = _results.ElementAtOrDefault(_hasCreateRow ? index - 1 : index);
        row.OnButtonAddClick = (_, id) => Choose(id);
        row.OnButtonCreateClick = CreatePlaylist;
        return row.Node;
    }

    private void Choose(string playlistId)
    {
        tutorial.Hide();
        if (!IsOnTop || Store.GetPlaylistById(playlistId) is not { } playlist) return;
        var isFull = playlist.Count >= Store.LimitSongsPerPlaylist;
        // Only the favourites are open to players who are not members. This comes before the check
        // for space, so they get the offer even for a full playlist.
        if (!IsVip && !playlist.IsFavorite)
        {
            OfferVip();
        }
        else if (isFull || playlist.IsSongInPlaylist(TextOption("songId")))
        {
            TellFullOrPresent();
            if (isFull) LogAddSongLimitReached();
        }
        else
        {
            LogAddSongPlaylistChose(Where, SongName, playlist.Name);
            AddTo(playlist);
        }
    }

    private void AddTo(Playlist playlist)
    {
        // Clearing first keeps the selection to one playlist, so the toast names it.
        _selectedIds.Clear();
        _selectedIds.Add(playlist.Id);
        ButtonDone_OnClick();
    }

    private void CreatePlaylist()
    {
        if (!IsOnTop) return;
        // Passing the song id keeps the new playlist's own page from opening, since the song is
        // added here afterwards.
        if (IsVip) CreatePlaylistViewController.Create("", TextOption("songId"), SongName, OnCreateClosed);
        else OfferVip();
        GlobalService.Instance.createPlaylistLocation = nameof(Location.my_playlist);
        LogCreatePlaylistClick(nameof(Location.my_playlist), SongName);
    }

    private void OnCreateClosed(bool? isCreated)
    {
        // The newest is the one just made: the manager never gives a new playlist an earlier time
        // than the last, and on a tie the later entry wins.
        if (isCreated == true && IsOnTop) AddTo(Store.GetMostCreatedPlaylist());
    }
}
