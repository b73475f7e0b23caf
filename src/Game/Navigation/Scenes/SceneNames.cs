namespace Starlume;

public static class SceneNames
{
    /// <summary>The name by which templates, the screen stacks and the analytics know a screen.</summary>
    public static string GetSceneName(this Scenes scene) => scene.ToString();
}

public static class ExtentionHelpers
{
    public static string GetName(this Scenes scene) => scene.GetSceneName();
}
