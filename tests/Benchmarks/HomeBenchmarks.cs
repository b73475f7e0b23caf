using SkiaSharp;
using Starlume.Engine;
using Starlume.Game.Tests;
using Starlume.Game.Tests.Songs;

namespace Starlume.Benchmarks;

/// <summary>The song list with a catalogue of 1,000 songs, each with a cover file of its own.</summary>
public sealed class HomeBenchmarks : IBenchmarks
{
    private const int Songs = 1000;
    private const int Seconds = 10;

    public IEnumerable<Benchmark> All
    {
        get
        {
            var content = ContentWithCovers();
            using var game = new GameDriver(prepare: _ => Files.ContentFolder = content);
            ConfigManager.Instance.configSongData = SongTable.Load([.. Enumerable.Range(1, Songs).Select(SongTable.FullRow)]);
            MessageBus.Annouce(new Message(MessageBusType.ResetSongsList));
            game.Run(1);
            // As the splash does once everything has been loaded.
            Garbage.Collect();
            var list = SceneTree.Find<UiList>()!;
            using var surface = SKSurface.Create(new SKImageInfo(588, 1045));
            yield return new Benchmark("The worst frame while 1,000 songs are flung through", 16.7, "ms", () => WorstFrame(list, surface));
            Directory.Delete(content, recursive: true);
        }
    }

    /// <summary>Ten seconds in real time, so that covers have the time to load that they have in the game.</summary>
    private static double WorstFrame(UiList list, SKSurface surface)
    {
        list.ScrollTo(0);
        list.ScrollTo(Songs, Seconds);
        var worst = 0.0;
        for (var frame = 0; frame < Seconds * 60; frame++)
        {
            var time = new Benchmark("", 0, () =>
            {
                World.Frame(1 / 60.0);
                Renderer.Draw(surface.Canvas, 588, 1045);
            }).Value();
            worst = Math.Max(worst, time);
            if (time < 1000 / 60.0) Thread.Sleep(TimeSpan.FromMilliseconds(1000 / 60.0 - time));
        }

        return worst;
    }

    /// <summary>The game's own content, and a thousand covers beside it.</summary>
    private static string ContentWithCovers()
    {
        var folder = Directory.CreateTempSubdirectory("starlume-covers-").FullName;
        var own = Path.Combine(Files.ContentFolder, "Resources");
        var resources = Directory.CreateDirectory(Path.Combine(folder, "Resources")).FullName;
        foreach (var entry in Directory.EnumerateFileSystemEntries(own))
        {
            var link = Path.Combine(resources, Path.GetFileName(entry));
            if (Path.GetFileName(entry) == "covers") LinkEach(entry, link);
            else if (Directory.Exists(entry)) Directory.CreateSymbolicLink(link, entry);
            else File.CreateSymbolicLink(link, entry);
        }

        var covers = Directory.GetFiles(Path.Combine(own, "covers"));
        for (var i = 1; i <= Songs; i++) File.Copy(covers[i % covers.Length], Path.Combine(resources, "covers", $"song_number_{i}.jpg"));
        return folder;
    }

    /// <summary>Screens of the start show shipped covers, so these must stay.</summary>
    private static void LinkEach(string from, string to)
    {
        Directory.CreateDirectory(to);
        foreach (var file in Directory.EnumerateFiles(from)) File.CreateSymbolicLink(Path.Combine(to, Path.GetFileName(file)), file);
    }
}
