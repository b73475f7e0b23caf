/*
 * Measures how well generated tiles lie on music and prints a Markdown table. The first argument
 * picks the way: scores are played and compared with their known notes, at four amounts of tempo
 * change and behind four beginnings, while finished recordings are compared with attacks found in
 * the sound. Both go through Run, which checks several songs at once and keeps the results in the
 * order of the paths; rows are printed after all checks are done.
 */
using System.Globalization;
using Starlume.BeatCheck;
using Starlume.Engine;

// Set for other threads too, since Run formats rows there; figures need a decimal point whatever
// the system's language.
CultureInfo.DefaultThreadCurrentCulture = CultureInfo.CurrentCulture = CultureInfo.InvariantCulture;
double[] movements = [0, 0.03, 0.05, 0.1];
// KnownSong.Behind has no case for "nothing" and returns the song unchanged, which gives the plain
// result to compare with.
string[] fronts = ["nothing", "silence", "pad", "pickup"];
switch (args)
{
    case ["scores", var folder, .. var names]:
        Directory.CreateDirectory(folder);
        CheckScores(folder, [.. names.DefaultIfEmpty("*").SelectMany(name => Directory.GetFiles("content/songs", name + ".song")).Order()]);
        return 0;
    // The word scores without a folder matches neither case and ends in the help text.
    case [not "scores", ..]:
        CheckFiles(args);
        return 0;
    default:
        Console.Error.WriteLine("""
            Prints how well the tiles that the game makes for a player's own music lie on it, as tables in Markdown.

            BeatCheck scores FOLDER NAME...   plays our scores, all without a name, and keeps the recordings in a folder
            BeatCheck FILE...                 takes finished recordings, such as mp3 files
            """);
        return 2;
}

// Each cell has one figure for each front.
void CheckScores(string folder, string[] paths)
{
    // Makes one flat list for each song, movement by movement: 0.05 behind a pad is at 2 * 4 + 2 =
    // 10, the index that Print works out again.
    var results = Run(paths, path => movements.SelectMany(moves =>
    {
        var song = KnownSong.Play(path, moves, folder);
        return fronts.Select(front => new KnownResult(song.Behind(front)));
    }).ToList());
    Console.WriteLine("| song | " + string.Join(" | ", movements.Select(moves => moves == 0 ? "steady" : $"moving by {moves:0%}"))
        + " | last fifth, least | grid off, most | longest tile | longest gap | strongest attack in gaps over 4 beats |");
    Console.WriteLine("|---|" + string.Concat(movements.Select(_ => "---|")) + "---|---|---|---|---|");
    foreach (var (path, cases) in paths.Zip(results))
        Print(Path.GetFileNameWithoutExtension(path), i => cases[i].OnTune, cases);
    var all = results.SelectMany(cases => cases).ToList();
    // Only the shares are medians; the last five columns show the worst case of all songs.
    Print("**median**", i => Median(results.Select(cases => cases[i].OnTune)), all);
    Print("**least**", i => results.Min(cases => cases[i].OnTune), all);

    void Print(string name, Func<int, double> share, List<KnownResult> cases) => Console.WriteLine($"| {name} | "
        + string.Join(" | ",
            movements.Select(
                (_, column) => string.Join(' ', fronts.Select((_, i) => $"{100 * share(column * fronts.Length + i):0}")) + " %"))
        + $" | {cases.Min(result => result.LastFifth):0%} | {cases.Max(result => Math.Abs(result.Shift)):0} ms "
        + $"| {cases.Max(result => result.Tiles.Longest):0.0} beats | {cases.Max(result => result.Tiles.LongestGap):0.0} beats "
        + $"| {cases.Max(result => result.Tiles.Skipped):0%} |");
}

void CheckFiles(string[] paths)
{
    const int parts = 5;
    Console.WriteLine(
        "| recording | seconds | beats a minute | tiles from the attacks, in five parts | beside the beat | longest tile | longest gap "
        + "| strongest attack in gaps over 4 beats | tiles a second |");
    Console.WriteLine("|---|---|---|---|---|---|---|---|---|");
    var results = Run(paths, path =>
    {
        var clip = AudioClip.Decode(File.ReadAllBytes(path));
        var attacks = Attacks.Of(clip);
        var tiles = new Tiles(clip, attacks);
        var shifts =
            Enumerable.Range(0, parts).Select(
                part => attacks.Shift([.. tiles.Starts.Where(start => (int)(start / clip.Length * parts) == part)])).ToList();
        // True when at least three of the five parts are more than 30 ms off. A part without tiles
        // has a shift of 0 and so counts as on the beat.
        var isBeside = shifts.Count(shift => Math.Abs(shift) > 30) > parts / 2;
        return (isBeside,
            Row: $"| {Path.GetFileNameWithoutExtension(path)} | {clip.Length:0} | {tiles.Tempo} | {string.Join(' ', shifts)} ms "
            + $"| {(isBeside ? "yes" : "")} | {tiles.Longest:0.0} beats | {tiles.LongestGap:0.0} beats | {tiles.Skipped:0%} "
            + $"| {tiles.Starts.Count / clip.Length:0.0} |");
    });
    foreach (var (_, row) in results) Console.WriteLine(row);
    Console.WriteLine($"\n{results.Count(result => result.isBeside)} of {paths.Length} lie beside the beat for most of their length.");
}

static List<T> Run<T>(string[] paths, Func<string, T> check) =>
    [.. paths.AsParallel().AsOrdered().WithDegreeOfParallelism(4).Select(check)];

// An even count gives the upper of the two middle values: of four, the third.
static double Median(IEnumerable<double> values) => values.Order().ToList() is var sorted ? sorted[sorted.Count / 2] : 0;
