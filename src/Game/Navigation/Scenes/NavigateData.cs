namespace Starlume;

/// <summary>A request to the home screen: open a tab and walk a path of sections inside it.</summary>
public sealed class NavigateData
{
    public MergeSceneType mergeScene;
    public string[] paths = [];
    public Action? onSuccess;
    public Action? onFail;
}

/// <summary>The home screen as navigation actions see it.</summary>
public interface INavigationTarget
{
    /// <summary>Ends in one of the request's two callbacks.</summary>
    void Navigate(NavigateData? request);
}
