using Starlume.Engine;

namespace Starlume;

/// <summary>The two tabs of a board.</summary>
public enum LDTabType { FRIENDS, GLOBAL }

/// <summary>Feeds a recycling list with the rows of a song's board or of a player board (template "Boards/List").</summary>
public sealed class ListViewItemControll : Component
{
    public UiList mLoopListView = null!;
    public LDTabType typeTab;

    public List<DataRanking> listdata { get; private set; } = [];
    public List<SongDataRanking> listSongData { get; private set; } = [];

    public void InitData(IEnumerable<DataRanking> list)
    {
        listdata = [.. list];
        mLoopListView.Show(listdata.Count, OnGetItemByIndex);
    }

    /// <summary>The list is copied, so that clearing it leaves the service's records alone.</summary>
    public void InitSongData(IEnumerable<SongDataRanking> list)
    {
        listSongData = [.. list];
        mLoopListView.Show(listSongData.Count, OnGetItemSongRankingByIndex);
    }

    public void ClearSongRanking() => InitSongData([]);

    public DataRanking? GetItemDataByIndex(int index) => listdata.ElementAtOrDefault(index);

    public Node? OnGetItemByIndex(UiList list, int index)
    {
        if (GetItemDataByIndex(index) is not { } entry) return null;
        var row = list.NewRow("meGlobalRanking").Need<GlobalLeaderBoardItem_UI>();
        if (typeTab == LDTabType.GLOBAL) row.InitUI(index + 1, entry as GlobalRankingPlayer);
        else row.InitUI(index + 1, entry as OnePlayerRankingData);
        return row.Node;
    }

    public Node? OnGetItemSongRankingByIndex(UiList list, int index)
    {
        if (listSongData.ElementAtOrDefault(index) is not { } entry) return null;
        var row = list.NewRow("itemSongRanking").Need<LevelRankingSongItemView_UI>();
        if (typeTab == LDTabType.GLOBAL) row.InitUIGlobal(entry as UserGlobalBySong);
        else row.InitUI(entry as InfoPlayerInSong, index + 1);
        return row.Node;
    }
}
