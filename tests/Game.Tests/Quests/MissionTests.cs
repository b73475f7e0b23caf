/*
 * Follows missions through a running game: how reports are counted, which missions are dealt,
 * where their buttons lead and how progress is announced. Most tests install a pack with Give,
 * which returns the very object the profile then uses, so counts can be read from it after
 * QuestManager has handled a report. Tests of dealing change the mission templates or the battle
 * record first, because MissionDealer.Deal reads them at the time of the call.
 */
using Starlume.Engine;
using static Starlume.Game.Tests.Quests.QuestSamples;
using static Starlume.QuestType;

namespace Starlume.Game.Tests.Quests;

public sealed class MissionTests : IDisposable
{
    private readonly GameDriver _game = new(20);

    private static PlayerDataModel Profile => PlayerDataService.Instance.GetPlayerData();
    private static GameConfigFirebase Config => ConfigManager.Instance.configsFrb!;

    public void Dispose() => _game.Dispose();

    [Fact]
    public void Each_kind_counts_only_what_it_asks_for()
    {
        // The mission, its subject, what is reported in song 101 (tagged HOT), and the count after three reports of 2
        (QuestType Type, string Subject, QuestType Report, bool Adds, int Count)[] cases =
        [
            (CollectStar, "", CollectStar, true, 5), (CollectStar, "", CollectCrown, true, 0), (AchieveScore, "", AchieveScore, false, 2),
            (PlayHotTagSong, "", PlaySong, true, 5), (PlayNewTagSong, "", PlaySong, true, 0),
            (Reach3Stars, "101", ReachAny3Stars, true, 5), (Reach3Stars, "102", ReachAny3Stars, true, 0),
            (Reach3Crowns, "101", ReachAny3Crowns, true, 5), (PlayNewSongInDays, "", PlayNewSong, true, 2),
            (ReachAny3StarsInDays, "", ReachAny3Stars, true, 2), (Login, "", Login, true, 2), (WinQuickMatch, "", WinQuickMatch, true, 5),
        ];
        // The song must be set before any report, since the tag missions and those with a subject
        // are judged against it.
        GlobalService.Instance.SetSongToPlay(GameDriver.Song(101), "DEFAULT", GAME_PLAY_MODE.NORMAL, "");
        Assert.All(cases, row =>
        {
            var quest = Give(new Quest { type = row.Type, subject = row.Subject, requirement = 5 }).quests[0];
            // Three reports of 2 make 6, which stops at the requirement of 5. Without adding, the
            // count stays at 2. Missions that count days also end at 2, because only the first
            // report of a day is taken.
            for (var i = 0; i < 3; i++) QuestManager.CountQuest(row.Report, 2, row.Adds);
            Assert.Equal(row.Count, quest.count);
        });

        // Only an exact id in the comma-separated list counts, so the second call gives the single
        // point. The third call would match too, but comes after missions are switched off in both
        // places.
        var artist = Give(new Quest { type = HaveSongsInArtistAlbum, subject = "20101", requirement = 5 }).quests[0];
        QuestManager.CheckQuestForArtist("20102");
        QuestManager.CheckQuestForArtist("20103,20101");
        ABTestManager.Instance.ABTestNextEvolution.isUsingMission = false;
        AbtestController.Instance.listAllAbtestModel.RemoveAll(test => test.abName == nameof(ABName.AB_NEW_MISSION));
        QuestManager.CheckQuestForArtist("20101");
        Assert.Equal(1, artist.count);
    }

    [Fact]
    public void A_new_player_is_dealt_only_what_can_be_done_and_a_dead_end_is_replaced()
    {
        // Deals are random, so 200 of them are drawn to make it very unlikely that a possible kind
        // is missed in the comparison below.
        var dealt = Enumerable.Range(0, 200).Select(_ => MissionDealer.Deal()).ToList();
        Assert.All(dealt, pack => Assert.True(pack.quests.DistinctBy(quest => quest.type).Count() == 3 && pack.rewards.Count > 0));
        QuestType[] never = [CollectCrown, PlaySongCrown, ReachAny3Crowns, Reach3Crowns, PlayQuickMatch, WinQuickMatch, PlayCustomMatch,
            INVALID];
        Assert.Equal(Enum.GetValues<QuestType>().Except(never),
            dealt.SelectMany(pack => pack.quests).Select(quest => quest.type).Distinct().Order());

        var pack = Give(
            new() { type = Reach3Stars, subject = "122", requirement = 1, count = 1 },
            new() { type = Reach3Stars, subject = "122", requirement = 1 },
            new() { type = (QuestType)99, requirement = 1 });
        // Only the first mission survives: it is already complete at 1 of 1. The open one for the
        // same song and the one of an unknown kind are replaced.
        QuestManager.CheckPack();
        Assert.Equal([true, false, false], pack.quests.Select(quest => quest.type is Reach3Stars or (QuestType)99));

        // A player without battles gets no battle missions, one who played 6 days ago gets all
        // three kinds, and after 8 days they are gone again.
        Assert.Equal([0, 3, 0], new int?[] { null, 6, 8 }.Select(DealtBattles));

        // A template that cannot be parsed costs its own mission, so two are dealt instead of
        // three, and the deal itself goes through.
        Config.missionTemplate1 = Config.rewardTemplate = "[{";
        Assert.Equal(2, MissionDealer.Deal().quests.Count);
    }

