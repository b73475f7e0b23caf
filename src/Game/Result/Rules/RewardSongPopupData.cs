namespace Starlume;

/// <summary>What won a song.</summary>
public enum REWARD_FOR { WORD_HUNT, MISSION, INTERSTITIAL_ADS_REWARD_SONG4 }

/// <summary>The data of the view of won songs.</summary>
public sealed class RewardSongPopupData
{
    /// <summary>What the player has already been given. Null offers the songs that wait to be claimed.</summary>
    public WonSongs? rewards;

    public REWARD_FOR reward_for;

    /// <summary>Where it was won, for the analytics.</summary>
    public string from = "";
}

/// <param name="Coins">Paid in place of songs when none was left to win.</param>
public sealed record WonSongs(List<ConfigSongDataItem> Songs, int Coins = 0);
