namespace Starlume;

/// <summary>No popup, but what <see cref="Tournament"/> has learned in this run; the view "TournamentPopup" is another class.</summary>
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

    /// <summary>The status of the last tournament response; while it runs, the player is asked to join.</summary>
    public static int tournamentStatus;

    /// <summary>The home is to show its join panel.</summary>
    public static bool showTourPopup;
}
