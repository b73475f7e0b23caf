namespace Starlume;

/// <summary>A request to the home screen: open a tab and walk a path of sections inside it.</summary>
public sealed class NavigateData
{
    public MergeSceneType mergeScene;
    public string[] paths = [];
    public Action? onSuccess;
    public Action? onFail;
}
