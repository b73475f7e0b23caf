/*
 * Runs the cosmetics page: it fills two lists, tracks the selection and decides whether an item is
 * equipped or offered for videos. OnLateFrame opens the page when there is no stage, and OnDisable
 * closes the stage, so each showing starts again from what is equipped. Choices from cells and
 * tabs, watched videos and granted rewards all end in Select, which updates the preview, the main
 * button and the marks together. Ownership is read from CosmeticOwnership and the equipped ids are
 * kept in the player's ShopData. A synced profile throws the cells away, and they are built again
 * at the next opening.
 */
using System.Numerics;
using Starlume.Engine;

namespace Starlume;

/// <summary>
/// The home's tab of tile sets and themes. Choosing an item previews it and, if the player may use it, equips it; the others are
/// unlocked by videos.
/// </summary>
public sealed partial class UGUI_Shop : Component
{
    public const string CURRENCY_AD = "ad";
    public const string CURRENCY_FREE = "free";

    private const float PreviewScale = 0.77f;

    public ShopItem shopItemPrefab = null!;
    public Node tilesList = null!;
    public Node backgroundList = null!;
    public UiToggleGroup? tilesGroup;
    public UiToggleGroup? backgroundGroup;
    public UiButton btnAd = null!;
    public UiText btnAdText = null!;
    public UiToggle tilesTab = null!;
    public UiToggle backgroundTab = null!;
    public UiText itemName = null!;

    /// <summary>Shown in place of the video button.</summary>
    public Node inUse = null!;

    private readonly List<ShopItem> _items = [];
    private bool _isInit;
    /// <summary>
    /// The item that was selected when the video was requested, since the selection may change
    /// before the video is counted.
    /// </summary>
    private ConfigCosmeticsShopModel? _watchedFor;

    /// <summary>A video has counted towards an item.</summary>
    public static event Action<ConfigCosmeticsShopModel>? onShopItemAdWatched;

    public static ConfigCosmeticsShopModel? currentSelectedItem
    {
        get => AnalyticsContext.SelectedShopItem;
        private set => AnalyticsContext.SelectedShopItem = value;
    }

    /// <summary>
    /// One selection is remembered for each kind, so that switching tabs returns to it.
    /// </summary>
    public ConfigCosmeticsShopModel currentSelectedTile { get; private set; } = new(ConfigCosmeticsShopModel.TileSetType);
    public ConfigCosmeticsShopModel currentSelectedTheme { get; private set; } = new(ConfigCosmeticsShopModel.ThemeType);

    private static PlayerDataService Player => PlayerDataService.Instance;
    private static ShopData Data => Player.GetPlayerData().ShopData;
    private static ConfigCosmeticsShop Config => ConfigManager.Instance.CosmeticsShop;

    /// <summary>A player who is not a member goes back to the default of an item that is locked or no longer exists.</summary>
    public static void CheckVipEquipment(bool isVip)
    {
        Data.currentTileId = CosmeticOwnership.Equipped(ConfigCosmeticsShopModel.TileSetType, isVip).id;
        Data.currentThemeId = CosmeticOwnership.Equipped(ConfigCosmeticsShopModel.ThemeType, isVip).id;
    }

    public static void SaveCurrentEquip(ConfigCosmeticsShopModel item)
    {
        // An item that is already equipped falls through to the return, which spares a save each
        // time it is selected again.
        if (item.IsTileSet && Data.currentTileId != item.id) Data.currentTileId = item.id;
        else if (item.type == ConfigCosmeticsShopModel.ThemeType && Data.currentThemeId != item.id) Data.currentThemeId = item.id;
        else return;
        Player.GetPlayerData().NeedSaveOnly();
        Player.Save();
    }

