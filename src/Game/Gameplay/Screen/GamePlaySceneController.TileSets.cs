/*
 * Builds a panel of tile sets from the tileSets list, which OfferThemes fills first, and puts the
 * player's pick on the board. ShowTileSetSelection copies one entry per set and preselects the one
 * with the wanted name; a click then goes through ChangeTileSet, which swaps the tiles and moves
 * the selection. The second variant uses its own panel, template and content node. Once
 * HideThemeChoices sets isSelectTheme, clicks change nothing.
 */
using System.Collections;
using System.Numerics;
using Starlume.Engine;

namespace Starlume;

/// <summary>The panel on which some players choose the tiles of the default theme before the start.</summary>
public sealed partial class GamePlaySceneController
{
    private const float ScrollSeconds = 0.2f;

    // The second variant marks sets that need a video or membership, and scrolls.
    public Node panelSelectTileSet = null!;
    public Node panelSelectTileSetV2 = null!;
    public TileSetItem tileSetItem = null!;
    public TileSetItem tileSetItemV2 = null!;
    public Node contentSelection = null!;
    public Node contentSelectionV2 = null!;
    public UiScroll? panelSelectTileScrollRect;

    /// <summary>The second variant preselects the default set instead of the one named like the song's theme.</summary>
    public bool forceThemePlayed;

    /// <summary>The choice is final.</summary>
    public bool isSelectTheme;

    /// <summary>
    /// The selected entry, or null when none is. ReloadTileSet clears it when a theme replaces the
    /// choice, and the theme_start report then sends "default".
    /// </summary>
    private TileSetItem? _previousTileSet;

    public List<TileSet> tileSets { get; } = [];

    public void ChangeTileSet(TileSetItem? item)
    {
        // Picking the selected entry again stops here, so it is neither applied nor logged twice.
        if (isSelectTheme || StartTiles.IsLocked || item?.tileSet is not { } set || item == _previousTileSet) return;
        StartTiles.Take(set);
        if (ConfigABThemeSelection.RunSelectionThemeV2)
        {
            set.tileStart.selectionThemeV2Data = set.selectionThemeV2Data;
            set.tileStart.UpdateUIThemeSelectionV2();
        }

        set.GiveTiles(coreGamePlay);
        // The old entry must be unselected first, because Preselect overwrites the only reference
        // to it.
        _previousTileSet.IfAlive()?.UnSelect();
        Preselect(item);
        if (ConfigABThemeSelection.RunSelectionThemeTiles || ConfigABThemeSelection.RunSelectionTheme)
            AnalyticsHelper.LogNormalAnalytic("theme_selection", "name", set.name.ToLowerInvariant());
        StartRoutine(ScrollItemSelectTile(item, delay: false));
    }

    /// <summary>Brings an entry to the middle of the panel; with a delay, after the frame's layout.</summary>
    public IEnumerator ScrollItemSelectTile(TileSetItem? item, bool delay)
    {
        if (delay) yield return Wait.EndOfFrame;
        if (!item.Alive() || panelSelectTileScrollRect is not { Node.ActiveInHierarchy: true } scroll) yield break;
        var view = scroll.Node.Rect!;
        var middle = scroll.Node.ToLocal(item.Node.ToWorld((item.Node.Rect!.Min + item.Node.Rect.Max) / 2));
        // The distance between the two middles: with a view from -200 to 200 and an item centred
        // at 150, it scrolls by 150.
        scroll.ScrollBy(new Vector2(middle.X - (view.Min.X + view.Max.X) / 2, 0), ScrollSeconds);
    }

    private void ShowTileSetSelection()
    {
        var isV2 = ConfigABThemeSelection.RunSelectionThemeV2;
        var wanted = isV2 && forceThemePlayed ? ConfigABThemeSelection.themePlayedName
            : _Cosmetic.dataTileSet?.name ?? GlobalService.Instance.actionPhaseThemes;
        (isV2 ? panelSelectTileSetV2 : panelSelectTileSet).Active = true;
        foreach (var set in tileSets)
        {
            // A set that lacks its tiles, start tile, lose tile or checkpoint tile gets no entry
            // in the second variant.
            if (isV2 && (set.tiles.Length == 0 || !set.tileStart.Alive() || !set.tileLose.Alive() || !set.tileStartCheckPoint.Alive()))
                continue;
            if (isV2) set.selectionThemeV2Data = ConfigABThemeSelection.configTheme.listTheme.Find(offer => offer.name == set.name);
            var item = (isV2 ? tileSetItemV2 : tileSetItem).Node.Copy(isV2 ? contentSelectionV2 : contentSelection, copy =>
            {
                copy.Name = set.name;
                copy.Active = true;
            }).Need<TileSetItem>();
            item.OnClick = ChangeTileSet;
            item.Setup(set, coreGamePlay.Node);
            if (set.name == wanted) Preselect(item);
        }

        // If no entry matched, the selection can still be null, and the routine ends without
        // scrolling.
        if (isV2) StartRoutine(ScrollItemSelectTile(_previousTileSet, delay: true));
    }

    private void Preselect(TileSetItem item)
    {
        item.Select();
        _previousTileSet = item;
    }
}
