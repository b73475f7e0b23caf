/*
 * Compares the time that voices report with the clicks actually heard, then follows it through
 * FrameSmoother and the spectrum. Studio captures the output of most tests. The test with skewed
 * clocks instead simulates device and frames itself, in a time that is only a variable, so it
 * needs no real waiting. The clicks lie at multiples of Click, which makes any place in the song
 * checkable.
 */
namespace Starlume.Engine.Tests;

/// <summary>What the game is told of a song's place, and what follows it, against the clicks in the captured output.</summary>
public class SongTimeTests
{
    private const double Click = 0.1;

    [Fact]
    public void Clicks_lie_where_the_song_said_it_was()
    {
        var studio = new Studio();
        var voice = studio.Voice(Signals.Clicks(Click, 30));
        voice.KeepPitch = true;
        voice.Play();
        // One entry for each pull of 480 samples, telling the place where that pull begins.
        var told = new List<(double Time, float Speed, bool Plays)>();
        // The changes build on each other, so their order matters: the jump to 3.456 happens while
        // paused and is heard only after Resume.
        Action[] changes =
        [
            () => { }, () => voice.Speed = 1.25f, () => voice.Time = 7.15, voice.Pause, () => voice.Time = 3.456, voice.Resume,
            () => voice.Speed = 1, () => voice.Time = 20.07, () => voice.Speed = 1.5f,
        ];
        foreach (var change in changes)
        {
            change();
            studio.Play(0.7, () => told.Add((voice.Time, voice.Speed, voice.IsPlaying)));
        }

        var clicks = Signals.Strikes(studio.Played, 0.3f);
        // The paused stretches add nothing. The second term, for instance, runs from 0.7 at speed
        // 1.25 for 0.7 s up to 1.575, which holds the nine clicks from 0.7 to 1.5.
        Assert.Equal(6 + 9 + 9 + 9 + 7 + 7 + 11, clicks.Count); // one after the other, as the changes let them sound
        foreach (var click in clicks)
        {
            var pull = told[click / 480];
            Assert.True(pull.Plays);
            // The told place is carried forward to the click itself: 0.797 at speed 1 and 144
            // samples at 48000 Hz give 0.8.
            var place = pull.Time + click % 480 / (double)Studio.Rate * pull.Speed;
            Assert.Equal(Math.Round(place / Click) * Click, place, 0.002);
        }
    }

    /// <param name="rate">The device's clock against ours.</param>
    [Theory]
    [InlineData(1, 60, 0.005)]
    [InlineData(1.005, 60, 0.01)]
    [InlineData(0.995, 144, 0.01)]
    [InlineData(1.005, 240, 0.02)]
    public void What_follows_the_frames_stays_with_the_clicks(double rate, double framesPerSecond, double buffer)
    {
        var random = new Random(1);
        double now = 0, nextPull = 0, nextFrame = 0, lastFrame = 0, view = 0, shown = 0;
        // The mixer reads the simulated time through this closure, so now must be set before each
        // pull or frame.
        var mixer = new Mixer(() => now);
        var smoother = new FrameSmoother();
        var song = new Voice(mixer) { Clip = Signals.Clicks(Click, 60) };
        var stereo = new float[(int)(buffer * Mixer.Frequency) * 2];
        int pulls = 0, pullsBefore = 0;
        while (now < 50)
        {
            // Whichever is due first happens first, and a tie goes to the device.
            if (nextPull <= nextFrame)
            {
                now = nextPull;
                mixer.Read(stereo);
                // Counts the pulls up to this one while the song is silent; the song begins after
                // them.
                if (!song.IsPlaying) pullsBefore = pulls + 1;
                // The device asks in time on the whole, but up to half a buffer late.
                nextPull = Math.Max(now, (++pulls + random.NextDouble() / 2) * buffer / rate);
                continue;
            }

            now = nextFrame;
            view += smoother.Next(now - lastFrame, song);
            lastFrame = now;
            // Frames last between 0.75 and 1.25 times their nominal length.
            nextFrame = now + (1 + (random.NextDouble() - 0.5) / 2) / framesPerSecond;
            if (!song.IsPlaying)
            {
                song.Play();
                view = 0;
                continue;
            }

            // The place that the device reaches at this moment, by its own clock.
            var heard = song.SmoothTime;
            Assert.True(heard >= shown, $"back from {shown} to {heard}");
            shown = heard;
            // The first three seconds let the estimates settle; only running backwards is
            // forbidden from the start.
            if (now < 3) continue;
            // The device's clock less the silent pulls: at rate 1.005, after 10 s and one pull of
            // 0.02, the song should be at 10.03.
            Assert.Equal(now * rate - pullsBefore * buffer, heard, buffer / 2);
            Assert.Equal(heard, view, 0.01);
        }
    }

    [Fact]
    public void Frames_add_up_to_real_time_without_a_song_and_to_the_song_after_a_hitch()
    {
        var studio = new Studio();
        var smoother = new FrameSmoother();
        var sum = 0.0;
        // Fifty pairs of 10 and 24 ms make 1.7 s.
        for (var i = 0; i < 100; i++) sum += smoother.Next(i % 2 == 0 ? 0.010 : 0.024, null);
        Assert.Equal(1.7, sum, 0.02);

        var song = studio.Voice(Signals.Clicks(Click, 60));
        song.Play();
        // The result of the first frame with the song is dropped, and the sum starts after it.
        smoother.Next(0.01, song);
        sum = 0;
        for (var i = 0; i < 100; i++)
        {
            // The song moves 0.8 s while the frame reports 0.3, so the smoother has to make up
            // half a second within the remaining 49 frames.
            studio.Play(i == 50 ? 0.8 : 0.01);
            sum += smoother.Next(i == 50 ? 0.3 : 0.01, song); // the clock does not follow long frames
        }

        Assert.Equal(song.SmoothTime, sum, 0.01);
    }

    [Fact]
    public void The_spectrum_shows_the_tone_that_plays_whatever_its_volume()
    {
        var studio = new Studio();
        var bands = new float[256];
        // At 48000 Hz this is 3750 Hz, exactly on band 40 of a 512-sample window, so almost
        // nothing spills into the other bands.
        var voice = studio.Voice(Signals.Sine(Studio.Rate / 512.0 * 40, 5));
        voice.Volume = 0.001f;
        voice.GetSpectrum(bands);
        Assert.Equal(0, bands.Max());
        voice.Play();
        studio.Play(0.5);
        voice.GetSpectrum(bands);
        // The band shows the clip's own amplitude of 0.5, although the voice plays at a thousandth
        // of it.
        Assert.Equal(0.5, bands[40], 0.001);
        Assert.True(bands.Where((_, band) => band != 40).Max() < 0.001);
    }
}
