using Starlume.Engine;

namespace Starlume;

// The requests of the tournament service, and what their answers change.
public sealed partial class APIRankingController
{
    // Preferences
    public const string TOUR_START_TIME = "tournament_starttime";
    public const string TOUR_END_TIME = "tournament_endtime";
    public const string TOUR_NAME = "tournament_name";

    /// <summary>Empty while no next tournament is known.</summary>
    public const string NEXT_TOUR_ID = "next_tournament_id";
    public const string NEXT_TOUR_DATE = "next_tournament_date";
    public const string OLD_TOUR_ID = "old_tournament_id";
    public const string OLD_TOUR_NAME = "old_tournament_name";

    /// <summary>The tournament whose join panel was already answered.</summary>
    public const string CHECK_TOUR_POPUP = "popup_tournament";

    /// <summary>In place of a next tournament's id: there is none yet.</summary>
    public const string REG_USER = "reg_this_user";

    private const double SecondsBetweenChecks = 3;

    /// <summary>When the ranking was last asked for, in seconds of real time.</summary>
    public double timeCheckCurTour = -35;

    /// <summary>Enters the player into a tournament, or answers how it stands. The callback receives its record as JSON.</summary>
    public void CheckTournament(string? name, string? tournamentId, Action<string>? onSuccess, Action<string>? onError) => ProcessDataTour(
        uriTournament + "api/checkTournament",
        Members(("appsflyer_id", Profile.appsflyer_id ?? ""), ("tournament_id", tournamentId ?? ""), ("facebook_id", Profile.facebook_id),
            ("name", name ?? ""), ("country", GeoLocationManager.Instance.GetCountryCode()), ("is_vip", Flag(IsMember)),
            ("multiplier", MultiplierSystem.Instance.CurrentMultiplier), ("first_score", Profile.first_score)),
        onSuccess, onError);

    /// <summary>Asks for the ranking. Within three seconds of the last question the answer is an empty text: no news.</summary>
    public void CheckCurRank(string? tournamentId, Action<string>? onSuccess, Action<string>? onError)
    {
        if (Clock.RealTime - timeCheckCurTour <= SecondsBetweenChecks)
        {
            onSuccess?.Invoke("");
            return;
        }

        timeCheckCurTour = Clock.RealTime;
        ProcessDataTour(uriTournament + "api/checkRank", PlayerIn(tournamentId), onSuccess, onError);
    }

    /// <summary>Adds what a new best score gained to the player's place in the tournament.</summary>
    public void UpdateScore(string? tourId, int score) =>
        ProcessDataTour(uriTournament + "api/updateScore", PlayerIn(tourId) + "," + Members(("score", score)), null, null);

    /// <summary>Claims the reward for the player's rank. The callback receives the claim as JSON.</summary>
    public void ClaimReward(string? tournamentId, Action<string>? onSuccess, Action<string>? onError) =>
        ProcessDataTour(uriTournament + "api/claimReward", PlayerIn(tournamentId), onSuccess, onError);

    /// <summary>Sends the name under which the player joins a tournament.</summary>
    public void UpdateName(string name, Action<string>? onSuccess) => ProcessDataTour(
        uriTournament + "api/updateName",
        Members(("appsflyer_id", Profile.appsflyer_id ?? ""), ("facebook_id", Profile.facebook_id), ("name", name),
            ("country", GeoLocationManager.Instance.GetCountryCode()), ("is_vip", Flag(IsMember)),
            ("multiplier", MultiplierSystem.Instance.CurrentMultiplier)),
        onSuccess, null);

    /// <summary>Asks what tournaments give. The callback receives a record with only the lists of rewards.</summary>
    public void GetRewardConfig(Action<string>? onSuccess) => ProcessDataTour(uriTournament + "api/getRewards", "", onSuccess, null);

    /// <summary>Sends a request and passes on its text: on success the raw data, otherwise the reason.</summary>
    public void ProcessDataTour(string address, string data, Action<string>? onSuccess, Action<string>? onError)
    {
        var player = Profile.appsflyer_id;
        api.SendRequest<ResultData>(address, $"{{{data}}}", answer =>
        {
            // What was asked for one profile must not reach another.
            if (player != Profile.appsflyer_id) answer = new() { detail = "The profile has changed" };
            switch ((ResultCodeTour)answer.result_code)
            {
                case ResultCodeTour.Ok:
                    onSuccess?.Invoke(answer.rawdata);
                    break;
                case ResultCodeTour.TournamentNotFound:
                    if (answer.rawdata.Length > 0 && TourNotFoundData.CreateFronJson(answer.rawdata).next_tournament_date is { } date)
                        Prefs.SetString(NEXT_TOUR_DATE, date);
                    onError?.Invoke(answer.detail);
                    break;
                default:
                    onError?.Invoke(answer.detail);
                    HandleErrorCodeTournament(answer.result_code, data);
                    break;
            }
        });
    }

