/*
 * Checks what a player earns: stars and crowns at their milestones, double score in fever, and the
 * answer of the endless offer. The first three tests let a ScriptedPlayer play a 40-note board and
 * read the totals from Counter; the last one shows a popup on a bare host and moves the time by
 * hand. In the star tests, StarCrownManager is set up after the board is built and before the
 * start, so that it works with the test's own notes and song data.
 */
using Starlume.Engine;

namespace Starlume.Game.Tests.Gameplay;

public class RewardTests
{
    [Fact]
    public void Three_stars_in_the_song_and_three_crowns_in_its_faster_loops()
    {
        var notes = BoardGame.Beats(40);
        (notes[12].noteEvent, notes[24].noteEvent, notes[39].noteEvent) = (2, 4, 6);
        using var game = new BoardGame(notes);
        // Three clip times and three equal speeds give three loops, the first for stars and the
        // other two for crowns.
        StarCrownManager.Instance.OnGameSetUp(notes, new ConfigSongDataItem { str_SongClip = "0;8;14", str_SongSpeed = "1;1;1" }, 22);
        var earned = new List<(int, int)>();
        StarCrownManager.onStarChange += (star, _) => earned.Add((star, Counter.tile_hit));
        game.PressStart();
        new ScriptedPlayer(game).PlayUntil(() => game.EndReason != null);

        // A star comes with its tile, before the tile is judged or after it.
        Assert.Equal([1, 2, 3, 4, 5, 6], earned.Select(entry => entry.Item1));
        // 12, 24 and 39 are the marked notes. The later ones fall in the next loops: 52 = 40 + 12,
        // 79 = 2 * 40 - 1 and 119 = 3 * 40 - 1.
        Assert.Equal([0, 12, 24, 39, 52, 79, 119], StarCrownManager.Instance.pointToNextStar);
        foreach (var (star, tiles) in earned) Assert.InRange(tiles, StarCrownManager.Instance.pointToNextStar[star],
            StarCrownManager.Instance.pointToNextStar[star] + 1);
        Assert.Equal(6, Counter.star);
    }

    [Fact]
    public void A_milestone_that_is_taken_off_the_board_counts_at_the_next_tile()
    {
        var notes = BoardGame.Beats(40);
        (notes[12].noteEvent, notes[24].noteEvent, notes[39].noteEvent) = (2, 4, 6);
        using var game = new BoardGame(notes);
        StarCrownManager.Instance.OnGameSetUp(notes, new ConfigSongDataItem { str_SongClip = "0;8;14", str_SongSpeed = "1;1;1" }, 22);
        game.PressStart();
        // Takes away the very tile that carries the first star. The 12 tiles before it are hit as
        // usual, and the star comes with the 13th hit.
        game.Core.RemoveTileForSync(game.Core.activeTiles[12]);
        new ScriptedPlayer(game).PlayUntil(() => Counter.star == 1);
        Assert.Equal(13, Counter.tile_hit);
    }

    [Fact]
    public void Fever_doubles_the_score_until_the_streak_breaks()
    {
        using var game = new BoardGame(BoardGame.Beats(40), configure: () => BoardGame.Join("AB_FEVER_MODE5", "10|off"));
        game.PressStart();
        var player = new ScriptedPlayer(game);
        player.PlayUntil(() => Counter.tile_hit == 11);
        // The first perfect tile only opens the streak, so 11 tiles make a streak of 10. They
        // score 5 each, 55 in all.
        Assert.Equal((55, 10, false), (Counter.score, Counter.current_perfect_streak, game.Core.IsInFeverMode()));
        player.PlayUntil(() => Counter.tile_hit == 20);
        // The nine tiles after that score 10 each, which adds 90.
        Assert.Equal((55 + 90, true), (Counter.score, game.Core.IsInFeverMode()));
        // Hits this late are no longer perfect, so the streak breaks and fever has to end within
        // two tiles.
        player.Late = 2.5f;
        player.PlayUntil(() => Counter.tile_hit == 22);
        Assert.False(game.Core.IsInFeverMode());
    }

    [Fact]
    public void Whoever_does_nothing_or_clicks_on_for_coins_goes_on_after_the_offers_count_down()
    {
        using var host = new Headless();
        var offer = Template.Find("Gameplay/EndlessOffer").Build(prepare: node => node.Active = true).Need<UIEndLessModePopup>();
        var answers = new List<string>();
        offer.Show(() => answers.Add("yes"), () => answers.Add("no"));
        host.Run(0.3);
        // This click comes 0.3 after the offer appeared and has no effect: nothing is answered at
        // 4.4, and the first answer is yes.
        offer.OnNoClicked();
        host.Run(4.1);
        Assert.Empty(answers);
        host.Run(0.3);
        offer.Show(() => answers.Add("yes"), () => answers.Add("no"));
        host.Run(1);
        // One second after showing, the same click is accepted, and the second answer is no.
        offer.OnNoClicked();
        host.Run(5);
        Assert.Equal(["yes", "no"], answers);
    }
}
