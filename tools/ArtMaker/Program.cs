namespace Starlume.ArtMaker;

/// <summary>
/// Draws every picture that the game ships: "dotnet run --project tools/ArtMaker". With "mock FOLDER" it also puts them
/// together to a play board, a list and a sheet of all icons, to be looked at. "themes [ID...]" draws only themes,
/// "covers" only covers.
/// </summary>
static class Program
{
    /// <summary>content/Resources of the worktree that the tool runs in.</summary>
    public static string Resources { get; } = FindResources();

    static void Main(string[] arguments)
    {
        if (arguments is ["skins"])
        {
            Board.Skins.Draw();
            SpriteNotes.Write();
            return;
        }

        if (arguments is ["discovery"])
        {
            Discovery.DiscoverySet.Draw();
            return;
        }

        if (arguments is ["avatars"])
        {
            Covers.Faces.DrawSpecial();
            return;
        }

        if (arguments is ["goods"])
        {
            Goods.Draw();
            return;
        }

        if (arguments is ["events"])
        {
            Events.Draw();
            return;
        }

        if (arguments is ["flash"])
        {
            Flash.Draw();
            return;
        }

        if (arguments is ["vip"])
        {
            Membership.Draw();
            return;
        }

        if (arguments is ["battle"])
        {
            Battle.Draw();
            return;
        }

        if (arguments is ["seasons"])
        {
            SeasonRewards.Draw();
            return;
        }

        if (arguments is ["covers"])
        {
            Covers.CoverSet.Draw();
            return;
        }

        if (arguments is ["themes", .. var ids])
        {
            Themes.ThemeSet.Draw(ids);
            SpriteNotes.Write();
            return;
        }

        if (arguments is ["older"])
        {
            Themes.OlderSet.Draw();
            SpriteNotes.Write();
            return;
        }

        if (arguments is ["emblems"])
        {
            Emblems.Draw();
            return;
        }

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
        SpriteNotes.Write();

        if (arguments is ["mock", var folder])
        {
            Directory.CreateDirectory(folder);
            Mocks.PlayBoard.Draw(folder);
            Mocks.SongList.Draw(folder);
        }
    }

    static string FindResources()
    {
        for (var folder = Directory.GetCurrentDirectory(); folder != null; folder = Path.GetDirectoryName(folder))
        {
            var resources = Path.Combine(folder, "content", "Resources");
            if (Directory.Exists(resources)) return resources;
        }

        throw new DirectoryNotFoundException("Run the tool inside the repository.");
    }
}