    /// <summary>Keeps a tournament's dates, names and status, and moves the profile to it.</summary>
    public void UpdateTourData(TournamentResponseData tournament)
    {
        if (!string.IsNullOrEmpty(tournament.tournament_id)) EnterTournament(tournament.tournament_id);
        // The service does not know yet that this device has saved the reward.
        tournament.is_claimed |= tournament.tournament_id != null && Profile.SyncLocalData.rewardClaims?.claimedTournament == tournament.tournament_id;
        Keep(TOUR_START_TIME, tournament.start_time);
        Keep(TOUR_END_TIME, tournament.end_time);
        Keep(TOUR_NAME, tournament.season_name);
        Prefs.SetString(NEXT_TOUR_ID, tournament.next_tournament_id is { } next and not REG_USER ? next : "");
        Prefs.SetString(NEXT_TOUR_DATE, tournament.next_tournament_date ?? "");
        if (Prefs.GetString(CHECK_TOUR_POPUP) != (Profile.tournament_id ?? ""))
            TournamentPopup.showTourPopup = tournament.status == TournamentResponseData.Joined;
        TournamentPopup.tournamentStatus = tournament.status;
        Prefs.Save();

        static void Keep(string key, string? value)
        {
            if (!string.IsNullOrEmpty(value)) Prefs.SetString(key, value);
        }
    }

    /// <summary>Takes over the lists of rewards without those of features that are switched off.</summary>
    public static void FilterRewardTournament(TournamentResponseData tournament)
    {
        if (tournament is not { tour_reward: { } ranks, personal_reward: { } milestones }) return;
        foreach (var rank in ranks) rank.reward = [.. rank.reward.Where(reward => reward.IsAvailable)];
        foreach (var milestone in milestones) milestone.reward = [.. milestone.reward.Where(reward => reward.IsAvailable)];
        TournamentPopup.rewards = ranks;
        TournamentPopup.personalRewards = milestones;
    }

    /// <summary>Enters the next tournament, if one is known. The callback runs only on success.</summary>
    public void CheckNextTournament(Action? onDone, bool showsWait = true)
    {
        if (Prefs.GetString(NEXT_TOUR_ID) is not { Length: > 0 } next) return;
        if (showsWait) SceneManager.Instance.SetLoadingVisible();
        CheckTournament(Profile.tournamentUsername, next, json =>
        {
            EndWait();
            var tournament = TournamentResponseData.CreateFronJson(json);
            TournamentPopup.ranks = tournament.players;
            UpdateTourData(tournament);
            MessageBus.Annouce(new Message(MessageBusType.UpdateHomeTournament));
            onDone?.Invoke();
        }, _ => EndWait());

        void EndWait()
        {
            if (showsWait) SceneManager.Instance.SetLoadingVisible(false);
        }
    }

    /// <summary>Grants the milestones that the player reached in the previous tournament and did not claim.</summary>
    public void CheckOldPersonalReward()
    {
        var profile = Profile;
        var reached = (TournamentPopup.personalRewards ?? []).Skip(profile.oldClaimedPersonalReward)
            .TakeWhile(milestone => profile.crownsOldTournament >= milestone.totalStar).ToList();
        if (reached.Count == 0) return;
        QuestReward[] rewards = [.. reached.SelectMany(milestone => milestone.reward).GroupBy(reward => reward.type)
            .Select(kind => QuestReward.Of(kind.Key, kind.Sum(reward => reward.quantity)))];
        // Before the rewards and in one write with them, or they could be granted again: won songs are uploaded at once.
        profile.oldClaimedPersonalReward = profile.crownsOldTournament = 0;
        foreach (var reward in rewards) reward.Reward("tour");
        PlayerDataService.Instance.ForceSave(true);
        if (rewards.Length == 0) return;
        var data = new Dictionary<string, object> { ["type"] = 0, ["data"] = rewards, ["showAnim"] = true, ["rank"] = 0 };
        SceneManager.Instance.OpenPopup(Scenes.TournamentRewardPopup, data);
    }

    public static void HandleErrorCodeTournament(int code, string data) => Log(code, (ResultCodeTour)code switch
    {
        ResultCodeTour.AccessDenied => "Tournament cannot connect: " + WithoutNames(data),
        ResultCodeTour.UserNotFound => "Tournament user not found: " + Profile.appsflyer_id,
        ResultCodeTour.Request_Error => "Tournament Api data error: " + WithoutNames(data),
        _ => "Ranking Api Unexpected error: " + WithoutNames(data),
    });

    private static string PlayerIn(string? tournamentId) =>
        Members(("appsflyer_id", Profile.appsflyer_id ?? ""), ("tournament_id", tournamentId ?? ""));

    /// <summary>What the tournament before has won stays claimable.</summary>
    private static void EnterTournament(string id)
    {
        var profile = Profile;
        if (profile.tournament_id == id) return;
        if (!string.IsNullOrEmpty(profile.tournament_id))
        {
            var claims = profile.SyncLocalData.GetRewardClaims();
            if (claims.claimedTournament != profile.tournament_id) claims.owedTournament = profile.tournament_id;
            Prefs.SetString(OLD_TOUR_ID, profile.tournament_id);
            Prefs.SetString(OLD_TOUR_NAME, Prefs.GetString(TOUR_NAME));
            (profile.crownsOldTournament, profile.crownsTournament) = (profile.crownsTournament, 0);
            (profile.oldClaimedPersonalReward, profile.claimedPersonalReward) = (profile.claimedPersonalReward, 0);
        }

        profile.tournament_id = id;
        PlayerDataService.Instance.ForceSave(true);
        TournamentCheck.ClaimOwed();
    }
}
