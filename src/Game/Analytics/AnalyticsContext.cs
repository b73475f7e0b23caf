namespace Starlume;

/// <summary>What screens and gameplay publish for the parameters of events, since analytics cannot reach into them.</summary>
public static class AnalyticsContext
{
    /// <summary>Id of the chosen tab of the home's song list.</summary>
    public static string SelectedSongTab { get; set; } = "";

    /// <summary>Id of the play screen's current theme.</summary>
    public static string SelectedTheme { get; set; } = "";

    /// <summary>The item last selected in the cosmetic shop.</summary>
    public static ConfigCosmeticsShopModel? SelectedShopItem { get; set; }

    /// <summary>Returns the playlist whose view is on top of the view stack, or null.</summary>
    public static Func<Playlist?>? ViewedPlaylist { get; set; }

    /// <summary>The notes of the current game; they stay for its result.</summary>
    public static IReadOnlyList<NoteData> Notes { get; set; } = [];

    /// <summary>Length of the game's song in seconds; it stays for the result.</summary>
    public static float ClipLength { get; set; }

    /// <summary>A board exists.</summary>
    public static bool HasBoard { get; set; }
}
