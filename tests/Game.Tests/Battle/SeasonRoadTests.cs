/*
 * Drives the ranking controller by direct calls against the local services, and moves time by
 * changing one field that the game's clock reads. Start builds a game on that clock, Restart
 * brings it back to a synchronised home with or without a kill, and Ask turns a callback into a
 * return value. The tests cut the game off or break single services between the steps of a claim,
 * then compare the profile, the messages and the server's answers to see that a reward is given
 * once. The order of the steps matters, since each leaves saved state for the next.
 */
using Starlume.Engine;

namespace Starlume.Game.Tests.Battle;

/// <summary>Seasons and tournaments with the real services, from one to the next.</summary>
public sealed class SeasonRoadTests
{
    // A Wednesday
    private DateTime _now = new(2026, 3, 11, 10, 0, 0, DateTimeKind.Utc);

    private static APIRankingController Client => APIRankingController.Instance;
    private static PlayerDataModel Profile => PlayerDataService.Instance.GetPlayerData();

    [Fact]
    public void A_seasons_reward_arrives_once_whatever_ends_the_game_in_between()
    {
        using var game = Start();
        TestAccounts.SignIn(game);
        // The cheat is on only while the score is posted: the board's row becomes VIP, but the
        // later check of the day pass is not met by the cheat.
        GMTool.isCheatVip = true;
        Ask<ResultDataScore>(game, done => Client.PostScore(100, 0, done));
        GMTool.isCheatVip = false;
        Ask<ResultDataSession>(game, done => Client.FetchSeasonRanking(done));
        Ask<ResultDataIndexMe>(game, done => Client.GetRankMe(done));
        var season = Client.UserSeason;
        // CheckIfLastSeasonGetReward gives the season whose reward is still owed, here the current
        // one, and -1 once it has been settled.
        Assert.Equal((100, season), (Client.Point, Client.CheckIfLastSeasonGetReward()));
        Ask<ResultDataTop100>(game, done => Client.GetTop100(done));
        Assert.Contains(Client.listTopUser, row => row.facebook_id == Profile.facebook_id && row is { total_win: 1, is_vip: true });
        Assert.Equal(4, Client.promotions.Count);
        Client.SetAvatar("Rare_1");
        MessageBus.Annouce(new Message(MessageBusType.SetUserAvatar));
        // The step lets the message start its work and the wait lets that work end; asked earlier,
        // the board could still show the old avatar.
        game.Host.Step(2);
        game.Until(() => !Background.IsBusy);
        Ask<ResultDataTop100>(game, done => Client.GetTop100(done));
        Assert.Equal("Rare_1", Client.listTopUser.Single(row => row.facebook_id == Profile.facebook_id).avatarType);

        // Killed before the answer arrived
        _now = _now.AddDays(14);
        Client.GetUserSeason(season);
        // SpinWait blocks without stepping the game, so the request has reached the service but
        // its answer is not yet handled when the game is killed. The season must therefore still
        // be owed after the restart.
        SpinWait.SpinUntil(() => LocalServices.Requests.Any(path => path.EndsWith("getUserSeason")), 10_000);
        Restart(game, kill: true);
        Assert.Equal(season, Client.CheckIfLastSeasonGetReward());

        // Killed when it was saved, but before the server knew
        var (diamonds, news) = (Profile.Ruby, 0);
        MessageBus.Instance.Subscribe(MessageBusType.GetUserSeasonReward, _ => news++);
        (LocalServices.FaultPath, LocalServices.Fault) = ("setClaimed", ServiceFault.Stopped);
        // With setClaimed stopped, the reward is fetched and added to the profile, but the server
        // does not learn of it. One message must go out with it.
        var reward = Ask<ResultDataUserSeason>(game, done => Client.GetUserSeason(season, done));
        game.Host.Step(2);
        Assert.Equal((diamonds + reward.data!.diamond, 1), (Profile.Ruby, news));
        Assert.Equal(reward.data.avatar, Client.RankingData.allAvatar);
        Assert.Equal((1, true), (reward.data.vip_pass_day, Profile.CheckVipPassByDay()));
        // The frames come as one comma-separated text, of which the first is worn:
        // "frame_wave,medal_star" would give "frame_wave".
        Assert.Equal(reward.data.rank_frame.Split(',')[0], Client.Frame);
        game.Until(() => !Background.IsBusy);
        Restart(game, kill: true);
        LocalServices.Fault = ServiceFault.None;
        (diamonds, news) = (Profile.Ruby, 0);
        MessageBus.Instance.Subscribe(MessageBusType.GetUserSeasonReward, _ => news++);
        // The server still offers the reward, as it never heard of the claim. The saved profile
        // has to stop a second grant: the rubies stay the same, no message is sent and nothing is
        // owed. This time the claim gets through, so the next question is answered with
        // StartNewSeason.
        Assert.Equal((int)ResultCode.ServerReward, Ask<ResultDataUserSeason>(game, done => Client.GetUserSeason(season, done)).result_code);
        game.Host.Step(2);
        Assert.Equal((diamonds, 0, -1), (Profile.Ruby, news, Client.CheckIfLastSeasonGetReward()));
        game.Until(() => !Background.IsBusy);
        Assert.Equal((int)ResultCode.StartNewSeason,
            Ask<ResultDataUserSeason>(game, done => Client.GetUserSeason(season, done)).result_code);

        // The frame is worn for one season.
        Ask<ResultDataSession>(game, done => Client.FetchSeasonRanking(done));
        Assert.NotEqual("", Client.Frame);
        // The second jump of 14 days, so the season is two above the one that was rewarded, and
        // the frame won there is taken off.
        _now = _now.AddDays(14);
        Ask<ResultDataSession>(game, done => Client.FetchSeasonRanking(done));
        Assert.Equal(("", season + 2), (Client.Frame, Client.UserSeason));
    }

