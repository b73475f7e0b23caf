using Starlume.Engine;

namespace Starlume.BeatCheck;

/// <summary>The tiles that the game makes for a recording.</summary>
public sealed class Tiles
{
    public Tiles(AudioClip clip)
    {
        var info = new AudioInfo(clip.Name, clip);
        var notes = info.GetPerfectPeakNote(info.Data, info.Channels, findFirstBeat: true, minLevel: 0);
        Tempo = info.BPM;
        Starts = notes.ConvertAll(note => note.begin.timeAppear);
        Longest = notes.Max(note => note.GetDuration()) * info.BPS;
        LongestGap = notes.Zip(notes.Skip(1)).Max(pair => pair.Second.begin.timeAppear - pair.First.end.timeAppear) * info.BPS;
    }

    public int Tempo { get; }

    /// <summary>Seconds.</summary>
    public List<double> Starts { get; }

    /// <summary>Beats.</summary>
    public double Longest { get; }

    /// <summary>Beats from the end of a tile to the next one.</summary>
    public double LongestGap { get; }
}

/// <summary>How the tiles of a song lie whose notes are known.</summary>
public sealed class KnownResult
{
    public KnownResult(KnownSong song)
    {
        var clip = song.Clip();
        Tiles = new Tiles(clip);
        OnTune = Share(Tiles.Starts);
        LastFifth = Share(Tiles.Starts.Where(start => start > clip.Length * 0.8));
        Shift = Attacks.Of(song.Notes, clip.Length).Shift(Tiles.Starts);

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
