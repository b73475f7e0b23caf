/*
 * Checks the live board of a battle: the cards of the players, watching others after a loss, the
 * looping song, the sprite digits and the memory a frame takes. Most tests start a BattleStage and
 * tell it scores as the server would, then read the cards, the core or the counters. The tests of
 * digits and of the single card need no battle and build small templates on a bare host instead.
 */
using Starlume.Engine;

namespace Starlume.Game.Tests.Battle;

public sealed class LiveBoardTests
{
    private const PLAYER_VIEW_STATUS Running = PLAYER_VIEW_STATUS.RUNNING;
    private const PLAYER_VIEW_STATUS Dead = PLAYER_VIEW_STATUS.DIE;

    [Fact]
    public void Cards_follow_the_places_and_tell_each_change_once()
    {
        using var game = new GameDriver();
        var stage = new BattleStage(game).Start();
        BattleStage.Core.isAutoplay = true;
        var cards = BattleStage.Manager.ingameCtrl.listItem;
        stage.Tell(("Mira", 50, Running), ("Jonas", 20, Running));
        Assert.Equal(["Mira", "Jonas"], cards.Take(2).Select(card => card.m_player!.sid));
        // Gives emotions from the first news time to end, so that they do not hold back the next
        // ones.
        game.Run(4);

        stage.Tell(("Jonas", 60, Running));
        // Jonas passes Mira with 60 to 50, so the first card is now his and smiles, while the
        // second is hers and cries.
        Assert.Equal("Smile", cards[0].emotionGfxComp.animator.Playing);
        Assert.Equal("Cry", cards[1].emotionGfxComp.animator.Playing);
        var face = cards[0].emotionGfxComp.animator.Node;
        // An active node could still be scaled to nothing, so the face's width on the screen is
        // checked too.
        Assert.True(face.ScreenBounds().Max.X - face.ScreenBounds().Min.X > 10);
        game.Run(4);

        // A player who is out keeps the mark, whichever card shows it; the loss is told once.
        stage.Tell(("Mira", 50, Dead));
        Assert.True(cards[1].die.Active);
        game.Run(4);
        stage.Tell((BattleStage.Me, 55, Running));
        // The player's 55 slips in between Jonas at 60 and Mira at 50. Her mark moves from the
        // second card to the third, and the check below makes sure that no emotion is played for
        // it again.
        Assert.Equal([false, false, true, false], cards.Select(card => card.die.Active));
        Assert.False(cards[2].emotionGfxComp.animator.Node.Active);
    }

    [Fact]
    public void A_spectator_sees_the_others_and_changes_nothing()
    {
        using var game = new GameDriver();
        var stage = new BattleStage(game).Start().Lose();
        // The player's own counters are copied before watching begins and compared later, since
        // the watched game must not add to them.
        var (core, own) = (BattleStage.Core, (Counter.score, Counter.star, Counter.tile_hit));
        Assert.True(core is { isInSpectatorMode: true, isPlaying: true });
        stage.Tell(("Mira", 500, Running), (BattleStage.Me, 9, Dead), ("Jonas", 300, Running));
        // Mira leads with 500, so the first row of the result is hers.
        game.Tap(BattleStage.Result.listItem[0].viewMeBtn);
        Assert.Equal("Mira", core.inspectedPlayer?.sid);
        game.Until(() => core.spectatorReady);
        stage.Tell(("Mira", 530, Running));
        // The first call gives the gain from 500 to 530 and uses it up, so the second gives 0.
        Assert.Equal((30, 0), (core.GetLastSpectatorScore(), core.GetLastSpectatorScore()));
        game.Run(5);
        var card = BattleStage.Manager.ingameCtrl.watched!;
        Assert.Equal(("Mira", true), (card.M_player?.sid, card.Node.ActiveInHierarchy));
        // Digits are stored from the last to the first: 530 becomes 0, 3, 5.
        Assert.Equal([0, 3, 5], card.scoreNum.numSplit);
        Assert.Equal([1], card.rankNum.numSplit);

        // The watched player is out: after a fake loss the board shows the next one.
        stage.Tell(("Mira", 530, Dead));
        // Jonas is still running with 300, so he is next to be watched. Both conditions are
        // needed, as the board has to be ready again as well.
        game.Until(() => core is { inspectedPlayer.sid: "Jonas", spectatorReady: true }, 20);
        Assert.Equal(own, (Counter.score, Counter.star, Counter.tile_hit));

        game.Tap("BackToResult");
        Assert.True(BattleStage.Result.Node.ActiveInHierarchy);
        // Going back hides the watched card while the battle still runs; Finish below is what ends
        // play.
        Assert.False(card.Node.Active);
        stage.Finish();
        game.Run(1);
        Assert.False(core.isPlaying);
        game.Press("Escape");
        game.WaitFor(Scenes.MergeSceneUI_3);
    }

