using Starlume.Game.Tests.Charts;

namespace Starlume.Game.Tests.Gameplay;

public class WholeSongTests
{
    [Fact]
    public void A_song_and_its_two_faster_loops_are_played_to_the_end_and_every_tile_is_in_time_with_its_sound()
    {
        using var game = new BoardGame(BoardGame.Beats(40));
        var player = new ScriptedPlayer(game);
        game.PressStart();
        player.PlayUntil(() => game.EndReason != null);

        Assert.Equal("user_quit", game.EndReason);
        Assert.All(game.Hits, hit => Assert.Equal(HitPrecision.PERFECT, hit));
        Assert.Equal((600, 119, 120), (Counter.score, Counter.perfect_streak, Counter.tile_hit));
        Assert.Equal(1.5f, game.Core.CurrentScale);
        Assert.Equal(120, player.Crossings.Count);
        player.AssertInTime();
    }

    [Fact]
    public void After_ten_pauses_the_tiles_are_still_in_time()
    {
        using var game = new BoardGame(BoardGame.Beats(40));
        var player = new ScriptedPlayer(game);
        game.PressStart();
        for (var pause = 1; pause <= 10; pause++)
        {
            player.PlayUntil(() => game.Core.elapsedTime > pause * 1.37);
            game.Core.Pause();
            game.Host.Run(0.61);
            game.Core.Resume();
        }

        player.PlayUntil(() => game.Core.currentLoop == 1);
        Assert.Equal(40, Counter.pefect);
        player.AssertInTime();
    }

    [Theory]
    [InlineData(0.9f, HitPrecision.PERFECT, 5)]
    [InlineData(1.7f, HitPrecision.GREAT, 3)]
    [InlineData(3.0f, HitPrecision.GOOD, 2)]
    [InlineData(3.6f, HitPrecision.BAD, 1)]
    public void A_late_player_is_judged_by_the_distance_from_the_line(float late, HitPrecision judgement, int points)
    {
        using var game = new BoardGame(BoardGame.Beats(20));
        game.PressStart();
        new ScriptedPlayer(game) { Late = late }.PlayUntil(() => game.Core.currentLoop == 1);

        Assert.Equal(Enumerable.Repeat(judgement, 20), game.Hits);
        Assert.Equal(20 * points, Counter.score);
    }

    [Theory]
    [InlineData("ode_to_joy", false)]
    [InlineData("ode_to_joy", true)]
    [InlineData("can_can", false)]
    [InlineData("can_can", true)]
    public void Fingers_and_keys_play_every_kind_of_tile_of_a_shipped_song(string song, bool usesKeys)
    {
        using var game = new BoardGame(BoardGame.Chart(song, ChartReading.Everything), song: song);
        var completed = new HashSet<NoteData>();
        game.Core.OnTileHit_Completed += tile => completed.Add(tile.noteData);
        game.PressStart();
        new ScriptedPlayer(game, usesKeys).PlayUntil(() => game.Core.currentLoop == 1 || game.Core.isEnded);

        Assert.Equal("", GamePlayCore.reasonGameLose);
        Assert.Empty(game.Core.noteDatas.Except(completed).Select(note => $"{note.type} at {note.timeAppear:0.0}"));
    }
}
