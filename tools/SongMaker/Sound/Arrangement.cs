using Starlume.SongMaker.Scores;

namespace Starlume.SongMaker.Sound;

/// <summary>What one instrument plays in one role through the whole song.</summary>
/// <param name="Gain">The highest gain that any part of the song gives it.</param>
public sealed record Track(string Name, Instrument Instrument, string Role, List<Tone> Tones, double Gain);

/// <summary>Plays a score's parts out into one track for each instrument and role.</summary>
public sealed class Arrangement(Score score)
{
    private readonly Dictionary<(string, string), Track> _tracks = [];

    public static List<Track> Of(Score score)
    {
        var arrangement = new Arrangement(score);
        foreach (var part in score.Parts)
        {
            foreach (var layer in part.Band.Layers)
                arrangement.Play(part, layer);
        }
        return [.. arrangement._tracks.Values.Where(track => track.Tones.Count > 0)];
    }

    private void Play(Part part, Layer layer)
    {
        var role = layer.Pattern is "melody" or "second" ? layer.Pattern : "";
        var instrument = Instruments.Find(layer.Instrument, score.Fact("kit", "club"));
        if (!_tracks.TryGetValue((layer.Instrument, role), out var track))
            track = new Track(layer.Instrument, instrument, role, [], layer.Gain);
        _tracks[(layer.Instrument, role)] = track with { Gain = Math.Max(track.Gain, layer.Gain) };

        if (role.Length > 0)
        {
            foreach (var note in role == "melody" ? part.Tune.Melody : part.Tune.Second)
                Add(track, part.Start + note.Tick, note.Length, note.Pitch + layer.Transpose, layer.Gain * Accent(note.Tick));
            return;
        }
        var length = layer.Pattern.Length * Ticks.PerStep;
        var (first, end) = layer.Where switch
        {
            "once" => (0, length),
            "last" => (part.Tune.Length - length, part.Tune.Length),
            _ => (0, part.Tune.Length),
        };
        for (var step = 0; first + step * Ticks.PerStep < end; step++)
            PlayStep(track, part, layer, first, step, end);
    }

    private void PlayStep(Track track, Part part, Layer layer, int first, int step, int end)
    {
        var pattern = layer.Pattern;
        var mark = pattern[step % pattern.Length];
        var tick = first + step * Ticks.PerStep;
        var chord = part.Tune.Chords.Last(chord => chord.Tick <= tick);
        var held = mark == '-';
        if (held)
        {
            // A held note is struck again where the chord changes under it.
            if (chord.Tick != tick || step == 0)
                return;
            mark = pattern[..(step % pattern.Length)].TrimEnd('-').LastOrDefault('.');
        }
        if (mark == '.')
            return;

        var steps = 1;
        while (tick + steps * Ticks.PerStep < end && pattern[(step + steps) % pattern.Length] == '-'
            && (step + steps) % pattern.Length != 0)
            steps++;
        var length = steps * Ticks.PerStep;
        var level = layer.Gain * mark switch { 'X' => 1.3, 'o' => 0.45, _ => 1 } * Accent(tick);
        var instrument = track.Instrument;
        if (instrument.Register == 0 || track.Name is "riser" or "fall")
        {
            Add(track, part.Start + tick, length, instrument.Drum ?? 60, level);
            return;
        }
        length = Math.Min(length, chord.Tick + chord.Length - tick);
        var register = instrument.Register + layer.Transpose;
        if (mark is 'x' or 'X' or 'o')
        {
            foreach (var tone in chord.Tones)
                Add(track, part.Start + tick, length, Near(chord.Root + tone, register), level / Math.Sqrt(chord.Tones.Count));
        }
        else
        {
            var root = Near(mark == '1' || mark == '8' ? chord.Bass : chord.Root, register);
            Add(track, part.Start + tick, length, root + chord.Interval(mark), level);
        }
    }

    /// <summary>Bars, then beats, then what lies between them: players lean on them without thinking.</summary>
    private double Accent(int tick) => tick % score.Bar == 0 ? 1 : tick % Ticks.PerQuarter == 0 ? 0.92 : 0.82;

    private void Add(Track track, int tick, int length, int pitch, double level)
    {
        var start = score.Seconds(score.Place(tick));
        // A breath between the notes keeps repeated ones apart.
        var end = score.Seconds(score.Place(tick + length)) - 0.012;
        track.Tones.Add(new Tone(start, end - start, pitch, level));
    }

    /// <summary>The pitch of that name that lies closest to the register, from a tritone below to just under one above.</summary>
    private static int Near(int pitch, int register) => register - 6 + ((pitch - register + 6) % 12 + 12) % 12;
}
