using System.Globalization;

namespace Starlume;

/// <summary>
/// How fast the view climbs at each moment of a loop, in world units a second: the song's speed, which may change with its
/// tempo, times the factor of the section; it creeps while a big tile is tapped. Times are seconds since the song's beginning
/// at the speed that the loop plays. Charts count theirs on an axis on which each section is shortened by its factor; the sound
/// knows nothing of that, and so <see cref="SongTime"/> takes it back.
/// </summary>
internal sealed class BoardSpeed
{
    /// <summary>A big tile stays at the line for its taps, from a moment before its note on.</summary>
    private const double Creep = 0.1, CreepLead = 0.2;

    private readonly List<(double From, double Speed)> pieces = [];
    private readonly List<(double From, double Until)> creeps = [];
    private readonly List<(float time, float speed)> tempo = [];
    private List<float> starts = [];
    private List<float> factors = [];
    private float contentSpeed = 1;

    /// <param name="speed">For songs that bring none of their own.</param>
    public void SetSong(ConfigSongDataItem? song, float speed, string trackDuration, string trackScale)
    {
        tempo.Clear();
        if (song?.speedByTempo is { Count: > 0 } speeds) tempo.AddRange(speeds);
        else tempo.Add((0, song is { speedByNoteBot: > 0 } ? song.speedByNoteBot : speed));
        contentSpeed = song is { manualContentSpeed: > 0 } ? song.manualContentSpeed : 1;
        starts = Read(trackDuration, song?.songName);
        factors = Read(trackScale, song?.songName);
    }

    /// <summary>Lays out the speeds for a loop that plays so many times as fast.</summary>
    public void Begin(float scale, IReadOnlyList<NoteData> notes)
    {
        creeps.Clear();
        foreach (var note in notes)
            if (note.type == NoteDataType.Big_Tile) creeps.Add((SongTime(note.timeAppearScaleApplied) - CreepLead, SongTime(note.timeAppearScaleApplied) + note.duration));
        pieces.Clear();
        foreach (var (from, until) in creeps)
        {
            pieces.Add((from / scale, 0));
            pieces.Add((until / scale, 0));
        }

        foreach (var (time, _) in tempo) pieces.Add((time / scale, 0));
        foreach (var start in starts) pieces.Add((start / scale, 0));
        pieces.Sort(static (a, b) => a.From.CompareTo(b.From));
        for (var i = 0; i < pieces.Count; i++)
        {
            var songTime = pieces[i].From * scale + 1e-4;
            pieces[i] = (pieces[i].From, Tempo(songTime) * Factor(songTime) * (IsCreeping(songTime) ? Creep : 1) * contentSpeed * scale);
        }
    }

    /// <summary>The factor by which the song's chart was spread; long tiles are shortened by it.</summary>
    public float ContentSpeed => contentSpeed;

    /// <summary>The second of the song's sound that a chart means.</summary>
    public double SongTime(double chartTime)
    {
        var (chartStart, start, factor) = (0.0, 0.0, FactorOf(0));
        for (var i = 1; i < starts.Count; i++)
        {
            var next = chartStart + (starts[i] - start) / factor;
            if (next > chartTime) break;
            (chartStart, start, factor) = (next, starts[i], FactorOf(i));
        }

        return start + (chartTime - chartStart) * factor;
    }

    public double At(double time)
    {
        var speed = pieces[0].Speed;
        for (var i = 1; i < pieces.Count && pieces[i].From <= time; i++) speed = pieces[i].Speed;
        return speed;
    }

    /// <summary>How far the view climbs from one moment to another.</summary>
    public double Distance(double from, double to)
    {
        var distance = 0.0;
        for (var i = 0; i < pieces.Count; i++)
        {
            var begin = i == 0 ? from : Math.Max(from, pieces[i].From);
            var end = i == pieces.Count - 1 ? to : Math.Min(to, pieces[i + 1].From);
            if (end > begin) distance += (end - begin) * pieces[i].Speed;
        }

        return distance;
    }

    private double Tempo(double songTime) => tempo[Math.Max(0, tempo.FindLastIndex(entry => entry.time <= songTime))].speed;

    private bool IsCreeping(double songTime)
    {
        foreach (var (from, until) in creeps)
            if (songTime >= from && songTime < until) return true;
        return false;
    }

    private double Factor(double songTime)
    {
        var factor = FactorOf(0);
        for (var i = 1; i < starts.Count && starts[i] <= songTime; i++) factor = FactorOf(i);
        return factor;
    }

    private double FactorOf(int section) => section < factors.Count && factors[section] > 0 ? factors[section] : 1;

    private static List<float> Read(string text, string? song)
    {
        var numbers = new List<float>();
        foreach (var part in text.Split(';', StringSplitOptions.RemoveEmptyEntries))
        {
            if (!float.TryParse(part, NumberStyles.Float, CultureInfo.InvariantCulture, out var number))
                ReportLogService.LogException($"trackDuration:{text}:{song}");
            numbers.Add(number);
        }

        return numbers;
    }
}
