/*
 * Turns an instrument's name and the song's kit into a sound source with its mix settings. Pitched
 * instruments and synthesized drums are ready-made records in tables, while a General MIDI drum is
 * stored as a key and a level until Find builds an Instrument around it. Find tries the tables in
 * a fixed order, and the kit decides which kind of drum comes first. The Mixer then reads the
 * record as it renders a track: Source makes the notes, Register and Top choose the filters, and
 * Level, Pan, Reverb, Echo and Duck set the balance.
 */
namespace Starlume.SongMaker.Sound;

/// <summary>An instrument with its place in the mix.</summary>
/// <param name="Register">The MIDI pitch around which chords and patterns lie.</param>
/// <param name="Level">Loudness beside a melody, in decibels.</param>
/// <param name="Duck">How far the kick drum pushes it down, 0 to 1.</param>
/// <param name="Drum">The drum's key on the sound font's kit.</param>
/// <param name="Top">Hertz above which it is cut off, as a guitar's amplifier does.</param>
public sealed record Instrument(ISoundSource Source, int Register, double Level, double Pan = 0, double Reverb = 0.2, double Echo = 0,
    double Duck = 0, int? Drum = null, double Top = 20000);

/// <summary>Every instrument that a score can name.</summary>
public static class Instruments
{
    /// <summary>
    /// MIDI pitch 36 is the C two octaves below middle C. The Mixer takes the low end away from a
    /// track whose Register is over 45, with a high-pass at 200 Hz, or 140 Hz for a melody, so a
    /// Register of 36 keeps the bottom of the sound. Bass + 12 gives 48, above that limit, so
    /// "chipbass" and "acid" do go through the filter. Raising this number past 45 would thin out
    /// "sub", "upright" and the others that use it directly.
    /// </summary>
    private const int Bass = 36;

