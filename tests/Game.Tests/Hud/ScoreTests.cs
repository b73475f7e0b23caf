/*
 * Checks that a long score is scaled down until the display, with its x2Fever node, ends left of
 * the NextBest node.
 */
using Starlume.Engine;
using Starlume.Game.Tests.Gameplay;

namespace Starlume.Game.Tests.Hud;

public class ScoreTests
{
    [Theory]
    [InlineData(9_000, false)]
    [InlineData(1_234_567, true)]
    public void A_long_score_shrinks_to_leave_room_for_what_stands_beside_it(int score, bool isSmaller)
    {
        using var game = new PlayScreen();
        // The stored best of 2,000,000 is above both tested scores, and is written before the song
        // starts.
        PlayerDataService.Instance.GetPlayerData().UpdateSongDataScore(101, 0, 2, 2_000_000, false, "");
        game.Play(PlayScreen.Song(101));
        game.Host.Run(1);
        var display = GameDriver.Find<SpriteNumberGeneric>();
        display.RenderNumber(score);

        Assert.Equal((score, isSmaller), (display.number.Value, display.Node.Scale.X < 1));
        var nextBest = GameDriver.Find("NextBest");
        // Both edges are compared in world coordinates, because the score's node may be scaled.
        Assert.InRange(RightEnd(display.x2Fever), 0, nextBest.ToWorld(nextBest.Rect!.Min).X);
    }

    private static float RightEnd(Node node) => node.ToWorld(node.Rect!.Max).X;
}
