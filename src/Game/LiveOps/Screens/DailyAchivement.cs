/*
 * Lists the quests of DailyQuestService and rebuilds every row on each UpdateQuest message, which
 * QuestManager also sends after starting a new day, so an open popup follows the change. A click
 * on a row either claims a completed quest or navigates to where an open one can be done.
 */
using Starlume.Engine;

namespace Starlume;

/// <summary>The popup of today's quests.</summary>
public sealed class DailyAchivement : StateView
{
    public Node rows = null!;
    public TimeLeftLabel time = null!;
    public LevelUpPanel levelUp = null!;

    private static DailyQuestService Service => DailyQuestService.Instance;

    public override void OnSet(object? data)
    {
        this.Listen(MessageBusType.UpdateQuest, Show);
        Show();
    }

    private void Show()
    {
        time.End = Service.End;
        rows.Fill(Service.Quests, (node, quest) =>
        {
            var row = node.Need<QuestRow>();
            // The order matters: a claimed quest can still be completed, and testing completion
            // first would offer its reward again.
            var state = quest.claimed ? QuestRowState.Done
                : quest.IsCompleted ? QuestRowState.Claim
                : quest.IsLocked ? QuestRowState.Locked : QuestRowState.Go;
            row.Show(quest.Goal, state, () => OnClick(quest));
            row.level.SetKey("ui.level_number", quest.Row.levelUnlock);
            row.rewards.Active = true;
            row.diamonds.Value = quest.Row.rubyReward;
            row.experience.SetKey("result.xp", quest.Row.expReward);
        });
    }

    private void OnClick(DailyQuest quest)
    {
        if (!quest.IsCompleted)
        {
            QuestManager.Navigate(quest.Row.GetQuestType() == DAILYQUEST_PARAM.BATTLE_WIN ? "ONLINE" : MissionKind.SongListPath);
            return;
        }

        AudioEffectManager.Instance.PlayRubyEffect();
        // Claim returns null when there is no level to show.
        if (Service.Claim(quest) is { } level) levelUp.Show(level);
    }
}
