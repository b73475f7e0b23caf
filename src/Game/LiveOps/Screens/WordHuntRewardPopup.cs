using Starlume.Engine;

namespace Starlume;

/// <summary>Shows the completed word and pays its reward. Closing it leaves the reward on the quest tab.</summary>
public sealed class WordHuntRewardPopup : StateView
{
    public Node letters = null!;
    public Node rewards = null!;

    private WordHuntLocation _location;

    public override void OnSet(object? data)
    {
        _location = data as WordHuntLocation? ?? WordHuntLocation.wordhunt;
        WordHuntCard.Spell(letters);
        QuestRewardView.Fill(rewards, WordHuntManager.RewardsOf(WordHuntManager.Cycle));
        AudioEffectManager.Instance.PlayLevelPopup();
    }

    [Bindable]
    public void OnClaim()
    {
        if (!IsOpen) return;
        Close();
        AudioEffectManager.Instance.PlayOpenBoxEffect();
        WordHuntManager.Instance.Claim(_location);
    }
}
