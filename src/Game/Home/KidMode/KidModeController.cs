using Starlume.Engine;

namespace Starlume;

/// <summary>Stub of the top bar's kid-mode control.</summary>
public sealed class KidModeController : Component
{
    public void Refresh() { }
}

/// <summary>Stub of the data for a child's profile.</summary>
public sealed class KidModeProfilePopupData
{
    public bool showSetting;
}
