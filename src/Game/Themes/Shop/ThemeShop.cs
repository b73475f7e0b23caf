using Starlume.Engine;
using Zelltone.Playlist.UI;

namespace Starlume;

/// <summary>
/// The strip of themes over a board that waits for its start. A tap loads a theme and swaps it in; while it is locked, the start
/// tile offers a video that unlocks it (ThemeShop.Unlocking.cs).
/// </summary>
public sealed partial class ThemeShop : Component
{
    /// <summary>Previewed when another theme fails.</summary>
    private const string FallbackTheme = "GIRL";
    private const string Location = "action_phase";

    public UiList mLoopListView = null!;
    public CosmeticController _CosmeticController = null!;

    /// <summary>Takes the place of the theme's start tile where the configuration asks for it.</summary>
    public TileStart startTile = null!;
    public Node adsBadgeTemplate = null!;

    /// <summary>Names the current theme.</summary>
    public UiText title = null!;

    public List<string> themesToUnlock =
    [
        "GIRL", "BOY", "FILM", "FRESHWELL", "KVX", "TAMSEL", "LAVRESSE", "ROAMFOLK", "KPOPSTAGE", "STAGENEW", "XMASBOY", "XMASGIRL", "OST",
        "BRASSWING", "JXT", "QXZ", "CORVA", "VELVETINE",
    ];

    private List<ThemeShopItemData> _items = [];
    private bool _isVip;

    /// <summary>Id of the play screen's current theme. It is stored where the analytics can read it.</summary>
    public static string themeSelected
    {
        get => AnalyticsContext.SelectedTheme;
        set => AnalyticsContext.SelectedTheme = value;
    }

    /// <summary>In the order of the strip.</summary>
    public IReadOnlyList<ThemeShopItemData> themeShopItemsAll => _items;

    /// <summary>No preview is loading.</summary>
    public bool CanLoadTheme { get; private set; } = true;

    public override void OnEnable()
    {
        startTile.Node.Active = false;
        ListenToAds();
        themeSelected = _CosmeticController.CurrentThemeId;
        if (_items.Count == 0) InitThemeItemData();
        _isVip = PlayerDataService.Instance.GetUnLockAllFreeSongs();
        RefreshSongDataItem();
    }

    public override void OnStart() => mLoopListView.Show(_items.Count, OnGetItemByIndex);

    public void Hide() => Node.Active = false;

    public void BackToStart() => mLoopListView.ScrollTo(0, seconds: 0.5f);

    public void RefreshSongDataItem()
    {
        if (_items.Count == 0) return;
        title.SetKey("theme.shop.current", new TextKey(ThemeIds.NameKeyOf(themeSelected)));
        mLoopListView.Refresh();
    }

    /// <summary>Previews a theme of the strip, unless another one is loading.</summary>
    public void StartLoadTheme(string themeId)
    {
        if (!CanLoadTheme || _items.Find(item => item.themeId == themeId) is not { } record) return;
        record.isLoading = true;
        record.progress = 0;
        CanLoadTheme = false;
        RefreshSongDataItem();
        _CosmeticController.StartLoadThemeFromShop(
            themeId, loader => OnPreviewLoaded(record, loader), _ => OnPreviewFailed(record), loader => OnPreviewProgress(record, loader));
    }

    /// <summary>The current theme comes first, then the unlocked ones.</summary>
    private void InitThemeItemData()
    {
        // The song's own theme is the way back from a locked preview, so it is listed even if it is not for sale.
        var records = themesToUnlock.Union([ThemeOwnership.SongTheme, themeSelected])
            .Select(id => Update(new ThemeShopItemData { themeId = id, OnClick = OnThemeSelected }));
        _items = [.. records.OrderBy(static item => !item.isSelected).ThenBy(static item => item.state != ThemeShopItemState.UNLOCKED)];
    }

    private ThemeShopItemData Update(ThemeShopItemData record)
    {
        record.state = GetStateThemeItem(record.themeId);
        record.isSelected = record.themeId == themeSelected;
        return record;
    }

    private Node OnGetItemByIndex(UiList list, int index)
    {
        var row = list.NewRow(nameof(ThemeShopItem));
        row.Need<ThemeShopItem>().Init(Update(_items[index]));
        return row;
    }

    private void OnThemeSelected(ThemeShopItem item)
    {
        LogV2.Log("OnThemeSelected " + item.ThemeID);
        if (item.ThemeID != themeSelected) StartLoadTheme(item.ThemeID);
    }

    private void OnPreviewLoaded(ThemeShopItemData record, ThemeLoader loader)
    {
        CanLoadTheme = true;
        // The shop is hidden once the game has begun, also while that game is paused.
        if (GamePlayCore.Instance.isPlaying || !Node.ActiveInHierarchy) return;
        record.isLoading = false;
        // A video that begins the game is running; the preview would lock the start tiles behind it.
        if (AdHelper.Instance is { isClicked: true, typeReward: not TypeReward.unlock_theme })
        {
            RefreshSongDataItem();
            return;
        }

        if (!_CosmeticController.ApplyThemesByThemeLoader(loader, record.themeId))
        {
            OnPreviewFailed(record);
            return;
        }

        themeSelected = record.themeId;
        if (IsThemeUnlocked(themeSelected)) ThemeOwnership.Choose(themeSelected);
        GamePlayCore.Instance.ReloadTileSet();
        RefreshSongDataItem();
        ShowTileForUnlock(themeSelected);
        AnalyticsHelper.LogThemePreviewEvent(record.themeId, OrderOf(record), UnlockTypeOf(record), Location, isLoaded: true);
    }

    private void OnPreviewFailed(ThemeShopItemData record)
    {
        record.isLoading = false;
        CanLoadTheme = true;
        AnalyticsHelper.LogThemePreviewEvent(record.themeId, OrderOf(record), UnlockTypeOf(record), Location, isLoaded: false);
        if (!Node.ActiveInHierarchy) return;
        RefreshSongDataItem();
        if (record.themeId != FallbackTheme) StartLoadTheme(FallbackTheme);
        else ToastMessage.Instance.ShowText(Localization.Get("647"));
    }

    private void OnPreviewProgress(ThemeShopItemData record, ThemeLoader loader)
    {
        record.progress = loader.progress;
        LogV2.Log("OnProgress " + record.progress);
        mLoopListView.RowAt(_items.IndexOf(record))?.Need<ThemeShopItem>().UpdateState();
    }

    private int OrderOf(ThemeShopItemData record) => _items.IndexOf(record) + 1;

    private static string UnlockTypeOf(ThemeShopItemData record) => record.state == ThemeShopItemState.LOCKED ? "ad_rw" : "free";
}
