namespace Starlume;

/// <summary>
/// What the player has earned and claimed of the rewards. It is part of the profile, so that a claim and its reward are one write and
/// move between devices together.
/// </summary>
public sealed class RewardClaims
{
    /// <summary>Songs that ads have earned and that wait to be claimed; null until the first is earned.</summary>
    public int? waitingSongs;

    /// <summary>The claimed steps of the song progression, by its type.</summary>
    public Dictionary<string, int> claimedSteps = [];

    /// <summary>Copies of the preferences that count bonus coins and stars, for the player's other devices.</summary>
    public Dictionary<string, int> counters = [];

    /// <summary>The last tournament whose reward was taken.</summary>
    public string? claimedTournament;

    /// <summary>An earlier tournament whose reward still has to be claimed.</summary>
    public string? owedTournament;

    public int chestAds;
    public List<int> chestSongs = [];

    /// <summary>A chest reward that is claimed and may not have reached the preferences yet, with a unique id of that claim.</summary>
    public string? owedChestReward;
    public string? owedChestId;
}
