using Starlume.Engine;

namespace Starlume;

/// <summary>Shows the rewards of a milestone or of a final rank, or what a place would win.</summary>
public sealed class TournamentRewardPopup : StateView
{
    public UiText title = null!;
    public Node rewards = null!;

    private bool _isWon;

    /// <param name="type">1 for the reward of a final rank, otherwise 0.</param>
    /// <param name="showAnim">They were won just now.</param>
    /// <param name="rank">The final rank; for a place that is only looked at, its number from 0.</param>
    public static void Open(int type, QuestReward[] rewards, bool showAnim, int rank) => SceneManager.Instance.OpenPopup(
        Scenes.TournamentRewardPopup, new Dictionary<string, object> { ["type"] = type, ["data"] = rewards, ["showAnim"] = showAnim, ["rank"] = rank });

    public override void OnSet(object? data)
    {
        if (data is not IReadOnlyDictionary<string, object> parameters) return;
        var rank = parameters.GetValueOrDefault("rank") as int? ?? 0;
        var isFinal = parameters.GetValueOrDefault("type") is 1;
        _isWon = parameters.GetValueOrDefault("showAnim") is true;
        if (isFinal) title.SetKey("tournament.result", rank);
        else if (_isWon) title.SetKey("tournament.yours");
        else title.SetKey("tournament.prize", rank + 1);
        // It is told once.
        if (isFinal) GlobalService.Instance.tournamentReward = [];
        QuestRewardView.Fill(rewards, parameters.GetValueOrDefault("data") as IEnumerable<QuestReward> ?? []);
        if (_isWon) AudioEffectManager.Instance.PlayOpenBoxEffect();
    }

    public override void OnAfterShow()
    {
        if (_isWon) rewards.PopIn();
    }

    public override void Close()
    {
        if (IsOpen && _isWon) MessageBus.Annouce(new Message(MessageBusType.CloseRewardTournament));
        base.Close();
    }
}
