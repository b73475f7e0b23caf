/*
 * Plays made signals and a bundled song through a voice with KeepPitch set, and checks that a
 * change of speed moves events in time but leaves pitch and loudness alone. Stretch builds the
 * voice, plays the clip in the shared _studio and hands back the left channel, which the Signals
 * helpers then measure. xUnit makes a new instance for each test case, so no case hears the sound
 * of another.
 */
namespace Starlume.Engine.Tests;

/// <summary>Faster and slower songs at their own pitch.</summary>
public class StretcherTests
{
    public static readonly TheoryData<float> Speeds = new(0.5f, 0.75f, 1.25f, 1.5f, 2, 4);

    private readonly Studio _studio = new();

    [Theory]
    [MemberData(nameof(Speeds))]
    public void A_tone_keeps_its_pitch(float speed)
    {
        // The first tenth of a second is left out, so the start of the voice does not weigh on the
        // measures. A sine of amplitude 0.5 has a root mean square of 0.5 / √2 = 0.354, hence the
        // range below.
        var sound = Stretch(Signals.Sine(440, 5, 44100), speed).AsSpan(Studio.Rate / 10);
        Assert.InRange(Signals.Pitch(sound, 400, 480), 440 * 0.995, 440 * 1.005);
        Assert.InRange(Signals.Loudness(sound), 0.35, 0.36); // even, like the tone itself
    }

    [Theory]
    [MemberData(nameof(Speeds))]
    public void Drums_stay_single_and_in_their_place(float speed)
    {
        const double beat = 0.25;
        // The fixed seed gives the same noise, and so the same strikes, on each run.
        var random = new Random(1);
        // Snares of noise over a chord.
        var song = Signals.Clip(t => Chord(t) + (t < beat ? 0 : 0.6 * (random.NextDouble() * 2 - 1) * Math.Exp(-60 * (t % beat))), 5,
            44100);
        // Strikes lie beat / speed apart, 0.0625 s at speed 4, so the least distance shrinks above
        // speed 2: 0.04 / 2 = 0.02 s there. The first beat has no snare, which leaves 19 of the 20
        // beats in 5 s.
        var strikes = Signals.Strikes(Signals.WithoutBass(Stretch(song, speed)), level: 0.15f, apart: 0.04 / Math.Max(1, speed / 2));
        Assert.Equal(19, strikes.Count);
        for (var i = 0; i < strikes.Count; i++) Assert.Equal((i + 1) * beat / speed, (double)strikes[i] / Studio.Rate, 0.005);
    }

    /// <summary>
    /// Real music is denser than any made signal: its strikes are found in the plain song and looked for in the fast one.
    /// </summary>
    [Theory]
    [InlineData(1.25f)]
    [InlineData(1.5f)]
    public void The_strikes_of_a_real_song_stay_in_their_place(float speed)
    {
        using var world = new Headless();
        var file = BuiltIn.Need<AudioClip>("local_song/1_can_can");
        var samples = new float[20 * file.Frequency * file.Channels];
        file.GetSamples(samples);
        var song = new AudioClip("start", samples, file.Channels, file.Frequency);

        var plain = Signals.Rises(Stretch(song, 1));
        var fast = Signals.Rises(Stretch(song, speed));
        // A strike is a rise above 2 that is the highest within 60 places to either side. Keeping
        // 100 places from both ends holds that window inside the array.
        var strikes = Enumerable.Range(100, plain.Length - 200).Where(at => plain[at] > 2 && plain[at] == plain[(at - 60)..(at + 60)].Max())
            .ToArray();
        Assert.True(strikes.Length > 50);
        var inPlace = strikes.Count(at =>
        {
            // The window is centred on the expected place, so index 25 means no shift at all. For
            // a strike at 150 and speed 1.5 it covers 75 to 125.
            var around = fast.AsSpan((int)(at / speed) - 25, 51);
            var strongest = 0;
            for (var i = 1; i < around.Length; i++)
                if (around[i] > around[strongest]) strongest = i;
            return Math.Abs(strongest - 25) <= 5;
        });
        Assert.InRange((double)inPlace / strikes.Length, 0.95, 1); // the rest are too faint to place within 5 ms
    }

    [Fact]
    public void Changing_the_speed_amid_a_song_makes_no_click()
    {
        var voice = _studio.Voice(Signals.Sine(100, 8));
        voice.KeepPitch = true;
        voice.Play();
        foreach (var speed in new[] { 1, 1.25f, 1.5f, 1, 0.8f, 1 })
        {
            voice.Speed = speed;
            _studio.Play(0.3);
        }

        // A 100 Hz sine of amplitude 0.5 moves by at most 0.5 * 2π * 100 / 48000 = 0.0065 per
        // sample, so 0.02 leaves room for the stretching but not for a jump.
        Assert.True(Signals.LargestStep(_studio.Played) < 0.02, $"step of {Signals.LargestStep(_studio.Played)}");
    }

    private static double Chord(double t) => 0.1 * (Math.Sin(691 * t) + Math.Sin(871 * t) + Math.Sin(1035 * t) + Math.Sin(345 * t));

    private float[] Stretch(AudioClip clip, float speed)
    {
        var voice = _studio.Voice(clip);
        voice.Speed = speed;
        voice.KeepPitch = true;
        voice.Play();
        // Stops 10 ms short of the computed end: 5 s at speed 2 give 2.49 s of sound.
        return _studio.Play(clip.Length / speed - 0.01);
    }
}
