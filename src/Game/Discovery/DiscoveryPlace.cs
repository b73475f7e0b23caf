namespace Starlume;

/// <summary>
/// Where the player is on the discovery page: a grid, a song list above it, and the lists reached through suggestions. Each move
/// also updates the location that the analytics report.
/// </summary>
public static class DiscoveryPlace
{
    public static BackupGridDiscovery? Grid => Player.BackupGrid;

    /// <summary>The song list on top.</summary>
    public static BackupSongListDiscovery? List => Player.BackUpStack.TryPeek(out var suggested) ? suggested : Player.BackupSong;

    private static PlayerDataService Player => PlayerDataService.Instance;
    private static GlobalService Session => GlobalService.Instance;

    public static void OpenGrid(DiscoveryKind kind)
    {
        Player.BackupGrid = new(kind);
        ScenePopupTracking.StoreCurrentPopup(SeeAllName(kind));
        Report();
    }

    /// <summary>A list that opens above another one counts as a suggestion.</summary>
    public static void OpenList(BackupSongListDiscovery list)
    {
        if (Player.BackupSong == null)
        {
            Player.BackupSong = list;
        }
        else
        {
            Player.BackUpStack.Push(list);
            Player.Suggestion = list.Position;
            Session.AddSuggestionItem(list.Entry.Name, list.Position);
        }

        Report();
    }

    /// <summary>Closes a suggested list, else the song list, else the grid. Returns false when none is open.</summary>
    public static bool Back()
    {
        if (Player.BackUpStack.TryPop(out _)) Session.RemoveSuggestionItem();
        else if (Player.BackupSong != null) Player.BackupSong = null;
        else if (Grid != null) CloseGrid();
        else return false;
        ScenePopupTracking.RemoveCurrentPopup("see_all");
        Report();
        return true;
    }

    public static void Clear()
    {
        var wasOpen = Session.IsShowingDiscoveryList();
        CloseGrid();
        Player.BackupSong = null;
        Player.BackUpStack.Clear();
        Player.SearchText = "";
        Player.DiscoverySection = "";
        if (wasOpen) Report();
    }

    /// <summary>For a tile that leads away without a list of this page: a playlist or a shard song.</summary>
    public static void ReportSection(DiscoveryKind kind)
    {
        var section = DiscoveryCatalogue.Layout.SectionOf(kind);
        Player.DiscoverySection = section.name;
        Session.SetDiscoverySubLoc(section, "", 0);
    }

    /// <summary>Takes back <see cref="ReportSection"/>, so that a song found by the search is not put down to that section.</summary>
    public static void LeaveSection()
    {
        if (Player.DiscoverySection.Length > 0) Report();
    }

    private static string SeeAllName(DiscoveryKind kind) => "see_all " + DiscoveryCatalogue.Layout.SectionOf(kind).name;

    private static void CloseGrid()
    {
        if (Grid is { } grid) ScenePopupTracking.RemoveCurrentPopup(SeeAllName(grid.Kind));
        Player.BackupGrid = null;
    }

    private static void Report()
    {
        var list = Player.BackupSong;
        if ((list?.Entry.Kind ?? Grid?.Kind) is not { } kind)
        {
            Player.DiscoverySection = "";
            Session.ResetDiscoveryCache();
            return;
        }

        var section = DiscoveryCatalogue.Layout.SectionOf(kind);
        Player.DiscoverySection = section.name;
        Session.discoverySeeAllClicked = Grid != null;
        Session.SetDiscoverySubLoc(section, list?.Entry.Name ?? "", list?.Position ?? 0);
    }
}