    /// <summary>
    /// Unnamed numbers follow the record's order: Register, Level, Pan, Reverb, Echo. "celesta"
    /// thus has Register 76, Level -9, Pan 0.15, Reverb 0.35 and Echo 0.15. As accompaniment the
    /// Mixer aims it at -20 - 9 = -29 LUFS and widens its pan to 0.15 * 1.6 = 0.24, so the left
    /// side gets 0.76 and the right side 1. "sub" with Duck 0.6 drops to 0.4 of its gain on a kick.
    /// For the roles "melody" and "second", Level is ignored. Each entry is one object shared by
    /// all lookups, and a key written twice would silently keep the later entry.
    /// </summary>
    private static readonly Dictionary<string, Instrument> Pitched = new()
    {
        // Our own synthesizer.
        ["saw"] =
            new(new Synth(new SynthPatch(Wave.Saw) { Voices = 7, Detune = 14, Sustain = 0.7, Release = 0.15, Cutoff = 5200, Sweep = 1.2 }),
                64, -6, Reverb: 0.22, Echo: 0.18, Duck: 0.35),
        ["lead"] =
            new(
                new Synth(
                    new SynthPatch(Wave.Saw)
                    {
                        Voices = 3,
                        Detune = 9,
                        Sustain = 0.75,
                        Cutoff = 3600,
                        Sweep = 1.5,
                        Vibrato = 0.18,
                        Sub = 0.2,
                    }), 72, -6, Reverb: 0.22, Echo: 0.25, Duck: 0.15),
        ["pluck"] =
            new(
                new Synth(
                    new SynthPatch(Wave.Saw)
                    {
                        Voices = 3,
                        Detune = 8,
                        Decay = 0.35,
                        Sustain = 0.05,
                        Release = 0.2,
                        Cutoff = 900,
                        Sweep = 3,
                        SweepTime = 0.12,
                    }), 69, -8, Reverb: 0.25, Echo: 0.3, Duck: 0.2),
        ["square"] =
            new(
                new Synth(
                    new SynthPatch(Wave.Pulse) { Voices = 3, Detune = 5, Sustain = 0.6, Release = 0.04, Cutoff = 9000, Vibrato = 0.15 }),
                    72, -7, Reverb: 0.06, Echo: 0.12),
        ["chip"] = new(new Synth(new SynthPatch(Wave.Pulse) { Width = 0.25, Decay = 0.15, Sustain = 0.25, Release = 0.04, Cutoff = 9000 }),
            72, -10, 0.35, 0.05, 0.1),
        ["chipbass"] = new(new Synth(new SynthPatch(Wave.Triangle) { Sustain = 0.9, Release = 0.03 }), Bass + 12, -5, Reverb: 0),
        ["pad"] =
            new(
                new Synth(
                    new SynthPatch(Wave.Saw)
                    {
                        Voices = 7,
                        Detune = 18,
                        Attack = 0.25,
                        Sustain = 0.9,
                        Release = 0.7,
                        Cutoff = 1500,
                        Resonance = 0,
                    }), 62, -12, Reverb: 0.4, Duck: 0.55),
        ["glow"] =
            new(
                new Synth(
                    new SynthPatch(Wave.Triangle) { Voices = 5, Detune = 10, Attack = 0.35, Sustain = 0.95, Release = 1.2, Cutoff = 2600 }),
                    64, -12, Reverb: 0.5, Duck: 0.4),
        ["stab"] =
            new(
                new Synth(
                    new SynthPatch(Wave.Saw)
                    {
                        Voices = 5,
                        Detune = 12,
                        Decay = 0.22,
                        Sustain = 0.15,
                        Release = 0.12,
                        Cutoff = 1800,
                        Sweep = 2,
                    }), 62, -10, Reverb: 0.25, Echo: 0.12, Duck: 0.4),
        ["bell"] =
            new(
                new Synth(
                    new SynthPatch(Wave.Sine) { Decay = 0.9, Sustain = 0, Release = 0.5, FmRatio = 3.5, FmDepth = 2.2, FmTime = 0.25 }), 76,
                    -8, Reverb: 0.4, Echo: 0.25),
        ["keys"] =
            new(
                new Synth(
                    new SynthPatch(Wave.Sine)
                    {
                        Voices = 3,
                        Detune = 4,
                        Decay = 1.1,
                        Sustain = 0.1,
                        Release = 0.25,
                        FmRatio = 1,
                        FmDepth = 1.3,
                        FmTime = 0.35,
                    }), 62, -9, Reverb: 0.25, Duck: 0.2),
        ["sub"] =
            new(new Synth(new SynthPatch(Wave.Sine) { Sustain = 0.9, Release = 0.06, Drop = 3, FmRatio = 1, FmDepth = 0.9, FmTime = 9 }),
                Bass, -4, Reverb: 0, Duck: 0.6),
        ["sawbass"] =
            new(
                new Synth(
                    new SynthPatch(Wave.Saw)
                    {
                        Voices = 3,
                        Detune = 6,
                        Spread = 0,
                        Sub = 0.6,
                        Decay = 0.25,
                        Sustain = 0.6,
                        Release = 0.06,
                        Cutoff = 500,
                        Sweep = 1.6,
                        Resonance = 0.3,
                    }), Bass, -5, Reverb: 0, Duck: 0.5),
        ["reese"] =
            new(
                new Synth(
                    new SynthPatch(Wave.Saw)
                    {
                        Voices = 5,
                        Detune = 22,
                        Spread = 0.15,
                        Sub = 0.8,
                        Sustain = 0.95,
                        Release = 0.08,
                        Cutoff = 420,
                        Resonance = 0.3,
                    }), Bass, -4, Reverb: 0, Duck: 0.5),
        ["acid"] =
            new(
                new Synth(
                    new SynthPatch(Wave.Saw)
                    {
                        Decay = 0.18,
                        Sustain = 0.3,
                        Release = 0.05,
                        Cutoff = 350,
                        Sweep = 3,
                        SweepTime = 0.1,
                        Resonance = 0.8,
                    }), Bass + 12, -9, Reverb: 0.05, Echo: 0.1, Duck: 0.4),

        // The sound font, by General MIDI program.
        ["piano"] = new(new FontSource(0), 62, -9, Reverb: 0.18),
        ["epiano"] = new(new FontSource(4), 60, -10, Reverb: 0.2, Duck: 0.2),
        ["harpsichord"] = new(new FontSource(6), 62, -11, -0.2),
        ["celesta"] = new(new FontSource(8), 76, -9, 0.15, 0.35, 0.15),
        ["glocken"] = new(new FontSource(9), 84, -12, 0.25, 0.35, 0.15),
        ["musicbox"] = new(new FontSource(10), 76, -8, Reverb: 0.35, Echo: 0.15),
        ["vibes"] = new(new FontSource(11), 67, -10, 0.2, 0.3, 0.1),
        ["marimba"] = new(new FontSource(12), 67, -9, -0.2, 0.2, 0.1),
        ["chimes"] = new(new FontSource(14), 72, -11, 0.2, 0.4),
        ["dulcimer"] = new(new FontSource(15), 67, -10, 0.25, 0.25),
        ["organ"] = new(new FontSource(19), 60, -12, Reverb: 0.4),
        ["accordion"] = new(new FontSource(21), 64, -10, 0.1, 0.15),
        ["guitar"] = new(new FontSource(24), 57, -10, -0.25, 0.2),
        ["banjo"] = new(new FontSource(105), 60, -12, -0.3, 0.12),
        ["steel"] = new(new FontSource(25), 57, -10, 0.3, 0.2),
        ["muted"] = new(new FontSource(28), 57, -12, -0.3, 0.12),
        ["overdrive"] = new(new FontSource(29), 55, -9, -0.25, 0.12, Top: 4000),
        ["distortion"] = new(new FontSource(30), 43, -8, 0.2, 0.08, Top: 3200),
        ["picked"] = new(new FontSource(34), Bass, -6, Reverb: 0.02),
        ["upright"] = new(new FontSource(32), Bass, -6, Reverb: 0.08),
        ["finger"] = new(new FontSource(33), Bass, -6, Reverb: 0.02, Duck: 0.2),
        ["violin"] = new(new FontSource(40), 74, -9, -0.15, 0.35),
        ["cello"] = new(new FontSource(42), 48, -9, 0.2, 0.35),
        ["pizzicato"] = new(new FontSource(45), 62, -9, -0.15, 0.3),
        ["harp"] = new(new FontSource(46), 64, -11, 0.3, 0.35),
        ["timpani"] = new(new FontSource(47), 43, -8, Reverb: 0.35),
        ["strings"] = new(new FontSource(48), 62, -11, Reverb: 0.35, Duck: 0.15),
        ["choir"] = new(new FontSource(52), 64, -13, Reverb: 0.5),
        ["trumpet"] = new(new FontSource(56), 69, -9, 0.1, 0.3),
        ["trombone"] = new(new FontSource(57), 48, -9, 0.25, 0.25),
        ["tuba"] = new(new FontSource(58), Bass, -7, Reverb: 0.15),
        ["horn"] = new(new FontSource(60), 58, -10, 0.2, 0.35),
        ["brass"] = new(new FontSource(61), 60, -10, Reverb: 0.25),
        ["sax"] = new(new FontSource(65), 67, -9, Reverb: 0.25),
        ["oboe"] = new(new FontSource(68), 72, -10, -0.1, 0.3),
        ["bassoon"] = new(new FontSource(70), 48, -8, 0.2, 0.2),
        ["clarinet"] = new(new FontSource(71), 67, -10, 0.1, 0.25),
        ["piccolo"] = new(new FontSource(72), 84, -12, 0.2, 0.25),
        ["flute"] = new(new FontSource(73), 76, -9, Reverb: 0.3),
        ["recorder"] = new(new FontSource(74), 76, -9, Reverb: 0.25),
        ["panflute"] = new(new FontSource(75), 76, -9, Reverb: 0.35),
        ["shamisen"] = new(new FontSource(106), 62, -10, -0.25, 0.2),
        ["koto"] = new(new FontSource(107), 67, -8, Reverb: 0.3, Echo: 0.1),

        ["riser"] = new(new SweepSource(true), 60, -9, Reverb: 0.2),
        ["fall"] = new(new SweepSource(false), 60, -10, Reverb: 0.2),
    };

