/*
 * Plays the tournament through its awkward cases: a week that passes without a claim, an answer
 * that comes late, games that must not count, play without a shared service, and a service that
 * goes silent. The tests begin with Start, which brings the game to its second day with the
 * tournament loaded, and then change the profile directly or press buttons on the screen. The
 * field _now drives the game's clock, so adding days to it is how time passes. Requests and
 * rewards are handled in the background, so results are compared only after a wait.
 */
using Starlume.Engine;
using Starlume.Game.Tests.Result;

namespace Starlume.Game.Tests.Battle;

/// <summary>What a tournament gives arrives once, also for those who did not join, play alone, or have a slow or silent server.</summary>
public sealed class TournamentFaultTests
{
    // A Wednesday. Tournaments run from Monday to Saturday.
    private DateTime _now = new(2026, 6, 10, 10, 0, 0, DateTimeKind.Utc);

    /// <summary>
    /// Read afresh at each use, so after a restart it gives the profile that the service then
    /// holds.
    /// </summary>
    private static PlayerDataModel Profile => PlayerDataService.Instance.GetPlayerData();
    private static (int, int) Boosters => (Profile.Inventory.boostShield, Profile.Inventory.boostCheckpoint);

    /// <summary>
    /// The crowns are set straight on the profile and the week turns without a claim. The first
    /// arrival must pay one shield and two checkpoints. The second turn brings no new crowns and
    /// must leave both counts as they are. It runs with a shared service and without one.
    /// </summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Milestones_that_were_not_claimed_are_given_at_the_next_arrival(bool isShared)
    {
        using var game = Start(isShared);
        var (shields, checkpoints) = Boosters;
        // 30 crowns are two milestones, of one shield and two checkpoints.
        Profile.crownsTournament = 30;
        NextWeek(game);
        game.Until(() => ViewFramework.CurrentPopup == "TournamentRewardPopup", what: "The milestones' popup");
        game.Press(Keys.Back);
        Assert.Equal((shields + 1, checkpoints + 2), Boosters);
        NextWeek(game);
        // When no payment is expected there is nothing to wait for, so three seconds give a wrong
        // one time to show.
        game.Run(3);
        Assert.Equal((shields + 1, checkpoints + 2), Boosters);
    }

    /// <summary>
    /// The old tournament's reward is still on its way when the player is already in cup|24. The
    /// late answer must add its 10 shards, leave the new id and the 30 crowns alone, and clear
    /// owedTournament.
    /// </summary>
    [Fact]
    public void A_slow_service_gives_the_reward_once_and_takes_nobody_back_into_the_last_tournament()
    {
        using var game = Start();
        Join("Ada");
        Tournament.AddScore(500);
        game.Until(() => !Background.IsBusy);
        var shards = Profile.SyncLocalData.CurrentSongShard;
        // Kept before the clock moves, as TakeReward needs the id of the tournament that ended and
        // the profile holds cup|24 later on.
        var last = Profile.tournament_id!;
        _now = _now.AddDays(7);
        // The home's card goes on to the next tournament before the answer about the last one arrives.
        TournamentPopup.needCheckTournament = true;
        Tournament.Check(showsWait: false);
        Tournament.TakeReward(last);
        Prefs.SetString(APIRankingController.NEXT_TOUR_ID, "cup|24");
        Tournament.EnterNext();
        APIRankingController.Instance.UpdateTourData(new() { tournament_id = "cup|24", status = TournamentResponseData.Running });
        // Set after entering, so that a late answer that reset the crowns would show in the
        // comparison below.
        Profile.crownsTournament = 30;
        game.Until(() => Profile.SyncLocalData.CurrentSongShard > shards, what: "The reward");
        // The shards can arrive before the rest of the answer is handled. The extra second lets a
        // second payment or a reset show too.
        game.Run(1);
        game.Until(() => !Background.IsBusy);
        Assert.Equal((shards + 10, "cup|24", 30),
            (Profile.SyncLocalData.CurrentSongShard, Profile.tournament_id, Profile.crownsTournament));
        Assert.Null(Profile.SyncLocalData.GetRewardClaims().owedTournament);
    }

    /// <summary>
    /// Three cases: the player's own music, song 101 in kid mode, and song 101 in normal play. Just
    /// the last may send updateScore and chart/play and add one crown.
    /// </summary>
    [Fact]
    public void Own_music_and_a_childs_games_count_for_nobody_else()
    {
        using var game = Start();
        // The test group and the subscription stay set through the loop and only the preference
        // changes, so the last case also shows that these two alone do not stop a game from
        // counting.
        AbtestController.Instance.listAllAbtestModel.Add(new AbTestModel { abName = nameof(ABName.AB_KID_MODE) });
        PlayerDataService.Instance.SetVipSubcription((int)StorePackage.VIP_subscription_kidmode);
        foreach (var (song, isKid, counts) in new[] { (LocalSong.START_ID, false, false), (101, true, false), (101, false, true) })
        {
            Prefs.SetInt("PREF_KID_MODE", isKid ? 1 : 0);
            // The request log keeps growing, so its length is taken for each case, and Skip then
            // leaves what this case sent.
            var (requests, crowns) = (LocalServices.Requests.Count, Profile.crownsTournament);
            Profile.UpdateSongDataScore(song, 0, 0, 0, false, "");
            Profile.UpdateSongDataScore(song, 0, 1, 700, false, "");
            Tournament.AddCrown(song);
            GlobalService.Instance.CurrentSongPlay = new() { id = song };
            ScoreReports.SendGame(GlobalService.Instance.CurrentSongPlay, 700, isNewBest: true);
            // A report may start a little after the call, and without this half second an idle
            // Background could be taken for a finished one.
            game.Run(0.5);
            game.Until(() => !Background.IsBusy);
            var sent = LocalServices.Requests.Skip(requests).ToList();
            Assert.Equal((counts, counts),
                (sent.Exists(path => path.EndsWith("updateScore")), sent.Exists(path => path.EndsWith("chart/play"))));
            Assert.Equal(crowns + (counts ? 1 : 0), Profile.crownsTournament);
        }
    }

