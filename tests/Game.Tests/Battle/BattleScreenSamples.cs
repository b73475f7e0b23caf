/*
 * Puts the battle screen into its successive states, from waiting and count-down through play and
 * loss to the result, one for each named sample. The delegate of a sample gets the game driver,
 * builds a BattleStage on it, feeds it states and scores in place of the server, and mostly lets
 * the game run briefly so that movements reach the wanted moment. Die and Finish hold the
 * sequences that several samples share.
 */
namespace Starlume.Game.Tests.Battle;

internal sealed class BattleScreenSamples : ISamples
{
    public static readonly string[] Names = ["Name", "Song", "Artist", "OfferSong", "Author"];

    public Sample[] All =>
    [
        new("Battle/waiting", static game =>
        {
            var stage = new BattleStage(game);
            // Two seats are RUNNING while the other two keep the state they were built with, so
            // the screen shows both kinds.
            stage.Players[0].status = stage.Players[1].status = (int)PLAYER_VIEW_STATUS.RUNNING;
            BattleStage.Manager.OnRoomSyncStatus(stage.Room);
        }) { StaysOpen = true, MayCut = Names },
        new("Battle/count-down", static game =>
        {
            _ = new BattleStage(game);
            // The manager is called directly because Start would run on until play begins and so
            // pass the count-down.
            BattleStage.Manager.OnRoomReadyToPlay();
            game.Run(0.5);
        }) { StaysOpen = true, MayCut = Names },
        new("Battle/playing", static game =>
        {
            var stage = new BattleStage(game).Start();
            stage.Tell(("Mira", 1240, PLAYER_VIEW_STATUS.RUNNING), ("Jonas", 96, PLAYER_VIEW_STATUS.DIE));
            game.Run(2.4);
            // 1300 overtakes Mira's 1240, so the places change, and half a second later the board
            // is still close to that change.
            stage.Tell((BattleStage.Me, 1300, PLAYER_VIEW_STATUS.RUNNING));
            game.Run(0.5);
        }) { StaysOpen = true, MayCut = Names },
        new("Battle/out", static game => Die(game)) { StaysOpen = true, MayCut = Names },
        new("Battle/watching", static game =>
        {
            var stage = Die(game);
            game.Tap("Watch");
            game.Run(3);
            stage.Tell(("Mira", 1460, PLAYER_VIEW_STATUS.RUNNING));
            game.Run(1);
        }) { StaysOpen = true, MayCut = Names },
        new("Battle/won", static game =>
        {
            // The player's score stands both in the local counter and in the room's record, so
            // both are given 2480.
            Counter.score = 2480;
            new BattleStage(game, ROOM_TYPE.RANK, (BattleStage.Me, 2480), ("Mira", 1240), ("Jonas", 96)).Start().Finish();
            game.Run(0.6);
        }) { StaysOpen = true, MayCut = Names },
        new("Battle/won-out", static game =>
        {
            // 310 against 240 and 96 puts the player first although he is out, since places follow
            // from scores alone.
            Die(game).Tell(("Mira", 240, PLAYER_VIEW_STATUS.DIE), (BattleStage.Me, 310, PLAYER_VIEW_STATUS.DIE)).Finish();
            game.Run(0.6);
        }) { StaysOpen = true, MayCut = Names },
        new("Battle/result", static game => Finish(game, ROOM_TYPE.RANK)) { StaysOpen = true, MayCut = Names },
        new("Battle/result-song", static game =>
        {
            // Song 101 is the one BattleStage plays, so its price is set before Finish builds the
            // stage.
            var song = GameDriver.Song(101);
            (song.priceCoin, song.types_S) = (12_000, SongTypes.COIN);
            Finish(game, ROOM_TYPE.RANK);
        }) { StaysOpen = true, MayCut = Names },
        new("Battle/room-result", static game => Finish(game, ROOM_TYPE.NORMAL)) { StaysOpen = true, MayCut = Names },
    ];

    /// <summary>
    /// Loses in real play first, then tells the places: Mira first with 1240, the player second
    /// with 310, Jonas third with 96. The last seat keeps its 0.
    /// </summary>
    private static BattleStage Die(GameDriver game)
    {
        var stage = new BattleStage(game).Start().Lose();
        return stage.Tell(("Mira", 1240, PLAYER_VIEW_STATUS.RUNNING), (BattleStage.Me, 310, PLAYER_VIEW_STATUS.DIE),
            ("Jonas", 96, PLAYER_VIEW_STATUS.DIE));
    }

    public static void Finish(GameDriver game, ROOM_TYPE type)
    {
        var stage = new BattleStage(game, type).Start();
        stage.Tell(("Mira", 12400, PLAYER_VIEW_STATUS.RUNNING), (BattleStage.Me, 8310, PLAYER_VIEW_STATUS.DIE),
            ("Jonas", 96, PLAYER_VIEW_STATUS.DIE),
            ("Bartholomew Lightfinger", 4, PLAYER_VIEW_STATUS.OUT_ROOM));
        stage.Finish();
        game.Run(2);
    }
}
