using System.Numerics;
using Starlume.Engine;

namespace Starlume;

/// <summary>
/// The same tile where themes are chosen. In their shop a tap opens the theme that is looked at, and no game begins; before a
/// game the tile tells how a theme that is offered can be had.
/// </summary>
public partial class TileStart
{
    private const float UnlockLabelWidth = 120;
    private const float UnlockLabelMinSize = 16;

    /// <summary>Where the badge of the shop stands, in the units of the tile's canvas.</summary>
    private static readonly Vector2 BadgePlace = new(0, 84);

    /// <summary>Shown for the theme that is offered, in the order of its types.</summary>
    public UiStates? stateTypeSelectionTheme;

    private UiText? textUnlock;
    private Node? adsGo;
    private Action? OnTapUnlockTheme;

    /// <summary>The theme that a player may choose with this tile.</summary>
    public SelectionThemeV2Data? selectionThemeV2Data { get; set; }

    /// <summary>A tap opens a theme.</summary>
    public bool bIsTileForPreviewUnlock { get; private set; }

    private string ThemeName => selectionThemeV2Data?.name?.ToLowerInvariant() ?? "";

    public override void OnEnable()
    {
        this.Listen(MessageBusType.UnlockSelectionThemeV2, OnThemeUnlocked);
        this.Listen(MessageBusType.ProductPurchased, VipPassPurchased);
    }

    /// <param name="badge">Tells what the theme costs; the tile takes a copy of it.</param>
    public void InitForUnlockTheme(Action onClick, Node badge)
    {
        OnTapUnlockTheme = onClick;
        bIsTileForPreviewUnlock = true;
        if (!adsGo.Alive())
        {
            adsGo = badge.Copy(UI.Node);
            adsGo.MakeRect().Hang(new Vector2(0.5f), BadgePlace, badge.Rect?.Size ?? Vector2.One);
            textUnlock = textStart.Node.Copy(UI.Node).Need<UiText>();
            (textUnlock.Key, textUnlock.UpperCase) = ("596", true);
            textUnlock.Node.Rect!.Width = UnlockLabelWidth;
            textUnlock.MinSize = UnlockLabelMinSize;
        }

        SwitchStateTile(isAdsState: true);
    }

    /// <summary>The tile begins games again.</summary>
    public void HideAdsStateUnlock()
    {
        bIsTileForPreviewUnlock = false;
        SwitchStateTile(isAdsState: false);
    }

    /// <summary>Members need no mark on what membership brings.</summary>
    public void UpdateUIThemeSelectionV2()
    {
        if (!stateTypeSelectionTheme.Alive() || selectionThemeV2Data is not { } theme || !ConfigABThemeSelection.RunSelectionThemeV2)
            return;
        var isFree = theme.type == TypeSelectionThemeV2Data.VIP && PlayerDataService.Instance.GetVipPass();
        stateTypeSelectionTheme.Set((int)(isFree ? TypeSelectionThemeV2Data.DEFAULT : theme.type));
    }

    [Bindable]
    public void WatchAdsSelectionThemeV2() => AdHelper.Instance.WatchAdsSelectionThemeV2(ThemeName, "theme", ThemeName);

    [Bindable]
    public void CheckShowVIPPopup() => VipSubcriptionCtrl.OpenVipSubPopup("theme_" + ThemeName, "selection_theme_v2");

    private void SwitchStateTile(bool isAdsState)
    {
        if (!adsGo.Alive() || !textUnlock.Alive()) return;
        adsGo.Active = textUnlock.Node.Active = isAdsState;
        textStart.Node.Active = !isAdsState;
    }

    private void OnThemeUnlocked(Message message)
    {
        if (selectionThemeV2Data != null && message.data?.ToString()?.ToLowerInvariant() == ThemeName)
            stateTypeSelectionTheme.IfAlive()?.Set((int)TypeSelectionThemeV2Data.DEFAULT);
    }

    private void VipPassPurchased() => UpdateUIThemeSelectionV2();
}
