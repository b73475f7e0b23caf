/*
 * Follows one song from the first tap to the home screen, through two losses, a paid continue and
 * the result. OlderGame does the playing, and whenever it stops, missed notes bring about the next
 * loss. The steps build on each other: the score of the first part sets the goal of the second,
 * and the final score must match the stored record.
 */
namespace Starlume.Game.Tests.OlderEngine;

public sealed class OlderGameTests
{
    [Fact]
    public void A_song_is_played_lost_continued_and_ends_on_the_result()
    {
        using var game = new GameDriver();
        PlayerDataService.Instance.AddRuby(100, isDelay: false);
        // Read after the gift, so that the price of the continue can be checked as an exact
        // difference.
        var diamonds = PlayerDataService.Instance.GetRuby();
        // Of another song.
        GlobalService.Instance.lastHighscore = 9000;
        var play = new OlderGame(game);
        play.Start();
        play.Play(() => StarlumeGameplayData.Instance.Star == 1, 60);
        var score = Counter.score;
        Assert.True(score >= 50);
        Assert.Equal(0, Counter.bad);

        // Nobody taps: the game is lost, and the first continue costs five diamonds.
        game.WaitFor(Scenes.ContinuePopupABApr1);
        game.Tap("Diamonds");
        game.Until(() => play.Screen.gamelogic.gameState == DororIduduzizuGamePlaySyncOp3.GameState.Continue);
        Assert.Equal((diamonds - 5, 1), (PlayerDataService.Instance.GetRuby(), play.Screen.numContinue));
        // A continued game waits for a tap on the next note before it runs on.
        play.Tap(OlderGame.Board.GetLastNoteCanTouch()!.Node.ToWorld(new(136, 240)));
        play.Play(() => Counter.score > score + 20);

        game.WaitFor(Scenes.ContinuePopupABApr1);
        game.Tap("CloseLater");
        game.WaitFor(Scenes.ResultUI);
        var result = GameResult.Settle()!;
        // The best is 0 because this song has no record yet; the 9000 set above must not slip in.
        Assert.Equal((0, true), (result.Best, result.IsNewBest));
        Assert.InRange(result.Streak, 1, result.Perfects);
        // The record may be stored later than the result appears, so the test waits for it.
        game.Until(
            () => PlayerDataService.Instance.GetPlayerData().GetPlayerSongData("101", out var record) && record.score == Counter.score);
        Assert.Null(StarlumeGameplayData.Instance.currentThemes);
        game.Tap("Home");
        game.Until(() => GameDriver.IsAtHome);
    }
}
