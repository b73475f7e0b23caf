/*
 * Plays a song to its end by autoplay and checks whether a second, faster loop follows, depending
 * on the stored count of begun songs.
 */
using Starlume.Game.Tests.Gameplay;

namespace Starlume.Game.Tests.Hud;

public class EndlessTests
{
    /// <summary>The event that counts new songs holds the number that comes next.</summary>
    [Theory]
    [InlineData(3, true)]
    [InlineData(1, false)]
    public void After_the_song_it_goes_on_faster_once_enough_songs_were_begun(int counted, bool isOffered)
    {
        using var game = new PlayScreen(framesPerSecond: 20);
        AnalyticsHelper.SetAccummulatedCount("song_unlock", counted);
        game.Play(PlayScreen.Song(101));
        var core = PlayScreen.Core;
        core.isAutoplay = true;
        while (core.isPlaying) game.Host.Step();
        Assert.Equal(3, Counter.star);
        // Five seconds leave time for the next loop: with a count of 3 it runs, with 1 it must
        // not.
        game.Host.Run(5);
        Assert.Equal(isOffered, core is { IsDestroyed: false, currentLoop: 1, isPlaying: true, CurrentScale: > 1 });
    }
}