    [Fact]
    public void A_tournament_is_joined_at_home_and_its_rewards_arrive_once()
    {
        using var game = Start();
        // Nothing asks for a tournament on the first start; the offer comes after a restart one
        // day later.
        Assert.DoesNotContain(LocalServices.Requests, path => path.EndsWith("checkTournament"));
        _now = _now.AddDays(1);
        game.Restart();
        game.Until(() => TournamentPopup.showTourPopup);
        var home = GameDriver.Find<MergeSceneUI_3>();
        home.CheckTournamentPopup();
        // The random number makes it unlikely that two runs pick the same name.
        home.tourUserName.Text = "Ada" + Random.Shared.Next(10_000_000);
        home.ButtonConfirmTournament();
        game.Until(() => Profile.tournamentUsername == home.tourUserName.Text);
        var first = Profile.tournament_id;
        // The board, which opens now, asks for the ranking first.
        game.Run(3.5);

        Profile.UpdateSongDataScore(101, 0, 1, 700, false, "");
        game.Until(() => !Background.IsBusy);
        TournamentResponseData? record = null;
        Client.CheckCurRank(first, json => record = TournamentResponseData.CreateFronJson(json), null);
        game.Until(() => record != null);
        Assert.Equal(700, record!.players!.Single(row => row.name == Profile.tournamentUsername).score);
        string? second = null;
        // Asked again straight after the first answer, this gives an empty text before the call
        // returns, which is why no wait follows.
        Client.CheckCurRank(first, json => second = json, null);
        Assert.Equal("", second);

        // Over the week's end
        Profile.crownsTournament = 30;
        // Written out at once, so that the 30 crowns outlast the restart below.
        PlayerDataService.Instance.ForceSave(true);
        var (shields, checkpoints) = (Profile.Inventory.boostShield, Profile.Inventory.boostCheckpoint);
        _now = _now.AddDays(7);
        game.Restart();
        game.Until(() => Profile.tournament_id != first && TournamentPopup.personalRewards != null);
        // The reward may still be waiting in the list or already be on screen, depending on how
        // far the home has come.
        Assert.True(GlobalService.Instance.tournamentReward.Count > 0 || ViewFramework.CurrentPopup == "TournamentRewardPopup");
        // Entering the new tournament keeps the old id for claims and starts the crowns again from
        // 0.
        Assert.Equal((first, 0), (Prefs.GetString(APIRankingController.OLD_TOUR_ID), Profile.crownsTournament));
        var (owned, shards) = (Profile.Inventory, Profile.SyncLocalData.CurrentSongShard);

        // The server repeats the claim to this device; the profile remembers it.
        var isClaimed = false;
        // The callback has to run even though the repeated claim adds no shards.
        Tournament.TakeReward(first!, () => isClaimed = true);
        game.Until(() => isClaimed);
        Assert.Equal(shards, Profile.SyncLocalData.CurrentSongShard);

        // 30 crowns are two milestones, of one shield and two checkpoints. The home may have given them by itself.
        Client.CheckOldPersonalReward();
        // Called twice on purpose: the second call must find the milestones already given and
        // leave the boosts at one shield and two checkpoints more.
        Client.CheckOldPersonalReward();
        Assert.Equal((shields + 1, checkpoints + 2), (owned.boostShield, owned.boostCheckpoint));
        Assert.Equal((0, 0), (Profile.crownsOldTournament, Profile.oldClaimedPersonalReward));

        // The game stays open when the next week begins.
        second = Profile.tournament_id;
        Client.UpdateScore(second, 50);
        game.Until(() => !Background.IsBusy);
        _now = _now.AddDays(7);
        shards = Profile.SyncLocalData.CurrentSongShard;
        TournamentResponseData? over = null;
        // Without a restart, the finished tournament is noticed through this answer.
        // UpdateTourData takes it in first, then CheckNextTournament moves on to the new one; the
        // shards must grow and no claim may stay owed.
        Client.CheckCurRank(second, json => Client.UpdateTourData(over = TournamentResponseData.CreateFronJson(json)), null);
        game.Until(() => over != null);
        Client.CheckNextTournament(null);
        game.Until(() => Profile.SyncLocalData.CurrentSongShard > shards);
        Assert.NotEqual(second, Profile.tournament_id);
        Assert.Null(Profile.SyncLocalData.GetRewardClaims().owedTournament);
    }

