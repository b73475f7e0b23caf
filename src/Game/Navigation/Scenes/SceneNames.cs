using Starlume.Engine;

namespace Starlume;

public static class SceneNames
{
    /// <summary>The name by which templates, the screen stacks and the analytics know a screen.</summary>
    public static string GetSceneName(this Scenes scene) => scene.ToString();

    /// <summary>The game has this screen, as a scene or as a view.</summary>
    public static bool HasTemplate(this Scenes scene) =>
        Template.TryFind(StateViewRegistry.NameOf(scene) is { } view ? StateViewRegistry.Folder + view : "Scenes/" + scene) != null;
}

public static class ExtentionHelpers
{
    public static string GetName(this Scenes scene) => scene.GetSceneName();
}
