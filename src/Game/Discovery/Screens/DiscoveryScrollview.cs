using Starlume.Engine;

namespace Starlume;

/// <summary>The rows of the discovery page, and the paths that lead into them.</summary>
public sealed class DiscoveryScrollview : Component
{
    public LayoutDiscovery layout = null!;
    public UiList rows = null!;

    private List<(DiscoveryKind Kind, List<DiscoveryEntry> Entries)> _sections = [];

    /// <summary>
    /// Follows ALBUM[/id[/song]], GENRE[/id], ARTIST[/id] or PLAYLIST[/FAVORITE or PREMIUM]; false when there is no such place.
    /// </summary>
    public bool Navigate(string[] paths, bool skipAnim)
    {
        if (paths is not [var name, .. var rest] || Array.Find(Enum.GetNames<DiscoveryKind>(), IsMeant) is not { } known) return false;
        var kind = Enum.Parse<DiscoveryKind>(known);
        if (kind == DiscoveryKind.SHARD || rest.Length > (kind == DiscoveryKind.ALBUM ? 2 : 1)) return false;
        if (layout.ShowCategory(kind, rest.ElementAtOrDefault(0), rest.ElementAtOrDefault(1), skipAnim)) return true;
        // An unknown id fails, but leads to all of its kind.
        layout.ShowCategory(kind, null, null, skipAnim);
        return false;

        bool IsMeant(string kindName) => kindName.Equals(name, StringComparison.OrdinalIgnoreCase);
    }

    /// <summary>Reads the tables again and keeps the scroll position.</summary>
    public void Rebuild()
    {
        var isFirst = rows.Count == 0;
        _sections =
            [.. DiscoveryCatalogue.Layout.Order().Select(kind => (kind, DiscoveryCatalogue.EntriesOf(kind))).Where(
                row => row.Item2.Count > 0)];
        if (!isFirst)
        {
            rows.SetCount(_sections.Count);
            return;
        }

        var left = PlayerDataService.Instance.BigScrollY;
        rows.Show(_sections.Count, NewRow);
        if (left > 0) rows.Scroll.ScrollBy(new(0, -left));
        Listen(rows.Scroll.Changed, _ => PlayerDataService.Instance.BigScrollY = rows.Scroll.Content.Rect!.AnchoredPosition.Y,
            Until.Destroyed);
    }

    /// <summary>Brings a row into view and returns it; null when the page has no such row.</summary>
    public DiscoveryStrip? ScrollTo(DiscoveryKind kind)
    {
        var index = _sections.FindIndex(row => row.Kind == kind);
        if (index < 0) return null;
        // The rows on the way get their real heights only once they have been shown.
        for (var i = 0; i <= index; i++) rows.ScrollTo(i);
        return rows.RowAt(index)?.Need<DiscoveryStrip>();
    }

    private Node NewRow(UiList list, int index)
    {
        var (kind, entries) = _sections[index];
        var section = DiscoveryCatalogue.Layout.SectionOf(kind);
        var strip = list.NewRow(kind.ToString()).Need<DiscoveryStrip>();
        strip.Fill(section.localized, section.limit > 0 ? [.. entries.Take(section.limit)] : entries, layout.Choose,
            () => layout.SeeAll(kind));
        return strip.Node;
    }
}
