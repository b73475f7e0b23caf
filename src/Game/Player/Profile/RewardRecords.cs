using Starlume.Engine;

namespace Starlume;

/// <summary>The daily reward that a video activates for a while.</summary>
public class DailyRewardWithAds
{
    /// <summary>Ticks of the device's local time at the last change.</summary>
    public long timeCache;
    public bool isActive;

    /// <summary>Whether it was active when the current game began.</summary>
    public bool realActive;

    public DailyRewardWithAds()
    {
    }

    public DailyRewardWithAds(bool isActive)
    {
        timeCache = Clock.Now.Ticks;
        this.isActive = isActive;
    }
}

/// <summary>How far the player is in the calendar of daily rewards.</summary>
public class DailyRewardNormalUserClaimed
{
    public long timeOpen;
    public int currentClaimed;
    public bool claimed;

    /// <summary>The calendar was completed.</summary>
    public bool loop;
}

/// <summary>An account linked to the profile.</summary>
public class AccountInfo
{
    public string type = "";
    public string facebook_id = "";
    public string account_id = "";
    public string name = "";
    public string email = "";
}
