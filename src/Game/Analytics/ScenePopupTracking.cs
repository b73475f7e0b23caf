namespace Starlume;

/// <summary>Where the player is, as the context of events.</summary>
public static class ScenePopupTracking
{
    public static string CurrentScene { get; private set; } = "";

    public static void StoreCurrentScene(string name) => CurrentScene = name;
    public static void StoreCurrentPopup(string name) => LogV2.Log(LogV2Type.SCENE_TRANSITION, "popup " + name);
    public static void RemoveCurrentPopup(string name) => LogV2.Log(LogV2Type.SCENE_TRANSITION, "popup closed " + name);
}
