using Starlume.Engine;

namespace Starlume;

/// <summary>Option data of the test that promotes the battle ranking.</summary>
public sealed class ConditionBattleRankingPromote
{
    /// <summary>Shows <see cref="BattleRankingTutorial"/>.</summary>
    public bool enableTutorial;
    public bool enablePopup;

    /// <summary>Days after the install before a player without a battle is invited.</summary>
    public int dayDiff = 1;

    /// <summary>Hours after the last battle before the player is invited again.</summary>
    public int hours = 24;

    /// <summary>The most invitations in a run.</summary>
    public int numShow = 3;

    /// <summary>The looks of the popup, in turn.</summary>
    public List<int> loopIndex = [0, 0, 1, 2];

    /// <summary>Null for a player who is not in the test.</summary>
    public static ConditionBattleRankingPromote? Current =>
        AbtestController.Instance.GetOptionAb(ABName.AB_BATTLE_RANKING_PROMOTE) < 0
        || string.IsNullOrEmpty(AbtestController.Instance.GetDataOptionAb(ABName.AB_BATTLE_RANKING_PROMOTE))
            ? null
            : AbtestController.Instance.ReadOption<ConditionBattleRankingPromote>(ABName.AB_BATTLE_RANKING_PROMOTE);
}

/// <summary>Invites the player to the season's battles.</summary>
public sealed class BattleRankingPromotePopup : StateView
{
    public UiStates statePopup = null!;
    public UiText textSeason = null!;

    private static int currentIndex;
    private static int countShow;

    /// <summary>Go with the events of this one.</summary>
    private object?[] _counts = [];

    /// <summary>The look of the next one.</summary>
    public static int GetIndexPromote
    {
        get
        {
            if (ConditionBattleRankingPromote.Current is not { loopIndex: { Count: > 0 } looks }) return 0;
            if (currentIndex >= looks.Count) currentIndex = 0;
            return looks[currentIndex];
        }
    }

    /// <summary>Whether the invitation is due. One that waits for its turn is taken back if not.</summary>
    public static bool CheckShowPopup()
    {
        if (ConditionBattleRankingPromote.Current is not { enablePopup: true } condition || countShow >= condition.numShow) return false;
        var trace = APIRankingController.Instance.RankingData.battleRankingTrace;
        if (!trace.isPlayed && PlayerDataService.Instance.install_day_0h >= condition.dayDiff) return true;
        SceneManager.Instance.RemovePopupFlowShow(Scenes.BattleRankingPromotePopup);
        return trace.isPlayed && (Clock.Now - new DateTime(trace.lastTimePlayed)).TotalHours > condition.hours;
    }

    public override void OnSet(object? data)
    {
        APIRankingController.Instance.FetchSeasonRanking(WhileEnabled<ResultDataSession>(UpdateSeason));
        statePopup.Set(GetIndexPromote, animated: false);
        _counts = ["popup_version", currentIndex, "popup_no_in_session", countShow + 1];
        OnlineAnalyticHelper.LogEventOnlineNormal(OnlineAnalyticHelper.BATTLERANKING_PROMO_POPUP_SHOW, _counts);
        currentIndex++;
        countShow++;
    }

    public void UpdateSeason(ResultDataSession answer)
    {
        if (answer.data is { } season) textSeason.Text = $"{Localization.Upper(Localization.Get("953"))} {season.season}";
    }

    [Bindable]
    public void OnPlay_Click()
    {
        // The home, over which the popup opens, ignores a change to itself.
        MessageBus.Annouce(new Message(MessageBusType.SetSceneType, MergeSceneType.BATTLE_MODE));
        OnlineAnalyticHelper.LogEventOnlineNormal(OnlineAnalyticHelper.BATTLERANKING_PROMO_POPUP_CLICK, _counts);
        Close();
    }
}
