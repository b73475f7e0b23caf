using Starlume.Engine;

namespace Starlume;

/// <summary>The marks that tell of something new. The numbers are stored.</summary>
public enum NotificationType
{
    G2_dailyReward = 3,
    G2_leaderBoard = 6,

    /// <summary>The first battle is still to be played.</summary>
    G2_battleMode = 7,
}

/// <summary>Decides which marks are due, and tells the <see cref="NotificationMark"/>s on the screen.</summary>
public static class NotificationsManager
{
    public const string BattleKey = "PLAY_ONLINE_MODE";

    public static event Action<NotificationType>? Checked;

    public static bool IsOn(NotificationType type) => type switch
    {
        NotificationType.G2_dailyReward => PlayerDataService.Instance.CanShowDailyRewardNormalPopUp(),
        NotificationType.G2_leaderBoard => Prefs.GetInt(GameConsts.LeaderboardKey, 1) > 0,
        // Without a shared server there is nobody to play against, and the mark would stay for good.
        NotificationType.G2_battleMode => SocialSdk.HasOthers && Prefs.GetInt(BattleKey, 1) > 0,
        _ => false,
    };

    /// <summary>Call after a change that may switch a mark on or off.</summary>
    public static void CheckNotifi(NotificationType type) => Checked?.Invoke(type);
}

/// <summary>Shows a dot on its button while a mark is due.</summary>
public sealed class NotificationMark : Component
{
    public NotificationType type;
    public Node dot = null!;

    public override void OnEnable()
    {
        NotificationsManager.Checked += Show;
        UntilDisabled(() => NotificationsManager.Checked -= Show);
        Show(type);
    }

    private void Show(NotificationType changed)
    {
        if (changed == type) dot.Active = NotificationsManager.IsOn(type);
    }
}
