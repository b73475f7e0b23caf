using Starlume.Engine;

namespace Starlume;

/// <summary>Stub of the battle page: it knows no path and has no hints.</summary>
public sealed class ModeMenuController : Component
{
    public void Navigate(NavigateData request) => Helpers.Callback(request.onFail);
    public void CheckShowMusicNoteGuideline() { }
    public void CheckShowOnboarding() { }
}
