using Starlume.Engine;

namespace Starlume;

/// <summary>What is stored of the player's tournament, and the milestone that can be claimed now.</summary>
public static class TournamentTimes
{
    public static DateTime Now => GlobalService.Instance.GetCurrentTimeServer();
    public static DateTime Start => Read(APIRankingController.TOUR_START_TIME);
    public static DateTime End => Read(APIRankingController.TOUR_END_TIME);
    public static DateTime Next => Read(APIRankingController.NEXT_TOUR_DATE);

    /// <summary>The service has told of a tournament.</summary>
    public static bool IsKnown => End > default(DateTime);

    public static bool IsRunning => Now >= Start && Now <= End;

    /// <summary>The stored name has "_" for blanks.</summary>
    public static string Name => Prefs.GetString(APIRankingController.TOUR_NAME).Replace('_', ' ');

    /// <summary>The player's place, from 1; 0 without one.</summary>
    public static int Place => Array.FindIndex(TournamentPopup.ranks ?? [], IsOwn) + 1;

    private static PlayerDataModel Profile => PlayerDataService.Instance.GetPlayerData();

    /// <summary>The first milestone whose reward was not taken; null once all were.</summary>
    public static TournamentPersonalReward? Milestone => TournamentPopup.personalRewards?.ElementAtOrDefault(Profile.claimedPersonalReward);

    public static bool CanClaim => Milestone is { } milestone && Profile.crownsTournament >= milestone.totalStar;

    /// <summary>Takes the milestone's reward, with one write for the reward and the note of it.</summary>
    public static QuestReward[] Claim()
    {
        if (!CanClaim) return [];
        var rewards = Milestone!.reward;
        // Noted first, since won songs are uploaded at once.
        Profile.claimedPersonalReward++;
        foreach (var reward in rewards) reward.Reward("tour");
        PlayerDataService.Instance.ForceSave(true);
        return rewards;
    }

    /// <summary>Asks how the tournament stands, and keeps what comes. The callback receives false when there is no news.</summary>
    public static void Refresh(Action<bool> done)
    {
        var asked = Profile.tournament_id;
        APIRankingController.Instance.CheckCurRank(asked, json =>
        {
            // Late news of the last tournament would take the player back into it, and the crowns with them.
            var isNews = json.Length > 0 && asked == Profile.tournament_id;
            if (isNews) Keep(TournamentResponseData.CreateFronJson(json));
            done(isNews);
        }, _ => done(false));
    }

    public static bool IsOwn(TournamentPlayerRank player) =>
        !string.IsNullOrEmpty(player.appsflyer_id) && player.appsflyer_id == Profile.appsflyer_id;

    private static void Keep(TournamentResponseData tournament)
    {
        TournamentPopup.ranks = tournament.players;
        // A final rank that was not told yet stands there until it is.
        if (Place > 0 && GlobalService.Instance.tournamentReward.Count == 0) GlobalService.Instance.tournamentRank = Place;
        APIRankingController.Instance.UpdateTourData(tournament);
        MessageBus.Annouce(new Message(MessageBusType.UpdateHomeTournament));
    }

    /// <summary>An unreadable or missing text is a time long ago.</summary>
    private static DateTime Read(string key) =>
        DateTime.TryParse(Prefs.GetString(key), out var time) ? GlobalService.Instance.ToServerClock(time) : default;
}
