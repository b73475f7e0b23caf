using Starlume.Engine;

namespace Starlume;

/// <summary>A rewarded video unlocks a theme for good.</summary>
public sealed partial class ThemeShop
{
    /// <summary>The theme whose video was asked for and not yet rewarded. It outlasts the ad events that come before the reward.</summary>
    private string? _pendingUnlock;
    private Action? _onUnlockComplete;

    /// <summary>No video is running.</summary>
    public bool CanUnlockTheme { get; private set; } = true;

    public bool IsThemeUnlocked(string themeId) => ThemeOwnership.IsUnlocked(themeId) || themeId == ThemeOwnership.SongTheme || _isVip;

    public ThemeShopItemState GetStateThemeItem(string themeId) =>
        IsThemeUnlocked(themeId) ? ThemeShopItemState.UNLOCKED : ThemeShopItemState.LOCKED;

    /// <summary>While the theme is locked, the start tile unlocks it instead of beginning the game.</summary>
    public void ShowTileForUnlock(string themeId)
    {
        var screen = Node.GetInParents<GamePlaySceneController>()!;
        var isLocked = !IsThemeUnlocked(themeId);
        var tile = screen.PrepareStartTile(isLocked);
        if (!isLocked)
        {
            tile.HideAdsStateUnlock();
            return;
        }

        tile.InitForUnlockTheme(() => OnTapUnlockTheme(() =>
        {
            if (_items.Find(item => item.themeId == themeId) is { } record)
                AnalyticsHelper.LogThemeUnlockedEvent(record.themeId, OrderOf(record), UnlockTypeOf(record), Location, isLoaded: true);
            // Another theme may have arrived during the video.
            ShowTileForUnlock(themeSelected);
        }), adsBadgeTemplate);
    }

    public void OnTapUnlockTheme(Action? onComplete)
    {
        _onUnlockComplete = onComplete;
        UnlockTheme(themeSelected);
    }

    public void UnlockTheme(string themeId)
    {
        if (!CanUnlockTheme || IsThemeUnlocked(themeId)) return;
        _pendingUnlock = themeId;
        CanUnlockTheme = false;
        AdHelper.Instance.ShowRewardedVideoAds(TypeReward.unlock_theme, "ThemeShopPopup", "theme_shop");
    }

    public void UnlockThemeNewFlow(string themeId) => UnlockTheme(themeId);

    /// <summary>For testers.</summary>
    public void UnlockAllThemesLocally()
    {
        foreach (var id in themesToUnlock.Where(id => !IsThemeUnlocked(id))) ThemeOwnership.Unlock(id);
        Prefs.Save();
        RefreshSongDataItem();
        ShowTileForUnlock(themeSelected);
    }

    /// <summary>Completes the unlock that was asked for, once, although two signals tell of a reward.</summary>
    public void OnRewardComplete()
    {
        CanUnlockTheme = true;
        if (_pendingUnlock is not { } themeId) return;
        _pendingUnlock = null;
        ThemeOwnership.Unlock(themeId);
        if (themeId == themeSelected) ThemeOwnership.Choose(themeId);
        Prefs.Save();
        var onComplete = _onUnlockComplete;
        _onUnlockComplete = null;
        onComplete?.Invoke();
        RefreshSongDataItem();
    }

    private void ListenToAds()
    {
        AdsV2.eventHook += HandleAdEvent;
        UntilDisabled(() => AdsV2.eventHook -= HandleAdEvent);
        this.Listen(MessageBusType.UnlockTheme, _ => OnRewardComplete());
        this.Listen(MessageBusType.ProductPurchased, OnPurchased);
    }

    /// <summary>Membership may have been bought in place of a video.</summary>
    private void OnPurchased()
    {
        var wasLocked = !IsThemeUnlocked(themeSelected);
        _isVip = PlayerDataService.Instance.GetUnLockAllFreeSongs();
        RefreshSongDataItem();
        // The other start tiles are left alone: one of them may be about to begin the game.
        if (!wasLocked || !_isVip) return;
        ThemeOwnership.Choose(themeSelected);
        ShowTileForUnlock(themeSelected);
    }

    private void HandleAdEvent(AdsEvent ad)
    {
        if (ad.type == AdsEventType.REWARD_ADS_REWARD_RECEIVED && AdHelper.Instance.typeReward == TypeReward.unlock_theme)
        {
            OnRewardComplete();
            return;
        }

        if (!CanUnlockTheme) LogV2.Log("Fail to Unlock");
        CanUnlockTheme = true;
    }
}
