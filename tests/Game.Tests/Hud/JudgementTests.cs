/*
 * Plays fifteen hits with a fixed timing error and reads which word, light and streak the
 * judgement display then shows. The ScriptedPlayer produces the hits, and the display is built
 * from the Hud template before the start so that it is there for the first one.
 */
using Starlume.Engine;
using Starlume.Game.Tests.Gameplay;

namespace Starlume.Game.Tests.Hud;

public class JudgementTests
{
    [Theory]
    [InlineData(0, "Perfect", "Burst2", 14)]
    [InlineData(1.7f, "Great", "Burst2", 14)]
    [InlineData(3.0f, "Good", "Dim", 0)]
    [InlineData(3.6f, "Late", "Dim", 0)]
    [InlineData(-3.9f, "Early", "Dim", 0)]
    public void A_tap_is_answered_by_its_word_and_while_taps_are_good_by_the_streak(float late, string word, string light, int streak)
    {
        using var game = new BoardGame(BoardGame.Beats(20));
        var effects = Template.Find("Gameplay/Hud").Build().Find("Play/Judgement/NewCombo")!;
        game.PressStart();
        new ScriptedPlayer(game) { Late = late }.PlayUntil(() => game.Hits.Count == 15);

        Assert.Equal(word, Assert.Single(effects.Find("Words")!.Children, node => node.Active && node.Name != "Streak").Name);
        Assert.True(effects.Find(light)!.Active);
        var number = effects.Find("Words/Streak")!;
        // Fifteen good hits show a streak of 14, one less than the hits.
        Assert.Equal((streak > 0, streak), (number.Active, (int)number.Need<UiNumber>().Value));
    }
}
