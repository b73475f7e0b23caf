namespace Starlume;

/// <summary>The player's saved profile. <see cref="PlayerDataService"/> owns the one live instance; fetch it anew each time.</summary>
public partial class PlayerDataModel
{
    public int coin;
    public int ruby;
}
