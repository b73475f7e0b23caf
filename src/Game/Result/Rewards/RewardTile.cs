/*
 * Draws one tile for the daily calendar, the song progression or the mega chest, and opens the
 * matching popup on a tap. The static IsOffered decides whether a kind is shown at all, and
 * RewardStrip applies it to its tiles. Refresh reads the progress anew when the tile is enabled
 * and then from OnFrame, at most once per interval.
 */
using Starlume.Engine;

namespace Starlume;

/// <summary>
/// Chest is the default arm in IsOffered and Refresh, so a kind added here is treated as the chest
/// until it gets its own arms.
/// </summary>
public enum RewardTileKind { Daily, Songs, Chest }

/// <summary>The way to one reward, with its progress and a dot while there is something to claim.</summary>
public sealed class RewardTile : Component
{
    /// <summary>Rewards change behind popups and with the time, so the tile looks again this often.</summary>
    private const float RefreshSeconds = 0.25f;

    public RewardTileKind kind;

    /// <summary>The screen that holds the tile, for the analytics.</summary>
    public string place = "home";

    public RewardBar bar = null!;
    public Node dot = null!;

    private double _nextRefresh;

    /// <summary>
    /// Kid mode hides every kind. A finished calendar stays while the special gift is due, and a
    /// member keeps the chest tile only while the chest is full and can be claimed.
    /// </summary>
    public static bool IsOffered(RewardTileKind kind) => !ABTestManager.Instance.IsInKidMode && kind switch
    {
        RewardTileKind.Daily => ConfigManager.Instance.configsFrb.isActiveDailyBonus
            && (DailyCalendar.ClaimedDays < DailyCalendar.Days.Count || SpecialGift.IsDue),
        RewardTileKind.Songs => ProgressionSongReward.IsEnabled && ProgressionSongReward.Next != null,
        // Members see no ads that would fill it.
        _ => MegaChestController.isEnable && (MegaChestController.IsFull || !PlayerDataService.Instance.GetVipPass()),
    };

    public override void OnEnable() => Refresh();

    public override void OnFrame()
    {
        if (Clock.RealTime >= _nextRefresh) Refresh();
    }

    [Bindable]
    public void OnClick()
    {
        // Zero once the last step is claimed.
        var target = ProgressionSongReward.Next?.Target ?? 0;
        if (kind == RewardTileKind.Daily) SceneManager.Instance.OpenPopup(Scenes.DailyRewardPopUp);
        else if (kind == RewardTileKind.Chest) MegaChestPopup.Open();
        else if (place == "home") MessageBus.Annouce(new Message(MessageBusType.OpenPopupRewardSong, target));
        else ProgressionSongReward.ShowPopup(target, place);
    }

    private void Refresh()
    {
        _nextRefresh = Clock.RealTime + RefreshSeconds;
        // After the last step the bar keeps that step's target: with targets 10 and 20 both
        // claimed, it measures against 20. Without steps the default step gives 0.
        var (done, needed, isDue) = kind switch
        {
            RewardTileKind.Daily => (DailyCalendar.ClaimedDays, DailyCalendar.Days.Count, DailyCalendar.CanClaim),
            RewardTileKind.Songs => (
                ProgressionSongReward.Progress, (ProgressionSongReward.Next ?? ProgressionSongReward.Steps.LastOrDefault()).Target,
                ProgressionSongReward.CanClaim),
            _ => (MegaChestController.AdsCount, MegaChestController.AdsNeeded, MegaChestController.IsFull),
        };
        bar.Show(done, needed);
        if (kind == RewardTileKind.Daily) NotificationsManager.CheckNotifi(NotificationType.G2_dailyReward);
        else dot.Active = isDue;
        // Must follow bar.Show, as it replaces the count with the free minutes left, rounded up:
        // 61 seconds read as 2. Asking for the time also clears free play that has run out.
        if (kind == RewardTileKind.Chest && !isDue && UnlockSongToFreePlayController.GetTimeLeft() is { Ticks: > 0 } left)
            bar.count.Text = Localization.Get("reward.minutes", (int)Math.Ceiling(left.TotalMinutes));
    }
}
