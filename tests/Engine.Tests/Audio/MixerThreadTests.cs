/*
 * Sets two threads on one Mixer: a task plays the device and pulls buffers, while the test thread
 * gives random orders to six voices. They share the mixer and two counters, which are changed with
 * Interlocked because both threads read them. The task returns the loudest sample, and the test
 * judges the sound by it. A second test checks that NaN is refused without harm to the voice.
 */
namespace Starlume.Engine.Tests;

/// <summary>The sound device's thread must never fail, whatever the game orders meanwhile: an exception there ends the program.</summary>
public class MixerThreadTests
{
    [Fact]
    public async Task Orders_at_any_moment_leave_the_sound_whole()
    {
        var clock = System.Diagnostics.Stopwatch.StartNew();
        var mixer = new Mixer(() => clock.Elapsed.TotalSeconds);
        var pulls = 0;
        var orders = 0;
        // Both threads must have done their share, however the system schedules them.
        bool IsOver() => Volatile.Read(ref pulls) >= 1500 && Volatile.Read(ref orders) >= 3000;
        var device = Task.Run(() =>
        {
            var stereo = new float[512];
            var loudest = 0f;
            // After both shares are done, pulling goes on until something audible was heard. The
            // limit of 500,000 pulls ends a run that stays silent, which then fails the final
            // check.
            for (; !IsOver() || loudest < 0.1f && pulls < 500_000; Interlocked.Increment(ref pulls))
            {
                mixer.Read(stereo);
                // One sample that is not finite sets the maximum to infinity, and no later sample
                // can lower it again.
                foreach (var sample in stereo)
                    loudest = float.IsFinite(sample) ? Math.Max(loudest, Math.Abs(sample)) : float.PositiveInfinity;
            }

            return loudest;
        });

        var random = new Random(1);
        // The lengths run from one millisecond to two seconds and the rates differ, so clips end,
        // loop and get resampled during the orders.
        var clips =
            new[] { Signals.Sine(440, 0.3, 44100), Signals.Clicks(0.01, 0.2), Signals.Sine(300, 0.001), Signals.Sine(100, 2, 22050) };
        var voices = Enumerable.Range(0, 6).Select(_ => new Voice(mixer)).ToArray();
        // The loop also stops when the device task fails, and the await below then rethrows its
        // exception.
        for (var i = 0; !device.IsCompleted; i = Interlocked.Increment(ref orders))
        {
            var voice = voices[random.Next(voices.Length)];
            switch (random.Next(11))
            {
                case 0: voice.Clip = clips[random.Next(clips.Length)]; break;
                // Places from -0.5 to 2.5 reach beyond both ends of the clips.
                case 1: voice.Time = random.NextDouble() * 3 - 0.5; break;
                case 2: voice.Speed = random.Next(5) * 0.75f; break;
                case 3: voice.KeepPitch = !voice.KeepPitch; break;
                case 4: voice.Loop = !voice.Loop; break;
                case 5: voice.Pause(); break;
                case 6: voice.Resume(); break;
                case 7: voice.Stop(); break;
                // A voice may still be playing the clip destroyed here, since only the array gets
                // the replacement. An 8 at any other count falls to the default, so Play is the
                // commonest order.
                case 8 when i % 50 == 0:
                    var old = random.Next(clips.Length);
                    clips[old].Destroy();
                    clips[old] = Signals.Sine(200, 0.1);
                    break;
                default: voice.Play(random.Next(3) * 0.01); break;
            }

            // No clip is longer than two seconds, so a place outside this range belongs to no
            // clip.
            Assert.InRange(voice.Time, 0, 2);
            Assert.InRange(voice.SmoothTime, 0, 2);
            if (i % 4 == 0) Thread.SpinWait(random.Next(2000)); // some orders come together, others while the device is at work
        }

        // The lower bound proves that there was sound; the upper one holds the sum of six voices
        // to full scale.
        Assert.InRange(await device, 0.1f, 1.0001f);
    }

    [Fact]
    public void Values_that_are_no_number_are_refused()
    {
        var studio = new Studio();
        var voice = studio.Voice(Signals.Sine(440));
        Assert.Throws<ArgumentOutOfRangeException>(() => voice.Time = double.NaN);
        Assert.Throws<ArgumentOutOfRangeException>(() => voice.Speed = float.NaN);
        Assert.Throws<ArgumentOutOfRangeException>(() => voice.Volume = float.NaN);
        Assert.Throws<ArgumentOutOfRangeException>(() => voice.Play(double.NaN));
        voice.Play();
        // A sine of amplitude 0.5 has a loudness of 0.5 / √2, about 0.354, so the refused values
        // left the voice at normal volume.
        Assert.InRange(Signals.Loudness(studio.Play(1)), 0.35, 0.36);
    }
}
