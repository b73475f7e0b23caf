/*
 * Runs the drawing tool from the command line and reports success or failure by its exit code.
 * Main picks the drawers from the arguments, they draw, and SpriteNotes.Write then saves the notes
 * that were collected meanwhile. Resources is found once, by walking up from the working
 * directory, and Shapes and SpriteNotes build their paths on it.
 */
namespace Starlume.ArtMaker;

/// <summary>Draws the pictures that the game ships: all of them, or those of the part that the argument names.</summary>
static class Program
{
    /// <summary>
    /// Drawers without a key here, such as Backdrops and Marks, run only through DrawAll. The key
    /// "avatars" runs Faces.DrawSpecial, whereas DrawAll runs Faces.Draw.
    /// </summary>
    static readonly Dictionary<string, Action> Parts = new()
    {
        ["older"] = Themes.OlderSet.Draw,
        ["skins"] = Board.Skins.Draw,
        ["covers"] = Covers.CoverSet.Draw,
        ["avatars"] = Covers.Faces.DrawSpecial,
        ["discovery"] = Discovery.DiscoverySet.Draw,
        ["emblems"] = Emblems.Draw,
        ["goods"] = Goods.Draw,
        ["battle"] = Battle.Draw,
        ["seasons"] = SeasonRewards.Draw,
        ["flash"] = Flash.Draw,
        ["events"] = Events.Draw,
        ["vip"] = Membership.Draw,
    };

    /// <summary>content/Resources of the worktree that the tool runs in.</summary>
    public static string Resources { get; } = FindResources();

    static int Main(string[] arguments)
    {
        if (arguments is ["themes", .. var ids]) Themes.ThemeSet.Draw(ids);
        else if (arguments is []) DrawAll();
        else if (Parts.TryGetValue(arguments[0], out var draw)) draw();
        else
        {
            Console.Error.WriteLine($"Nothing is called {arguments[0]}. There are themes [ID...], {string.Join(", ", Parts.Keys)}.");
            return 1;
        }

        // This must follow the drawing, because Write saves only what Add has collected by then.
        SpriteNotes.Write();
        return 0;
    }

    static void DrawAll()
    {
        Themes.ThemeSet.Draw([]);
        Themes.OlderSet.Draw();
        Board.Tiles.Draw();
        Board.LongTiles.Draw();
        Board.Effects.Draw();
        Board.Digits.Draw();
        Board.Skins.Draw();
        Backdrops.Draw();
        Covers.CoverSet.Draw();
        Covers.Faces.Draw();
        Discovery.DiscoverySet.Draw();
        Emblems.Draw();
        Goods.Draw();
        Battle.Draw();
        SeasonRewards.Draw();
        Flash.Draw();
        Events.Draw();
        Marks.Draw();
        Membership.Draw();
        Welcome.Draw();
    }

    static string FindResources()
    {
        // The nearest match wins: from /repo/tools it tries /repo/tools/content/Resources, then
        // /repo/content/Resources. GetDirectoryName gives null at the root, which ends the search.
        for (var folder = Directory.GetCurrentDirectory(); folder != null; folder = Path.GetDirectoryName(folder))
        {
            var resources = Path.Combine(folder, "content", "Resources");
            if (Directory.Exists(resources)) return resources;
        }

        throw new DirectoryNotFoundException("Run the tool inside the repository.");
    }
}
