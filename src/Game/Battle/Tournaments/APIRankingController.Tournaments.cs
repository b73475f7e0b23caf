using Starlume.Engine;

namespace Starlume;

// The requests of the tournament service. What their answers change is in Tournament.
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

    /// <summary>Enters the player into a tournament, or fetches its state. The callback receives its record as JSON.</summary>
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
    public void UpdateName(string name, Action<string>? onSuccess, Action<string>? onError = null) => ProcessDataTour(
        uriTournament + "api/updateName",
        Members(("appsflyer_id", Profile.appsflyer_id ?? ""), ("facebook_id", Profile.facebook_id), ("name", name),
            ("country", GeoLocationManager.Instance.GetCountryCode()), ("is_vip", Flag(IsMember)),
            ("multiplier", MultiplierSystem.Instance.CurrentMultiplier)),
        onSuccess, onError);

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

    public void UpdateTourData(TournamentResponseData tournament) => Tournament.Arrived(tournament);

    public static void FilterRewardTournament(TournamentResponseData tournament)
    {
        if (tournament is { tour_reward: { } ranks, personal_reward: { } milestones }) Tournament.Arrived(ranks, milestones);
    }

    public void CheckNextTournament(Action? onDone) => Tournament.EnterNext(onDone);

    /// <summary>Gives the milestones that the player reached in the previous tournament and did not claim.</summary>
    public void CheckOldPersonalReward()
    {
        if (Tournament.TakeLeftMilestones() is { Length: > 0 } rewards) Tournament.ShowReward(type: 0, rewards, showAnim: true, rank: 0);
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
}
