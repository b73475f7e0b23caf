/*
 * Takes quests, the word hunt and events through several days of real play. The game's wall clock
 * reads _now, so a test changes the day by setting that field and then either restarts through
 * StartOn or also moves TimeManager's GameTime to cross midnight while running. Play finishes real
 * songs, CompleteEverything fills what is left, and the claim helpers press the buttons. Holdings
 * is compared before and after claims to show what was paid.
 */
using System.Text.Json.Nodes;
using Starlume.Engine;
using Starlume.Game.Tests.Gameplay;
using static Starlume.DAILYQUEST_PARAM;
using static Starlume.QuestRewardType;

namespace Starlume.Game.Tests.Quests;

public sealed class QuestWeekTests : IDisposable
{
    /// <summary>
    /// Noon keeps the short runs of game time well away from midnight, and the weekday matters: a
    /// day later the daily quests must come from the Tuesday group.
    /// </summary>
    private static readonly DateTime Monday = new(2026, 3, 2, 12, 0, 0, DateTimeKind.Local);

    private readonly GameDriver _game;
    private DateTime _now = Monday;

    /// <summary>
    /// The clock is hooked up while the game is being prepared. The lambda reads the field at each
    /// call, so later changes to _now take effect without hooking it again, and field initializers
    /// have already set it to Monday.
    /// </summary>
    public QuestWeekTests() => _game = new GameDriver(prepare: _ =>
    {
        Clock.WallClock = () => _now.ToUniversalTime();
        Garbage.IsCollected = false;
    });

    private static PlayerDataModel Profile => PlayerDataService.Instance.GetPlayerData();
    private static DailyQuestService Daily => DailyQuestService.Instance;
    private static WordHuntManager Hunt => WordHuntManager.Instance;

    public void Dispose() => _game.Dispose();

    [Fact]
    public void Real_games_complete_missions_a_daily_quest_and_the_word()
    {
        // Two games of three stars make the 6 stars, and the second is played on song 103 to meet
        // the last mission.
        var pack = QuestSamples.Give(
            new() { type = QuestType.CollectStar, requirement = 6 }, new() { type = QuestType.AchieveScore, requirement = 700 },
            new() { type = QuestType.Reach3Stars, subject = "103", requirement = 1 });
        Prefs.SetInt("song_start_total", 2);
        Play(101);
        Assert.Equal((3, 1), (pack.quests[0].count, Daily.Quests[0].progress));
        var letters = Hunt.GetLettersToCollect().Letters;
        // At least one letter but not the whole word, so that there is partial progress for the
        // restart to preserve.
        Assert.InRange(letters.Count, 1, Hunt.word.Length - 1);

        // Killing the game shows that progress was already stored when the song ended.
        _game.Restart(kill: true);
        Assert.Equal(letters, Hunt.GetLettersToCollect().Letters);
        Play(103);
        Assert.True(QuestManager.listPlayerQuests.IsCompleted && Daily.Quests[0].IsClaimable && Hunt.IsRewardClaimable);
        _game.Until(() => SceneTree.Find<QuestNoti>() != null, what: "The notice");
        _game.OpenScene(Scenes.MergeSceneUI_3);
        _game.Tap("QuestTab");
        while (Overlays.Any) _game.Press(Keys.Back);
        _game.Tap("huntClaim");
        _game.Tap("WordHuntRewardPopup/Claim");
        // This shield is the word's reward. The mission pack holds two more, which have not been
        // claimed.
        Assert.Equal(1, Profile.Inventory.boostShield);
    }

