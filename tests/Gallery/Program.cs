/*
 * Runs the gallery's command line: Main picks a command by its first argument and reads the others
 * by position. Named and Starting look up samples and throw if there are none, which Main turns
 * into a message and exit code 1. ContactSheet.Write and Check return false for a faulty sample,
 * which also ends in 1; an unknown or incomplete command prints the help and ends in 2.
 */
using Starlume.Desktop;
using Starlume.Engine;
using Starlume.Game.Tests;

namespace Starlume.Gallery;

/// <summary>Shows the samples that the screens declare beside their tests.</summary>
internal static class Program
{
    private const string Help = """
        gallery list [PREFIX]                       names of the samples
        gallery show NAME [LANGUAGE]                the sample in a window, to play on from there
        gallery png NAME FILE.png [LANGUAGE]        its picture; needs no display
        gallery sheet FILE.png [PREFIX] [LANGUAGE]  a contact sheet; further pages are FILE-2.png and so on
        gallery check [PREFIX]                      the faults that the gallery test would find
        LANGUAGE is English, German, Russian, Japanese and so on; for a sheet also several, separated by commas.
        """;

    private static int Main(string[] arguments)
    {
        try
        {
            switch (arguments.ElementAtOrDefault(0))
            {
                case "list":
                    foreach (var sample in Starting(At(1))) Console.WriteLine(sample.Name);
                    return 0;
                // The guards count the command itself, so "show" without a name falls through to
                // the help.
                case "show" when arguments.Length > 1:
                    Show(Named(At(1)), LanguageAt(2));
                    return 0;
                case "png" when arguments.Length > 2:
                    using (var game = Named(At(1)).Open(LanguageAt(3))) game.Picture(At(2));
                    return 0;
                case "sheet" when arguments.Length > 1:
                    // The language is the third argument after the command's name, so it can only
                    // be given together with a prefix. "English,German" becomes two cells for each
                    // sample.
                    return ContactSheet.Write(At(1), Starting(At(2)), LanguageAt(3).Split(',')) ? 0 : 1;
                case "check":
                    return Check(Starting(At(1))) ? 0 : 1;
                default:
                    Console.Error.WriteLine(Help);
                    return 2;
            }
        }
        catch (Exception exception) when (exception is ArgumentException or InvalidOperationException or TimeoutException)
        {
            Console.Error.WriteLine(exception.Message);
            return 1;
        }

        // Arguments that were left out read as empty text here and as English below, so the
        // commands need no null checks.
        string At(int index) => arguments.ElementAtOrDefault(index) ?? "";
        string LanguageAt(int index) => arguments.ElementAtOrDefault(index) ?? "English";
    }

    /// <summary>
    /// The whole name must match, including case; a prefix is not enough.
    /// </summary>
    private static Sample Named(string name) =>
        Sample.All.FirstOrDefault(sample => sample.Name == name) ?? throw new ArgumentException($"There is no sample '{name}'.");

    private static List<Sample> Starting(string prefix) =>
        Sample.All.Where(sample => sample.Name.StartsWith(prefix, StringComparison.Ordinal)).ToList() is { Count: > 0 } samples
            ? samples
            : throw new ArgumentException($"No sample's name starts with '{prefix}'.");

    /// <summary>The sample is reached headless, in a temporary data folder; then the window takes over its world.</summary>
    private static void Show(Sample sample, string language)
    {
        // The sample comes first because the window shows the world it has built. Disposal runs
        // the other way round: sound, window, game.
        using var game = sample.Open(language);
        // A missing display becomes an exception that Main catches, and the game already opened is
        // still disposed on the way.
        using var window = Window.TryOpen(new Options(), out var reason) ?? throw new InvalidOperationException($"No display: {reason}");
        using var sound = new SoundDevice();
        // The console is attached only now, so log lines written while the sample was being
        // reached do not go through it.
        EngineLog.Written += new ConsoleLog(isVerbose: false).Write;
        window.Run();
    }

    /// <summary>
    /// All samples are checked even after a fault, so that one run lists everything; the result is
    /// true only if none had any.
    /// </summary>
    private static bool Check(List<Sample> samples)
    {
        var isSound = true;
        foreach (var sample in samples)
        {
            var start = System.Diagnostics.Stopwatch.GetTimestamp();
            var faults = SampleCheck.FaultsOf(sample);
            Console.WriteLine($"{sample.Name} ({System.Diagnostics.Stopwatch.GetElapsedTime(start).TotalSeconds:0.00} s)");
            foreach (var fault in faults) Console.WriteLine($"  {fault}");
            isSound &= faults.Count == 0;
        }

        return isSound;
    }
}
