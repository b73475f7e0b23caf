namespace Starlume;

/// <summary>Owns the player's profile: loads it, saves it after changes, and changes what the player owns.</summary>
public partial class PlayerDataService : SingletonMono<PlayerDataService>
{
    private readonly PlayerDataModel playerData = new();

    public PlayerDataModel GetPlayerData() => playerData;

    public int GetCoin() => playerData.coin;

    public int GetRuby() => playerData.ruby;

    public int GetStateLevelReward(int level) => 0;
}
