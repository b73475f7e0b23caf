using Starlume.Engine;

namespace Starlume;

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
        var seconds = Clock.RealDelta;
        infShield = Math.Max(0, infShield - seconds);
        infCheckpoint = Math.Max(0, infCheckpoint - seconds);
        infMultiplier = Math.Max(0, infMultiplier - seconds);
    }
}
