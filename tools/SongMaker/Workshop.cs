using System.Text;
using System.Xml.Linq;
using Stagemill;
using Starlume.SongMaker.Charts;
using Starlume.SongMaker.Scores;
using Starlume.SongMaker.Sound;

namespace Starlume.SongMaker;

/// <summary>The content folder, and what is made in it: from scores to sound files, charts and the song table.</summary>
public sealed class Workshop(string content)
{
    private const double SongLoudness = -12;
    private const double MenuLoudness = -18;
    private const double Ceiling = -1.05;

    /// <summary>About 110 kilobits a second: a song takes some 1.6 MB.</summary>
    private const double Quality = 3;

    private string Songs => Path.Combine(content, "songs");
    private string Resources => Path.Combine(content, "Resources");

    /// <summary>Finds the content folder above the current one.</summary>
    public static Workshop Find()
    {
        var folder = new DirectoryInfo(Directory.GetCurrentDirectory());
        while (folder is not null && !File.Exists(Path.Combine(folder.FullName, "Starlume.slnx")))
            folder = folder.Parent;
        return new Workshop(
            Path.Combine(folder?.FullName ?? throw new DirectoryNotFoundException("run this inside the repository"), "content"));
    }

    /// <summary>All charts, the song table and the tables derived from it, as they should stand in their files.</summary>
    public IEnumerable<(string Path, byte[] Content)> Charts()
    {
        var songs = ReadScores([]).OrderBy(DerivedTables.Id).ToList();
        foreach (var score in songs)
        {
            var chart = ChartMaker.Make(score);
            yield return (ChartPath(score), ChartFile.Write(chart));
            yield return (Path.ChangeExtension(ChartPath(score), LevelsFile.Extension), LevelsFile.Write(chart));
        }

        yield return (Path.Combine(Resources, "KPop_Songlist_Main_420_newBG.txt"),
            Encoding.UTF8.GetBytes(SongTable.Write(songs, SongTable.InOrder(songs))));
        foreach (var (name, text) in new DerivedTables(songs, Songs).All())
            yield return (Path.Combine(Resources, "GameCachedData", name + ".txt"), Encoding.UTF8.GetBytes(text));
    }

    public void MakeCharts()
    {
        foreach (var (path, file) in Charts())
            File.WriteAllBytes(path, file);
    }

    /// <summary>The key with which the game opens analyses.</summary>
    public string LevelKey => XElement.Load(Path.Combine(Resources, "GameKey.xml")).Element("GameKey")!.Attribute("levelKey")!.Value;

    /// <summary>The analysed songs, and where their files belong.</summary>
    public IEnumerable<(string Path, StagemillSchema.GeneralT Analysis)> Analyses() =>
        ReadScores(SongAnalysis.Songs).Select(score => (Path.ChangeExtension(ChartPath(score), ".zelbp4"), new SongAnalysis(score).Make()));

    public void MakeAnalyses()
    {
        foreach (var (path, analysis) in Analyses())
            File.WriteAllBytes(path, StagemillWriter.Write(analysis, LevelKey));
    }

    /// <summary>Makes the sound files of the named songs, or of all.</summary>
    public void MakeSongs(IReadOnlyCollection<string> names)
    {
        foreach (var score in ReadScores(names))
        {
            var sound = Publish(Mixer.Make(score), SongLoudness, AudioPath(score), score.Fact("title"), score.Fact("composer"));
            Console.WriteLine($"{score.Name}: {(double)sound.Length / Stereo.Rate:0.0} s");
        }
    }

    /// <summary>Makes the sound effects and the menu's music.</summary>
    public void MakeSounds()
    {
        foreach (var (name, sound) in EffectMaker.Make(Path.Combine(content, "sounds", "effects.txt")))
            OggFile.Write(sound, Path.Combine(Resources, "sounds", name + ".ogg"), Quality, name, "Starlume");
        foreach (var score in Directory.GetFiles(Path.Combine(content, "sounds"), "*.song").Order().Select(ScoreReader.Read))
        {
            var loop = Mixer.Loop(score);
            // Mastered twice over, so that the second time starts as the first one ended.
            var twice = new Stereo(2 * loop.Length);
            twice.Add(loop, 1);
            twice.Add(loop, 1, loop.Length);
            var sound = Mastering.Run(twice, MenuLoudness, Ceiling).Slice(loop.Length, loop.Length);
            OggFile.Write(sound, Path.Combine(Resources, "sounds", score.Name + ".ogg"), Quality, score.Name, "Starlume");
        }
    }

    /// <summary>Prints a line of measurements for each song, then what is wrong with it.</summary>
    public bool Check(IReadOnlyCollection<string> names)
    {
        var good = true;
        foreach (var score in ReadScores(names))
        {
            var chart = ChartMaker.Make(score);
            var sound = OggFile.Read(AudioPath(score));
            var report = new SongReport(chart, sound);
            Console.WriteLine(report);
            var faults = report.Faults().ToList();
            faults.ForEach(fault => Console.WriteLine($"    {fault}"));
            good &= faults.Count == 0;
        }
        return good;
    }

    /// <summary>Masters and encodes. Encoding can lift a peak again; then the next try leaves more room.</summary>
    private static Stereo Publish(Stereo mix, double loudness, string path, string title, string artist)
    {
        var ceiling = Ceiling - 0.4;
        while (true)
        {
            var sound = Mastering.Run(mix, loudness, ceiling);
            OggFile.Write(sound, path, Quality, title, artist);
            var over = 20 * Math.Log10(Mastering.TruePeak(OggFile.Read(path))) - Ceiling;
            if (over <= 0)
                return sound;
            ceiling -= over + 0.1;
        }
    }

    private IEnumerable<Score> ReadScores(IReadOnlyCollection<string> names) =>
        Directory.GetFiles(Songs, "*.song").Order().Where(
            path => names.Count == 0 || names.Contains(Path.GetFileNameWithoutExtension(path))).Select(ScoreReader.Read);

    private string ChartPath(Score score) => Path.Combine(Resources, "local_song", $"{SongTable.Version}_{SongTable.ChartFile(score)}");

    private string AudioPath(Score score) => Path.Combine(Resources, "local_song", $"{SongTable.Version}_{SongTable.AudioFile(score)}");
}
