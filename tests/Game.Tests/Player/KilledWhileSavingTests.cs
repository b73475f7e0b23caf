using System.Diagnostics;
using System.Globalization;

namespace Starlume.Game.Tests.Player;

public class KilledWhileSavingTests
{
    private const int Lanes = 4;

    // Each kill starts a process, so a debug build, which is for trying things out, makes do with few.
#if DEBUG
    private const int KillsPerLane = 5;
#else
    private const int KillsPerLane = 75;
#endif

    [Fact]
    public async Task A_program_killed_while_it_saves_never_loses_what_it_had_saved() =>
        await Task.WhenAll(Enumerable.Range(0, Lanes).Select(lane => Task.Run(() => KillAgainAndAgain(lane))));

    private static void KillAgainAndAgain(int lane)
    {
        var folder = Directory.CreateTempSubdirectory("starlume-killed-").FullName;
        var random = new Random(lane);
        var saved = 0;
        for (var kill = 0; kill < KillsPerLane; kill++)
        {
            using var program = Start(folder);
            var found = Read(program) ?? throw new InvalidOperationException("The program did not start");
            // What was being written when the kill came may be there or not.
            Assert.InRange(found, saved, saved + 1);
            saved = found;
            for (var saves = random.Next(1, 20); saves > 0; saves--)
                saved = Read(program) ?? throw new InvalidOperationException("The program ended by itself");
            Thread.SpinWait(random.Next(20_000));
            program.Kill();
            while (Read(program) is { } last)
                saved = last;
            program.WaitForExit();
        }
        Assert.Empty(Directory.GetFiles(folder, "*.unreadable-*"));
        // Each start clears away what the kill before it left, so at most one is there.
        Assert.InRange(Directory.GetFiles(folder, "*.new").Length, 0, 1);
        Directory.Delete(folder, recursive: true);
    }

    private static Process Start(string folder) => Process.Start(new ProcessStartInfo("dotnet")
    {
        ArgumentList = { Path.Combine(AppContext.BaseDirectory, "Starlume.SavingPlayer.dll"), folder },
        RedirectStandardOutput = true,
    })!;

    /// <summary>The next balance that the program tells, or nothing after its end.</summary>
    private static int? Read(Process program)
    {
        var line = program.StandardOutput.ReadLine();
        return int.TryParse(line, NumberStyles.None, CultureInfo.InvariantCulture, out var balance) ? balance : null;
    }
}
