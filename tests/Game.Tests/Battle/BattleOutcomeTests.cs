/*
 * Plays battles through a staged server side and checks what remains of them: wins, losses,
 * rating, shards and the way back to the menus. A test starts a BattleStage on a GameDriver, tells
 * it rows of name, score and status, and then finishes, disconnects, leaves or restarts. Outcomes
 * reads the stored wins and losses afterwards, often after a further event that must not count
 * again.
 */
using Starlume.Engine;

namespace Starlume.Game.Tests.Battle;

/// <summary>Each battle counts once, whichever way it ends, and always leads on.</summary>
public sealed class BattleOutcomeTests
{
    private const PLAYER_VIEW_STATUS Running = PLAYER_VIEW_STATUS.RUNNING;
    private const PLAYER_VIEW_STATUS Dead = PLAYER_VIEW_STATUS.DIE;

    /// <summary>
    /// Reads Instance at each use, so that checks after a restart do not hold on to an earlier
    /// service.
    /// </summary>
    private static PlayerDataService Player => PlayerDataService.Instance;

    /// <summary>
    /// The same four ratings give 29, 3 or -24 for places 0, 1 and 3, so places count from zero. No
    /// change comes from a list that begins with a rating of 0, nor from place 4 among two ratings,
    /// which lies outside the list.
    /// </summary>
    [Theory]
    [InlineData(0, 29, 1000, 1200, 900, 800)]
    [InlineData(1, 3, 1000, 1200, 900, 800)]
    [InlineData(1, -10, 1000, 1000)]
    [InlineData(3, -24, 1000, 1200, 900, 800)]
    [InlineData(1, 0, 0, 1000)]
    [InlineData(4, 0, 1000, 1000)]
    public void The_rating_moves_by_the_ratings_above_and_below(int place, int change, params int[] ratings) =>
        Assert.Equal(change, BattleRating.Change(place, ratings));

    /// <summary>
    /// The player's 90 points lead, but two others still run and may pass them, so nothing is
    /// counted yet. The loss is counted once the battle finishes.
    /// </summary>
    [Fact]
    public void A_loss_stands_behind_those_who_still_play_unless_they_are_awaited()
    {
        using var game = new GameDriver();
        var log = EventLog.Listen();
        var stage = new BattleStage(game).Start().Lose();
        stage.Tell(("Mira", 50, Running), (BattleStage.Me, 90, Dead), ("Jonas", 20, Running));
        Assert.Equal((0, 0), Outcomes());

        // The second of a battle that has ended.
        stage.Tell(("Mira", 100, Running), ("Jonas", 30, Dead), ("Bartholomew Lightfinger", 10, Dead));
        stage.Finish();
        game.Run(0.5);
        Assert.Equal((0, 1), Outcomes());
        string[] reports = ["content_playback_session_start", "content_playback_session_end", "MP_Battle_Finish"];
        // Compares the filtered log as a sequence, so that a missing, repeated or misplaced report
        // fails the test.
        Assert.Equal(reports, log.Names.Where(reports.Contains));
        var rating = Player.GetEloSystem();

        // Nothing that follows counts once more.
        BattleStage.Manager.OnDisconnected();
        BattleStage.Result.CloseResult();
        game.WaitFor(Scenes.MergeSceneUI_3);
        game.Restart();
        Assert.Equal((0, 1), Outcomes());
        Assert.Equal(rating, Player.GetEloSystem());
    }

    /// <summary>
    /// Closing the result before the battle finishes settles it at once. The 90 points do not help,
    /// since Mira and Bartholomew still run and are placed ahead. The rating is set to 1000
    /// beforehand, so 990 means a change of -10.
    /// </summary>
    [Fact]
    public void Who_leads_and_leaves_early_has_lost()
    {
        using var game = new GameDriver();
        Player.GetPlayerData().Elo_system = 1000;
        var stage = new BattleStage(game).Start().Lose();
        stage.Tell((BattleStage.Me, 90, Dead), ("Mira", 50, Running), ("Jonas", 20, Dead), ("Bartholomew Lightfinger", 10, Running));
        game.Tap("BattleResult/CloseButton");
        game.WaitFor(Scenes.MergeSceneUI_3);
        Assert.Equal((0, 1), Outcomes());
        // Two still play, so the place is the third of four equals.
        Assert.Equal(990, Player.GetEloSystem());
    }

    /// <summary>
    /// One second after the end the celebration still runs and the result is hidden. A restart at
    /// this moment must lose neither the win nor the rating, and must not turn the win into a
    /// defeat.
    /// </summary>
    [Fact]
    public void The_winner_celebrates_and_may_close_the_window_meanwhile()
    {
        using var game = new GameDriver();
        var stage = new BattleStage(game).Start();
        stage.Tell((BattleStage.Me, 900, Running), ("Mira", 50, Dead), ("Jonas", 20, Dead), ("Bartholomew Lightfinger", 10, Dead));
        stage.Finish();
        game.Run(1);
        Assert.True(OnlineHandleManager.isWinning);
        Assert.False(BattleStage.Result.Node.ActiveInHierarchy);
        game.Restart();
        Assert.Equal((1, 0), Outcomes());
        Assert.Equal(130, Player.GetEloSystem());
    }

