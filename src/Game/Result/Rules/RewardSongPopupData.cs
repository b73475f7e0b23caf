namespace Starlume;

/// <summary>What won a song.</summary>
public enum REWARD_FOR { WORD_HUNT, MISSION, INTERSTITIAL_ADS_REWARD_SONG4 }

/// <summary>Stub of the data for the view of won songs.</summary>
public sealed class RewardSongPopupData
{
    public REWARD_FOR reward_for;
}