    [Fact]
    public void Eight_days_pay_every_kind_of_reward_once_and_an_earlier_date_pays_nothing()
    {
        // Every kind starts at zero, so one that is never paid still shows up in the last check.
        var expected = Enum.GetValues<QuestRewardType>().ToDictionary(type => type, _ => 0);
        var paid = new Dictionary<QuestRewardType, int>(expected);
        Prefs.SetInt("song_start_total", 2);
        // Saved at once, because the loop begins by killing the game.
        Prefs.Save();
        var words = new HashSet<string>();
        for (var day = 0; day < 8; day++)
        {
            StartOn(day);
            // The cycle has seven steps, so day 7 is back at 0. All letters are still to be
            // collected, which shows that the day brought a fresh word.
            Assert.Equal((day % 7, Hunt.word.Length), (WordHuntManager.Cycle, Hunt.GetLettersToCollect().Letters.Count));
            Assert.True(words.Add(Hunt.word));
            // The two kinds that the word hunt lacks come from missions.
            QuestManager.listPlayerQuests.rewards = [QuestReward.Of(day == 7 ? VIP : INF_CHECKPOINT, 1)];
            foreach (var reward in WordHuntManager.RewardsOf(day % 7).Concat(QuestManager.listPlayerQuests.rewards))
                expected[reward.type] += reward.quantity;
            CompleteEverything();
            Assert.True(Daily.IsAnyClaimable);

            // Taken after playing, so that the difference counts only what the claims pay.
            var before = Holdings();
            // The popup with the word's reward opens together with the tab, so its button can be
            // pressed straight away.
            QuestSamples.OpenTab(_game);
            Claim("WordHuntRewardPopup/Claim");
            Claim("Missions/Claim");
            _game.Tap("DailyQuests");
            while (Daily.IsAnyClaimable) ClaimDaily();
            foreach (var (type, amount) in Holdings()) paid[type] += amount - before[type];
            // Unlike the word's cycle these two do not wrap within the eight days: day 0 gives 1
            // and 2, day 7 gives 8 and 9.
            Assert.Equal((day + 1, day + 2), (Profile.questCycle, MultiplierSystem.Instance.CurrentMultiplier));

            // Killed right after the claims, and started on an earlier day
            var (held, rubies) = (Holdings(), Profile.Ruby);
            // Even days go back by one and odd days by a week: day 4 restarts on day 3, and day 3
            // on day -4.
            StartOn(day - 1 - day % 2 * 6);
            // A member also gets diamonds for the first start.
            Assert.True(day == 7 ? Profile.Ruby >= rubies : Profile.Ruby == rubies);
            rubies = Profile.Ruby;
            Assert.False(Hunt.IsRewardClaimable || Daily.IsAnyClaimable || QuestManager.listPlayerQuests.IsCompleted);
            Assert.True(Hunt.IsComplete && Daily.Quests[0].claimed);
            // These calls go past the buttons and ask for payment directly; holdings and rubies
            // must not move.
            Hunt.Claim(WordHuntLocation.wordhunt);
            QuestManager.Claim();
            Daily.Claim(Daily.Quests[0]);
            Assert.Equal(held, Holdings());
            Assert.Equal(rubies, Profile.Ruby);
            // Time-limited boosters start each day from nothing, so that whole minutes can be compared.
            Profile.Inventory.infShield = Profile.Inventory.infCheckpoint = Profile.Inventory.infMultiplier = 0;
            // The next round kills the game again, so the emptied boosters have to be stored
            // first.
            PlayerDataService.Instance.ForceSave(true);
        }

        Assert.Equal(expected, paid);
        // Equal totals would also hold for a reward that was neither expected nor paid, so each
        // real kind must have been paid at least once.
        Assert.DoesNotContain(paid, entry => entry is { Key: not INVALID, Value: 0 });
    }

    [Fact]
    public void Two_days_of_real_play_complete_every_kind_of_mission_at_its_hardest()
    {
        PlayerDataService.Instance.BuySong("107");
        Profile.UpdateSongDataScore(101, 0, 1, 10, false, "");
        var config = ConfigManager.Instance.configsFrb!;
        // A battle of the server's tests completes those that need other players.
        var rows = new[] { config.missionTemplate1, config.missionTemplate2 }.SelectMany(text => JsonNode.Parse(text)!.AsArray())
            .Where(
                row =>
                    (QuestType)(int)row!["mission"]! is not (QuestType.PlayQuickMatch or QuestType.WinQuickMatch
                        or QuestType.PlayCustomMatch));
        // Takes the largest value of each template row as the requirement. Every mission gets a
        // subject, the artist of song 103 for the artist kind and song 101 for the others; kinds
        // without a subject ignore it.
        QuestSamples.Give([.. rows.Select(row => new Quest
        {
            type = (QuestType)(int)row!["mission"]!,
            requirement = row["values"]!.AsArray().Max(value => (int)value!),
            subject = (int)row["mission"]! == (int)QuestType.HaveSongsInArtistAlbum ? GameDriver.Song(103).artistId : "101",
        })]);
        // Only the kinds are kept, since the list is read again after two restarts. A mission that
        // was swapped for another would show up as a difference at the end.
        var asked = QuestManager.listPlayerQuests.quests.ConvertAll(quest => quest.type);
        Profile.UpdateSongDataScore(118, 3, 6, 10, false, "");
        Profile.last_login = 0;
        // The first songs of a new player have no crowns.
        AnalyticsHelper.SetAccummulatedCount("song_unlock", 3);
        Play(101, stars: 6);
        // Must follow the game directly, because Counter holds the results of the latest one. It
        // proves that a single good game can reach each daily quest's score or streak, and that
        // other targets stay within 1 to 3.
        Assert.All(ConfigManager.Instance.configDailyQuest!.records.Where(row => row.GetTypeParam() != TYPEPARAM.ADD), row =>
            Assert.InRange(row.paramValue, 1,
                row.GetQuestType() switch { SCORE => Counter.score, COMBO => Counter.perfect_streak, _ => 3 }));
        Play(103, stars: 4);
        // Restarts on the same day, so missions that count days must remain at 1.
        StartOn(0);

        // What counts once a day offers no way to go on today.
        var daily = QuestManager.listPlayerQuests.quests.FindAll(quest => MissionKind.Of(quest.type)!.CountsDays);
        Assert.Equal([(1, null), (1, null), (1, null)], daily.Select(quest => (quest.count, MissionKind.Of(quest.type)!.PathOf(quest))));
        _game.Run(3);
        StartOn(1);
        Play(107, stars: 4);
        Play(121);
        Play(101);
        SceneTree.Find<SongPlaylistButtons>()!.OnFavorite(true);
        Assert.Equal(asked, QuestManager.listPlayerQuests.quests.Where(quest => quest.IsCompleted).Select(quest => quest.type));
    }

