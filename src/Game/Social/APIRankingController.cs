namespace Starlume;

/// <summary>The ranking service of battles and tournaments. It is not reached yet.</summary>
public static class APIRankingController
{
    /// <summary>Preference with the id of the previous tournament.</summary>
    public const string OLD_TOUR_ID = "old_tournament_id";

    /// <summary>Preference with the end of the current tournament.</summary>
    public const string TOUR_END_TIME = "tournament_endtime";

    /// <summary>Adds what a new best score gained to the player's place in the tournament.</summary>
    public static void UpdateScore(string? tournament, int gain)
    {
    }

    /// <summary>Sends the name under which the player joins a tournament. Only a success is reported.</summary>
    public static void UpdateName(string name, Action onSuccess) { }

    /// <summary>The folder of a battle avatar: the first of these words that its id contains.</summary>
    public static string GetStorageAvatar(string avatarId) =>
        Array.Find(["Common", "Epic", "Legendary", "Rare", "Facebook"], avatarId.Contains) ?? "";

    public static string GetUrlAvatar(string avatarId) =>
        $"{Deployment.ContentHost}Battle_Mode/Avatars/{GetStorageAvatar(avatarId)}/{Uri.EscapeDataString(avatarId)}.png";

    public static void CheckOldPersonalReward() { }

    /// <summary>Asks for the player's tournament; the answer is a <see cref="TournamentResponseData"/> as JSON.</summary>
    public static void CheckTournament(string? userName, string? tournament, Action<string> onSuccess, Action onError) => onError();

    public static void ClaimReward(string? tournament, Action<string> onSuccess, Action onError) => onError();

    public static void CheckNextTournament(Action? onDone) { }

    public static void UpdateTourData(TournamentResponseData tournament) { }
}

/// <summary>The part of a tournament's record that the sign-in reads.</summary>
public sealed class TournamentResponseData
{
    public string? tournament_id;
    public bool is_claimed;
    public int status = -1;
    public TournamentPlayerRank[]? players;
}

/// <summary>One place of a tournament.</summary>
public sealed class TournamentPlayerRank
{
    public string? appsflyer_id;
    public string? facebook_id;
    public string? name;
    public int score;
}
