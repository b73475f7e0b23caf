/*
 * Takes all its sound measurements once, in the constructor, so that ToString and Faults judge the
 * same numbers without going through the samples again. ToString gives one line of figures, while
 * Faults yields a message for each limit that is broken and then passes on those of ChartRules.
 */
using Starlume.SongMaker.Charts;
using Starlume.SongMaker.Sound;

namespace Starlume.SongMaker;

/// <summary>Measures a finished sound file against its chart.</summary>
public sealed class SongReport
{
    private readonly Chart _chart;
    private readonly double _seconds;
    private readonly double _loudness;
    private readonly double _peak;
    private readonly double _firstBeat;
    private readonly double _lastBeats;
    private readonly double _heard;

    public SongReport(Chart chart, Stereo sound)
    {
        _chart = chart;
        _seconds = (double)sound.Length / Stereo.Rate;
        _loudness = Loudness.Measure(sound);
        // Amplitude to decibels: a peak of 1 is 0 dB, one of 0.5 about -6 dB.
        _peak = 20 * Math.Log10(Mastering.TruePeak(sound));
        _firstBeat = Onsets.Offset(sound, chart.Seconds(chart.Tiles[0].Tick));
        // Index 24 is the median of 49 sorted offsets, so a few stray tiles do not move it. A
        // chart with fewer than 25 tiles throws here.
        _lastBeats = chart.Tiles.TakeLast(49).Select(tile => Onsets.Offset(sound, chart.Seconds(tile.Tick))).Order().ElementAt(24);
        _heard = Onsets.Share(sound, chart.Tiles.Select(tile => chart.Seconds(tile.Tick)).ToList());
    }

    public override string ToString()
    {
        var kinds =
            string.Join(' ',
                _chart.Tiles.GroupBy(tile => tile.Pair ? "Pair" : $"{tile.Kind}").OrderBy(kind => kind.Key).Select(
                    kind => $"{kind.Key} {kind.Count()}"));
        return $"{_chart.Score.Name,-22} {_seconds,5:0.0} s {_loudness,6:0.0} LUFS {_peak,5:0.0} dB  first beat {_firstBeat * 1000,3:0} ms, last ones {_lastBeats * 1000,3:0} ms  "
            + $"{_heard,4:0%} on an onset  {_chart.Tiles.Count / _seconds,4:0.0} tiles/s, {ChartFile.NoteTimeUnit(_chart.Score):0} ms each  {kinds}";
    }

    public IEnumerable<string> Faults()
    {
        // Anything from -13 to -11 LUFS passes.
        if (Math.Abs(_loudness + 12) > 1)
            yield return $"{_loudness:0.0} LUFS in place of -12";
        if (_peak > -1)
            yield return $"peaks of {_peak:0.0} dB";
        if (Math.Abs(_firstBeat) > 0.01)
            yield return $"the first beat is {_firstBeat * 1000:0} ms from its place in the chart";
        // Offsets are in seconds, so the limit is 10 ms; a fault here with a good first beat
        // points to drift.
        if (Math.Abs(_lastBeats) > 0.01)
            yield return $"the last beats are {_lastBeats * 1000:0} ms from their places in the chart";
        if (_heard < 0.9)
            yield return $"only {_heard:0%} of the tiles fall on an audible onset";
        foreach (var fault in ChartRules.Check(_chart, _seconds))
            yield return fault;
    }
}
