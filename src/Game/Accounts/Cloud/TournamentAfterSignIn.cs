/*
 * Runs one chain of server calls after a sign-in. Check asks for the profile's tournament,
 * OnChecked stores the answer and claims the reward of an ended one, and OnClaimed hands out what
 * the claim brought. Check puts up the loading screen, and both callbacks end in EndWait on their
 * way out unless a further claim is started.
 */
using Starlume.Engine;

namespace Starlume;

/// <summary>After a sign-in that brought another device's profile: looks up that profile's tournament and claims its reward.</summary>
public static class TournamentAfterSignIn
{
    /// <summary>The lowest status of a tournament that has ended.</summary>
    private const int Ended = 3;
    private const int NoRank = -1;

    public static void Check()
    {
        var profile = PlayerDataService.Instance.GetPlayerData();
        if (!ABTestManager.Instance.ABTestNextEvolution.isUsingTournament || !TournamentPopup.needCheckTournament) return;
        // On the day of first play nothing is asked, and the flag stays set, so a later call can
        // still check.
        if (Clock.Today <= profile.UserFirstPlayDate) return;
        // Cleared before the request goes out, so a repeated call returns early, even if this
        // request fails.
        TournamentPopup.needCheckTournament = false;
        SceneManager.Instance.SetLoadingVisible();
        APIRankingController.Instance.CheckTournament(profile.tournamentUsername, profile.tournament_id, OnChecked, EndWait);
    }

    public static void OnChecked(string json)
    {
        if (!JsonMapper.General.TryRead<TournamentResponseData>(json, out var tournament, out _))
        {
            EndWait();
            return;
        }

        TournamentPopup.ranks = tournament.players;
        APIRankingController.Instance.UpdateTourData(tournament);
        // Status 3 and unclaimed starts the claim with the loading screen still up. Status 3 and
        // claimed only looks up the next tournament, and status 2 just ends the wait.
        if (tournament is { status: >= Ended, is_claimed: false })
        {
            APIRankingController.Instance.ClaimReward(tournament.tournament_id, OnClaimed, EndWait);
            return;
        }

        EndWait();
        if (tournament.status >= Ended) APIRankingController.Instance.CheckNextTournament(null);
    }

    public static void OnClaimed(string json)
    {
        EndWait();
        if (!JsonMapper.General.TryRead<Claim>(json, out var claim, out _)) return;
        // rank starts as NoRank, so a reply that sets none pays nothing and goes straight to the
        // next tournament.
        if (claim.rank != NoRank)
        {
            if (claim.reward.Count == 0) return;
            var rewards = claim.reward.FindAll(reward => reward.IsAvailable);
            foreach (var reward in rewards) reward.Reward("tour");
            GlobalService.Instance.tournamentReward = rewards;
            GlobalService.Instance.tournamentRank = claim.rank;
        }

        APIRankingController.Instance.CheckNextTournament(null);
    }

    private static void EndWait(string reason = "") => SceneManager.Instance.SetLoadingVisible(false);

    private sealed class Claim
    {
        public int rank = NoRank;
        public List<QuestReward> reward = [];
    }
}
