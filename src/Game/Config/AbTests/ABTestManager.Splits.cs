using Starlume.Engine;

namespace Starlume;

/// <summary>The players' groups of the older theme split.</summary>
public enum ABSceneThemesAug2
{
    None = -1,
    Current,
    Op1,
    Op2,
    Op3,
    Op4,
}

// The older splits, whose percentages are in the game configuration.
public sealed partial class ABTestManager
{
    public const string SmoothPlayKey = "ABgameplayjuly7";

    private int valueAbGamePLay = -1;

    public ABSceneThemesAug2 currThemes = ABSceneThemesAug2.None;

    /// <summary>The video of the onboarding.</summary>
    public int ABTestingOnboardingVideo() => GetIndexInList(ConfigManager.Instance.configs.listPercenABTestVideoOnboarding);

    public int GetABGamePlaySmooth() => valueAbGamePLay == -1 ? valueAbGamePLay = Prefs.GetInt(SmoothPlayKey) : valueAbGamePLay;

    public bool CheckOffTutorial() => false;

    public int OptionABShop() => 0;

    public int ABTestLife_July3() => 15;

    /// <summary>The variant of a screen that this player gets. No screen has variants at present.</summary>
    public Scenes ABScene(Scenes scene) => scene;

    public void GMSetShop(int option)
    {
        Store(ShopKey, option);
        Tests.DebugInfo("shop changed. play song for change UI");
    }

    public void GMsetThemes(int option)
    {
        Store(ThemesKey, option);
        Tests.DebugInfo("change themes. restart game");
    }

    /// <summary>A weighted draw; the first weight of 100 or more wins without one.</summary>
    public int GetIndexInList(List<float> weights)
    {
        var forced = weights.FindIndex(weight => weight >= 100);
        if (forced >= 0)
            return forced;
        var draw = Rand.Range(0f, weights.Sum());
        Tests.DebugInfo("ran " + draw);
        var sum = 0f;
        var index = weights.FindIndex(weight => (sum += weight) > draw);
        if (index >= 0)
            Tests.DebugInfo("i " + index);
        return Math.Max(0, index);
    }
}
