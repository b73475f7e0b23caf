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

/// <summary>The boosters that the player owns, and the seconds for which each is unlimited.</summary>
public class ItemInventory
{
    public int boostShield;
    public int boostCheckpoint;
    public int boostMultiplier;
    public float infShield;
    public float infCheckpoint;
    public float infMultiplier;

    /// <summary>No booster is owned; unlimited times do not count.</summary>
    public bool IsEmpty => boostShield <= 0 && boostCheckpoint <= 0 && boostMultiplier <= 0;

    public void UseBoostShield() => boostShield--;
    public void UseBoostCheckpoint() => boostCheckpoint--;
    public void UseBoostMultiplier() => boostMultiplier--;

    /// <summary>Takes this frame's real time off the unlimited times.</summary>
    public void ReduceBuffDuration()
    {
        var seconds = Engine.Clock.RealDelta;
        infShield = Math.Max(0, infShield - seconds);
        infCheckpoint = Math.Max(0, infCheckpoint - seconds);
        infMultiplier = Math.Max(0, infMultiplier - seconds);
    }
}
