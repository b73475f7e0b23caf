namespace Starlume;

/// <summary>The factor by which the player's scores are multiplied.</summary>
public class MultiplierSystem : MonoSingleton<MultiplierSystem>
{
    private const int DefaultCap = 20;

    /// <summary>1 while the multiplier booster is chosen for this game.</summary>
    public int BoostedMultiplier;

    private bool _isUnlimited;

    public bool IsUsingMultiplier => ABTestManager.Instance.ABTestNextEvolution.isUsingMultiplier;

    public int MaxCap => ConfigManager.Instance.configsFrb.maxMultiplier is { } cap and not 0 ? cap : DefaultCap;

    /// <summary>The factor that the player has earned.</summary>
    public int CurrentMultiplier => IsUsingMultiplier ? Math.Clamp(PlayerDataService.Instance.GetPlayerData().multiplier, 1, MaxCap) : 1;

    /// <summary>The factor of the current game, boosters included. Battles are played without one.</summary>
    public int TotalMultiplier
    {
        get
        {
            if (!IsUsingMultiplier || GlobalService.Instance.CurrentSongPlayType == "battle_mode")
                return 1;
            return CurrentMultiplier + BoostedMultiplier + (_isUnlimited || HasUnlimited ? 1 : 0);
        }
    }

    private static bool HasUnlimited => PlayerDataService.Instance.GetPlayerData().Inventory.infMultiplier > 0f;

    /// <summary>Before a game: no booster is chosen yet.</summary>
    public void Prepare()
    {
        BoostedMultiplier = 0;
        _isUnlimited = false;
    }

    /// <summary>
    /// Returns the factor of the loop that begins. An unlimited booster that runs out meanwhile counts until the game is settled.
    /// </summary>
    public int Begin()
    {
        _isUnlimited |= HasUnlimited;
        return TotalMultiplier;
    }

    public void IncreaseMultiplier()
    {
        var profile = PlayerDataService.Instance.GetPlayerData();
        profile.multiplier = Math.Min(MaxCap, Math.Max(1, profile.multiplier) + 1);
    }
}
