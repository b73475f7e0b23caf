/*
 * Runs the tool from the command line: it fixes the culture, takes out the font option, and lets
 * the first word left choose which Workshop steps run. The exit code is 0 for success, 1 for a
 * failed check or a FormatException, and 2 for an unknown command.
 */
using System.Globalization;
using Starlume.SongMaker;
using Starlume.SongMaker.Sound;

// Comes before any parsing, since scores and tables read and write numbers such as 0.25 by the
// current culture.
CultureInfo.DefaultThreadCurrentCulture = CultureInfo.CurrentCulture = CultureInfo.InvariantCulture;
var words = args.ToList();
// The option may stand anywhere, with its path right after it. Both words are removed so that the
// command comes first again.
if (words.IndexOf("--soundfont") is var option and >= 0)
{
    FontSource.Path = words[option + 1];
    words.RemoveRange(option, 2);
}

try
{
    return Run(Workshop.Find());
}
catch (FormatException e)
{
    Console.Error.WriteLine(e.Message);
    return 1;
}

int Run(Workshop workshop)
{
    switch (words.FirstOrDefault())
    {
        case null:
            workshop.MakeCharts();
            workshop.MakeAnalyses();
            // An empty list is also what "songs" without names passes on.
            workshop.MakeSongs([]);
            workshop.MakeSounds();
            return 0;
        case "charts":
            workshop.MakeCharts();
            return 0;
        case "songs":
            workshop.MakeCharts();
            workshop.MakeSongs(words[1..]);
            return 0;
        case "analyses":
            workshop.MakeAnalyses();
            return 0;
        case "sounds":
            workshop.MakeSounds();
            return 0;
        case "check":
            return workshop.Check(words[1..]) ? 0 : 1;
        default:
            Console.Error.WriteLine("""
                SongMaker                 makes every song, the song table and every sound effect again
                SongMaker charts          makes the charts and the song table
                SongMaker songs NAME...   makes some songs again, and all charts
                SongMaker analyses        makes the files from which the game generates levels
                SongMaker sounds          makes the sound effects and the menu's music
                SongMaker check NAME...   measures finished songs and checks their charts; all of them without a name
                  --soundfont PATH        where FluidR3_GM.sf2 lies
                """);
            return 2;
    }
}
