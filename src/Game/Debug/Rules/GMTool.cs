using Starlume.Engine;

namespace Starlume;

/// <summary>Opens the testers' panel on F1, and holds what testers set for one run.</summary>
public sealed class GMTool : Component
{
    public const string Key = "F1";
    public const string TestSuiteKey = "gm_tool_ad_test_suite";
    private const string ThemeKey = "PREF_OVERRIDE_THEME";

    /// <summary>The player counts as a member.</summary>
    public static bool isCheatVip;

    /// <summary>Theme of every song, whatever the song asks for; blank for none.</summary>
    public static string forcedTheme
    {
        get => Prefs.GetString(ThemeKey);
        set
        {
            Prefs.SetString(ThemeKey, value);
            Prefs.SaveSoon();
        }
    }

    /// <summary>The board shows where tiles can be touched.</summary>
    public static bool isShowDebugLine;

    /// <summary>A touch beside the tiles is ignored.</summary>
    public static bool isDisableBackTouch;

    /// <summary>Scales the tiles' hit boxes.</summary>
    public static float additionSize = 1;

    /// <summary>Shifts the tiles' hit boxes upwards, in board units.</summary>
    public static float yOffset;

    /// <summary>Shifts the tiles against their notes: 0 is one tile down, 1 one tile up.</summary>
    public static float tileSlider = 0.5f;

    /// <summary>Tiles that are made from now on take no touches.</summary>
    public static bool useTouchAssistant;

    private StateView? _panel;

    public static bool IsTestSuite => Prefs.GetInt(TestSuiteKey) == 1;

    public bool IsShown => _panel.Alive() && _panel.IsOpen;

    // The panel would be a way round the parent's PIN.
    private static bool IsAllowed =>
        ConfigManager.Instance.configs.IS_USE_GM && PlayerDataService.Instance.IsInit()
        && Prefs.GetInt(ABTestManager.KidModeKey) == 0;

    public void ShowGM(bool isShow)
    {
        if (isShow && !IsShown) _panel = ViewFramework.OpenScreen("GMPanel");
        else if (!isShow) _panel.IfAlive()?.Close();
    }

    public override void OnFrame()
    {
        if (Keys.WentDown(Key) && IsAllowed) ShowGM(!IsShown);
    }
}
