using System.Globalization;

namespace Starlume;

/// <summary>
/// How fast the view climbs at each moment of a loop, in world units a second: the song's speed, which may change with its
/// tempo, times the factor of the section; it creeps while a big tile is tapped. Times are seconds since the song's beginning
/// at the speed that the loop plays. A section with a factor also sounds that much faster in the song's recording than it is
/// written in the chart.
/// </summary>
internal sealed class BoardSpeed(float tileHeight)
{
    /// <summary>A big tile stays at the line for its taps, from a moment before its note on.</summary>
    private const double Creep = 0.1, CreepLead = 0.2;

    private readonly record struct Section(double Written, double Heard, double Factor);

    private readonly List<(double From, double Speed)> pieces = [];
    private readonly List<(NoteData Note, double From, double Until)> creeps = [];
    private readonly List<(double Time, float Speed)> tempo = [];
    private readonly List<Section> sections = [];

    /// <summary>The factor by which the song's chart was spread; long tiles are shortened by it.</summary>
    public float ContentSpeed { get; private set; } = 1;

    /// <param name="speed">For songs that bring none of their own.</param>
    public void SetSong(ConfigSongDataItem song, float speed)
    {
        var starts = Read(song.str_SongClip, out var isBroken);
        if (isBroken) AnalyticsHelper.LogDevError($"trackDuration:{song.str_SongClip}:{song.songName}");
        ReadSections(starts, Read(song.str_SongSpeed, out _));
        tempo.Clear();
        if (song.speedByTempo is { Count: > 0 } speeds)
            foreach (var (time, own) in speeds) tempo.Add((Heard(time), own));
        else tempo.Add((0, song.speedByNoteBot > 0 ? song.speedByNoteBot : speed));
        ContentSpeed = song.manualContentSpeed > 0 ? song.manualContentSpeed : 1;
    }

    /// <summary>Lays out the speeds for a loop that plays this many times as fast.</summary>
    public void Begin(float scale, IReadOnlyList<NoteData> notes)
    {
        creeps.Clear();
        pieces.Clear();
        for (var i = 0; i < notes.Count; i++)
        {
            if (notes[i].type != NoteDataType.Big_Tile) continue;
            var creep = CreepOf(notes, i);
            creeps.Add((notes[i], creep.From, creep.Until));
            pieces.Add((creep.From / scale, 0));
            pieces.Add((creep.Until / scale, 0));
        }

        foreach (var (time, _) in tempo) pieces.Add((time / scale, 0));
        foreach (var section in sections) pieces.Add((section.Heard / scale, 0));
        pieces.Sort(static (a, b) => a.From.CompareTo(b.From));
        for (var i = 0; i < pieces.Count; i++)
        {
            var time = pieces[i].From * scale + 1e-4;
            pieces[i] = (pieces[i].From, FullSpeed(time) * (IsCreeping(time) ? Creep : 1) * scale);
        }
    }

    /// <summary>
    /// When the middle of a note's tile is at the line, in seconds of the clip: for a big tile, half-way through its creep.
    /// </summary>
    public double MiddleOf(NoteData note)
    {
        foreach (var creep in creeps)
            if (creep.Note == note) return (creep.From + creep.Until) / 2;
        return note.timeAppearScaleApplied;
    }

    public double At(double time)
    {
        if (pieces.Count == 0) return 0;
        var speed = pieces[0].Speed;
        for (var i = 1; i < pieces.Count && pieces[i].From <= time; i++) speed = pieces[i].Speed;
        return speed;
    }

    /// <summary>How far the view climbs from one moment to another; negative when the second one is earlier.</summary>
    public double Distance(double from, double to)
    {
        if (to < from) return -Distance(to, from);
        var distance = 0.0;
        for (var i = 0; i < pieces.Count; i++)
        {
            var begin = i == 0 ? from : Math.Max(from, pieces[i].From);
            var end = i == pieces.Count - 1 ? to : Math.Min(to, pieces[i + 1].From);
            if (end > begin) distance += (end - begin) * pieces[i].Speed;
        }

        return distance;
    }

    /// <summary>The creep of a big note, begun later or ended earlier where its tile would otherwise cover a neighbour.</summary>
    private (double From, double Until) CreepOf(IReadOnlyList<NoteData> notes, int index)
    {
        const int neighbours = 3;
        var note = notes[index];
        double time = note.timeAppearScaleApplied;
        var (wantedFrom, wantedUntil) = (time - CreepLead, time + note.durationScaleApplied);

        // The moments at which the tile's middle could be at the line, were the view to go on at full speed.
        var earliest = double.MinValue;
        for (var i = Math.Max(0, index - neighbours); i < index; i++)
        {
            var before = notes[i];
            var tile = tileHeight / Math.Min(FullSpeed(before.timeAppearScaleApplied), FullSpeed(time));
            var top = before.timeAppearScaleApplied + Math.Max(tile, before.durationScaleApplied) - tile / 2;
            earliest = Math.Max(earliest, top + tile * BigTile.Height / 2);
        }

        var latest = double.MaxValue;
        if (index + 1 < notes.Count)
        {
            var next = notes[index + 1].timeAppearScaleApplied;
            latest = next - tileHeight * (BigTile.Height + 1) / 2 / Math.Min(FullSpeed(next), FullSpeed(time));
        }

        // The creep itself makes a little room, which depends on its length: a few rounds settle both.
        var (from, until) = (wantedFrom, wantedUntil);
        for (var round = 0; round < 4; round++)
        {
            var half = Creep * (until - from) / 2;
            from = Math.Clamp(earliest - half, wantedFrom, wantedUntil);
            until = Math.Clamp(latest + half, from, wantedUntil);
        }

        return (from, until);
    }

    private double FullSpeed(double time) => Tempo(time) * Factor(time) * ContentSpeed;

    private void ReadSections(List<float> starts, List<float> factors)
    {
        sections.Clear();
        for (var i = 0; i < Math.Max(1, Math.Min(starts.Count, factors.Count)); i++)
            sections.Add(new Section(i < starts.Count ? starts[i] : 0, Heard(i < starts.Count ? starts[i] : 0),
                i < factors.Count && factors[i] > 0 ? factors[i] : 1));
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
        foreach (var (_, from, until) in creeps)
            if (time >= from && time < until) return true;
        return false;
    }

    /// <summary>What is not a number reads as 0.</summary>
    private static List<float> Read(string text, out bool isBroken)
    {
        var numbers = new List<float>();
        isBroken = false;
        foreach (var part in text.Split(';', StringSplitOptions.RemoveEmptyEntries))
        {
            isBroken |= !float.TryParse(part, NumberStyles.Float, CultureInfo.InvariantCulture, out var number);
            numbers.Add(number);
        }

        return numbers;
    }
}
