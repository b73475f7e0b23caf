/*
 * Checks when a player's card shows an emotion and for how long. Card builds the emotion template
 * and puts an EmotionSystem over it; the tests then step the clock and call the system's ticks
 * themselves, so nothing moves without them. Times are measured on the game's clock, not in real
 * time.
 */
using Starlume.Engine;

namespace Starlume.Game.Tests.Battle;

public sealed class EmotionTests
{
    [Fact]
    public void A_place_that_is_kept_shows_an_emotion_after_its_time_and_its_cooldown()
    {
        using var host = new Headless();
        var (system, settings, face) = Card();
        (settings.TimeInFirstPlace, settings.FirstPlaceCooldown) = (5, 3);
        system.UpdateSid("a", 1);
        // The cooldown of 3 is over before the 5 in first place are, so the place time alone sets
        // the rhythm: 5, 10, 15.
        Assert.Equal([5, 10, 15], SecondsOf("Smile", 16));

        // Here the cooldown is the longer one: the timer waits for it.
        (settings.TimeNotInFirstPlace, settings.NotFirstPlaceCooldown) = (2, 6);
        system.UpdateSid("b", 3);
        // First after 2, then not before the cooldown of 6 has passed: 2 + 6 = 8. The next would
        // come at 14, outside the 9 watched.
        Assert.Equal([2, 8], SecondsOf("Comon", 9));

        List<int> SecondsOf(string clip, int seconds)
        {
            List<int> shown = [];
            var wasShown = false;
            var start = Clock.Time;
            while (Clock.Time - start < seconds)
            {
                host.Step();
                system.Tick();
                system.Tick2();
                // Counts an emotion only in the frame in which the face appears, not while it
                // stays. Rounding takes away the part of a second that frames add.
                if (face.Node.Active && !wasShown && face.Playing == clip) shown.Add((int)MathF.Round(Clock.Time - start));
                wasShown = face.Node.Active;
            }

            return shown;
        }
    }

    [Fact]
    public void An_emotion_goes_after_two_seconds_and_holds_the_next_pass_back()
    {
        using var host = new Headless();
        var (system, settings, face) = Card();
        system.ShowEmotion(EmotionType.Cry, isPass: true);
        Assert.Equal(settings.PassCooldown, settings.CurrentPassCooldown);
        Assert.Equal("Cry", face.Playing);
        // A value cast from 9 must neither throw nor take away the face that is showing.
        system.ShowEmotion((EmotionType)9, isPass: false);
        Assert.True(face.Node.Active);
        // Just over two seconds in frames, for example 126 at 60 frames a second. Tick2 alone has
        // to hide the face.
        for (var i = 0; i < 2.1 / Clock.Delta; i++)
        {
            host.Step();
            system.Tick2();
        }

        Assert.False(face.Node.Active);
    }

    /// <summary>
    /// Emoticons are switched on before the card is built. The face returned is the animator, whose
    /// node is active while an emotion shows.
    /// </summary>
    private static (EmotionSystem System, EmotionComponent Settings, ClipPlayer Face) Card()
    {
        ABTestManager.Instance.ABTestNextEvolution.isUsingEmoticon = true;
        var node = Template.Find("Battle/Emotion").Build(UiCanvas.Create("Canvas").Node);
        var (settings, graphics) = (node.Need<EmotionComponent>(), node.Need<EmotionGFXComponent>());
        return (new EmotionSystem(settings, graphics), settings, graphics.animator);
    }
}
