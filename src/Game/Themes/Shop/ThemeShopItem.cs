/*
 * Draws one theme of the shop from a record that the caller supplies. Init keeps that record,
 * loads the icon and takes over the click callback, then UpdateState derives the marks from the
 * record. SetState and UpdateOnProgress change the drawing later without another Init.
 */
using Starlume.Engine;

namespace Starlume;

public enum ThemeShopItemState { NONE, UNLOCKED, LOCKED }

/// <summary>One theme of the shop's strip.</summary>
public sealed class ThemeShopItemData
{
    public string themeId = "";
    public ThemeShopItemState state;
    public Action<ThemeShopItem>? OnClick;
    public bool isSelected;
    public bool isLoading;

    /// <summary>Of the download, 0 to 1.</summary>
    public float progress;
}

/// <summary>A recycled entry of the strip: the theme's icon and its marks.</summary>
public sealed class ThemeShopItem : Component
{
    private const float LockedAlpha = 0.4f;

    public UiImage bgImageIcon = null!;
    public UiImage borderLine = null!;
    public UiImage adIcon = null!;
    public UiImage? checkIcon;

    /// <summary>Covers the part that has not been downloaded yet.</summary>
    public UiImage downloadProgress = null!;
    public Action<ThemeShopItem>? OnClickItem;

    public ThemeShopItemData data { get; private set; } = new();
    public string ThemeID => data.themeId;

    public void Init(ThemeShopItemData record)
    {
        data = record;
        var path = ThemeIds.IconOf(record.themeId);
        bgImageIcon.Sprite = BuiltIn.Load<Sprite>(path);
        bgImageIcon.Enabled = bgImageIcon.Sprite.Alive();
        if (!bgImageIcon.Enabled) LogV2.Log("LoadCoverManual error " + path);
        OnClickItem = record.OnClick;
        UpdateState();
    }

    public void SetState(ThemeShopItemState state)
    {
        // The record is the caller's own object, so the new state is still there when the record
        // is given to another entry.
        data.state = state;
        UpdateState();
    }

    public void UpdateState()
    {
        var isLocked = data.state == ThemeShopItemState.LOCKED;
        checkIcon.IfAlive()?.Node.Active = false;
        adIcon.Node.Active = isLocked;
        bgImageIcon.Alpha = isLocked ? LockedAlpha : 1;
        borderLine.Node.Active = data.isSelected;
        // Has to come before UpdateOnProgress, which returns early while this node is inactive.
        downloadProgress.Node.Active = data.isLoading;
        UpdateOnProgress(data.progress);
    }

    public void UpdateOnProgress(float progress)
    {
        if (!downloadProgress.Node.Active) return;
        // The cover shrinks as the download grows: progress 0.25 leaves 0.75 filled, and anything
        // above 1 leaves 0.
        downloadProgress.FillAmount = Math.Max(0, 1 - progress);
        LogV2.Log("UpdateOnProgress " + downloadProgress.FillAmount);
    }

    [Bindable]
    public void OnClickTheme() => OnClickItem?.Invoke(this);
}