    [Fact]
    public void A_daily_claim_moves_to_another_device_with_its_reward()
    {
        // A report of 2 finishes the first daily quest in one go.
        Daily.ReportDailyQuest([new(FINISH_SONG, 2)], newSession: true);
        var earned = Copy();
        Daily.Claim(Daily.Quests[0]);
        var (claimed, rubies) = (Copy(), Profile.Ruby);
        // The profile saved before the claim can still be claimed and arrives at the same rubies;
        // the one saved afterwards already contains them and pays nothing more. Both therefore end
        // at the same amount.
        foreach (var profile in new[] { earned, claimed })
        {
            PlayerDataService.Instance.SetDataFromServer(profile);
            Assert.Equal(profile == earned, Daily.IsAnyClaimable);
            Daily.Claim(Daily.Quests[0]);
            Assert.Equal(rubies, Profile.Ruby);
        }

        // A profile without progress must also clear what the running service still shows.
        PlayerDataService.Instance.SetDataFromServer(new PlayerDataModel());
        _game.Run(2);
        Assert.Equal([0, 0, 0], Daily.Quests.Select(quest => quest.progress));

        // Writing and reading back as JSON gives a separate snapshot, which later claims on the
        // live profile cannot change.
        static PlayerDataModel Copy() => JsonMapper.General.Read<PlayerDataModel>(JsonMapper.General.Write(Profile));
    }

    [Fact]
    public void An_event_downloads_its_picture_changes_its_card_and_dresses_the_game()
    {
        // Kept so that it can be put back before the theme and the song are loaded.
        var transport = WebCall.Transport;
        new FakeWeb().Put("event.png", FakeWeb.Picture(10));
        var party = ConfigManager.Instance.configsFrb!.liveEvents[0];
        party.mainMenu!.backgroundUrl = FakeWeb.Host + "event.png";
        // Nothing is stored under this name, so the download fails and must leave no cached entry.
        party.mainMenu.headerImageURL = FakeWeb.Host + "missing.png";
        party.albumPromo!.dailyBgUrls = ["covers/spring", "covers/genre_rock"];
        party.actionPhase = new() { themeBundleName = "film", tileBundleName = "candy" };
        PlayerDataService.Instance.isTutorialDone = true;
        PartyManager.Schedule = PartySchedule.Calendar;
        _game.Until(() => PartyListener.IsDataCached(party.mainMenu.backgroundUrl), 60);
        Assert.False(PartyListener.IsDataCached(party.mainMenu.headerImageURL));

        // The pattern also demands that a picture is present; otherwise a card without one would
        // equal a cover that has not loaded, null against null.
        _game.Until(() => SceneTree.Find<CrossPromoCard>()?.bg.Picture is { } shown && shown == PictureRequest.Find("covers/spring"), 60);
        // Both clocks move to the second day, for which the card must show the second of the two
        // covers.
        _now = Monday.AddDays(1);
        TimeManager.Instance.GameTime = _now;
        _game.Until(() => SceneTree.Find<CrossPromoCard>()?.bg.Picture is { } shown && shown == PictureRequest.Find("covers/genre_rock"),
            60);

        WebCall.Transport = transport;
        LocalServices.Connect();
        Themes.ThemedGame.Load(_game, "themes/film");
        _game.LoadSong();
        var look = GameDriver.Find<CosmeticController>();
        Assert.Equal(("FILM", true), (look.CurrentThemeId, look.dataTileSet != null));
    }

