/*
 * Follows the star bar through a game that is lost after two of three marks and then continued.
 * The notes carry the marks, StarCrownManager is set up from them, and the bar is read after 30
 * hits, after the loss and after the continue.
 */
using Starlume.Engine;
using Starlume.Game.Tests.Gameplay;

namespace Starlume.Game.Tests.Hud;

public class StarCrownBarTests
{
    [Theory]
    [InlineData(3, 6, "3 4 5 6")]
    [InlineData(1, 3, "3")]
    public void The_bar_fills_from_star_to_star_and_shows_after_a_loss_what_could_still_be_won(int songsCounted, int points, string shining)
    {
        var notes = BoardGame.Beats(40);
        (notes[12].noteEvent, notes[24].noteEvent, notes[39].noteEvent) = (2, 4, 6);
        using var game = new BoardGame(notes, configure: () => AnalyticsHelper.SetAccummulatedCount("song_unlock", songsCounted));
        var bar = Template.Find("Gameplay/Hud").Build().Find("StarCrownBar")!.Need<StarCrownBar>();
        StarCrownManager.Instance.OnGameSetUp(notes, new ConfigSongDataItem { str_SongClip = "0;8;14", str_SongSpeed = "1;1;1" }, 22);
        game.PressStart();
        // Skipping what lies beyond index 30 brings about the loss before the mark at note 39.
        var player = new ScriptedPlayer(game) { Skips = tile => tile.globalIndex > 30 };
        player.PlayUntil(() => Counter.tile_hit == 30);
        game.Host.Run(0.2);

        // Thirty hits are 6 of the 15 notes from mark 24 to mark 39, so 2.4 parts are full: 0.4 of
        // six points, 0.8 of three.
        Assert.Equal((2 + 6 / 15f) / points, bar.FillProgress.FillAmount, 0.001f);
        Assert.Equal(points, bar.StarPoints.Count(point => point.Node.Active));
        Assert.Equal([bar.ActiveStar, bar.ActiveStar, bar.NormalStar], bar.StarPoints.Take(3).Select(point => point.Sprite));
        player.PlayUntil(() => game.Core.isEnded);
        Assert.Equal(shining, string.Join(' ', Enumerable.Range(1, 6).Where(point => bar.RemainEffects[point - 1].Active)));
        game.Core.Continue();
        Assert.DoesNotContain(bar.RemainEffects, glow => glow.Active);
    }
}
