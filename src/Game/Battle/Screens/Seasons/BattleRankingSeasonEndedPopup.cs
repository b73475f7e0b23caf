using Starlume.Engine;

namespace Starlume;

/// <summary>Tells the player's final rank in a season. Its gift leads to the list of rewards, which are already the player's.</summary>
public sealed class BattleRankingSeasonEndedPopup : StateView
{
    private const int TopRanks = 10;

    public UiText contentRewardTxt = null!;
    public UiText rankTxt = null!;
    public UiText numRankTxt = null!;
    public UiImage giftImg = null!;

    /// <summary>From the best one on; the first is for the ranks 1 to 10.</summary>
    public List<Sprite> listGift = [];

    private ResultDataUserSeason? resultDataUserSeason;

    /// <summary>The end of a season is often told before the tiers are known.</summary>
    public override void OnEnable() => this.Listen(MessageBusType.GetSeasonData, ShowGift);

    public override void OnSet(object? data)
    {
        if (data is ResultDataUserSeason season) InitUI(season);
    }

    public void InitUI(ResultDataUserSeason season)
    {
        resultDataUserSeason = season;
        ShowGift();
        contentRewardTxt.SetKey("909", $"{season.season}");
        rankTxt.Key = "910";
        numRankTxt.Text = $"{season.final_rank}";
        OnlineAnalyticHelper.LogEventOnlineNormal(
            OnlineAnalyticHelper.BATTLERANKING_SEASON_ENDED_POPUP_SHOW, ["season_no", season.season, "user_rank", season.data?.rank ?? 0]);
    }

    /// <summary>The gift of a rank below the best ones.</summary>
    public int GetStateGift(int finalRank)
    {
        var tiers = APIRankingController.Instance.seasonRewards;
        var above = tiers.FindLastIndex(tier => tier.rank < finalRank);
        return above < 0 ? 0 : Math.Max(0, listGift.Count - (tiers.Count - above) + 1);
    }

    [Bindable]
    public void BtnOpen_Click()
    {
        Close();
        ViewFramework.OpenPopup(nameof(BattleRankingRewardPopup), resultDataUserSeason);
        OnlineAnalyticHelper.LogEventOnlineNormal(OnlineAnalyticHelper.BATTLERANKING_SEASON_ENDED_REWARD_OPEN);
    }

    private void ShowGift()
    {
        if (resultDataUserSeason is { final_rank: var rank })
            giftImg.Sprite = listGift[Math.Min(rank <= TopRanks ? 0 : GetStateGift(rank), listGift.Count - 1)];
    }
}
