using Starlume.Engine;
using Zelltone.Playlist.UI;

namespace Starlume;

/// <summary>One reward: its icon and amount, and its name and description where the template has room for them.</summary>
public sealed class QuestRewardView : Component
{
    public UiImage icon = null!;
    public UiText amount = null!;
    public UiText? title;
    public UiText? description;

    /// <summary>The mark of a booster without limit.</summary>
    public Node? unlimited;

    private QuestReward? _reward;

    public static void Fill(Node parent, IEnumerable<QuestReward> rewards) =>
        parent.Fill([.. rewards.Where(reward => reward.IsAvailable)], (node, reward) => node.Need<QuestRewardView>().Show(reward));

    public void Show(QuestReward reward)
    {
        _reward = reward;
        icon.Sprite = reward.Icon;
        amount.SetKey(reward.Amount.Key, reward.Amount.Value);
        title.IfAlive()?.Text = reward.Name;
        description.IfAlive()?.Text = reward.GetDescription();
        unlimited.IfAlive()?.Active = reward.IsUnlimited;
    }

    [Bindable]
    public void OnClick()
    {
        if (_reward != null) ToastMessage.Instance.ShowText($"{_reward.Name}\n{_reward.GetDescription()}", 0.6f);
    }
}