    /// <summary>
    /// Each key is the kit, one space and the drum's name, exactly as Find puts them together, so
    /// an entry spelt otherwise is not found. "club" is also the fallback for the other kits, which
    /// therefore need to list only the drums that differ: "lofi" has no clap of its own and gets
    /// "club clap". A drum that only another kit has, such as "lofi vinyl", has no such fallback.
    /// Register 0 keeps the Mixer from cutting the low end, which a kick needs.
    /// </summary>
    private static readonly Dictionary<string, Instrument> Drums = new()
    {
        ["club kick"] = new(DrumSource.Kick(48, 4.5, 0.19, 0.3), 0, -4, Reverb: 0),
        ["club snare"] = new(DrumSource.Snare(185, 2800, 0.09), 0, -8, Reverb: 0.12),
        ["club clap"] = new(DrumSource.Clap(0.07), 0, -9, Reverb: 0.2),
        ["club hat"] = new(DrumSource.Metal(8200, 0.028), 0, -17, 0.15, 0.03),
        ["club open"] = new(DrumSource.Metal(7400, 0.12), 0, -15, 0.15, 0.05),
        ["club ride"] = new(DrumSource.Metal(5600, 0.3, 0, 0.6), 0, -18, -0.25, 0.08),
        ["club shaker"] = new(DrumSource.Metal(6500, 0.04, 0.02, 0), 0, -19, -0.3, 0.05),
        ["club rim"] = new(DrumSource.Knock(1700, 0.012, 0.3), 0, -15, 0.2, 0.15),
        ["club tom"] = new(DrumSource.Knock(110, 0.12, 0.2), 0, -9, 0.2, 0.15),
        ["club crash"] = new(DrumSource.Metal(3800, 0.55, 0, 0.25), 0, -13, 0.1, 0.25),
        ["club boom"] = new(DrumSource.Kick(36, 2.5, 0.75, 0.1), 0, -7, Reverb: 0.3),

        ["lofi kick"] = new(DrumSource.Kick(52, 2, 0.13, 0.12), 0, -6, Reverb: 0.03),
        ["lofi snare"] = new(DrumSource.Snare(210, 1700, 0.06), 0, -10, 0.05, 0.12),
        ["lofi hat"] = new(DrumSource.Metal(5600, 0.02, 0.002, 0.1), 0, -19, 0.2, 0.05),
        ["lofi open"] = new(DrumSource.Metal(5200, 0.09, 0.002, 0.1), 0, -18, 0.2, 0.05),
        ["lofi vinyl"] = new(DrumSource.Crackle(8), 0, -24, Reverb: 0),
        ["lofi rim"] = new(DrumSource.Knock(900, 0.014, 0.2), 0, -13, -0.1, 0.15),

        ["chip kick"] = new(DrumSource.Kick(55, 5, 0.08, 0.1), 0, -6, Reverb: 0),
        ["chip snare"] = new(DrumSource.Metal(1100, 0.05, 0, 0), 0, -11, Reverb: 0.02),
        ["chip hat"] = new(DrumSource.Metal(6000, 0.014, 0, 0.4), 0, -22, 0.1, 0),
        ["chip crash"] = new(DrumSource.Metal(2500, 0.3, 0, 0), 0, -14, Reverb: 0.05),
    };

