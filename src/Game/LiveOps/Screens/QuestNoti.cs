/*
 * Plays the changed missions and completed daily quests one after another through a single reused
 * row, then closes itself. ShowIfChanged opens the overlay only if either source has news. OnSet
 * takes the news from both and hands the goals to the Tell routine, missions first.
 */
using System.Collections;
using Starlume.Engine;

namespace Starlume;

/// <summary>A strip below the banner that shows, in turn, the missions that have moved and the daily quests that were completed.</summary>
public sealed class QuestNoti : StateView
{
    private const double SecondsEach = 1.8;

    public QuestRow row = null!;

    /// <summary>Opens the strip if it has something to tell.</summary>
    public static void ShowIfChanged()
    {
        if (QuestManager.isChanged || DailyQuestService.Instance.HasUnseenCompletions)
            ViewFramework.OpenOverlay(Scenes.QuestNoti.GetName());
    }

    public override void OnSet(object? data)
    {
        Node.GetInParents<Overlay>()!.IsNotice = true;
        foreach (var older in SceneTree.FindAll<QuestNoti>().Where(other => other != this)) older.Close();
        var missions = QuestManager.TakeChanges().Select(quest => MissionKind.Of(quest.type)!.GoalOf(quest));
        StartRoutine(Tell([.. missions.Concat(DailyQuestService.Instance.TakeCompletions().Select(quest => quest.Goal))]));
    }

    private IEnumerator Tell(List<QuestGoal> goals)
    {
        row.Node.Active = goals.Count > 0;
        var place = Node.Rect!.AnchoredPosition;
        foreach (var goal in goals)
        {
            var banner = SceneTree.Find<BannerLayout>() is { HasRoom: true } ? BannerLayout.BannerHeight : 0;
            // Measured from the place saved before the loop, so the banner's height is not
            // subtracted again with each goal.
            Node.Rect.AnchoredPosition = place with { Y = place.Y - banner };
            row.Show(goal, goal.IsDone ? QuestRowState.Done : QuestRowState.Plain);
            row.Node.PopIn();
            var end = Clock.RealTime + SecondsEach;
            // Game play cuts the wait short, so the goals still queued pass quickly and the strip
            // closes.
            yield return Wait.Until(() => Clock.RealTime >= end || GlobalService.Instance.isGamePlay);
        }

        Close();
        MessageBus.Annouce(new Message(MessageBusType.DoneShowQuestPopup));
    }
}