    [Fact]
    public void Midnight_keeps_what_was_earned_and_renews_the_rest()
    {
        // The same kind reported twice in one call moves the quest by only 1. It takes the
        // separate report below to finish it.
        Daily.ReportDailyQuest([new(FINISH_SONG, 1), new(FINISH_SONG, 1), new(HIT_PERFECT, 500)], newSession: true);
        Assert.Equal([1, 0, 0], Daily.Quests.Select(quest => quest.progress));
        Daily.ReportDailyQuest([new(FINISH_SONG, 1)], newSession: true);
        Assert.True(Daily.isNewCompleted);
        var (word, rubies) = (Hunt.word, Profile.Ruby);
        Hunt.SetWord(word, [.. word.Select(letter => letter.ToString())]);

        _now = Monday.AddDays(1);
        TimeManager.Instance.GameTime = _now;
        _game.Run(2);
        // The finished but unclaimed quest is paid by the change of day, here 1 ruby, before the
        // new day's quests replace it.
        Assert.Equal((rubies + 1, "Tuesday", 0), (Profile.Ruby, Daily.Quests[0].Row.dayGroup, Daily.Quests[0].progress));
        // The word is treated differently: finished and unclaimed, it waits past midnight. Only
        // the claim pays its shield, moves the cycle to 1 and brings a new word.
        Assert.Equal(word, Hunt.word);
        Hunt.Claim(WordHuntLocation.wordhunt);
        Assert.Equal((1, 1, false), (Profile.Inventory.boostShield, WordHuntManager.Cycle, Hunt.IsComplete));
    }

    [Fact]
    public void The_shipped_event_returns_every_second_week_and_leaves_nothing_behind()
    {
        var party = ConfigManager.Instance.configsFrb!.liveEvents[0];
        // The event runs for days 0 to 6 and pauses for days 7 to 13, a period of 14. Day 7001 is
        // the second day of a run, as 500 periods of 14 make 7000.
        Assert.Equal(
            [Monday.Date, Monday.Date, null, null, Monday.Date.AddDays(7000)],
            new[] { 0, 6, 7, 13, 7001 }.Select(days => party.StartOfRunAt(Monday.AddDays(days))));

        // Recorded before the event is switched on, to compare with both the dressed and the
        // restored home screen.
        var plain = HomeLook();
        PartyManager.Schedule = PartySchedule.Calendar;
        _game.Run(3);
        _game.WaitForPictures();
        // Every one of the three parts must differ from the plain look, not just one.
        Assert.Equal([false, false, false], HomeLook().Zip(plain, Equals));
        Assert.True(PartyListener.IsDataCached(Prefs.GetString(PartyListener.LoadingKey)));
        Assert.Equal((party.songOfTheDay!.songIds.Count, "aurora"), (SOTDFeature.Current!.songs.Count, AlbumPromoFeature.Current!.PartyId));
        Assert.All(SOTDFeature.Current.songs, song => Assert.True(SongOffer.Of(song).IsOpen));
        _game.Tap("PromoButton");
        _game.Until(() => SceneTree.FindAll<SongCardUGUI>().Exists(card => card.Model.id == 113), what: "The album");

        _now = Monday.AddDays(7);
        TimeManager.Instance.GameTime = _now;
        _game.Run(3);
        Assert.True(PartyListener.CurrentMainMenuFeature == null && SOTDFeature.Current == null && AlbumPromoFeature.Current == null);
        Assert.False(Prefs.Has(PartyListener.LoadingKey));
        Assert.Equal(plain, HomeLook());

        static object?[] HomeLook()
        {
            var home = GameDriver.Find<MergeSceneUI_3>();
            var button = SceneTree.FindAll<BotBtnItem>().Single(button => button.mySceneType == MergeSceneType.PROFILE);
            return [home.background.Sprite, home.bottomImg.Color, button.myBtnText.Color];
        }
    }

