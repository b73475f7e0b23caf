using Starlume.Engine;

namespace Starlume;

/// <summary>The songs of an album, a genre or an artist: a header, ordinary cards, and others of its kind as suggestions.</summary>
public sealed class DiscoverySongList : Component
{
    private const int MostSuggestions = 10;

    /// <summary>The next page is fetched this many rows before the end.</summary>
    private const int Lookahead = 10;

    public LayoutDiscovery layout = null!;
    public UiText title = null!;
    public UiList rows = null!;

    private BackupSongListDiscovery? _place;
    private List<ConfigSongDataItem> _songs = [];
    private List<DiscoveryEntry> _suggestions = [];
    private ContentPages? _pages;
    private string? _wantedSong;
    private bool _needsMore;

    /// <summary>A list without songs has a notice in their place.</summary>
    private int SongRows => Math.Max(1, _songs.Count);

    private int RowCount => 1 + SongRows + (_suggestions.Count > 0 ? 1 : 0);

    public override void OnEnable()
    {
        Listen(rows.Scroll.Changed, position => _place?.ScrollY = position.Y);
        SongCardUGUI.RefreshWhenChanged(this, rows);
    }

    public override void OnDisable() => _pages?.Cancel();

    public override void OnFrame()
    {
        if (_needsMore) _pages?.More();
        _needsMore = false;
    }

    /// <param name="songId">A song to scroll to, by its id or content id.</param>
    public void Show(BackupSongListDiscovery place, string? songId)
    {
        var scrollY = place.ScrollY;
        var entry = place.Entry;
        _place = place;
        _wantedSong = songId;
        _songs = DiscoveryCatalogue.SongsOf(entry);
        _suggestions = SuggestionsFor(entry);
        _pages?.Cancel();
        _pages = ContentPages.Of(entry, Append);
        title.Key = DiscoveryCatalogue.Layout.SectionOf(entry.Kind).localized;
        rows.SetCount(0);
        rows.Show(RowCount, NewRow);
        rows.Scroll.Position = new(0, scrollY);
        ScrollToWanted();
    }

    /// <summary>Those that follow the entry in its row, so that going on leads through all of them.</summary>
    private static List<DiscoveryEntry> SuggestionsFor(DiscoveryEntry entry)
    {
        var all = DiscoveryCatalogue.EntriesOf(entry.Kind);
        var own = all.FindIndex(other => other.Id == entry.Id);
        return [.. all.Skip(own + 1).Concat(all.Take(own)).Take(MostSuggestions)];
    }

    private void Append(List<ConfigSongDataItem> page)
    {
        _songs = [.. _songs.UnionBy(page, song => song.GetCorrectSongId())];
        rows.SetCount(RowCount);
        ScrollToWanted();
    }

    private void ScrollToWanted()
    {
        if (_wantedSong == null) return;
        var index = _songs.FindIndex(song => song.qvnID == _wantedSong || song.GetCorrectSongId() == _wantedSong);
        _needsMore |= index < 0;
        if (index < 0) return;
        _wantedSong = null;
        rows.ScrollTo(index + 1);
    }

    private Node NewRow(UiList list, int index)
    {
        _needsMore |= index + Lookahead > _songs.Count;
        if (index == 0)
        {
            var header = list.NewRow("Header").Need<DiscoveryListHeader>();
            header.Fill(_place!.Entry, _songs);
            return header.Node;
        }

        if (index > SongRows)
        {
            var strip = list.NewRow("Suggestions").Need<DiscoveryStrip>();
            strip.Fill("discovery.more", _suggestions, layout.Choose);
            return strip.Node;
        }

        if (_songs.Count == 0) return list.NewRow("Empty");
        var card = list.NewRow("ItemSong4").Need<SongCardUGUI>();
        card.tempPos = index;
        card.from = "";
        card.Model = _songs[index - 1];
        card.OnSongPlayClicked -= LayoutDiscovery.LogSongClick;
        card.OnSongPlayClicked += LayoutDiscovery.LogSongClick;
        return card.Node;
    }
}
