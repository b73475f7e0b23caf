/*
 * Changes the theme 20 times in a running game and returns by how many megabytes the process has
 * grown since the second change. Growth waits after each change until the shop has selected the
 * theme, then draws three frames with it. Megabytes collects garbage before it reads the working
 * set, which includes native memory.
 */
using System.Diagnostics;
using SkiaSharp;
using Starlume.Engine;
using Starlume.Game.Tests;
using Starlume.Game.Tests.Themes;

namespace Starlume.Benchmarks;

/// <summary>A player looks at every theme of the shop.</summary>
public sealed class ThemeShopBenchmarks : IBenchmarks
{
    public IEnumerable<Benchmark> All => [new("Memory after 20 changes of theme, above that after the second", 10, "MB", Growth)];

    private static double Growth()
    {
        using var game = LocalServices.StartGame();
        using var bitmap = new SKBitmap(1920, 1080, SKColorType.Bgra8888, SKAlphaType.Opaque);
        using var pixels = bitmap.PeekPixels();
        using var renderer = new StripRenderer(pixels);
        Prefs.SetInt("song_start_total", 3);
        var shop = game.LoadSong().themeShop;
        var ids = shop.themesToUnlock;
        double second = 0;
        for (var change = 1; change <= 20; change++)
        {
            var id = ids[(change - 1) % ids.Count];
            if (id != ThemeIds.Default) ThemedGame.Load(game, ThemeIds.AssetOf(id));
            shop.StartLoadTheme(id);
            game.Until(() => ThemeShop.themeSelected == id, what: id);
            for (var frame = 0; frame < 3; frame++)
            {
                game.Run(0.2);
                renderer.Draw();
            }

            // What the first two changes load once does not count as growth.
            if (change == 2) second = Megabytes();
        }

        return Megabytes() - second;
    }

    private static double Megabytes()
    {
        // Finalizers run between the two collections, so the second can free what they let go.
        GC.Collect();
        GC.WaitForPendingFinalizers();
        GC.Collect(GC.MaxGeneration, GCCollectionMode.Aggressive, blocking: true, compacting: true);
        using var self = Process.GetCurrentProcess();
        return self.WorkingSet64 / 1e6;
    }
}
