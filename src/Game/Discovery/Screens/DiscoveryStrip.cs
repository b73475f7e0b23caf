using Starlume.Engine;

namespace Starlume;

/// <summary>Tiles side by side that scroll sideways, below an optional heading with a "See all" button.</summary>
public sealed class DiscoveryStrip : Component
{
    private const float HeadingHeight = 56;

    public Node heading = null!;
    public UiText title = null!;
    public UiText note = null!;
    public Node seeAll = null!;
    public UiList tiles = null!;

    private IReadOnlyList<DiscoveryEntry> _entries = [];
    private Action<DiscoveryEntry, int>? _onChoose;
    private Action? _onSeeAll;

    /// <summary>Chosen so that the last tile in view is cut, which shows that the strip goes on.</summary>
    private static float WidthOf(DiscoveryKind kind) => kind switch
    {
        DiscoveryKind.ALBUM => 216,
        DiscoveryKind.GENRE => 112,
        DiscoveryKind.ARTIST => 136,
        _ => 148,
    };

    /// <param name="entries">At least one, all of one kind.</param>
    /// <param name="onChoose">Gets the entry and its position from 1.</param>
    public void Fill(string? titleKey, IReadOnlyList<DiscoveryEntry> entries, Action<DiscoveryEntry, int> onChoose, Action? onSeeAll = null)
    {
        var kind = entries[0].Kind;
        var keepsPlace = _entries.Count > 0 && _entries[0].Id == entries[0].Id && _entries[0].Kind == kind;
        _entries = entries;
        _onChoose = onChoose;
        _onSeeAll = onSeeAll;
        heading.Active = titleKey != null;
        title.Key = titleKey;
        note.Text = kind == DiscoveryKind.SHARD ? ShardSongs.Progress : "";
        seeAll.Active = onSeeAll != null;

        var height = DiscoveryTile.HeightOf(kind, WidthOf(kind));
        Node.Rect!.Height = height + (titleKey != null ? HeadingHeight : 0);
        tiles.Node.Rect!.Height = height;
        // The list takes the size of rows that it has not made yet from its template.
        tiles.Templates[0].Rect!.Size = new(WidthOf(kind), height);
        if (keepsPlace)
        {
            tiles.SetCount(entries.Count);
            return;
        }

        tiles.SetCount(0);
        tiles.Show(entries.Count, NewTile);
    }

    [Bindable]
    public void OnSeeAll() => _onSeeAll?.Invoke();

    private Node NewTile(UiList list, int index)
    {
        var entry = _entries[index];
        var tile = list.NewRow("Tile").Need<DiscoveryTile>();
        tile.Fill(entry, index + 1, WidthOf(entry.Kind), () => _onChoose?.Invoke(entry, index + 1));
        return tile.Node;
    }
}
