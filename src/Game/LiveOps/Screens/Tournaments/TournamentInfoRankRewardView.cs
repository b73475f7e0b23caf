using System.Numerics;
using Starlume.Engine;

namespace Starlume;

/// <summary>What one place of a tournament wins.</summary>
public sealed class TournamentInfoRankRewardView : Component
{
    public RankBadge rankImg = null!;

    /// <summary>Its first child is copied for each reward.</summary>
    public Node rewards = null!;

    /// <param name="index">The place, counted from 0.</param>
    public void Setdata(TournamentReward tier, int index)
    {
        rankImg.Show(index + 1);
        rewards.Fill(tier.reward, static (node, reward) => node.Need<TournamentInfoRewardItemView>().SetData(reward));
    }
}

/// <summary>One reward of a place. A click explains it.</summary>
public sealed class TournamentInfoRewardItemView : Component
{
    private const float MoveSeconds = 0.2f;
    private const float ShownSeconds = 2;

    private static readonly Vector2 Flat = new(1, 0);

    public UiImage iconImg = null!;
    public UiText quantityTxt = null!;
    public UiText? nameTxt;

    /// <summary>Shared by all rewards of a screen.</summary>
    public Node? bubble;

    private QuestReward? _data;

    public void SetData(QuestReward reward)
    {
        _data = reward;
        quantityTxt.SetKey(reward.Amount.Key, reward.Amount.Value);
        nameTxt.IfAlive()?.Text = reward.Name;
        iconImg.Sprite = reward.Icon;
    }

    [Bindable]
    public void OnClicked()
    {
        if (_data == null || !bubble.Alive()) return;
        bubble.GetInChildren<UiText>(includeInactive: true)!.Text = $"{_data.Name}\n{_data.GetDescription()}";
        Tween.Kill(bubble);
        bubble.Active = true;
        bubble.Position = bubble.Parent!.ToLocal(new Vector2(Screen.Width / 2, Node.ScreenBounds().Min.Y));
        bubble.Scale = Flat;
        new TweenSequence(bubble)
            .Append(bubble.ScaleTo(1, MoveSeconds))
            .Interval(ShownSeconds)
            .Append(bubble.ScaleTo(Flat, MoveSeconds))
            .Then(() => bubble.Active = false);
    }
}
