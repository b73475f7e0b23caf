using Starlume.Engine;

namespace Starlume.BeatCheck;

/// <summary>The tiles that the game makes for a recording.</summary>
public sealed class Tiles
{
    /// <param name="attacks">What begins in the recording, to tell whether it does so where there is no tile.</param>
    public Tiles(AudioClip clip, Attacks attacks)
    {
        var info = new AudioInfo(clip.Name, clip);
        var notes = info.GetPerfectPeakNote(info.Data, info.Channels, findFirstBeat: true, minLevel: 0);
        var windows = info.GetSampleEvent(info.Data, info.Channels, findFirstBeat: true);
        Tempo = info.BPM;
        Starts = notes.ConvertAll(note => note.begin.timeAppear);
        Longest = notes.Max(note => note.end.beat - note.begin.beat);
        var gaps = notes.Select(note => note.end).Prepend(windows[0].begin)
            .Zip(notes.Select(note => note.begin).Append(windows[^1].end), (from, to) => (from, to, Beats: to.beat - from.beat)).ToList();
        LongestGap = gaps.Max(gap => gap.Beats);
        // What begins less than a quarter beat before a tile belongs to it.
        var usual = Starts.Select(start => attacks.Strongest(start - 0.03, start + 0.03)).Order().ElementAt(Starts.Count / 2);
        Skipped = gaps.Where(gap => gap.Beats > MostBeats)
            .Select(gap => attacks.Strongest(gap.from.timeAppear + 0.03, gap.to.timeAppear - 0.25 / info.BPS) / usual).Append(0).Max();
    }

    /// <summary>Beats that a tile, or a gap between two tiles, may last unless the music stands still.</summary>
    private const double MostBeats = 4;

    public int Tempo { get; }

    /// <summary>Seconds.</summary>
    public List<double> Starts { get; }

    /// <summary>Beats.</summary>
    public double Longest { get; }

    /// <summary>Beats without a tile, from the first sound to the last.</summary>
    public double LongestGap { get; }

    /// <summary>The strongest attack in any longer gap than allowed, as a share of the usual attack at a tile.</summary>
    public double Skipped { get; }
}

/// <summary>How the tiles of a song lie whose notes are known.</summary>
public sealed class KnownResult
{
    public KnownResult(KnownSong song)
    {
        var clip = song.Clip();
        var attacks = Attacks.Of(song.Notes, clip.Length);
        Tiles = new Tiles(clip, attacks);
        OnTune = Share(Tiles.Starts);
        LastFifth = Share(Tiles.Starts.Where(start => start > clip.Length * 0.8));
        Shift = attacks.Shift(Tiles.Starts);

        double Share(IEnumerable<double> starts) =>
            starts.Select(start => song.Melody.Any(note => Math.Abs(note - start) <= 0.04) ? 1.0 : 0).DefaultIfEmpty().Average();
    }

    public Tiles Tiles { get; }

    /// <summary>The share of tiles within 40 ms of a note of the tune.</summary>
    public double OnTune { get; }

    /// <summary>The same near the end, where a grid would have drifted furthest.</summary>
    public double LastFifth { get; }

    /// <summary>Milliseconds by which all tiles would have to be moved to lie best on the notes, drums included.</summary>
    public double Shift { get; }
}