    [Fact]
    public void A_service_that_fails_is_reported_and_changes_nothing()
    {
        using var game = Start();
        // Known values to compare with after each fault: season 7 and rank 3 must survive all
        // four.
        Client.RankingData.UpdateSeason(7);
        Client.RankingData.UpdateRank(3);
        LocalServices.FaultPath = "/api/";
        foreach (var fault in new[] { ServiceFault.Stopped, ServiceFault.Garbled, ServiceFault.CutOff, ServiceFault.Slow })
        {
            LocalServices.Fault = fault;
            var (reward, errors) = (Ask<ResultDataUserSeason>(game, done => Client.GetUserSeason(7, done)), 0);
            Assert.Equal((int)ResultCode.Request_Error, reward.result_code);
            Assert.NotEqual("", reward.detail);
            Ask<ResultDataSession>(game, done => Client.FetchSeasonRanking(done));
            Client.CheckTournament("Ada", "", null, _ => errors++);
            Client.ClaimReward("cup|9", null, _ => errors++);
            // The two tournament calls report through their error callbacks, one each, so the
            // count reaches 2.
            game.Until(() => errors == 2, 30);
            Assert.Equal((3, 7, 7), (Client.Rank, Client.UserSeason, Client.CheckIfLastSeasonGetReward()));
        }
    }

    [Fact]
    public void Answers_for_an_earlier_account_are_dropped_and_season_0_is_not_asked_for()
    {
        using var game = Start();
        TestAccounts.SignIn(game);
        var news = 0;
        MessageBus.Instance.Subscribe(MessageBusType.GetUserSeason, _ => news++);
        // The callback would add 10 and the message adds 1, so a total of 1 shows that the message
        // came once and the callback did not run.
        Client.GetUserSeason(0, _ => news += 10);
        game.Host.Step(2);
        Assert.Equal(1, news);
        ResultDataIndexMe? answer = null;
        Client.GetRankMe(done => answer = done);
        // Changes the account while the request is under way. The caller is still answered, with
        // Request_Error, so that it does not wait for ever.
        Profile.facebook_id = "";
        game.Until(() => answer != null);
        Assert.Equal((int)ResultCode.Request_Error, answer!.result_code);
        Profile.status = 200;
        // The callback throws because no answer may reach it; the run that follows gives a late
        // one time to arrive.
        Client.PostScore(100, 0, _ => throw new InvalidOperationException());
        game.Run(1);
    }

    [Fact]
    public void A_missing_tournament_tells_when_the_next_begins()
    {
        using var game = Start();
        string? reason = null;
        Client.CheckTournament("", "cup|9999", null, text => reason = text);
        game.Until(() => reason != null);
        // DateTime.Parse turns a text with an offset into local time, where the weekday can
        // differ, so it is compared in UTC.
        Assert.Equal(DayOfWeek.Monday, DateTime.Parse(Prefs.GetString(APIRankingController.NEXT_TOUR_DATE)).ToUniversalTime().DayOfWeek);
        // REG_USER in place of an id means that the player has to register: no next id is stored
        // and the popup is asked for instead.
        Client.UpdateTourData(new() { tournament_id = "cup|1", status = 2, next_tournament_id = APIRankingController.REG_USER });
        Assert.Equal(("", true), (Prefs.GetString(APIRankingController.NEXT_TOUR_ID), TournamentPopup.showTourPopup));
        // With no next id stored, the callback must not run and the loading shield must not stay
        // up.
        Client.CheckNextTournament(() => throw new InvalidOperationException());
        Assert.False(SceneManager.Instance.GetIsLoadingShield());
    }

    private GameDriver Start() => LocalServices.StartGame(prepare: _ => Clock.WallClock = () => _now);

    /// <summary>
    /// The condition is checked repeatedly while the game starts, and configsFrb can still be null
    /// in the first rounds, hence the test before BePatient.
    /// </summary>
    private static void Restart(GameDriver game, bool kill) => game.Restart(kill, () =>
    {
        if (ConfigManager.Instance.configsFrb != null) TestAccounts.BePatient();
        return GameDriver.IsAtHome && GlobalService.Instance.isReadySync;
    });

    /// <summary>
    /// Runs the game until the callback has delivered, with 30 as the limit. Null stands for "not
    /// answered yet", which is why T must be a class; a null answer would be waited on like a
    /// missing one.
    /// </summary>
    private static T Ask<T>(GameDriver game, Action<Action<T>> ask) where T : class
    {
        T? answer = null;
        ask(done => answer = done);
        game.Until(() => answer != null, 30);
        return answer!;
    }
}
