using MeltySynth;

namespace Starlume.SongMaker.Sound;

/// <summary>An instrument of the General MIDI sound font.</summary>
/// <param name="program">General MIDI program, 0 to 127.</param>
/// <param name="drums">The program is a drum kit; pitches are its drums.</param>
public sealed class FontSource(int program, bool drums = false) : ISoundSource
{
    /// <summary>The sound font's file: FluidR3_GM, from the Debian package fluid-soundfont-gm.</summary>
    public static string Path { get; set; } = "/usr/share/sounds/sf2/FluidR3_GM.sf2";

    private static readonly Lazy<SoundFont> Font = new(() => new SoundFont(Path));

    /// <summary>Players of slow instruments start a little early so that they are heard in time, and so do ours.</summary>
    public void Render(IReadOnlyList<Tone> tones, Stereo target)
    {
        var attacks = drums ? [] : tones.Select(tone => tone.Pitch).Distinct().ToDictionary(pitch => pitch, Attack);
        Play([.. tones.Select(tone => tone with { Start = tone.Start - attacks.GetValueOrDefault(tone.Pitch) })], target);
    }

    /// <summary>How long a note takes until it is heard to begin, in seconds.</summary>
    private double Attack(int pitch)
    {
        const double start = 0.1;
        const double likely = 0.04;
        var test = new Stereo(Stereo.Rate / 2);
        Play([new Tone(start, 0.3, pitch, 1)], test);
        return Math.Clamp(likely + Onsets.Offset(test, start + likely), 0, 0.08);
    }

    private void Play(List<Tone> tones, Stereo target)
    {
        // A short block keeps the notes within a third of a millisecond of their place.
        var synthesizer = new Synthesizer(Font.Value,
            new SynthesizerSettings(Stereo.Rate) { BlockSize = 16, EnableReverbAndChorus = false });
        var channel = drums ? 9 : 0;
        synthesizer.ProcessMidiMessage(channel, 0xC0, program, 0);
        var events = tones
            .SelectMany(tone => new[] { (At: tone.Start, On: true, tone), (At: tone.Start + tone.Length, On: false, tone) })
            .OrderBy(e => e.At).ThenBy(e => e.On);
        var position = 0;
        foreach (var (at, on, tone) in events)
        {
            RenderTo((int)(at * Stereo.Rate));
            if (on)
                synthesizer.NoteOn(channel, tone.Pitch, (int)Math.Clamp(100 * Math.Sqrt(tone.Level), 1, 127));
            else
                synthesizer.NoteOff(channel, tone.Pitch);
        }
        RenderTo(target.Length);

        void RenderTo(int end)
        {
            end = Math.Min(end, target.Length);
            if (end <= position)
                return;
            synthesizer.Render(target.Left.AsSpan(position, end - position), target.Right.AsSpan(position, end - position));
            position = end;
        }
    }
}