    /// <summary>The kinds of battle missions that a player gets whose last battle was so many days ago.</summary>
    private static int DealtBattles(int? days)
    {
        SocialSdk.SharedServer = "friends:6969";
        // For null the date falls back to now, so it is isPlayed alone that keeps battles away.
        Profile.BattleModeRanking.battleRankingTrace =
            new() { isPlayed = days != null, lastTimePlayed = Clock.Now.AddDays(-days ?? 0).Ticks };
        return Enumerable.Range(0, 200).SelectMany(_ => MissionDealer.Deal().quests)
            .Select(quest => quest.type).Where(type => type is PlayQuickMatch or WinQuickMatch or PlayCustomMatch).Distinct().Count();
    }

    [Fact]
    public void Every_go_button_shows_a_song_that_counts()
    {
        Profile.UpdateSongDataScore(101, 3, 6, 900, false, "");
        PlayerDataService.Instance.BuySong("107");
        Profile.isQuestTutDone = true;
        Prefs.SetInt("INFO_WORDHUNT", 1);
        foreach (var type in Enum.GetValues<QuestType>().Except([INVALID, Login, PlayQuickMatch, WinQuickMatch, PlayCustomMatch]))
        {
            // A template with one row forces the kind of the first mission dealt, with a
            // requirement of 1, so each pass tests exactly one button.
            Config.missionTemplate1 = $$"""[{"mission":{{(int)type}},"values":[1]}]""";
            var quest = Give(MissionDealer.Deal().quests[0]).quests[0];
            Assert.Equal(type, quest.type);
            // A kind without a Fits rule gives null here, which differs from false, so any open
            // song will do.
            Go("Missions/Go", song => MissionKind.Of(type)!.Fits?.Invoke(quest, song) != false);
        }

        Go("WordHunt/Go", _ => true);
        Go("DailyQuests", null);
        _game.Tap("DailyAchivement/Go");
        Assert.Equal((MergeSceneType.HOME, false), (ConfigManager.Instance.CurrentSceneType, Overlays.Any));

        void Go(string button, Func<ConfigSongDataItem, bool>? counts)
        {
            _game.Tap("QuestTab");
            _game.Tap(button);
            if (counts == null) return;
            _game.Run(1);
            // One card is enough, but it must lie strictly between the two heights, be open to
            // play and count for the mission; a match elsewhere in the list does not pass.
            Assert.Contains(SceneTree.FindAll<SongCardUGUI>(), card =>
                card.Node.WorldPosition.Y is > 92 and < 960 && SongOffer.Of(card.Model).IsOpen && counts(card.Model));
        }
    }

    [Fact]
    public void Battle_missions_lead_to_the_battles()
    {
        Profile.isQuestTutDone = true;
        Prefs.SetInt("INFO_WORDHUNT", 1);
        // Called for what it leaves behind, a server and a battle played today; the returned count
        // is not needed.
        DealtBattles(days: 0);
        Give(new Quest { type = WinQuickMatch, requirement = 1 });
        _game.Tap("QuestTab");
        _game.Tap("Missions/Go");
        _game.Until(() => GameDriver.CanReach("SeasonRanking"));
        Give(new Quest { type = PlayCustomMatch, requirement = 1 });
        _game.Tap("QuestTab");
        _game.Tap("Missions/Go");
        _game.WaitFor(Scenes.RoomPlayer);
    }

    [Fact]
    public void The_notice_holds_up_nothing_and_comes_once()
    {
        Give(new Quest { type = CollectStar, requirement = 10 });
        // Starts from 0, so the notice must read 3 of 10.
        QuestManager.CountQuest(CollectStar, 3, incremental: true);
        _game.Settle();
        Assert.Equal("3 / 10", GameDriver.TextOf("QuestNoti/Numbers"));
        Assert.False(Overlays.Any || QuestManager.isChanged);
        Assert.True(GameDriver.CanReach("Categories"));
        // The popup opens while the notice is still up, so that their depths can be compared.
        _game.Open(Scenes.QuestInfo);
        Assert.True(DepthOf<QuestNoti>() > DepthOf<QuestInfoPopup>(), "The popup hides the notice.");
        // After three seconds the notice must have gone, and closing the popup must not bring it
        // back.
        _game.Run(3);
        _game.Press(Keys.Back);
        Assert.Empty(SceneTree.FindAll<QuestNoti>());

        static int DepthOf<T>() where T : Component => SceneTree.Find<T>()!.Node.GetInParents<UiCanvas>()!.Depth;
    }

    [Fact]
    public void Unlimited_boosters_run_out_across_a_restart()
    {
        // A quantity of 1 is one minute: 60 seconds less 40 played leaves about 20. The lower
        // bound of 10 allows for time used up by the restart, and 21 more seconds must reach
        // exactly 0.
        QuestReward.Of(QuestRewardType.INF_SHIELD, 1).Reward("mission");
        PlayerDataService.Instance.ForceSave(true);
        _game.Run(40);
        _game.Restart();
        Assert.InRange(Profile.Inventory.infShield, 10, 20.1);
        _game.Run(21);
        Assert.Equal(0, Profile.Inventory.infShield);
    }
}
