using Starlume.Engine;

namespace Starlume;

public delegate void SSCallBackDelegate(SSController ctrl);

public delegate void NoParamCallback();

/// <summary>Where the player is, for the analytics.</summary>
public enum SceneLocationForAnalytics
{
    home, discovery, result, loading, gameplay, revive, setting, login, leaderboard, shop, sub_offer, sub_catalog, battle_mode, profile,
    kid_sub_offer, mission,
}

/// <summary>What the main menu's bars show on a screen.</summary>
public enum MainMenuState { HideAll, ShowTopBar, ShowBottomBar, ShowAll, None, HideTopBar }

/// <summary>The music rule of a screen.</summary>
public enum Bgm { NONE, SAME, PLAY, CUSTOM }

/// <summary>How a screen comes and goes; "back" when another one lies above it.</summary>
public enum AnimType { NO_ANIM, SHOW, SHOW_BACK, HIDE, HIDE_BACK }

/// <summary>A camera that keeps a depth of its own, whatever layer its screen gets.</summary>
[AuthoredRecord]
public sealed class OverrideCameraDepth
{
    public Camera? cam;
    public int depth;
}
