using Starlume.Engine;

namespace Starlume;

/// <summary>The result's share and leaderboard buttons (template "Boards/ResultButtons").</summary>
public sealed class ResultSocialButtons : Component
{
    public Node ranks = null!;

    public override void OnEnable()
    {
        Node.Active = !ABTestManager.Instance.IsInKidMode;
        ranks.Active = GlobalService.Instance.CurrentSongPlay is { } song && BoardTotals.IsRanked(song.id);
    }

    [Bindable]
    public void OnShareClick()
    {
        if (GameResult.Settle() is { } result) BoardShare.Result(result.Song, result.Score, result.Star);
    }

    [Bindable]
    public void OnLeaderboardClick()
    {
        var session = GlobalService.Instance;
        AnalyticsHelper.LogOpenLeaderBoardClick("result");
        if (session.IsChallengeMode) SceneManager.Instance.OpenPopup(Scenes.DailyLeaderBoard, ChallengeScores.KeyOf(session.PlayMode));
        else if (PlayerDataService.Instance.IsLoginedFacebook()) SceneManager.Instance.OpenPopup(Scenes.LevelRanking, session.CurrentSongPlay);
        else session.LoginFacebook();
    }
}