    /// <summary>
    /// Counts everything in the unit in which rewards are given, so amounts can be set against
    /// reward quantities: whole minutes for timed boosters, 1 or 0 for membership, and only songs
    /// that the word hunt unlocked. INVALID has no entry.
    /// </summary>
    private static Dictionary<QuestRewardType, int> Holdings()
    {
        var boosters = Profile.Inventory;
        return new()
        {
            [SONG_SHARD] = Profile.SyncLocalData.CurrentSongShard,
            [MULTIPLIER] = boosters.boostMultiplier,
            [CHECKPOINT] = boosters.boostCheckpoint,
            [SHIELD] = boosters.boostShield,
            [INF_MULTIPLIER] = Minutes(boosters.infMultiplier),
            [INF_CHECKPOINT] = Minutes(boosters.infCheckpoint),
            [INF_SHIELD] = Minutes(boosters.infShield),
            [VIP] = Profile.SyncLocalData.vipPassByDayData is { isActiveVip: true } ? 1 : 0,
            [SONGS] = Profile.SongData.Values.Count(song => song.unlockMethod == (int)UNLOCK_METHOD.WORD_HUNT),
        };

        // Rounds up because the timers run while the claims are being made: 59.2 seconds left of
        // one minute still count as 1.
        static int Minutes(float seconds) => (int)MathF.Ceiling(seconds / 60);
    }

    /// <summary>Plays for the word and the daily quests. The dealt missions may take days, so what is left of them is reported.</summary>
    private void CompleteEverything()
    {
        int[] songs = [101, 103, 118, 121, 123];
        // The condition is evaluated before each song, so playing stops as soon as the word and
        // all unlocked daily quests are done.
        foreach (var song in songs.TakeWhile(_ => !IsDayDone())) Play(song);
        Assert.True(IsDayDone(), string.Join(", ", Daily.Quests.Select(quest => quest.Goal)));
        _game.OpenScene(Scenes.MergeSceneUI_3, MergeSceneType.HOME);
        _game.Run(2);
        CloseAll();
        foreach (var quest in QuestManager.listPlayerQuests.quests.Where(quest => !quest.IsCompleted))
        {
            // Clearing the day lets a mission that counts days accept another report today; the
            // full requirement then completes it at once.
            quest.lastDay = 0;
            QuestManager.CountQuest(quest.type, quest.requirement, incremental: true);
        }

        static bool IsDayDone() => Hunt.IsComplete && Daily.Quests.All(quest => quest.IsCompleted || quest.IsLocked);
    }

    /// <summary>
    /// The date is set before the restart so that the game starts up on that day. Popups are closed
    /// once it has settled, since they would cover the buttons tapped next.
    /// </summary>
    private void StartOn(int day)
    {
        _now = Monday.AddDays(day);
        _game.Restart(kill: true);
        PlayerDataService.Instance.isTutorialDone = true;
        _game.Settle();
        CloseAll();
    }

    private void Claim(string button)
    {
        _game.Tap(button);
        CloseAll();
    }

    private void ClaimDaily()
    {
        // Everything is read before the tap, because the claim changes all three and the quest is
        // then no longer claimable.
        var (quest, rubies, level) = (Daily.Quests.First(quest => quest.IsClaimable), Profile.Ruby, Profile.Level);
        _game.Tap("DailyAchivement/Claim");
        // A claim can also raise the level, in which case the reward of the level reached is paid
        // on top.
        var bonus = Profile.Level > level ? ConfigManager.Instance.configUserLevel!.GetConfigUserByLevel(Profile.Level)!.rewardRuby : 0;
        Assert.Equal(rubies + quest.Row.rubyReward + bonus, Profile.Ruby);
        while (Overlays.All.Count() > 1) _game.Press(Keys.Back);
    }

    private void CloseAll()
    {
        // Gives up after five presses, so a popup that does not react to Back cannot hang the
        // test.
        for (var i = 0; i < 5 && Overlays.Any; i++) _game.Press(Keys.Back);
    }

    private void Play(int song, int stars = 3)
    {
        var core = _game.LoadSong(song).coreGamePlay;
        _game.Run(1);
        CloseAll();
        _game.Until(_game.TapStartTile, what: $"The start under {Overlays.Top?.Node.Name}");
        var player = new ScriptedPlayer(_game.Host, core);
        // Three stars end the normal song, so a higher goal waits for the endless popup to be
        // visible with play stopped, then continues from it.
        if (stars > 3)
        {
            player.PlayUntil(() => SceneTree.Find<UIEndLessModePopup>()?.Node.ActiveInHierarchy == true && !core.isPlaying);
            GameDriver.Find<UIEndLessModePopup>().OnPlay();
        }

        // Stops only when the goal is reached and the player is resting. The message then ends the
        // game as a quit, and waiting for the result screen lets the outcome be counted before the
        // caller looks at it.
        player.PlayUntil(() => Counter.star >= stars && player.IsResting);
        MessageBus.Annouce(new Message(MessageBusType.EndGame, "user_quit"));
        _game.WaitFor(Scenes.ResultUI, 30);
    }
}
