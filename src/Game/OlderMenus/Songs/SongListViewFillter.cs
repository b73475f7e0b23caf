/*
 * Picks the songs of the list by the open tab. That tab is stored in
 * GameConsts.SONGLIST_CHACHE_TAB, not in this object, and both FindSongs and HasFeatures read it
 * through _type. OnStart restores it to the tab bar; after that a change of tab reaches Open,
 * which stores the new type before it shows the songs again.
 */
using Starlume.Engine;

namespace Starlume;

/// <summary>The older song list with tabs. The open tab outlives a game.</summary>
public sealed class SongListViewFillter : SongListView
{
    /// <summary>
    /// The order matters: OnStart fills the bar in it, and Open takes the bar's index to look up
    /// the type here.
    /// </summary>
    private static readonly (SongListTabType Type, string Key)[] Tabs =
    [
        (SongListTabType.SONGS, "list.all"),
        (SongListTabType.NORMAL, "ui.free"),
        (SongListTabType.PREMIUM, "older.premium"),
        (SongListTabType.CHART, "older.chart"),
        (SongListTabType.FARIVOTE, "list.favourites"),
    ];

    public TabBar tabs = null!;

    public static SongListViewFillter? Instance { get; private set; }

    public SongListTabType _type => GameConsts.SONGLIST_CHACHE_TAB;

    protected override bool HasFeatures => _type == Tabs[0].Type;

    public override void OnCreate()
    {
        base.OnCreate();
        Instance = this;
    }

    public override void OnStart()
    {
        foreach (var (type, key) in Tabs) tabs.Add(key, type.ToString());
        // FindIndex gives -1 for a stored type without a tab, which Max turns into the first tab.
        tabs.Index = Math.Max(0, Array.FindIndex(Tabs, tab => tab.Type == _type));
        base.OnStart();
        Listen<int>(tabs.Changed, Open, Until.Destroyed);
    }

    /// <summary>Returns to the first tab; false if that is open already.</summary>
    public bool SetDefaultTab()
    {
        if (tabs.Index <= 0) return false;
        tabs.Index = 0;
        return true;
    }

    protected override List<ConfigSongDataItem> FindSongs() =>
        ConfigManager.Instance.configSongData?.GetSongListFilter(_type, SongItemViewFillter.currentSongListTabCategory) ?? [];

    protected override void OnSongClicked(SongCardUGUI card, ConfigSongDataItem song)
    {
        base.OnSongClicked(card, song);
        // Set on each click, so a song from another tab clears what a chart left.
        GlobalService.Instance.isInChartList = _type == SongListTabType.CHART;
    }

    private void Open(int tab)
    {
        AudioEffectManager.Instance.PlayTabChange();
        GameConsts.SONGLIST_CHACHE_TAB = Tabs[tab].Type;
        ShowSongs(keepsPlace: false);
    }
}
