using Starlume.Engine;

namespace Starlume;

/// <summary>Lists what a season has given. The rewards show together, once their pictures are there.</summary>
public sealed class BattleRankingRewardPopup : StateView
{
    public Node parent = null!;

    /// <summary>Copied for each reward.</summary>
    public BattleRankingRewardItem item = null!;

    /// <summary>State 0 while pictures are loading, 1 afterwards.</summary>
    public UiStates stateReward = null!;

    private int _totalLoadingAssets;
    private int _currentLoadingAssets;

    /// <summary>A picture of a reward has been loaded, or cannot be.</summary>
    public static event Action OnCallBackLoading = static () => { };

    internal static void Announce(Component loader)
    {
        if (loader.Alive()) OnCallBackLoading();
    }

    public override void OnEnable()
    {
        OnCallBackLoading += OnHandleLoadingComplete;
        UntilDisabled(() => OnCallBackLoading -= OnHandleLoadingComplete);
    }

    public override void OnSet(object? data)
    {
        if (data is not ResultDataUserSeason { data: { } reward } season) return;
        stateReward.Set(0, animated: false);
        var avatars = (reward.avatar ?? []).FindAll(static id => id.Length > 0);
        // Of the frame's ids only the first two, the frame and its medal, have pictures to load.
        _totalLoadingAssets = avatars.Count + reward.rank_frame.Split(',').Take(2).Count(static id => id.Length > 0);
        if (reward.coin > 0) Add(TYPE_REWARD.coin);
        if (reward.diamond > 0) Add(TYPE_REWARD.diamond);
        if (reward.vip_pass_day > 0) Add(TYPE_REWARD.vip_pass_day);
        if (reward.rank_frame.Length > 0) Add(TYPE_REWARD.rank_frame);
        foreach (var avatar in avatars) Add(TYPE_REWARD.avatar, avatar);
        if (_currentLoadingAssets >= _totalLoadingAssets) stateReward.Set(1, animated: false);

        void Add(TYPE_REWARD type, string avatar = "")
        {
            var shown = item.Node.Copy(parent).Need<BattleRankingRewardItem>();
            shown.Active();
            shown.InitUI(season, type, avatar);
        }
    }

    public void OnHandleLoadingComplete()
    {
        if (++_currentLoadingAssets == _totalLoadingAssets) stateReward.Set(1);
    }

    [Bindable]
    public void BtnClose_Click()
    {
        Close();
        OnlineAnalyticHelper.LogEventOnlineNormal(OnlineAnalyticHelper.BATTLERANKING_SEASON_ENDED_REWARD_CLAIM);
    }

    public override void OnKeyBack()
    {
        if (!SceneManager.Instance.GetIsLoadingShield()) BtnClose_Click();
    }
}
