/*
 * Drives voices through the Studio's mixer and checks what comes out sample by sample: exact
 * copying, resampling, start and seek times, looping, clicks, level and allocations. Time moves
 * only when a test calls Play on the studio, in pulls of 10 ms, so positions can be computed
 * beforehand. Changes made between two pulls are heard from the next pull on.
 */
namespace Starlume.Engine.Tests;

public class VoiceTests
{
    readonly Studio studio = new();

    [Fact]
    public void At_speed_and_volume_one_the_samples_are_untouched()
    {
        var clip = Signals.Sine(997, 0.5, volume: 1);
        studio.Voice(clip).Play();
        // Compared without tolerance, so any gain, fade-in or resampling at these settings would
        // fail.
        Assert.Equal(Signals.Samples(clip), studio.Play(0.5));
    }

    [Theory]
    [InlineData(44100, 1)]
    [InlineData(22050, 1)]
    [InlineData(48000, 1.5f)]
    [InlineData(44100, 0.5f)]
    public void Other_rates_keep_the_tone_pure(int frequency, float speed)
    {
        var voice = studio.Voice(Signals.Sine(1000, 3, frequency));
        voice.Speed = speed;
        voice.Play();
        var sound = studio.Play(1).AsSpan(4800);
        // KeepPitch is not set here, so the speed moves the tone too: 1000 Hz at speed 1.5 is
        // looked for at 1500 Hz.
        Assert.Equal(0.5, Signals.Power(sound, 1000 * speed), 0.001);
        // The mean square of a 0.5 sine is 0.5² / 2 = 0.125. As the tone alone already accounts
        // for that, anything more would be noise or aliasing.
        var rest = 0.0;
        for (var i = 0; i < sound.Length; i++)
            rest += sound[i] * sound[i];
        Assert.Equal(0.125, rest / sound.Length, 0.0005); // nothing but that tone
    }

    [Fact]
    public void A_voice_starts_late_when_asked_pauses_seeks_and_ends()
    {
        var voice = studio.Voice(Signals.Clicks(0.1, 0.5));
        // 0.203 s falls inside a pull, so the start has to be exact to the frame and not to the
        // pull. The click at 0.1 s is then heard at 0.303 s, and after 0.4 s the voice stands at
        // 0.4 - 0.203 = 0.197 s.
        voice.Play(delay: 0.203);
        Assert.True(voice.IsPlaying);
        studio.Play(0.4);
        Assert.Equal([Frames(0.303)], Signals.Strikes(studio.Played));
        Assert.Equal(0.197, voice.Time, 6);

        voice.Pause();
        Assert.False(voice.IsPlaying);
        studio.Play(0.1);
        Assert.Equal(0.197, voice.Time, 6);
        // Seeking while paused moves the position but does not start the voice.
        voice.Time = 0.35;
        Assert.Equal(0.35, voice.Time, 6);
        studio.Play(0.1);
        Assert.Equal(0.35, voice.Time, 6);

        // From 0.35 s the next click, at 0.4 s, is 0.05 s away. After 0.14 s the voice is at 0.49
        // s and still playing; the next 0.02 s take it past its end, where the time stays at 0.5.
        voice.Resume();
        Assert.Equal([Frames(0.05)], Signals.Strikes(studio.Play(0.14)));
        Assert.True(voice.IsPlaying);
        studio.Play(0.02);
        Assert.False(voice.IsPlaying);
        Assert.Equal(0.5, voice.Time, 6);

        voice.Play();
        Assert.Equal([Frames(0.1)], Signals.Strikes(studio.Play(0.15)));
    }

    [Fact]
    public void A_loop_runs_on_without_a_seam()
    {
        var voice = studio.Voice(Signals.Sine(100, 0.1)); // ten whole waves
        voice.Loop = true;
        voice.Play();
        // 0.55 s is five and a half rounds of the 0.1 s clip, which leaves the position at 0.05.
        // Once Loop is off, the current round plays out and the voice ends.
        var sound = studio.Play(0.55);
        // The bound is the steepest step of the sine itself with 1% to spare, so a gap or a
        // doubled sample at the seam would show.
        Assert.True(Signals.LargestStep(sound) < 0.5 * 2 * Math.PI * 100 / Studio.Rate * 1.01);
        Assert.Equal(0.05, voice.Time, 6);
        voice.Loop = false;
        studio.Play(0.1);
        Assert.False(voice.IsPlaying);
    }

    [Fact]
    public void Changes_while_sounding_make_no_click()
    {
        var voice = studio.Voice(Signals.Sine(50, 2));
        voice.Play();
        // The order matters, as each change acts on the state the one before it left: Resume needs
        // the Pause, and the later Play restarts a voice that is already sounding.
        Action[] changes = [() => voice.Volume = 0.2f, () => voice.Time = 1.234, voice.Pause, voice.Resume, () => voice.Volume = 1,
            () => voice.Play(), voice.Stop];
        foreach (var change in changes)
        {
            studio.Play(0.055);
            change();
        }

        studio.Play(0.05);
        Assert.True(Signals.LargestStep(studio.Played) < 0.015, $"step of {Signals.LargestStep(studio.Played)}");
    }

    [Fact]
    public void Many_sounds_at_once_stay_within_full_scale()
    {
        // Twelve sines of 0.8 could add up to 9.6. The lower bound of 0.9 below makes sure that
        // the mix is not simply turned down too far.
        for (var i = 0; i < 12; i++)
            studio.Voice(Signals.Sine(200 + i * 55, 1, volume: 0.8)).Play();
        var sound = studio.Play(0.9);
        Assert.InRange(sound.Max(Math.Abs), 0.9, 1.00001);
    }

    [Fact]
    public void Pulling_allocates_nothing()
    {
        var song = studio.Voice(Signals.Sine(440, 10, 44100));
        song.Speed = 1.25f;
        song.KeepPitch = true;
        song.Play();
        var effect = studio.Voice(Signals.Clicks(0.1, 1));
        effect.Loop = true;
        effect.Play();
        // Each read takes 1024 frames, so ten runs of 20 reads use about 4.3 s, or 5.3 s of the 10
        // s song at speed 1.25. Both voices therefore sound throughout.
        var stereo = new float[2048];
        // A collection on another thread may change the count of a single run.
        Assert.Equal(0, Enumerable.Range(0, 10).Min(_ =>
        {
            // Pausing and resuming come before the count is taken, so what is measured is the
            // reading that follows such a change.
            effect.Pause();
            effect.Resume();
            var before = GC.GetAllocatedBytesForCurrentThread();
            for (var i = 0; i < 20; i++) studio.Mixer.Read(stereo);
            return GC.GetAllocatedBytesForCurrentThread() - before;
        }));
    }

    static int Frames(double seconds) => (int)Math.Round(seconds * Studio.Rate);

}
