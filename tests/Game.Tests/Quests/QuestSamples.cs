/*
 * Puts the quest screens into chosen states, each listed in All under a name with the action that
 * produces it. An action first writes progress into the profile and the quest services, then opens
 * the screen or reports a count, because the screen shows what it finds at that moment. Give and
 * OpenTab are also used by the quest tests.
 */
using Starlume.Engine;
using static Starlume.QuestRewardType;
using static Starlume.QuestType;

namespace Starlume.Game.Tests.Quests;

internal sealed class QuestSamples : ISamples
{
    public Sample[] All =>
    [
        new("Quests/new", OpenTab),
        new("Quests/under-way", UnderWay),
        new("Quests/complete", Complete),
        new("Quests/daily", Daily),
        new("Quests/notice", Notice),
        new("Quests/notice-banner", Notice) { Prepare = _ => Ads.AdPlaceSamples.SwitchBannersOn() },
        new("Quests/mission-info", game => game.Open(Scenes.QuestInfo)),
        new("Quests/word-info", game => game.Open(Scenes.WordHuntInfoPopup)),
        new("Quests/word-reward", WordReward),
        new("Quests/event", _ => { }) { Prepare = _ => PartyManager.Schedule = PartySchedule.Always, MayCut = ["Songs"] },
    ];

    private static PlayerDataModel Profile => PlayerDataService.Instance.GetPlayerData();

    /// <summary>Opens the tab as a player who has read its explanations.</summary>
    public static void OpenTab(GameDriver game)
    {
        Profile.isQuestTutDone = true;
        Prefs.SetInt("INFO_WORDHUNT", 1);
        game.Tap("QuestTab");
        game.Settle();
    }

    /// <summary>Gives these missions to a player who has finished the tutorial.</summary>
    public static QuestPack Give(params Quest[] quests)
    {
        PlayerDataService.Instance.isTutorialDone = true;
        // Replaces any earlier pack and returns the stored object itself, so callers can watch its
        // counts change. The two rewards are the same for every pack.
        return Profile.currentQuests =
            new() { quests = [.. quests], rewards = [QuestReward.Of(SHIELD, 2), QuestReward.Of(INF_CHECKPOINT, 30)] };
    }

    private static void UnderWay(GameDriver game)
    {
        // Shows three stages side by side: 10 of 10, 9320 of 14000 and not begun.
        Give(
            new() { type = CollectStar, requirement = 10, count = 10 }, new() { type = AchieveScore, requirement = 14000, count = 9320 },
            new() { type = Reach3Stars, requirement = 1, subject = "118" });
        Profile.countCycleWordHunt = 3;
        Profile.claimedWordHunts = [0, 2];
        // Two of five letters are found, so the word stays open.
        WordHuntManager.Instance.SetWord("PIANO", ["P", "I"]);
        OpenTab(game);
    }

    private static void Complete(GameDriver game)
    {
        Give(
            [.. new[] { ReachAny3StarsInDays, PlayNewSong, Wishlist }.Select(
                type => new Quest { type = type, requirement = 2, count = 2 })]);
        DailyQuestService.Instance.Quests[0].progress = DailyQuestService.Instance.Quests[0].target;
        // A letter that occurs twice must be listed twice, or the word would not be complete.
        WordHuntManager.Instance.SetWord("JAZZ", ["J", "A", "Z", "Z"]);
        OpenTab(game);
        game.Press(Keys.Back);
    }

    private static void Daily(GameDriver game)
    {
        // Adds just the experience still needed for the next level; doubling is off so that the
        // amount stays exact.
        Profile.AddExpLevel(LevelProgress.Now.Needed, needForce: true, addDouble: false);
        DailyQuestService.Instance.Quests[0].progress = DailyQuestService.Instance.Quests[0].target;
        game.Open(Scenes.DailyAchivement);
    }

    private static void Notice(GameDriver game)
    {
        // Begins at 3 so that the report of 3 moves existing progress, to 6 of 10, and raises the
        // notice.
        Give(new Quest { type = CollectStar, requirement = 10, count = 3 });
        QuestManager.CountQuest(CollectStar, 3, incremental: true);
        game.Settle();
    }

    private static void WordReward(GameDriver game)
    {
        Profile.countCycleWordHunt = 5;
        // Every letter is present, so the popup has a finished word to pay for.
        WordHuntManager.Instance.SetWord("TEMPO", ["T", "E", "M", "P", "O"]);
        game.Open(Scenes.WordHuntRewardPopup);
    }
}
