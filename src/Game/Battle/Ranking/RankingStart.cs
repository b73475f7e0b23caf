namespace Starlume;

/// <summary>The start-up step that connects the battle ranking and the tournaments.</summary>
public static class RankingStart
{
    public static void Run()
    {
        var config = ConfigManager.Instance.configsFrb;
        var client = APIRankingController.Instance;
        client.Initialize(config.newRankingUrl, config.tournamentUrl, config.defaultConfig.access_key_ranking);
        if (!ABTestManager.Instance.ABTestNextEvolution.isUsingTournament) return;
        // Rewards that are still owed from the last tournament need the list.
        client.GetRewardConfig(json => APIRankingController.FilterRewardTournament(TournamentResponseData.CreateFronJson(json)));
        // A player who is signed in is checked with the account's profile.
        if (!FacebookManager.Instance.IsLogin()) Tournament.Check(showsWait: false);
    }
}
