using Starlume.Engine;

namespace Starlume;

/// <summary>
/// The player's weekly tournament. Whatever is kept of it changes here: <see cref="APIRankingController"/> only sends, and the screens
/// only show. This file has what the player collects; the other has the questions to the service. Places are for those who share a
/// server; without one there are only the milestones.
/// </summary>
public static partial class Tournament
{
    public static bool IsOn => ABTestManager.Instance.ABTestNextEvolution.isUsingTournament;

    public static DateTime Now => Session.GetCurrentTimeServer();
    public static DateTime Start => Read(APIRankingController.TOUR_START_TIME);
    public static DateTime End => Read(APIRankingController.TOUR_END_TIME);
    public static DateTime Next => Read(APIRankingController.NEXT_TOUR_DATE);

    /// <summary>The service has told of a tournament.</summary>
    public static bool IsKnown => End > default(DateTime);

    public static bool IsRunning => Now >= Start && Now <= End;

    /// <summary>One has ended, and the next has not begun.</summary>
    public static bool IsBreak => Now >= End && Now < Next && !HasNext;

    /// <summary>The stored name has "_" for blanks.</summary>
    public static string Name => Prefs.GetString(APIRankingController.TOUR_NAME).Replace('_', ' ');

    /// <summary>The player's place, from 1; 0 without one.</summary>
    public static int Place => Array.FindIndex(TournamentPopup.ranks ?? [], IsOwn) + 1;

    /// <summary>The first milestone whose reward was not taken; null once all were.</summary>
    public static TournamentPersonalReward? Milestone => TournamentPopup.personalRewards?.ElementAtOrDefault(Profile.claimedPersonalReward);

    public static bool CanClaim => Milestone is { } milestone && Profile.crownsTournament >= milestone.totalStar;

    /// <summary>The service has told of the next one.</summary>
    public static bool HasNext => Prefs.GetString(APIRankingController.NEXT_TOUR_ID).Length > 0;

    /// <summary>Who is not in the tournament is asked once. A player with a name enters the next one by itself.</summary>
    public static bool IsQuestionDue => Place == 0 && (TournamentPopup.showTourPopup
        || (TournamentPopup.tournamentStatus == TournamentResponseData.Running && string.IsNullOrEmpty(Profile.tournamentUsername)
            && Prefs.GetString(APIRankingController.CHECK_TOUR_POPUP) != (Profile.tournament_id ?? "")));

    /// <summary>A reward was won that the player has not seen yet.</summary>
    public static bool HasNews => Session.tournamentReward.Count > 0 || LeftMilestones.Any();

    private static GlobalService Session => GlobalService.Instance;
    private static PlayerDataModel Profile => PlayerDataService.Instance.GetPlayerData();

    /// <summary>Reached in the previous tournament and not claimed.</summary>
    private static IEnumerable<TournamentPersonalReward> LeftMilestones => (TournamentPopup.personalRewards ?? [])
        .Skip(Profile.oldClaimedPersonalReward).TakeWhile(milestone => Profile.crownsOldTournament >= milestone.totalStar);

    public static bool IsOwn(TournamentPlayerRank player) =>
        !string.IsNullOrEmpty(player.appsflyer_id) && player.appsflyer_id == Profile.appsflyer_id;

    /// <summary>
    /// A best score grew by so much. What was gained on the first day, before there are tournaments, counts in the first one.
    /// </summary>
    public static void AddScore(int gained)
    {
        if (Clock.Today <= Profile.UserFirstPlayDate)
        {
            Profile.first_score += gained;
        }
        else if (IsOn && SocialSdk.HasOthers)
        {
            Client.UpdateScore(Profile.tournament_id, gained);
            TournamentPopup.callUpdateScore = true;
        }
    }

    /// <summary>A star or a crown was won.</summary>
    public static void AddCrown(int songId)
    {
        if (!IsRunning || !ScoreReports.Counts(songId)) return;
        Profile.crownsTournament++;
        Profile.NeedSave();
    }

    /// <summary>The question does not come back unasked in this tournament.</summary>
    public static void MarkAnswered()
    {
        Prefs.SetString(APIRankingController.CHECK_TOUR_POPUP, Profile.tournament_id ?? "");
        TournamentPopup.showTourPopup = false;
    }

    /// <summary>The player has seen the reward for the final place.</summary>
    public static void MarkSeen() => Session.tournamentReward = [];

    /// <summary>The start of the next tournament has passed.</summary>
    public static void ForgetNextDate() => Prefs.SetString(APIRankingController.NEXT_TOUR_DATE, "");

    /// <summary>Takes the milestone's reward, with one write for the reward and the note of it.</summary>
    public static QuestReward[] ClaimMilestone()
    {
        if (!CanClaim) return [];
        var rewards = Milestone!.reward;
        // Noted first, since won songs are uploaded at once.
        Profile.claimedPersonalReward++;
        Give(rewards);
        return rewards;
    }

    /// <summary>Gives the milestones that were left in the previous tournament, each kind of reward in one sum.</summary>
    public static QuestReward[] TakeLeftMilestones()
    {
        if (LeftMilestones.ToList() is not { Count: > 0 } reached) return [];
        QuestReward[] rewards = [.. reached.SelectMany(milestone => milestone.reward).GroupBy(reward => reward.type)
            .Select(kind => QuestReward.Of(kind.Key, kind.Sum(reward => reward.quantity)))];
        Profile.oldClaimedPersonalReward = Profile.crownsOldTournament = 0;
        Give(rewards);
        return rewards;
    }

    /// <param name="type">1 for the reward of a final rank, otherwise 0.</param>
    /// <param name="showAnim">They were won just now.</param>
    /// <param name="rank">The final rank; for a place that is only looked at, its number from 0.</param>
    public static void ShowReward(int type, IEnumerable<QuestReward> rewards, bool showAnim, int rank) => SceneManager.Instance.OpenPopup(
        Scenes.TournamentRewardPopup,
        new Dictionary<string, object> { ["type"] = type, ["data"] = rewards, ["showAnim"] = showAnim, ["rank"] = rank });

    private static void Give(IEnumerable<QuestReward> rewards)
    {
        foreach (var reward in rewards) reward.Reward("tour");
        PlayerDataService.Instance.ForceSave(true);
    }

    /// <summary>An unreadable or missing text is a time long ago.</summary>
    private static DateTime Read(string key) =>
        DateTime.TryParse(Prefs.GetString(key), out var time) ? Session.ToServerClock(time) : default;
}
