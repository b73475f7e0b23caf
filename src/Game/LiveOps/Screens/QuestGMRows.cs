/*
 * Offers GM rows that push missions, daily quests and the word hunt to their goals, and one that
 * reads and sets the party schedule by its enum index. The three completing calls go through
 * Complete, which applies the change.
 */
namespace Starlume;

internal sealed class QuestGMRows : IGMRows
{
    public IEnumerable<GMRow> Rows =>
    [
        new GMCall(GMGroup.Player, "Complete the missions", () => Complete(() =>
            QuestManager.listPlayerQuests.quests.ForEach(quest => quest.count = quest.requirement))),
        new GMCall(GMGroup.Player, "Complete the daily quests", () => Complete(() =>
            DailyQuestService.Instance.Quests.ToList().ForEach(quest => quest.progress = quest.target))),
        new GMCall(GMGroup.Player, "Complete the word", () => Complete(() =>
            WordHuntManager.Instance.GetLettersToCollect().Letters.ForEach(WordHuntManager.Instance.Collect))),
        new GMChoice(GMGroup.Services, "Live event", Enum.GetNames<PartySchedule>(),
            () => (int)PartyManager.Schedule, index => PartyManager.Schedule = (PartySchedule)index),
    ];

    private static void Complete(Action change)
    {
        // Changed before the message goes out, so that a listener redrawing on UpdateQuest reads
        // the new counts.
        change();
        MessageBus.Annouce(new Message(MessageBusType.UpdateQuest));
    }
}