    /// <summary>General MIDI drums, played by the sound font's kits.</summary>
    private static readonly Dictionary<string, (int Pitch, double Level)> FontDrums = new()
    {
        ["kick"] = (36, -6),
        ["rim"] = (37, -13),
        ["snare"] = (38, -8),
        ["clap"] = (39, -12),
        ["hat"] = (42, -17),
        ["open"] = (46, -16),
        ["tom"] = (45, -10),
        ["crash"] = (49, -14),
        ["ride"] = (51, -16),
        ["tambourine"] = (54, -17),
        ["cowbell"] = (56, -17),
        ["bongo"] = (60, -14),
        ["conga"] = (64, -13),
        ["shaker"] = (70, -18),
        ["triangle"] = (81, -20),
        ["woodblock"] = (76, -16),
        ["castanets"] = (85, -16),
    };

    /// <summary>
    /// The sound font's program number for each kit, handed to FontSource. Being listed here is
    /// also a switch: Find then prefers the font's drums to the synthesized ones. A new synthesized
    /// kit must therefore stay out of this table, or its own entries in Drums would not be reached.
    /// "acoustic" is 0, the same number that a failed lookup leaves behind.
    /// </summary>
    private static readonly Dictionary<string, int> FontKits =
        new() { ["acoustic"] = 0, ["room"] = 8, ["power"] = 16, ["brush"] = 40, ["orchestra"] = 48 };

    /// <summary>Finds an instrument by name; the drums' names depend on the song's kit.</summary>
    public static Instrument Find(string name, string kit)
    {
        // Pitched names come first and do not depend on the kit, so a pitched instrument named
        // like a drum would hide that drum in all kits. The dictionaries compare names exactly,
        // capitals included.
        if (Pitched.TryGetValue(name, out var instrument))
            return instrument;
        // For a kit outside FontKits, synthesized drums come first: the kit's own, then the club
        // one. With "chip", "hat" gives "chip hat" and "tom" gives "club tom". A misspelt kit
        // raises no error here and simply sounds like "club". The lookup in FontKits must stay
        // first in the condition, because it also sets program for the step below: the kit's
        // number when found, otherwise 0. A font kit makes the condition false at once and skips
        // both lookups.
        if (!FontKits.TryGetValue(kit, out var program)
            && (Drums.TryGetValue($"{kit} {name}", out instrument) || Drums.TryGetValue($"club {name}", out instrument)))
            return instrument;
        // Reached by font kits, and by other kits when no synthesized drum fits: "lofi" with
        // "cowbell" plays key 56 of program 0, the acoustic kit. Pan, Echo and Duck keep their
        // default of 0, and Register 0 also keeps the Mixer from widening the drum, as it does
        // with higher font instruments. Unlike the tables' entries, this record is new on each
        // call.
        if (FontDrums.TryGetValue(name, out var drum))
            return new Instrument(new FontSource(program, drums: true), 0, drum.Level, Reverb: kit == "orchestra" ? 0.3 : 0.1,
                Drum: drum.Pitch);
        // Lets a font kit borrow a club drum that General MIDI drums here lack: "acoustic" with
        // "boom" gives "club boom". For other kits the same lookup has already failed above, so
        // they end in the exception, as does "vinyl" with any kit but "lofi".
        return Drums.TryGetValue($"club {name}", out instrument) ? instrument : throw new FormatException($"no instrument \"{name}\"");
    }
}
