/*
 * Loads and places the previews of the chosen tile set and theme on a stage of their own, which a
 * camera shows in the page. ShowPreview picks a source: the item's bundle, a ready frame for
 * tiles, or a frame filled with a loaded theme. The result comes back through Place or Fail, which
 * drop it if the request is no longer wanted. The two kinds load independently but depend on each
 * other: the background sets the scale of the tiles and may lend them its pictures, so
 * PlacePreview adjusts the tiles after either kind arrives. OpenStage must come before a preview,
 * and CloseStage forgets both.
 */
using System.Numerics;
using Starlume.Engine;

namespace Starlume;

// The live preview: a small board outside the canvas, which exists while the page is shown.
public sealed partial class UGUI_Shop
{
    public const string LINK_THEME = "preview/themes/";
    public const string LINK_TILE = "preview/tilesets/";

    /// <summary>What an item without a preview bundle is shown in.</summary>
    private const string ThemeFrame = "Shop/Cosmetics/ThemePreview";
    private const string TileFrame = "Shop/Cosmetics/TilePreview";

    public UiCameraView rawImg = null!;
    public Node loadingObj = null!;

    private readonly Preview _tileShop = new();
    private readonly Preview _themeShop = new();
    private Node? _stage;

    /// <summary>The scale of the previewed background, which the tiles follow.</summary>
    public static float backgroundScale { get; set; }

    public Camera? previewCamera => rawImg.Camera;
    /// <summary>
    /// Null without a stage; the nodes are found by name, so the names in the stage's template must
    /// match.
    /// </summary>
    public Node? tileObject => _stage.IfAlive()?.Find("Tiles");
    public Node? bgObject => _stage.IfAlive()?.Find("Background");

    /// <summary>Replaces the preview of the item's kind. The latest request wins.</summary>
    public void ShowPreview(ConfigCosmeticsShopModel item)
    {
        var preview = item.IsTileSet ? _tileShop : _themeShop;
        // Selecting the same item again, as after a video, keeps the running preview or load.
        if (!_stage.Alive() || preview.Item == item) return;
        preview.Node.IfAlive()?.Destroy();
        preview.Item = item;
        preview.IsLoading = true;
        loadingObj.Active = true;
        if (item.urlPreview is { Length: > 0 } bundle)
        {
            // The name is appended to a fixed folder path, so one that could lead out of that
            // folder is refused.
            if (bundle.Contains("..") || bundle.AsSpan().ContainsAny('/', '\\')) Fail("No name of a bundle: " + bundle);
            else Resources2.Load_AssetBundle<Template>((item.IsTileSet ? LINK_TILE : LINK_THEME) + bundle, template => Place(template),
                Fail);
        }
        else if (item.IsTileSet)
        {
            Place(Template.Find(TileFrame));
        }
        else
        {
            new ThemeLoader(ThemeIds.AssetOf(CosmeticOwnership.ThemeOf(item) ?? ThemeIds.Default))
                .setComplete(loader => Place(Template.Find(ThemeFrame), loader.Object)).setError(loader => Fail(loader.error)).StartLoad();
        }

        // A late answer counts only if its item is still the requested one and nothing has ended
        // that load. If A is chosen, then B, the answer for A is dropped.
        bool IsWanted() => this.Alive() && preview.Item == item && preview.IsLoading;

        void Place(Template frame, Template? theme = null)
        {
            if (!IsWanted()) return;
            try
            {
                // The preview must still count as loading while it is placed, since PlacePreview
                // reads that flag; EndLoad therefore comes second.
                PlacePreview(preview, frame, theme);
                EndLoad(preview);
            }
            catch (TemplateException error)
            {
                Fail(error.Message);
            }
        }

        void Fail(string error)
        {
            if (!IsWanted()) return;
            // Forgetting the item lets the same one be requested again, which would otherwise
            // return early as already shown.
            preview.Item = null;
            EndLoad(preview);
            OnErrorLoadingObj(error);
        }
    }

    public void OnErrorLoadingObj(string error) => LogV2.LogWarning("The preview did not load: " + error);

    private void PlacePreview(Preview preview, Template frame, Template? theme)
    {
        preview.Node = frame.Build(preview == _tileShop ? tileObject : bgObject, static node => node.Position = Vector2.Zero);
        var background = _themeShop.Node.IfAlive()?.Get<PreviewThemeShop>();
        if (preview == _themeShop && background.Alive())
        {
            if (theme != null) background.Show(theme);
            // Must run before the tiles are resized, because it sets backgroundScale, which Resize
            // reads.
            background.InitWithCamera(previewCamera!);
            CosmeticController.CloseThemeBundles(except: CosmeticOwnership.ThemeOf(preview.Item!) ?? ThemeIds.Default);
        }

        // Stops if no tile set is wanted, or if a theme has arrived while the tiles are still
        // loading; they will be dressed when their own turn comes.
        if (_tileShop is not { Item: { } item, IsLoading: var isLoading } || (isLoading && preview != _tileShop)) return;
        if (_tileShop.Node.IfAlive()?.Get<PreviewTileShop>() is not { } tiles) return;
        tiles.Resize();
        // As in a game, the default item stands for the theme's own tiles.
        var own = CosmeticOwnership.TilesOf(item)?.Build<TileSet>(_stage);
        if ((own ?? background.IfAlive()?.tileSet) is { } set) tiles.Dress(set);
        // The tile set was built only to read its pictures from it.
        own?.Node.Destroy();
    }

    private void EndLoad(Preview preview)
    {
        // Both kinds share one loading sign, so if the theme is ready first, the sign stays until
        // the tiles are ready too.
        preview.IsLoading = false;
        loadingObj.Active = _tileShop.IsLoading || _themeShop.IsLoading;
    }

    private void OpenStage()
    {
        _stage = Template.Find("Shop/Cosmetics/Stage").Build();
        rawImg.Camera = _stage.Need<Camera>();
    }

    private void CloseStage()
    {
        _stage.IfAlive()?.Destroy();
        // A missing stage makes OnLateFrame open the page anew, and the cleared items below make
        // loads that are still running end without effect.
        _stage = null;
        foreach (var preview in new[] { _tileShop, _themeShop })
        {
            preview.Item = null;
            preview.Node = null;
            preview.IsLoading = false;
        }
    }

    /// <summary>What is shown, or being loaded, of one kind.</summary>
    private sealed class Preview
    {
        public ConfigCosmeticsShopModel? Item;
        public Node? Node;
        public bool IsLoading;
    }
}
