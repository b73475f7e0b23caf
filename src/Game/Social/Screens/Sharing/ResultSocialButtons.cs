/*
 * Decides whether the result offers sharing and ranks, and answers both buttons. Outside challenge
 * mode the leaderboard needs a Facebook login, so a press may start that login instead of opening
 * a board.
 */
using Starlume.Engine;

namespace Starlume;

/// <summary>The result's share and leaderboard buttons (template "Boards/ResultButtons").</summary>
public sealed class ResultSocialButtons : Component
{
    public Node ranks = null!;

    public override void OnEnable()
    {
        Node.Active = !ABTestManager.Instance.IsInKidMode;
        // Needs other players, a current song and a board that ranks this song; without a song the
        // pattern fails and the button stays hidden.
        ranks.Active = SocialSdk.HasOthers && GlobalService.Instance.CurrentSongPlay is { } song && BoardTotals.IsRanked(song.id);
    }

    [Bindable]
    public void OnShareClick()
    {
        if (GameResult.Settle() is { } result) BoardShare.Result(result.Song, result.Score, result.Star);
    }

    [Bindable]
    public void OnLeaderboardClick()
    {
        const string location = "result";
        var session = GlobalService.Instance;
        if (!session.IsChallengeMode && !PlayerDataService.Instance.IsLoginedFacebook())
        {
            AnalyticsHelper.LogFBLoginClick(location);
            session.LoginFacebook();
            // This method does not open the board after the login; that takes another press.
            return;
        }

        AnalyticsHelper.LogOpenLeaderBoardClick(location);
        if (session.IsChallengeMode) SceneManager.Instance.OpenPopup(Scenes.DailyLeaderBoard, ChallengeScores.KeyOf(session.PlayMode));
        else SceneManager.Instance.OpenPopup(Scenes.LevelRanking, session.CurrentSongPlay);
    }
}
