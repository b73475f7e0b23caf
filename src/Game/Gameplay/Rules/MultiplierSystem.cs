namespace Starlume;

/// <summary>The factor by which the player's scores are multiplied.</summary>
public class MultiplierSystem : MonoSingleton<MultiplierSystem>
{
    private const int DefaultCap = 20;

    /// <summary>1 while the multiplier booster is chosen for this game.</summary>
    public int BoostedMultiplier;

    public bool IsUsingMultiplier => ABTestManager.Instance.ABTestNextEvolution.isUsingMultiplier;

    public int MaxCap => ConfigManager.Instance.configsFrb?.maxMultiplier is { } cap and not 0 ? cap : DefaultCap;

    /// <summary>The factor that the player has earned.</summary>
    public int CurrentMultiplier
    {
        get
        {
            if (!IsUsingMultiplier)
                return 1;
            var profile = PlayerDataService.Instance.GetPlayerData();
            if (profile.multiplier == 0)
            {
                profile.multiplier = 1;
                PlayerDataService.Instance.ForceSave(true);
            }
            return Math.Min(MaxCap, profile.multiplier);
        }
    }

    /// <summary>The factor of the current game, boosters included. Battles are played without one.</summary>
    public int TotalMultiplier
    {
        get
        {
            if (!IsUsingMultiplier || GlobalService.Instance.CurrentSongPlayType == "battle_mode")
                return 1;
            var unlimited = PlayerDataService.Instance.GetPlayerData().Inventory.infMultiplier > 0f ? 1 : 0;
            return CurrentMultiplier + BoostedMultiplier + unlimited;
        }
    }

    public void IncreaseMultiplier()
    {
        var profile = PlayerDataService.Instance.GetPlayerData();
        profile.multiplier = Math.Min(MaxCap, profile.multiplier + 1);
    }
}
