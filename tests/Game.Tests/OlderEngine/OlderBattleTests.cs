/*
 * Takes the older battle screens from the waiting room through countdown and play to the result
 * and back home. The first test runs against a served battle with three other clients, so messages
 * travel through the socket manager. The others open a room made by hand and call the room's
 * handlers directly, which lets them repeat or cut off messages at a chosen moment. Steps wait for
 * a state of the screen or the game before the next message is sent, as the handlers act on the
 * current state.
 */
using Starlume.Engine;
using Starlume.Game.Tests.Battle;
using Starlume.Services;
using Zelltone.Rovevazaz.Online;
using static Starlume.DororIduduzizuGamePlaySyncOp3;

namespace Starlume.Game.Tests.OlderEngine;

public sealed class OlderBattleTests
{
    [Fact]
    public void A_battle_goes_from_the_room_to_the_result_and_tells_the_server_no_score()
    {
        using var battle = new ServedBattle(OlderBattle.OpenScreen<OnlMainGameControllerSyncOp3>, "Ann", "Ben", "Cid");
        var ann = battle.Others[0];
        battle.Until(() => SceneTree.Find<OnlMainGameControllerSyncOp3>() is { waitForPlayer.Node.Active: true }, 30);
        var screen = GameDriver.Find<OnlMainGameControllerSyncOp3>();
        // The countdown replaces the waiting panel only after the others have reported that they
        // are ready.
        foreach (var other in battle.Others) other.Send(BattleRequest.Ready);
        battle.Until(() => screen.countdown.Node.Active);
        Assert.False(screen.waitForPlayer.Node.Active);
        battle.Until(() => screen.gamelogic.gameState == GameState.Playing);
        ann.Score(40);
        // Ann is the only one with points, so she must be first in the list.
        battle.Until(() => screen.inGamePlayerControll.listItem[0].m_player is { user_name: "Ann", score: 40 });

        // Nobody plays, so the first note is missed.
        battle.Until(() => screen.result.isSetup, 30);
        // Ann scores on after the own loss, and the open result has to follow: her entry goes from
        // 40 to 60.
        ann.Score(60);
        battle.Until(() => screen.result.listItem[0].M_player is { user_name: "Ann", score: 60 });
        // The loss must also come back in the room's list, where exactly one player, the own one,
        // has dropped out.
        battle.Until(
            () => SocketIOManager.Instance!.Room!.list_player_view!.Count(
                static player => player.status == (int)PLAYER_VIEW_STATUS.DIE) == 1);

        // The home asks for the season.
        battle.Game.Expect("Ranking Api");
        battle.Game.Press(Keys.Back);
        battle.Game.WaitFor(Scenes.MergeSceneUI_3);
        // Going home must end the connection as well, not only close the screen.
        Assert.False(SocketIOManager.Instance!.IsConnected());
    }

    [Fact]
    public void The_oldest_screen_celebrates_who_is_left_and_leads_home()
    {
        using var game = new GameDriver();
        var screen = OlderBattle.Open<OnlMainGameController>(game);
        var room = GameDriver.Find<OldestRoom>();
        // The board plays itself, so the player is still in the game when the room finishes two
        // seconds later.
        GameConsts.isPlayAuto = true;
        room.OnRoomReadyToPlay();
        game.Until(() => screen.gamelogic.gameState == GameState.Playing, 10);
        game.Run(2);
        // The room is handed back unchanged, with everyone still running, and the winner's panel
        // must appear all the same.
        room.OnRoomFinish(room.Room!);
        game.Run(1);
        Assert.True(screen.winnerPanel.Active);
        game.Until(() => screen.result.btnClose.ActiveInHierarchy, 5);
        game.Tap("OldestResult/CloseButton");
        game.WaitFor(Scenes.MergeSceneUI_3);
    }

    [Fact]
    public void Repeated_words_of_the_room_change_nothing()
    {
        using var game = new GameDriver();
        var screen = OlderBattle.Open<OnlMainGameControllerSyncOp3>(game);
        var room = GameDriver.Find<RoomMessages>();
        // Pressed while the room still waits. The game has to start afterwards, so the key must
        // not leave the room.
        game.Press(Keys.Back);
        room.OnRoomReadyToPlay();
        game.Until(() => screen.gamelogic.gameState == GameState.Playing, 10);
        var notes = screen.gamelogic.numTileGenerated;
        // A second start would show the countdown again and lay out new notes. One more note is
        // allowed, since the running game may create it by itself.
        room.OnRoomReadyToPlay();
        Assert.False(screen.countdown.Node.Active);
        Assert.InRange(screen.gamelogic.numTileGenerated, notes, notes + 1);

        // A minimised game waits for a tap; the others play on.
        World.SetPaused(true);
        World.SetPaused(false);
        game.Until(() => screen.gamelogic.gameState == GameState.Continue, 5);

        // Only the first loss opens the result.
        MessageBus.Annouce(new Message(MessageBusType.OnMeDieOnline));
        game.Host.Step(2);
        Assert.True(screen.result.Node.Active);
        // Closed by hand, so that a second opening would be noticed.
        screen.result.Node.Active = false;
        MessageBus.Annouce(new Message(MessageBusType.OnMeDieOnline));
        game.Host.Step(2);
        Assert.False(screen.result.Node.Active);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_lost_connection_leads_home(bool isOldest)
    {
        using var game = new GameDriver();
        // The type argument must be known at compile time, hence a branch for each screen.
        OlderBattleScreen screen = isOldest ? OlderBattle.Open<OnlMainGameController>(game)
            : OlderBattle.Open<OnlMainGameControllerSyncOp3>(game);
        var room = GameDriver.Find<RoomMessages>();
        room.OnRoomReadyToPlay();
        game.Run(1);
        room.OnDisconnected();
        game.Run(4);
        // Losing the connection pauses the board under the message, and the way home is taken only
        // when its button is tapped.
        Assert.Equal(GameState.Paused, screen.gamelogic.gameState);
        game.Tap("MessageInviteFriends/MainButton");
        game.WaitFor(Scenes.MergeSceneUI_3);
    }
}
