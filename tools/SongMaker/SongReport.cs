using Starlume.SongMaker.Charts;
using Starlume.SongMaker.Scores;
using Starlume.SongMaker.Sound;

namespace Starlume.SongMaker;

/// <summary>Measures a finished sound file against its chart.</summary>
public sealed class SongReport
{
    private readonly Score _score;
    private readonly Chart _chart;
    private readonly double _seconds;
    private readonly double _loudness;
    private readonly double _peak;
    private readonly double _firstBeat;
    private readonly double _heard;

    public SongReport(Score score, Chart chart, Stereo sound)
    {
        (_score, _chart) = (score, chart);
        _seconds = (double)sound.Length / Stereo.Rate;
        _loudness = Loudness.Measure(sound);
        _peak = 20 * Math.Log10(Mastering.TruePeak(sound));
        _firstBeat = Onsets.Offset(sound, chart.Seconds(chart.Tiles[0].Tick));
        _heard = Onsets.Share(sound, chart.Tiles.Select(tile => chart.Seconds(tile.Tick)).ToList());
    }

    public override string ToString()
    {
        var kinds = string.Join(' ', _chart.Tiles.GroupBy(tile => tile.Pair ? "Pair" : $"{tile.Kind}").OrderBy(kind => kind.Key).Select(kind => $"{kind.Key} {kind.Count()}"));
        return $"{_score.Name,-22} {_seconds,5:0.0} s {_loudness,6:0.0} LUFS {_peak,5:0.0} dB  first beat {_firstBeat * 1000,4:0} ms  "
            + $"{_heard,4:0%} on an onset  {_chart.Tiles.Count / _seconds,4:0.0} tiles/s, {_chart.Seconds(_chart.Unit) * 1000:0} ms each  {kinds}";
    }

    public IEnumerable<string> Faults()
    {
        if (Math.Abs(_loudness + 12) > 1)
            yield return $"{_loudness:0.0} LUFS in place of -12";
        if (_peak > -1)
            yield return $"peaks of {_peak:0.0} dB";
        if (Math.Abs(_firstBeat) > 0.01)
            yield return $"the first beat is {_firstBeat * 1000:0} ms from its place in the chart";
        if (_heard < 0.9)
            yield return $"only {_heard:0%} of the tiles fall on an audible onset";
        foreach (var fault in ChartRules.Check(_chart, _seconds))
            yield return fault;
    }
}
