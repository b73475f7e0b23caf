/*
 * Lists the songs that can be picked and narrows them as the player types. OnSet fills the full
 * list and shows it, OnSearchChanged swaps in a filtered one, and NewRow builds each row from
 * whichever list is current. A click on a row comes back to OnItemClicked, which checks the song
 * against the given players, hands it to the caller's callback and closes the popup.
 */
using kesso.UI;
using Starlume.Engine;

namespace Starlume;

/// <summary>The list from which the host of a custom room picks its song.</summary>
public sealed class OnlineSelectSongPopup : StateView
{
    public UiList songListView = null!;
    public SearchField search = null!;
    public Node nothingFound = null!;

    private List<ConfigSongDataItem> listSong = [];
    private List<ConfigSongDataItem> cacheListSong = [];
    private PopupData? popupData;

    /// <summary>A song was chosen; the popup is on its way out.</summary>
    private bool isSelected;

    /// <param name="OnSongSelected">Receives the song and its place in the list, from 1.</param>
    /// <param name="listPlayer">Who has to be able to play it.</param>
    public sealed record PopupData(Action<ConfigSongDataItem, int> OnSongSelected, List<ServerPlayerView>? listPlayer);

    public override void OnEnable() => Listen<string>(search.onValueChanged, OnSearchChanged);

    public override void OnSet(object? data)
    {
        popupData = data as PopupData;
        isSelected = false;
        var config = ConfigManager.Instance;
        // When either condition fails, the list from the last opening stays, which is empty at
        // first.
        if (config.ConfigOnlineSong != null && ABTestManager.Instance.ABTestNextEvolution.isUsingCustomMatch)
            cacheListSong = config.configSongData?.GetSongListFilter(SongListTabType.SONGS, ConfigSongData.EveryCategory) ?? [];
        listSong = cacheListSong;
        nothingFound.Active = listSong.Count == 0;
        songListView.Show(listSong.Count, NewRow);
    }

    public void OnSearchChanged(string text)
    {
        // Trimmed first, so typing only spaces brings back the full list.
        text = text.Trim();
        listSong = text.Length == 0 ? cacheListSong : cacheListSong.FindAll(song => Contains(song.songName) || Contains(song.singerName));
        nothingFound.Active = listSong.Count == 0;
        songListView.SetCount(listSong.Count, resetPosition: true);

        bool Contains(string name) => name.Contains(text, StringComparison.OrdinalIgnoreCase);
    }

    private void OnItemClicked(ConfigSongDataItem song, OnlineSongItem row)
    {
        if (isSelected || popupData is not { } data) return;
        // Without a player list there is nobody to check against, and the choice goes through.
        if (data.listPlayer is { } players && !song.IsSongApplicableForCustomMatch(players))
        {
            OnlineSongItem.ShowToastMessage();
            return;
        }

        // Set before the callback runs, so a second click cannot report another song; OnSet clears
        // it again.
        isSelected = true;
        data.OnSongSelected(song, row.pos);
        Close();
    }

    private Node? NewRow(UiList list, int index)
    {
        if (listSong.ElementAtOrDefault(index) is not { } song) return null;
        var row = list.NewRow(nameof(OnlineSongItem)).Need<OnlineSongItem>();
        row.OnItemSelect = OnItemClicked;
        // Positions count within the filtered list: the second of three matches gets 2, wherever
        // it stands in the full list.
        row.Init(song, index + 1);
        return row.Node;
    }
}
