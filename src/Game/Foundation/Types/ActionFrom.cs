namespace Starlume;

/// <summary>Where an action came from. A song that an action starts carries the word as its play type.</summary>
public static class ActionFrom
{
    public const string LOCAL_NOTIFICATION = "ln";
    public const string PUSH_NOTIFICATION = "pn";
    public const string INGAME_POPUP = "igpopup";
    public const string DEEPLINK = "deeplink";

    /// <summary>True for notifications and popups inside the game, also with a word before or after.</summary>
    public static bool IsFromActionSystem(string? placement) =>
        placement is not null
        && (placement.Contains(LOCAL_NOTIFICATION) || placement.Contains(PUSH_NOTIFICATION) || placement.Contains(INGAME_POPUP));
}
