using System.Numerics;
using Starlume.Engine;

namespace Starlume;

/// <summary>Builds the backdrop of the current theme.</summary>
public static class BackdropLoader
{
    /// <summary>The themes that have a backdrop. Others get the first one.</summary>
    public static readonly string[] Themes =
        ["DEFAULT", "POPULAR", "POPULAR_FADED", "BLUESKY", "VALLEY", "SUMMER", "ROCKCONCERT", "WORLDCUP", "INDEPENDENCEDAY"];

    private const string Folder = "ThemesActionPhase/";

    /// <summary>Themes that are as large as the board's world; the others are ten times larger.</summary>
    private static readonly string[] LifeSize = ["DEFAULT", "INDEPENDENCEDAY"];

    /// <param name="view">Shows the board; the backdrop fills it.</param>
    public static void Load(Node themesParent, Camera view)
    {
        var id = GlobalService.Instance.actionPhaseThemes;
        // The id comes from the song table, which may come from a server.
        var template = id.All(letter => char.IsAsciiLetterOrDigit(letter) || letter == '_') ? Template.TryFind(Folder + id) : null;
        var theme = (template ?? Template.Find(Folder + "DEFAULT")).Build<ActionPhaseBGMainGameController>(themesParent);
        theme.Node.Scale = new Vector2(LifeSize.Any(theme.Node.Name.Contains) ? 1 : 0.1f);
        theme.Fit(view);
        StarlumeGameplayData.Instance.currentThemes = theme;
        LogV2.Log(theme.Node.Name);
    }
}
