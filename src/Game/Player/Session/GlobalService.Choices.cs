using Starlume.Engine;

namespace Starlume;

/// <summary>The player's choices for tiles and feedback, and what the current song makes of the screen.</summary>
public partial class GlobalService
{
    private const string HapticKey = "USER_HAPTIC_SETTING";
    internal const string IsLineFixedKey = "PREF_IS_FIXED_PERFECT_LINE";

    private static HapticType? userHapticSetting;

    private readonly Dictionary<string, int> cacheTilesStyles = [];
    private readonly List<int> listLoadingIconId = [];

    /// <summary>The feedback that the configuration and its tests choose.</summary>
    public static HapticType ConfigHaptic
    {
        get
        {
            var config = ConfigManager.Instance.configsFrb;
            var tests = AbtestController.Instance;
            if (tests.GetOptionAb(ABName.AB_MUSICALIZATION2) >= 0 && config.MusicalizationConfig is { useHaptic: false })
                return HapticType.None;
            var fallback = config?.defaultConfig.hapticTileType ?? HapticType.None;
            return Enum.TryParse<HapticType>(tests.GetDataOptionAb(ABName.AB_HAPTIC_TILE), out var kind) ? kind : fallback;
        }
    }

    /// <summary>The feedback that the player feels on hits.</summary>
    public static HapticType UserHapticSetting
    {
        get => userHapticSetting ??= Enum.TryParse<HapticType>(Prefs.GetString(HapticKey), out var kind) ? kind : ConfigHaptic;
        set
        {
            if (userHapticSetting == value)
                return;
            userHapticSetting = value;
            Prefs.SetString(HapticKey, value.ToString());
            Prefs.Save();
        }
    }

    public static bool ENABLE_SUBSCRIPTION => ConfigManager.Instance.configsFrb.enableIAP;

    /// <summary>The perfect line stays where it is.</summary>
    public bool IsFixedPerfectLine =>
        ABTestManager.Instance.ABPerfectLineOptimization3 == 0
        || (Prefs.GetInt(IsLineFixedKey) >= 1 && ABTestManager.Instance.IsABPerfectLineOptimization);

    public bool isPhone => Screen.Height / Screen.Dpi < 3.1f;

    public float GetScaleOptimizedForPortrait() => 1f - Math.Abs(0.5625f - Screen.Width / Screen.Height);

    /// <summary>Tile style of the current theme; 0 is off.</summary>
    public int GetStylesTiles()
    {
        if (!cacheTilesStyles.TryGetValue(actionPhaseThemes, out var style))
            cacheTilesStyles[actionPhaseThemes] = style = Prefs.GetInt(actionPhaseThemes + "tilesStyles", 1);
        return style;
    }

    /// <summary>Sets the style of the current theme: for good before the first reading of a run, afterwards for the run.</summary>
    public void SetStylesTiles(int styles)
    {
        if (!cacheTilesStyles.ContainsKey(actionPhaseThemes))
            Prefs.SetInt(actionPhaseThemes + "tilesStyles", styles);
        cacheTilesStyles[actionPhaseThemes] = styles;
    }

    /// <summary>The theme of the older engine brings no tile styles.</summary>
    public static bool OffStyleTile() => StarlumeGameplayData.Instance.currentThemes?.isHaveStyleNote() != true;

    /// <summary>Draws the five icons that the loading screen shows in this run.</summary>
    public void RandomLoadingIcon()
    {
        var icons = Enumerable.Range(1, 30).ToList();
        Rand.Shuffle(icons);
        listLoadingIconId.Clear();
        listLoadingIconId.AddRange(icons.Take(5));
    }

    public void CheckRandomLoadingIcon()
    {
        if (listLoadingIconId.Count == 0)
            RandomLoadingIcon();
    }

    public int GetLoadingIcon(int pos) => pos >= 0 && pos < listLoadingIconId.Count ? listLoadingIconId[pos] : 1;

    /// <summary>A countdown: "1:02:03:04" with days, "02:03:04" without.</summary>
    public string GetTimeText(TimeSpan timeLeft) => timeLeft.ToString(timeLeft.Days >= 1 ? @"d\:hh\:mm\:ss" : @"hh\:mm\:ss");
}
