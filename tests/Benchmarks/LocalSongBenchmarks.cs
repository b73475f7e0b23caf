/*
 * Imports a local mp3 through the game's own file popup while frames run at about 60 a second, and
 * reports the total time and the longest frame. Both rows call Import, which repeats the whole
 * import for each value and keeps one of its two results. They share one game and one drawing
 * surface, so Import first removes what an earlier run has left.
 */
using System.Diagnostics;
using SkiaSharp;
using Starlume.Engine;
using Starlume.Game.Tests;

namespace Starlume.Benchmarks;

/// <summary>The import of an mp3 of four minutes, in real time. It is mono unless STARLUME_MP3 names another file.</summary>
public sealed class LocalSongBenchmarks : IBenchmarks
{
    public IEnumerable<Benchmark> All
    {
        get
        {
            using var game = new GameDriver();
            using var surface = SKSurface.Create(new SKImageInfo(588, 1045));
            var file = Environment.GetEnvironmentVariable("STARLUME_MP3") ?? FourMinutes();
            yield return new Benchmark("Import of an mp3 of four minutes: until it is playable", 3000, "ms",
                () => Import(game, file, surface).Total);
            yield return new Benchmark("Import of an mp3 of four minutes: the worst frame", 16.7, "ms",
                () => Import(game, file, surface).Worst);
        }
    }

    private static string FourMinutes()
    {
        // Sixteen copies in a row play as one long song, because an mp3 is a sequence of frames
        // without a length that binds the whole file.
        var part = File.ReadAllBytes(Path.Combine(Files.ContentFolder, "Resources", "Firstsnow.mp3"));
        return FileUtilities.SaveFile([.. Enumerable.Repeat(part, 16).SelectMany(bytes => bytes)], "four.mp3")!;
    }

    private static (double Total, double Worst) Import(GameDriver game, string file, SKSurface surface)
    {
        var songs = LocalSong.LocalSongPackData!.songDataItems;
        // The loop below ends when this list is no longer empty, so it must start empty.
        songs.Clear();
        // With the cached notes of an earlier run the import would skip the work that is to be
        // measured.
        FileUtilities.DeleteFile(AudioNoteGenerator.CacheNameOf(file));
        var popup = (FileBrowsePopup)ViewFramework.OpenPopup(LocalSongPack.Popup)!;
        game.Run(1);
        Renderer.Draw(surface.Canvas, 588, 1045);
        var watch = Stopwatch.StartNew();
        var worst = 0.0;
        popup.GenerateLocalSongData(LocalAudio.UrlOf(file));
        for (var last = 0.0; songs.Count == 0;)
        {
            if (watch.Elapsed.TotalSeconds > 60) throw new InvalidOperationException($"{file} was not imported.");
            var start = watch.Elapsed.TotalMilliseconds;
            // The game gets the real time since the last frame began, in seconds: a start at 50 ms
            // after one at 33 ms gives 0.017. A slow frame therefore makes the next step longer.
            World.Frame((start - last) / 1000);
            Renderer.Draw(surface.Canvas, 588, 1045);
            last = start;
            var time = watch.Elapsed.TotalMilliseconds - start;
            worst = Math.Max(worst, time);
            // Sleeps for the rest of the frame, 11.7 ms after 5 ms of work. The pause is part of
            // the total but not of the worst frame.
            if (time < 1000 / 60.0) Thread.Sleep(TimeSpan.FromMilliseconds(1000 / 60.0 - time));
        }

        return (watch.Elapsed.TotalMilliseconds, worst);
    }
}
