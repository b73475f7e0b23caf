namespace Starlume;

/// <summary>What is known of the player's tournament. The tournament's screens show it.</summary>
public static class TournamentPopup
{
    /// <summary>The places of the last tournament response, best first.</summary>
    public static TournamentPlayerRank[]? ranks;

    /// <summary>What the ranks win, the first place first.</summary>
    public static TournamentReward[]? rewards;

    /// <summary>What crowns collected during the tournament win, by their number.</summary>
    public static TournamentPersonalReward[]? personalRewards;

    /// <summary>A better score was sent, so that the places may have changed.</summary>
    public static bool callUpdateScore;

    /// <summary>The player's place must be asked for anew.</summary>
    public static bool needCheckTournament = true;

    /// <summary>The status of the last tournament response; 2 asks the player to join.</summary>
    public static int tournamentStatus;

    /// <summary>The home is to show its join panel.</summary>
    public static bool showTourPopup;
}
