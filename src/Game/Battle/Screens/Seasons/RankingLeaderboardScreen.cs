/*
 * Reloads the season board whenever the screen is set, and leaves requests and rows to that board.
 * Both ways out, the button and the back key, go through OnClose, so either one logs the exit
 * before closing.
 */
using Starlume.Engine;

namespace Starlume;

/// <summary>The season's board: the best players with the chests of their tiers, and the player's own place.</summary>
public sealed class RankingLeaderboardScreen : StateView
{
    private const string LOG_EXIT = "battleranking_exit";

    public SeasonBoard board = null!;

    public override void OnSet(object? data) => board.Reload();

    [Bindable]
    public void ScreenClicked() => MessageBus.Annouce(new Message(MessageBusType.ChestRankingTap));

    [Bindable]
    public void RuleClicked()
    {
        ScreenClicked();
        BattleRankingSeasonRulePopup.Open();
    }

    [Bindable]
    public void loginFacebook()
    {
        AnalyticsHelper.LogFBLoginClick("battle");
        GlobalService.Instance.LoginFacebook();
    }

    [Bindable]
    public void OnClose()
    {
        AnalyticsHelper.LogNormalAnalytic(LOG_EXIT);
        Close();
    }

    public override void OnKeyBack()
    {
        // While the loading shield is up the key does nothing, not even log.
        if (!SceneManager.Instance.GetIsLoadingShield()) OnClose();
    }
}