    /// <summary>
    /// Without a shared service the home does not ask for a name, though the tournament is still
    /// due. The 12 crowns still earn a milestone that can be claimed.
    /// </summary>
    [Fact]
    public void Who_plays_alone_has_milestones_but_no_question_no_places_and_no_friends()
    {
        using var game = Start(isShared: false);
        Assert.False(GameDriver.CanReach("Join"));
        Assert.True(HomeTournamentItem.IsDue);
        Profile.tournamentUsername = "Lovelace";
        Tournament.AddScore(500);
        Profile.crownsTournament = 12;
        game.Open(Scenes.TournamentPopup);
        game.Until(() => !Background.IsBusy);
        game.Run(0.5);
        Assert.False(GameDriver.CanReach("JoinCup") || GameDriver.CanReach("Info"));
        Assert.Equal(Localization.Get("tournament.friends"), GameDriver.Find<TournamentScreen>().emptyText.Text);
        game.Press(Keys.Back);

        // The result's card offers the milestone until it is claimed.
        ResultSamples.Finish(game, stars: 1, score: 300, tiles: 40);
        Assert.Null(SceneTree.Find<FacebookResultController>());
        game.Tap("RankCard");
        game.Tap("ClaimMilestone");
        game.Press(Keys.Back);
        game.Press(Keys.Back);
        game.Run(1);
        Assert.Null(SceneTree.Find<NextRankResultView>());
        // Looks through the whole log, so it covers the score added at the start as well as the
        // finished game.
        Assert.DoesNotContain(LocalServices.Requests, path => path.EndsWith("updateScore") || path.EndsWith("claimReward"));
    }

    /// <summary>
    /// The fault begins after Start, so the tournament is known by the time joining and loading the
    /// board fail. Both must show the text of key 312.
    /// </summary>
    [Fact]
    public void A_silent_service_is_told_instead_of_an_empty_tournament()
    {
        using var game = Start();
        game.Press(Keys.Back);
        (LocalServices.FaultPath, LocalServices.Fault) = ("/tournament/", ServiceFault.Stopped);
        GameDriver.Find<MergeSceneUI_3>().AskToJoinTournament();
        GameDriver.Find<MergeSceneUI_3>().tourUserName.Text = "Lovelace";
        game.Tap("Join");
        game.Until(() => SceneTree.FindAll<UiText>().Any(text => text.Text == Localization.Get("312")), what: "The reason");
        game.Press(Keys.Back);
        // Drops the places loaded earlier, so the screen depends on the call that gets no answer.
        TournamentPopup.ranks = null;
        game.Open(Scenes.TournamentPopup);
        game.Until(() => !GameDriver.Find<TournamentScreen>().loading.Active, what: "The end of the wait");
        Assert.Equal(Localization.Get("312"), GameDriver.Find<TournamentScreen>().emptyText.Text);
        Assert.False(GameDriver.CanReach("JoinCup"));
    }

    /// <summary>
    /// Enters under the name without the home's panel. It blocks the test's thread for up to ten
    /// seconds until the background work is done, and steps no game frames meanwhile.
    /// </summary>
    private static void Join(string name)
    {
        Profile.tournamentUsername = name;
        APIRankingController.Instance.UpdateName(name, null);
        SpinWait.SpinUntil(() => !Background.IsBusy, 10_000);
    }

    /// <summary>Returns at home on the player's second day, when the tournament is known.</summary>
    private GameDriver Start(bool isShared = true)
    {
        // The lambda reads _now at each call, so later changes to the field move the running
        // game's clock. The real seconds are added so that time also flows between the jumps.
        var game = LocalServices.StartGame(prepare: _ => Clock.WallClock = () => _now.AddSeconds(Clock.RealTime), isShared: isShared);
        _now = _now.AddDays(1);
        game.Restart();
        TestAccounts.BePatient();
        game.Until(() => Tournament.IsKnown && TournamentPopup.personalRewards != null, what: "The tournament");
        game.Settle();
        return game;
    }

    /// <summary>
    /// Seven days lead to the same weekday of the next tournament. The profile is saved first,
    /// because crowns set straight on it must survive the restart. The old id is read before the
    /// restart, so the wait ends only when another tournament has replaced it and its milestones
    /// are loaded.
    /// </summary>
    private void NextWeek(GameDriver game)
    {
        PlayerDataService.Instance.ForceSave(true);
        var last = Profile.tournament_id;
        _now = _now.AddDays(7);
        game.Restart();
        TestAccounts.BePatient();
        game.Until(() => Profile.tournament_id != last && TournamentPopup.personalRewards != null, what: "The next tournament");
    }
}
