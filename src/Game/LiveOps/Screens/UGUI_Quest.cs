/*
 * Fills the quest tab from the mission pack, the word hunt card and the daily quest service.
 * Enabling it subscribes to four messages that all lead to Show, which redraws the whole tab from
 * current data instead of tracking what changed. OnClaim pays out a finished pack, tells the
 * player what was won and redraws at once.
 */
using Starlume.Engine;
using Zelltone.Playlist.UI;

namespace Starlume;

/// <summary>The home's quest tab: the pack of missions, the word hunt, and the way to the daily quests.</summary>
public sealed class UGUI_Quest : Component
{
    public Node missions = null!;
    public Node rows = null!;
    public Node rewards = null!;
    public UiText multiplier = null!;
    public UiText completed = null!;
    public Node claim = null!;

    public WordHuntCard wordHunt = null!;

    public Node daily = null!;
    public UiText dailyDone = null!;
    public Node dailyDot = null!;
    public TimeLeftLabel dailyTime = null!;

    public override void OnEnable()
    {
        this.Listen(MessageBusType.UpdateQuest, Show);
        this.Listen(MessageBusType.UpdateQuestPack, Show);
        this.Listen(MessageBusType.ClaimWordHunt, Show);
        this.Listen(MessageBusType.UserDataChanged, Show);
        // Runs before the first Show, so that the tab draws the pack as the check leaves it.
        QuestManager.CheckPack();
        Show();
    }

    [Bindable]
    public void OnClaim()
    {
        // Read before the claim, to compare with the value after it.
        var factor = MultiplierSystem.Instance.CurrentMultiplier;
        // Null means nothing was paid, so there is no sound, toast or redraw.
        if (QuestManager.Claim() is not { } paid) return;
        AudioEffectManager.Instance.PlayOpenBoxEffect();
        var lines = paid.Where(reward => reward.IsAvailable)
            .Select(reward => $"{reward.Name} {Localization.Get(reward.Amount.Key, reward.Amount.Value)}").ToList();
        // Added only if the claim raised the multiplier. The line names the old value plus one:
        // from 2 it says 3.
        if (MultiplierSystem.Instance.CurrentMultiplier > factor) lines.Add(Localization.Get("mission.multiplier", factor + 1));
        // Won songs have a popup of their own.
        if (!Overlays.Any) ToastMessage.Instance.ShowText(string.Join('\n', lines.Prepend(Localization.Get("reward.yours"))), 0.7f);
        Show();
        rows.PopIn();
    }

    [Bindable]
    public void OnInfo() => QuestInfoPopup.Show();

    [Bindable]
    public void OpenDailyQuest()
    {
        AnalyticsHelper.LogNormalAnalytic("dailyquest_icon_click");
        SceneManager.Instance.OpenPopup(Scenes.DailyAchivement);
    }

    private void Show()
    {
        ShowMissions(QuestManager.listPlayerQuests);
        wordHunt.Show();
        var service = DailyQuestService.Instance;
        daily.Active = service.Quests.Count > 0;
        dailyDone.Text = $"{service.Quests.Count(quest => quest.IsCompleted)} / {service.Quests.Count}";
        dailyDot.Active = service.IsAnyClaimable;
        // The label counts down by itself from this time, so the tab needs no timer.
        dailyTime.End = service.End;
    }

    private void ShowMissions(QuestPack pack)
    {
        missions.Active = QuestManager.IsEnabled && pack.quests.Count > 0;
        // With missions off or an empty pack, the rows and the claim button keep their old content
        // inside the hidden node.
        if (!missions.Active) return;
        rows.Fill(pack.quests, (node, quest) =>
        {
            // A quest of an unknown type leaves its row as it was, though Fill has already made
            // the row active.
            if (MissionKind.Of(quest.type) is not { } kind) return;
            // Completion wins over the path: a finished mission shows Done even if it has
            // somewhere to go, and an open one gets the Go state only if its kind knows a path.
            var state = quest.IsCompleted ? QuestRowState.Done : kind.PathOf(quest) == null ? QuestRowState.Plain : QuestRowState.Go;
            node.Need<QuestRow>().Show(kind.GoalOf(quest), state, () => QuestManager.Go(quest));
        });
        QuestRewardView.Fill(rewards, pack.rewards);
        var system = MultiplierSystem.Instance;
        multiplier.Node.Parent!.Active = system.IsUsingMultiplier;
        multiplier.SetKey("mission.multiplier", system.CurrentMultiplier);
        completed.Text = $"{pack.NumCompleted} / {pack.quests.Count}";
        // The count and the claim button take turns: at 2 / 3 the count shows, and once the pack
        // is completed only the button does.
        completed.Node.Active = !pack.IsCompleted;
        claim.Active = pack.IsCompleted;
    }
}
