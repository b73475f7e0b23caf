namespace Starlume;

/// <summary>What testers set for a run. The panel on which they do it is not there yet.</summary>
public static class GMTool
{
    /// <summary>The player counts as a member.</summary>
    public static bool isCheatVip;

    /// <summary>Theme of every song, whatever the song asks for; blank for none.</summary>
    public static string forcedTheme = "";

    /// <summary>The board shows where tiles can be touched.</summary>
    public static bool isShowDebugLine;
}
