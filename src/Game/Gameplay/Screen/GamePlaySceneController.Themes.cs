using System.Collections;
using Starlume.Engine;

namespace Starlume;

/// <summary>The theme shop before the start, and what a change of theme does to the board.</summary>
public sealed partial class GamePlaySceneController
{
    private const int SongsBeforeThemeShop = 3;

    public ThemeShop themeShop = null!;

    private static bool UsesShopStartTile =>
        ConfigManager.Instance.configsFrb.themeShopConfig is { themeShopEnable: true, useTapToStartTile: true };

    /// <summary>
    /// The board plays with the tiles of the theme that was chosen just now; with the shop on, the start tile changes too.
    /// </summary>
    public void ReloadTileSet()
    {
        var set = _Cosmetic.GetTileSet();
        set.GiveTiles(coreGamePlay);
        sliceAnim.IfAlive()?.Node.Active = _Cosmetic.CurrentThemeId == ThemeIds.Default;
        if (UsesShopStartTile) themeShop.startTile.SetTextColor(set.tileStart.textStart.Color);
        else if (ThemeOwnership.IsShopEnabled) StartTiles.Replace(set.NewStartTile(coreGamePlay));
        _previousTileSet.IfAlive()?.UnSelect();
        _previousTileSet = null;
    }

    /// <summary>After the game's set-up.</summary>
    private void SetUpThemeChoices()
    {
        if (FeverOption.Current.UsesSlicedBackground && _Cosmetic.CurrentThemeId == ThemeIds.Default) _Cosmetic.LoadSliceAnim();
        OfferThemes();
    }

    private void OfferThemes()
    {
        ShowThemeShop();
        if (_Cosmetic.themeSelectionLoader is not { } offers || GlobalService.Instance.isSkipCheckPointOnboarding) return;
        tileSets.AddRange((ConfigABThemeSelection.RunSelectionThemeV2 ? offers.themeSelectionV2 : offers.themeSelection).listTileSet);
        forceThemePlayed = true;
        ShowTileSetSelection();
    }

    public override void SetAnimSlice(SliceAnim background)
    {
        background.Init();
        base.SetAnimSlice(background);
    }

    private void ShowThemeShop()
    {
        themeShop.Node.Active = ThemeOwnership.IsShopEnabled
            && GlobalService.Instance.GetSongStartTotal(addOne: false) >= SongsBeforeThemeShop
            && !GlobalService.Instance.isSkipCheckPointOnboarding;
        if (!themeShop.Node.Active || !UsesShopStartTile) return;
        var own = themeShop.startTile;
        own.SetTextColor(StartTiles.Start?.textStart.Color ?? Color.White);
        own.Node.SetParent(coreGamePlay.Node);
        StartTiles.Replace(own, StartTiles.Start?.lane ?? StartTiles.DefaultLane);
    }

    /// <summary>A frame after the start, so that the press that began the game ends first.</summary>
    private IEnumerator HideThemeChoices()
    {
        isSelectTheme = true;
        yield return null;
        themeShop.Hide();
        panelSelectTileSet.Active = false;
        panelSelectTileSetV2.Active = false;
    }
}
