/*
 * Lays the tiles of one kind out in lines of three and keeps the scroll position in the
 * BackupGridDiscovery it was given. Show loads the entries and sizes the line template; the list
 * then calls NewLine for its lines, which reads both. A chosen tile goes to the layout with its
 * position, counted from 1.
 */
using Starlume.Engine;

namespace Starlume;

/// <summary>All tiles of one row of the discovery page, three abreast.</summary>
public sealed class DiscoveryGrid : Component
{
    private const int Columns = 3;
    private const float TileWidth = 172;

    public LayoutDiscovery layout = null!;
    public UiText title = null!;
    public UiList lines = null!;
    public Node openLink = null!;

    private BackupGridDiscovery? _place;
    private List<DiscoveryEntry> _entries = [];

    public override void OnEnable() => Listen(lines.Scroll.Changed, position => _place?.ScrollY = position.Y);

    public void Show(BackupGridDiscovery place)
    {
        // Read first, because refilling the list can move the scroll, and the listener would then
        // overwrite the stored value.
        var scrollY = place.ScrollY;
        _place = place;
        _entries = DiscoveryCatalogue.EntriesOf(place.Kind);
        openLink.Active = place.Kind == DiscoveryKind.PLAYLIST && !ABTestManager.Instance.IsInKidMode;
        title.Key = DiscoveryCatalogue.Layout.SectionOf(place.Kind).localized;
        lines.Templates[0].Rect!.Height = DiscoveryTile.HeightOf(place.Kind, TileWidth);
        lines.SetCount(0);
        // Rounds up: 7 tiles give (7 + 2) / 3 = 3 lines, and none give 0.
        lines.Show((_entries.Count + Columns - 1) / Columns, NewLine);
        lines.Scroll.Position = new(0, scrollY);
    }

    /// <summary>Opens the shared playlist whose link was copied.</summary>
    [Bindable]
    public void OpenCopiedLink()
    {
        if (NotificationDeepLink.SharedPlaylistIn(Clipboard.Text) is { } id) SharedPlaylistLink.Open(id);
        else SceneManager.Instance.ShowMessage(Localization.Get("playlist.link.none"), "playlist.link.open");
    }

    private Node NewLine(UiList list, int index)
    {
        var line = list.NewRow("Line");
        line.Rect!.Height = list.Templates[0].Rect!.Height;
        for (var column = 0; column < Columns; column++)
        {
            var position = index * Columns + column + 1;
            var tile = line.Children[column];
            // With 7 tiles, the third line shows position 7 and hides 8 and 9.
            tile.Active = position <= _entries.Count;
            if (!tile.Active) continue;
            var entry = _entries[position - 1];
            tile.Need<DiscoveryTile>().Fill(entry, position, TileWidth, () => layout.Choose(entry, position));
        }

        return line;
    }
}
