/*
 * Draws one cell of the cosmetic lists and reports when its toggle is turned on. UGUI_Shop copies
 * the cell, calls Init once and later ResetStatus whenever ownership or membership may have
 * changed. A choice travels back through the static onShopItemSelected, and the page answers with
 * SetToggleWithoutNoti and SetIconSelectedUI. Membership and selection are remembered here, so
 * SetStatus can redraw the cell without asking the page.
 */
using System.Numerics;
using Starlume.Engine;

namespace Starlume;

/// <summary>One tile set or theme in the lists of <see cref="UGUI_Shop"/>.</summary>
public sealed class ShopItem : Component
{
    public const string DEFAULT = "default";

    /// <summary>Grows out of its cell by the two offsets while it is selected.</summary>
    public Node rect = null!;
    public Vector2 offetMin = new(-10, 0);
    public Vector2 offsetMax = new(10, 20);

    public LoadWebImage icon = null!;
    public Node checkmarkIcon = null!;
    public Node frame = null!;
    public UiText status = null!;
    public Node progress = null!;
    public UiText progressTxt = null!;
    public Node tag = null!;
    public UiText tagContent = null!;
    public UiToggle toggle = null!;

    /// <summary>The name, where neither the status nor the progress stands.</summary>
    public UiText caption = null!;

    /// <summary>
    /// A copy of the membership from the last ResetStatus; IsLocked relies on it, so a change of
    /// membership shows only after that call.
    /// </summary>
    private bool _isVip;
    private bool _isSelected;

    public static event Action<ConfigCosmeticsShopModel>? onShopItemSelected;

    public ConfigCosmeticsShopModel model { get; private set; } = new();

    private bool IsLocked => !_isVip && !CosmeticOwnership.IsUnlocked(model);

    public override void OnCreate()
    {
        Listen<bool>(toggle.Changed, OnItemToggled, Until.Destroyed);
        UGUI_Shop.onShopItemAdWatched += OnAdWatched;
        // The event is static and would otherwise go on calling a destroyed cell.
        UntilDestroyed(() => UGUI_Shop.onShopItemAdWatched -= OnAdWatched);
    }

    public void Init(ConfigCosmeticsShopModel item, bool isVip)
    {
        model = item;
        Node.Name = $"Item{item.id}";
        icon.link = item.urlIcon ?? "";
        ResetStatus(isVip);
    }

    public int getItemId() => model.id;
    public void SetToggle(bool isOn) => toggle.IsOn = isOn;
    /// <summary>
    /// Lets the page mark a cell without OnItemToggled running, which would report the mark as a
    /// new choice.
    /// </summary>
    public void SetToggleWithoutNoti(bool isOn) => toggle.SetWithoutNotify(isOn);
    public void SetToggleGroup(UiToggleGroup? group) => toggle.Group = group;

    public void ResetStatus(bool isVip)
    {
        _isVip = isVip;
        SetStatus();
    }

    /// <summary>A reward stays hidden until it is granted.</summary>
    public void SetStatus()
    {
        Node.Active = model.currencyType != UGUI_Shop.CURRENCY_FREE || CosmeticOwnership.IsUnlocked(model);
        status.Node.Active = model is { amount: < 1, currencyType: DEFAULT };
        progress.Active = IsLocked;
        // One text at a time: a locked item that needs 3 videos and has 1 shows "1/3", and its
        // name appears once it is unlocked.
        caption.Node.Active = !IsLocked && !status.Node.Active;
        caption.SetKey(model.name);
        progressTxt.Text = $"{CosmeticOwnership.Progress(model)}/{model.amount}";
        // An empty translation hides the tag as well as an empty key does.
        tag.Active = IsLocked && model.tag.Length > 0 && Localization.Get(model.tag).Length > 0;
        if (tag.Active) tagContent.SetKey(model.tag);
        // Unlocking can change the check mark of a selected cell, so the selection is drawn again.
        SetIconSelectedUI(_isSelected);
    }

    /// <summary>The check mark says that the item is in use, so a locked one has none.</summary>
    public void SetIconSelectedUI(bool isSelected)
    {
        _isSelected = isSelected;
        // With the default offsets a selected cell is 20 units wider (-10 to 10) and 20 higher (0
        // to 20).
        rect.Rect!.OffsetMin = isSelected ? offetMin : Vector2.Zero;
        rect.Rect.OffsetMax = isSelected ? offsetMax : Vector2.Zero;
        frame.Active = isSelected;
        checkmarkIcon.Active = isSelected && !IsLocked;
    }

    public void OnItemToggled(bool isOn)
    {
        // The cell that loses the selection is toggled too, but only the one turned on is
        // reported.
        if (!isOn) return;
        CosmeticShopEventTracking.LogShopItemPreview(model);
        onShopItemSelected?.Invoke(model);
    }

    public void OnAdWatched(ConfigCosmeticsShopModel item)
    {
        if (item.id == model.id) SetStatus();
    }
}