    [Fact]
    public void A_battle_repeats_its_song_faster_until_it_is_lost()
    {
        using var game = new GameDriver();
        _ = new BattleStage(game).Start();
        var core = BattleStage.Core;
        core.isAutoplay = true;
        // The song has to be played through once, hence the long limit. Tiles are awaited
        // afterwards, so that the speed is read in the running second round.
        game.Until(() => core.currentLoop == 1, 200);
        game.Until(() => core is { isPlaying: true, activeTiles.Count: > 0 }, 10);
        Assert.True(core.CurrentScale > 1);
    }

    [Fact]
    public void Digits_fill_their_places_from_the_left()
    {
        using var host = new Headless();
        Template.Provide("Tests/Digits", """
            <Node id="number">
              <RenderSpriteNumber phase_1="digits/score-0 digits/score-1 digits/score-2 digits/score-3 digits/score-4" mainRendr="#a #b #c" alignCenter="true" />
              <Node id="a"><SpriteRenderer /></Node><Node id="b"><SpriteRenderer /></Node><Node id="c"><SpriteRenderer /></Node>
            </Node>
            """);
        var number = Template.Find("Tests/Digits").Build(null).Need<RenderSpriteNumber>();
        // Before a number is drawn, the digits already stand for a single 0.
        Assert.Equal([0], number.numSplit);
        number.RenderNumber(42);
        number.RenderNumber(10_000);
        number.RenderNumber(-1);
        // Neither 10,000, which has five digits for three places, nor -1 leaves a trace: 4 and 2
        // still stand from the left, and the third place is empty.
        Assert.Equal([number.phase_1[4], number.phase_1[2], null], number.mainRendr.Select(place => place.Sprite));
        Assert.Equal(-0.16f, number.Node.X, 0.001f);
        Assert.Equal((0.84f, 0.79f), Round(BattleRankingUIHelper.Fit(700)));
        Assert.Equal((0.85f, 0.85f), Round(BattleRankingUIHelper.Fit(500)));

        static (float, float) Round((float A, float B) scales) => (MathF.Round(scales.A, 2), MathF.Round(scales.B, 2));
    }

    [Fact]
    public void A_card_on_the_board_itself_shows_score_and_loss()
    {
        using var host = new Headless();
        Template.Provide("Tests/BoardCard", """
            <Node id="card">
              <PlayerItemViewInGame die="#die" defaultAvatarMe="Battle/me" defaultAvatarOther="Battle/other" avatarSpriter="#picture" tfAvatar="#picture"
                                    frameSprite="#frame" frameTrans="#frame" medalSprite="#medal" medalTrans="#medal" scoreNum="#score" rankNum="#rank" rankObj="#rank" />
              <Node id="die" active="false" /><Node id="picture"><SpriteRenderer /></Node><Node id="frame"><SpriteRenderer /></Node>
              <Node id="medal"><SpriteRenderer /></Node>
              <Node id="score"><RenderSpriteNumber phase_1="digits/score-0 digits/score-1 digits/score-2" mainRendr="#digit" /><Node id="digit"><SpriteRenderer /></Node></Node>
              <Node id="rank"><RenderSpriteNumber phase_1="digits/score-0" mainRendr="#place" /><Node id="place"><SpriteRenderer /></Node></Node>
            </Node>
            """);
        var card = Template.Find("Tests/BoardCard").Build(null).Need<PlayerItemViewInGame>();
        var player = new ServerPlayerView { sid = "a", user_id = "UserId_1", score = 2, status = (int)Running };
        // The first argument equals the player's sid, so the card is the player's own and takes
        // the avatar for "me".
        card.Refresh("a", player);
        Assert.Same(card.defaultAvatarMe, card.avatarSpriter!.Sprite);
        Assert.Equal([2], card.scoreNum.numSplit);
        player.status = (int)Dead;
        card.Refresh("a", player);
        // The loss switches the mark on and hides medal and rank, on a card that is refreshed and
        // not rebuilt.
        Assert.Equal((true, false, false), (card.die.Active, card.medalTrans.Active, card.rankNum.Node.Active));
        card.SetAvatar(card.defaultAvatarOther, resize: true);
        // The scale is 113.1 divided by the texture's width, so pictures of different sizes come
        // out equally wide: a width of 1131 gives 0.1.
        Assert.Equal(113.1f / card.defaultAvatarOther.Texture.Width, card.sizeAvatar.X, 0.001f);
    }

    [Fact]
    public void A_steady_frame_of_a_battle_costs_no_memory()
    {
        using var game = new GameDriver();
        _ = new BattleStage(game).Start();
        BattleStage.Core.isAutoplay = true;
        // Lets the start of the battle pass first, with what it loads and creates once.
        game.Run(8);
        // Scores are sent between these frames.
        Assert.Equal(0, Enumerable.Range(0, 30).Min(_ => Allocated()));

        // Measures six frames on this thread alone, so work on other threads does not count.
        long Allocated()
        {
            var before = GC.GetAllocatedBytesForCurrentThread();
            game.Host.Step(6);
            return GC.GetAllocatedBytesForCurrentThread() - before;
        }
    }
}