    /// <summary>
    /// The win is already decided when the connection breaks, so the result still has to open and
    /// no loss may be added.
    /// </summary>
    [Fact]
    public void The_winner_sees_the_result_although_the_connection_breaks_during_the_celebration()
    {
        using var game = new GameDriver();
        new BattleStage(game).Start().Tell((BattleStage.Me, 900, Running), ("Mira", 50, Dead)).Finish();
        game.Run(1);
        BattleStage.Manager.OnDisconnected();
        game.Until(() => BattleStage.Result.finishObj.Active);
        Assert.Equal((1, 0), Outcomes());
    }

    /// <summary>
    /// Lose has already opened the result, so the win effect needs a canvas of greater depth to be
    /// seen above it. It has to be gone once the finished result shows.
    /// </summary>
    [Fact]
    public void Who_leads_after_a_loss_sees_the_win_above_the_open_result()
    {
        using var game = new GameDriver();
        var stage = new BattleStage(game).Start().Lose();
        stage.Tell((BattleStage.Me, 90, Dead), ("Mira", 50, Dead), ("Jonas", 20, Dead), ("Bartholomew Lightfinger", 10, Dead));
        stage.Finish();
        var effect = BattleStage.Manager.winEffect;
        Assert.True(effect.Active && effect.Need<UiCanvas>().Depth > BattleStage.Result.Node.Need<UiCanvas>().Depth);
        game.Until(() => BattleStage.Result.finishObj.Active);
        Assert.False(effect.Active);
    }

    /// <summary>
    /// Runs two endings with the question open. A broken connection must clear it together with the
    /// playlist overlay on the way home; a regular finish must close it without a tap.
    /// </summary>
    [Fact]
    public void What_lies_over_a_battle_goes_when_it_ends()
    {
        using var game = new GameDriver();
        Ask();
        BattleStage.Result.OnAddToPlaylistClick();
        BattleStage.Manager.OnDisconnected();
        game.Tap("MessageInviteFriends/MainButton");
        game.WaitFor(Scenes.MergeSceneUI_3);
        Assert.False(Overlays.Any);

        Ask().Finish();
        game.Until(() => !Overlays.Any, what: "The end of the question");

        // Brings a battle to the point where the player has lost, others still play, and the Back
        // key has opened the question. It leaves the question open for the caller to end.
        BattleStage Ask()
        {
            var battle = new BattleStage(game, ROOM_TYPE.NORMAL).Start().Lose().Tell(("Mira", 50, Running), (BattleStage.Me, 9, Dead),
                ("Jonas", 5, Running));
            game.Press(Keys.Back);
            Assert.Equal(nameof(MessageBoxPopupNew), ViewFramework.CurrentPopup);
            return battle;
        }
    }

    [Fact]
    public void Closing_the_window_amid_a_battle_gives_it_up()
    {
        using var game = new GameDriver();
        _ = new BattleStage(game).Start();
        game.Restart();
        Assert.Equal((0, 1), Outcomes());
    }

    /// <summary>
    /// Both rounds share one game, because the second has to know of the first. The loop value is
    /// the total of losses expected after the round: 0 after the first broken connection, 1 after
    /// the second.
    /// </summary>
    [Fact]
    public void A_lost_connection_is_forgiven_once_and_leads_home()
    {
        using var game = new GameDriver();
        foreach (var lost in (int[])[0, 1])
        {
            new BattleStage(game).Start().Tell(("Mira", 50, Running));
            BattleStage.Manager.OnDisconnected();
            Assert.False(BattleStage.Core.isPlaying);
            game.Tap("MessageInviteFriends/MainButton");
            game.WaitFor(Scenes.MergeSceneUI_3);
            Assert.Equal((0, lost), Outcomes());
        }
    }

    /// <summary>
    /// The stage is built but not started, so neither the removal nor the disconnection after it
    /// may count as a loss.
    /// </summary>
    [Fact]
    public void A_player_who_is_sent_away_before_the_start_has_lost_nothing()
    {
        using var game = new GameDriver();
        _ = new BattleStage(game);
        game.Expect("reason: TimeOutReady");
        BattleStage.Manager.OnPlayerWasKicked(ReasonKickOut.TimeOutReady);
        // The connection often ends right after; one message is enough.
        BattleStage.Manager.OnDisconnected();
        game.Tap("MessageInviteFriends/MainButton");
        game.WaitFor(Scenes.MergeSceneUI_3);
        Assert.Equal((0, 0), Outcomes());
    }

    /// <summary>
    /// The day's count ends at least one below its limit. With 2 left and a claim of 5, only 1 is
    /// given: the count goes from limit - 2 to limit - 1, and the song's shards from 2 to 3. With 1
    /// left, nothing is given.
    /// </summary>
    [Theory]
    [InlineData(2, 5, 1)]
    [InlineData(0, 0, 0)]
    [InlineData(1, 5, 0)]
    [InlineData(10, 0, 4)]
    public void Shards_stay_below_the_day_s_number(int left, int claim, int amount)
    {
        using var game = new GameDriver();
        var stage = new BattleStage(game).Start();
        var rules = ABTestManager.Instance.ABTestNextEvolution;
        rules.shardClaim = claim;
        var today = rules.dailyShard - left;
        var local = Player.GetPlayerData().SyncLocalData;
        (local.CurrentDailyShard, local.LastDate, local.CurrentSongShard) = (today, Clock.Now, 2);
        BattleStage.Manager.RewardShard(0);
        Assert.Equal((today + amount, 2 + amount), (local.CurrentDailyShard, local.CurrentSongShard));
        stage.Finish();
    }

    private static (int Won, int Lost) Outcomes() => (Player.GetOnlineWin(), Player.GetOnlineLose());
}
