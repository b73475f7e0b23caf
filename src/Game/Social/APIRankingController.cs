namespace Starlume;

/// <summary>The ranking service of battles and tournaments. It is not reached yet.</summary>
public static class APIRankingController
{
    /// <summary>Preference with the id of the previous tournament.</summary>
    public const string OLD_TOUR_ID = "old_tournament_id";

    /// <summary>Adds what a new best score gained to the player's place in the tournament.</summary>
    public static void UpdateScore(string? tournament, int gain)
    {
    }

    /// <summary>Sends the name under which the player joins a tournament. Only a success is reported.</summary>
    public static void UpdateName(string name, Action onSuccess) { }

    public static void CheckOldPersonalReward() { }
}
