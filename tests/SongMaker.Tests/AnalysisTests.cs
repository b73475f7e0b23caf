/*
 * Opens the shipped analyses with the workshop's key, which goes into a static field first, and
 * compares their vocal onsets, in seconds, with the scores' milliseconds.
 */
using Stagemill;

namespace Starlume.SongMaker.Tests;

public class AnalysisTests
{
    [Fact]
    public void The_shipped_analyses_open_with_the_games_key_and_follow_their_scores()
    {
        var workshop = Workshop.Find();
        StagemillGenerator.TOKEN = workshop.LevelKey;
        Assert.All(workshop.Analyses(), song => Assert.Equal(
            song.Analysis.OnsetVocal.Select(onset => (onset.Time / 1000f, (int)onset.Midi)),
            new StagemillGenerator(File.ReadAllBytes(song.Path), true).VocalOnset!.Select(onset => (onset.Time, onset.Midi))));
    }
}