    public override void OnCreate()
    {
        tilesGroup ??= tilesList.Need<UiToggleGroup>();
        backgroundGroup ??= backgroundList.Need<UiToggleGroup>();
        rawImg.Node.Scale = new Vector2(PreviewScale * GlobalService.Instance.GetScaleOptimizedForPortrait());
        ShopItem.onShopItemSelected += OnShopItemSelected;
        ShopTab.onShopTabToggled += OnShopTabToggled;
        // Both events are static, so the handlers have to be removed by hand or they would outlive
        // the page.
        UntilDestroyed(() =>
        {
            ShopItem.onShopItemSelected -= OnShopItemSelected;
            ShopTab.onShopTabToggled -= OnShopTabToggled;
        });
        // These last until the page is destroyed, not hidden, so the handlers must also cope with
        // a page that has no stage or cells.
        this.Listen(MessageBusType.ShopItem, OnAdWatched, Until.Destroyed);
        this.Listen<ConfigCosmeticsShopModel>(MessageBusType.UnlockFreeCosmetic, OnUnlockReward, Until.Destroyed);
        this.Listen(MessageBusType.ProductPurchased, OnProductPurchased, Until.Destroyed);
        DayPass.Follow(this, OnProductPurchased, Until.Destroyed);
        this.Listen(MessageBusType.PlayerDataSyncFinished, OnPlayerDataSync, Until.Destroyed);
    }

    /// <summary>The page is built with every home and hidden at once, so the work waits until it is really shown.</summary>
    public override void OnLateFrame()
    {
        // The stage doubles as the sign that the page is open: later frames stop here until
        // CloseStage removes it.
        if (_stage.Alive()) return;
        OpenStage();
        Open();
    }

    public override void OnDisable() => CloseStage();

    public void Init()
    {
        // Keeps a second opening from adding the cells twice; OnPlayerDataSync resets the flag
        // together with the list.
        if (_isInit) return;
        _isInit = true;
        GenerateShopItems();
    }

    public void GenerateShopItems()
    {
        foreach (var model in Config.TileSets.Concat(Config.Themes))
        {
            var item = shopItemPrefab.Node.Copy(model.IsTileSet ? tilesList : backgroundList).Need<ShopItem>();
            // Each list has its own group, so a tile set and a theme can be selected side by side.
            item.SetToggleGroup(model.IsTileSet ? tilesGroup : backgroundGroup);
            item.Init(model, Player.GetVipPass());
            _items.Add(item);
        }
    }

    /// <summary>Selects what is equipped, on the tab of the tiles.</summary>
    public void SetCurrentEquip()
    {
        currentSelectedTile = CosmeticOwnership.Equipped(ConfigCosmeticsShopModel.TileSetType, Player.GetVipPass());
        currentSelectedTheme = CosmeticOwnership.Equipped(ConfigCosmeticsShopModel.ThemeType, Player.GetVipPass());
        SetShopItemsUI(currentSelectedTile);
        SetShopItemsUI(currentSelectedTheme);
        tilesTab.IsOn = true;
    }

    public void OnShopItemSelected(ConfigCosmeticsShopModel item)
    {
        // While a preview loads, a new choice is refused: the cell has already toggled itself, so
        // the marks are put back on the earlier selection.
        if (loadingObj.Active) SetShopItemsUI(item.IsTileSet ? currentSelectedTile : currentSelectedTheme);
        else Select(item);
    }

    public void OnShopTabToggled(string tabName) =>
        Select(tabName == nameof(ShopTabName.TilesTab) ? currentSelectedTile : currentSelectedTheme);

    /// <summary>Offers a video for a locked item and equips any other.</summary>
    public void DisplayMainButton(ConfigCosmeticsShopModel item)
    {
        // Membership opens an item without changing its progress. A locked item that is not
        // unlocked by videos gets neither the button nor the sign of use.
        var isLocked = !CosmeticOwnership.IsUnlocked(item) && !Player.GetVipPass();
        btnAd.Node.Active = isLocked && item.currencyType == CURRENCY_AD;
        inUse.Active = !isLocked;
        // With 1 of 3 videos watched the button begins with "1/3". Any item that is not locked is
        // equipped right here, so showing the button also changes the saved choice; a locked one
        // is only previewed.
        if (isLocked) btnAdText.SetMarkup("{0}/{1} {2}", CosmeticOwnership.Progress(item), item.amount, new TextKey("596"));
        else SaveCurrentEquip(item);
    }

