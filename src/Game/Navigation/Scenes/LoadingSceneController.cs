namespace Starlume;

/// <summary>The controller of the loading screen, which only shows its template.</summary>
public sealed class LoadingSceneController : SSController;
