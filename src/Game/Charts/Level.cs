using Starlume.Engine;

namespace Starlume;

/// <summary>A song that is ready to be played. Nothing that is read later can change it.</summary>
/// <param name="Song">The song as this level plays it: a copy of its row, with what the chart says of its speeds.</param>
/// <param name="Clip">None when the song player has the song open.</param>
public sealed record Level(ConfigSongDataItem Song, Chart Chart, AudioClip? Clip)
{
    /// <summary>Tells themes, lessons and tiles which chart is played. Only the screen of the game does this, with its own level.</summary>
    public void Publish()
    {
        MidiGeneratorNew.tickPerTile = Chart.TickPerTile;
        MidiGeneratorNew.canMovePerfectLine = Chart.CanMoveLine;
        var session = GlobalService.Instance;
        session.CalcSpeedAnimBG(Chart.BeatsPerMinute);
        session.moodMapListNew = Chart.Moods;
        session.checkOverlappedNotes = Chart.MayOverlap;
        session.music_tut = Chart.NextLesson();
    }
}
