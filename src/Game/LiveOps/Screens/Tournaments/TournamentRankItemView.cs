using Starlume.Engine;

namespace Starlume;

/// <summary>A player's row in a tournament. The gift tells what the place wins.</summary>
public sealed class TournamentRankItemView : RankRow
{
    public UiText textScore = null!;
    public UiImage gift = null!;

    /// <summary>By the groups of <see cref="RankBadge.GroupOf"/>.</summary>
    public List<Sprite> rankGifts = [];

    private TournamentReward? tournamentReward;
    private Action<QuestReward[], System.Numerics.Vector2>? cbOnClick;

    /// <summary>The place, counted from 0.</summary>
    public int rankIdx { get; private set; }

    /// <param name="tier">What the place wins; null for nothing.</param>
    /// <param name="onGift">Receives the rewards and where the gift is on the screen. Without it a popup shows them.</param>
    public void SetRankData(TournamentPlayerRank player, TournamentReward? tier, int index,
        Action<QuestReward[], System.Numerics.Vector2>? onGift = null)
    {
        (rankIdx, tournamentReward, cbOnClick) = (index, tier, onGift);
        ShowPlayer(player.facebook_id, player.name ?? "", 0);
        var isOwn = Tournament.IsOwn(player);
        // A guest has no account to be known by.
        vsMe.Set(isOwn ? 1 : 0, animated: false);
        if (isOwn) avatar.Sprite = PlayerDataService.Instance.CurrentAvatarSprite;
        ShowRank(index + 1);
        textScore.Text = $"{player.score:N0}";
        gift.Node.Active = tier is { reward.Length: > 0 };
        gift.Sprite = rankGifts[RankBadge.GroupOf(index + 1)];
    }

    [Bindable]
    public void OpenRewardPopup()
    {
        if (tournamentReward is not { } tier) return;
        if (cbOnClick != null) cbOnClick(tier.reward, gift.Node.ScreenBounds().Center);
        else Tournament.ShowReward(type: 0, tier.reward, showAnim: false, rankIdx);
    }
}
