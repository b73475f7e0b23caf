using Starlume.Engine;

namespace Starlume;

/// <summary>Finds out how the player's tournament stands: claims the reward of one that has ended, and enters the next.</summary>
public static class TournamentCheck
{
    private const int NoRank = -1;

    private static APIRankingController Client => APIRankingController.Instance;
    private static RewardClaims Claims => PlayerDataService.Instance.GetPlayerData().SyncLocalData.GetRewardClaims();

    /// <summary>Does nothing once it has succeeded, until another profile is taken over. Tournaments begin on the player's second day.</summary>
    /// <param name="showsWait">The player waits for it, as after a sign-in.</param>
    public static void Run(bool showsWait)
    {
        var profile = PlayerDataService.Instance.GetPlayerData();
        if (!ABTestManager.Instance.ABTestNextEvolution.isUsingTournament || !TournamentPopup.needCheckTournament) return;
        if (Clock.Today <= profile.UserFirstPlayDate) return;
        TournamentPopup.needCheckTournament = false;
        ClaimOwed();
        if (showsWait) SceneManager.Instance.SetLoadingVisible();
        Client.CheckTournament(profile.tournamentUsername, profile.tournament_id, json => OnChecked(json, showsWait), _ =>
        {
            TournamentPopup.needCheckTournament = true;
            EndWait(showsWait);
        });
    }

    public static void OnChecked(string json, bool showsWait)
    {
        var tournament = TournamentResponseData.CreateFronJson(json);
        TournamentPopup.ranks = tournament.players;
        Client.UpdateTourData(tournament);
        if (tournament is { status: >= TournamentResponseData.Finished, is_claimed: false, tournament_id: { } id })
        {
            Client.ClaimReward(id, claim => OnClaimed(id, claim, showsWait), _ => EndWait(showsWait));
            return;
        }

        EndWait(showsWait);
        if (tournament.status >= TournamentResponseData.Finished) Client.CheckNextTournament(null, showsWait);
    }

    /// <summary>The server repeats a claim whose answer may have been lost, so the profile notes each together with its rewards.</summary>
    public static void OnClaimed(string tournamentId, string json, bool showsWait)
    {
        EndWait(showsWait);
        if (!JsonMapper.General.TryRead<Claim>(json, out var claim, out _)) return;
        if (Claims.claimedTournament != tournamentId)
        {
            Claims.claimedTournament = tournamentId;
            Grant(claim);
        }

        Client.CheckNextTournament(null, showsWait);
    }

    /// <summary>A game that stayed open went on to the next tournament without claiming.</summary>
    internal static void ClaimOwed()
    {
        if (Claims.owedTournament is not { Length: > 0 } owed) return;
        Client.ClaimReward(owed, json =>
        {
            if (Claims.owedTournament != owed || !JsonMapper.General.TryRead<Claim>(json, out var claim, out _)) return;
            Claims.owedTournament = null;
            Grant(claim);
        }, null);
    }

    private static void Grant(Claim claim)
    {
        var rewards = claim.rank == NoRank ? [] : claim.reward.FindAll(reward => reward.IsAvailable);
        foreach (var reward in rewards) reward.Reward("tour");
        PlayerDataService.Instance.ForceSave(true);
        if (rewards.Count == 0) return;
        GlobalService.Instance.tournamentReward = rewards;
        GlobalService.Instance.tournamentRank = claim.rank;
    }

    private static void EndWait(bool showsWait)
    {
        if (showsWait) SceneManager.Instance.SetLoadingVisible(false);
        MessageBus.Annouce(new Message(MessageBusType.UpdateHomeTournament));
    }

    private sealed class Claim
    {
        public int rank = NoRank;
        public List<QuestReward> reward = [];
    }
}
