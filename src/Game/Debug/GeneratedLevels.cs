using Starlume.Engine;

namespace Starlume;

/// <summary>
/// Lets testers play the songs that ship with an analysis on a level generated from it, in place of their hand-made chart.
/// </summary>
public sealed class GeneratedLevels : StateView
{
    private const string Extension = ".zelbp4";

    /// <summary>Copied for each song.</summary>
    public Node row = null!;

    public static IEnumerable<ConfigSongDataItem> Songs => ConfigManager.Instance.configSongData!.records
        .Where(song => GlobalService.Instance.ShippedFile(AnalysisUrl(song), (int)song.versionNoteData) != null);

    public static void Open() => ViewFramework.OpenPopup(nameof(GeneratedLevels));

    /// <summary>
    /// Plays a copy of the song through the level loader, and puts the player into the generator's A/B test for this run.
    /// </summary>
    public static void Play(ConfigSongDataItem original)
    {
        var tests = AbtestController.Instance;
        if (tests.GetModelAb(ABName.AB_STAGE_MILL) == null)
            tests.listAllAbtestModel.Add(new AbTestModel { abName = nameof(ABName.AB_STAGE_MILL) });

        var song = original.Clone();
        song.urlNoteData = AnalysisUrl(original);
        song.musicaliztionMidi = "";
        song.forceLinkS3 = 1;
        // The tile length and the sections of the hand-made chart do not apply: an analysis is in the time of the recording.
        song.noteTimeUnit = 0;
        song.UpdateSongTrackClip("0;0;0");
        song.UpdateSongSpeed("1;1;1");
        new SongStart(song).Go();
    }

    public override void OnCreate()
    {
        foreach (var song in Songs)
        {
            var copy = row.Copy(row.Parent);
            copy.Name = song.songName;
            copy.Active = true;
            copy.GetInChildren<UiText>()!.Text = song.songName;
            copy.Get<UiButton>()!.Click.Add(() => Play(song));
        }
    }

    private static string AnalysisUrl(ConfigSongDataItem song) => Path.ChangeExtension(song.urlNoteData, Extension);
}
