using System.Globalization;

namespace Starlume;

/// <summary>
/// How fast the view climbs at each moment of a loop, in world units a second: the song's speed, which may change with its
/// tempo, times the factor of the section; it creeps while a big tile is tapped. Times are seconds since the song's beginning
/// at the speed that the loop plays. A section with a factor also sounds that much faster in the song's recording than it is
/// written in the chart.
/// </summary>
internal sealed class BoardSpeed
{
    /// <summary>A big tile stays at the line for its taps, from a moment before its note on.</summary>
    private const double Creep = 0.1, CreepLead = 0.2;

    private readonly record struct Section(double Written, double Heard, double Factor);

    private readonly List<(double From, double Speed)> pieces = [];
    private readonly List<(double From, double Until)> creeps = [];
    private readonly List<(double Time, float Speed)> tempo = [];
    private readonly List<Section> sections = [];

    /// <summary>The factor by which the song's chart was spread; long tiles are shortened by it.</summary>
    public float ContentSpeed { get; private set; } = 1;

    /// <param name="speed">For songs that bring none of their own.</param>
    public void SetSong(ConfigSongDataItem? song, float speed, string trackDuration, string trackScale)
    {
        ReadSections(Read(trackDuration, song?.songName), Read(trackScale, song?.songName));
        tempo.Clear();
        if (song?.speedByTempo is { Count: > 0 } speeds)
            foreach (var (time, own) in speeds) tempo.Add((Heard(time), own));
        else tempo.Add((0, song is { speedByNoteBot: > 0 } ? song.speedByNoteBot : speed));
        ContentSpeed = song is { manualContentSpeed: > 0 } ? song.manualContentSpeed : 1;
    }

    /// <summary>Lays out the speeds for a loop that plays so many times as fast.</summary>
    public void Begin(float scale, IReadOnlyList<NoteData> notes)
    {
        creeps.Clear();
        pieces.Clear();
        foreach (var note in notes)
        {
            if (note.type != NoteDataType.Big_Tile) continue;
            var creep = (From: note.timeAppearScaleApplied - CreepLead, Until: (double)note.timeAppearScaleApplied + note.durationScaleApplied);
            creeps.Add(creep);
            pieces.Add((creep.From / scale, 0));
            pieces.Add((creep.Until / scale, 0));
        }

        foreach (var (time, _) in tempo) pieces.Add((time / scale, 0));
        foreach (var section in sections) pieces.Add((section.Heard / scale, 0));
        pieces.Sort(static (a, b) => a.From.CompareTo(b.From));
        for (var i = 0; i < pieces.Count; i++)
        {
            var time = pieces[i].From * scale + 1e-4;
            pieces[i] = (pieces[i].From, Tempo(time) * Factor(time) * (IsCreeping(time) ? Creep : 1) * ContentSpeed * scale);
        }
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

    private void ReadSections(List<float> starts, List<float> factors)
    {
        sections.Clear();
        for (var i = 0; i < Math.Max(1, Math.Min(starts.Count, factors.Count)); i++)
            sections.Add(new Section(i < starts.Count ? starts[i] : 0, Heard(i < starts.Count ? starts[i] : 0), i < factors.Count && factors[i] > 0 ? factors[i] : 1));
    }

    /// <summary>When a moment of the written song sounds in its recording.</summary>
    private double Heard(double written)
    {
        var index = sections.FindLastIndex(section => section.Written <= written);
        return index < 0 ? written : sections[index].Heard + (written - sections[index].Written) / sections[index].Factor;
    }

    private double Tempo(double time) => tempo[Math.Max(0, tempo.FindLastIndex(entry => entry.Time <= time))].Speed;

    private double Factor(double time) => sections[Math.Max(0, sections.FindLastIndex(section => section.Heard <= time))].Factor;

    private bool IsCreeping(double time)
    {
        foreach (var (from, until) in creeps)
            if (time >= from && time < until) return true;
        return false;
    }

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
