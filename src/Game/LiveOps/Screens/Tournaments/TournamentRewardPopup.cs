/*
 * Shows a set of rewards under a title chosen from the dictionary that OnSet receives. OnSet keeps
 * showAnim in _isWon, which later decides whether the rewards pop in and whether closing announces
 * CloseRewardTournament.
 */
using Starlume.Engine;

namespace Starlume;

/// <summary>Shows the rewards of a milestone or of a final rank, or what a place would win.</summary>
public sealed class TournamentRewardPopup : StateView
{
    public UiText title = null!;
    public Node rewards = null!;

    private bool _isWon;

    public override void OnSet(object? data)
    {
        if (data is not IReadOnlyDictionary<string, object> parameters) return;
        var rank = parameters.GetValueOrDefault("rank") as int? ?? 0;
        var isFinal = parameters.GetValueOrDefault("type") is 1;
        _isWon = parameters.GetValueOrDefault("showAnim") is true;
        // A final rank is printed as it comes, but a prize's rank counts from 0, so 2 reads as
        // place 3.
        if (isFinal) title.SetKey("tournament.result", rank);
        else if (_isWon) title.SetKey("tournament.yours");
        else title.SetKey("tournament.prize", rank + 1);
        if (isFinal) Tournament.MarkSeen();
        QuestRewardView.Fill(rewards, parameters.GetValueOrDefault("data") as IEnumerable<QuestReward> ?? []);
        if (_isWon) AudioEffectManager.Instance.PlayOpenBoxEffect();
    }

    public override void OnAfterShow()
    {
        if (_isWon) rewards.PopIn();
    }

    public override void Close()
    {
        // Asked before the base closes the view, since the answer depends on it still being open.
        if (IsOpen && _isWon) MessageBus.Annouce(new Message(MessageBusType.CloseRewardTournament));
        base.Close();
    }
}
