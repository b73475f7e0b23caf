namespace Starlume;

/// <summary>The marks that tell of something new. The numbers are stored.</summary>
public enum NotificationType
{
    G2_dailyReward = 3,
    G2_leaderBoard = 6,
}

/// <summary>Marks on the home's buttons and reminders of the system. There are none yet.</summary>
public static class NotificationsManager
{
    /// <summary>Looks anew whether a mark is due.</summary>
    public static void CheckNotifi(NotificationType type)
    {
    }
}