    public void SetShopItemsUI(ConfigCosmeticsShopModel selected)
    {
        // Only cells of the same kind are touched, which leaves the mark in the other list alone.
        // The toggles are set silently, or each would come back as a choice.
        foreach (var item in _items.Where(item => item.model.IsTileSet == selected.IsTileSet))
        {
            item.SetToggleWithoutNoti(item.getItemId() == selected.id);
            item.SetIconSelectedUI(item.getItemId() == selected.id);
        }
    }

    [Bindable]
    public void ButtonAd_OnClick()
    {
        _watchedFor = currentSelectedItem;
        // Without a selection the video is reported as one for a tile.
        var kind = currentSelectedItem is { IsTileSet: false } ? TypeReward.ShopItem_Background : TypeReward.ShopItem_Tile;
        AdHelper.Instance.ShowRewardedVideoAds(kind, "Shop", "shop");
    }

    public void OnAdWatched()
    {
        // A profile that arrives during the video builds the page anew, and selects what is equipped.
        if ((_watchedFor ?? currentSelectedItem) is not { } item) return;
        // Progress is counted before Select, so that the button shows the new number, or the item
        // is equipped if this video unlocked it.
        Data.UpdateProgressAd(item.id);
        Select(item);
        TabOf(item).IsOn = true;
        Player.ForceSave(true);
        // Tells the cells last; the one with this id then redraws its progress or lock.
        onShopItemAdWatched?.Invoke(item);
    }

    public void OnUnlockReward(ConfigCosmeticsShopModel reward)
    {
        // The item is looked up again by its id, and only one that the config lists as a free
        // reward is granted; an unknown id ends here.
        if (Config.GetCosmeticById(reward.id) is not { currencyType: CURRENCY_FREE } item) return;
        // The unlock has to come first: RefreshItems would otherwise keep the cell hidden, and
        // Select would treat the item as locked and not equip it.
        Data.ForceFullUnlock(item.id);
        RefreshItems();
        Select(item);
        CosmeticShopEventTracking.LogShopItemPreview(item);
        TabOf(item).IsOn = true;
        MessageBus.Annouce(new Message(MessageBusType.EquipRewardCosmetic));
        Player.ForceSave(true);
    }

    public void OnProductPurchased()
    {
        // Before the cells exist there is nothing to redraw, and Open reads the membership itself.
        if (!_isInit) return;
        RefreshItems();
        // A locked item that is being previewed is equipped at once when the purchase opens it,
        // but only while the page is shown.
        if (IsWorking && currentSelectedItem is { } item) DisplayMainButton(item);
    }

    public void OnPlayerDataSync()
    {
        // The cells show the progress of the former profile. Clearing the list and the flag makes
        // Init build new ones, and closing the stage makes the next late frame call Open.
        foreach (var item in _items) item.Node.DestroyNow();
        _items.Clear();
        _isInit = false;
        CloseStage();
    }

    private UiToggle TabOf(ConfigCosmeticsShopModel item) => item.IsTileSet ? tilesTab : backgroundTab;

    private void Open()
    {
        Init();
        // Cells from an earlier showing may be out of date, and the equipped ids must be checked
        // before SetCurrentEquip selects by them.
        RefreshItems();
        SetCurrentEquip();
        // Select previews only the kind it is given, here the tiles, so the background needs a
        // request of its own.
        ShowPreview(currentSelectedTheme);
        Select(currentSelectedTile);
    }

    private void RefreshItems()
    {
        // For a player whose membership has ended this replaces locked equipment with the default
        // before the cells are redrawn.
        CheckVipEquipment(Player.GetVipPass());
        foreach (var item in _items) item.ResetStatus(Player.GetVipPass());
    }

    private void Select(ConfigCosmeticsShopModel item)
    {
        if (item.IsTileSet) currentSelectedTile = item;
        else currentSelectedTheme = item;
        // ButtonAd_OnClick takes its item from here, so this must follow every change of tab or
        // cell.
        currentSelectedItem = item;
        itemName.SetKey(item.name);
        // Returns at once if there is no stage; the item can still be equipped below, as when a
        // reward arrives while the page is hidden.
        ShowPreview(item);
        DisplayMainButton(item);
        SetShopItemsUI(item);
    }
}
