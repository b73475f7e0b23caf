/*
 * Builds the testers' rows for A/B tests: a switch for manual mode, three older splits, and one
 * row per ABName except NONE and UNDEFINED. Picking an option in one of the per-test rows goes
 * through Choose, which edits the models that AbtestController holds in memory. While manual mode
 * is on, Choose also has the configuration saved, so the switch decides whether such a choice is
 * written out at once.
 */
using Starlume.Engine;
using static Starlume.GMGroup;

namespace Starlume;

/// <summary>The testers' choice of A/B options. A choice holds for this run; the manual mode keeps it for later ones.</summary>
public sealed class GM_ABTest : IGMRows
{
    /// <summary>
    /// A missing preference reads as -1, so manual mode is off until SetManual has stored a 1.
    /// </summary>
    public static bool IsManualSetConfigFB => Prefs.GetInt(FireBaseConfigManager.ManualPref, -1) == 1;

    public IEnumerable<GMRow> Rows =>
    [
        new GMSwitch(Tests, "Keep options, fetch nothing", () => IsManualSetConfigFB, SetManual),
        new GMChoice(Tests, "Older split: shop", ["Current", "With shop"], () => Prefs.GetInt(ABTestManager.ShopKey),
            ABTestManager.Instance.GMSetShop),
        new GMChoice(Tests, "Older split: themes (restart)", ["Current", "Op1", "Op2", "Op3", "Op4"],
            () => Prefs.GetInt(ABTestManager.ThemesKey),
            ABTestManager.Instance.GMsetThemes),
        new GMChoice(Tests, "Older split: smooth play (restart)", ["Current", "Op1", "Op2", "Op3"],
            () => Math.Clamp(Prefs.GetInt(ABTestManager.SmoothPlayKey), 0, 3), option => Prefs.SetInt(ABTestManager.SmoothPlayKey, option)),
        .. Enum.GetValues<ABName>().Except([ABName.NONE, ABName.UNDEFINED]).OrderBy(name => name.ToString(), StringComparer.Ordinal).Select(
            Test),
    ];

    public static void SetManual(bool isOn)
    {
        // Switching on saves the present configuration, including choices already made in this
        // run; switching off deletes the stored copy.
        if (isOn) FireBaseConfigManager.Instance.GM_SaveCurrentConfig();
        else Prefs.Delete(FireBaseConfigManager.CONFIG_FIREBASE_LOCAL);
        Prefs.SetInt(FireBaseConfigManager.ManualPref, isOn ? 1 : 0);
        Prefs.Save();
    }

    /// <summary>Puts the player into an option of a test, or with -1 out of the test.</summary>
    public static void Choose(ABName name, int option)
    {
        var tests = AbtestController.Instance;
        var test = tests.GetModelAbInAll(name);
        if (test == null) tests.lAllAbTest.Add(test = new AbTestModel { abName = name.ToString() });
        test.state = nameof(AbTestState.FOCUS);
        test.applyFor = "all";
        test.focusOp = option;
        test.DataTransfer = null;
        // Removing entries of the same name first keeps one per test in this list, however often
        // the tester chooses.
        tests.listAllAbtestModel.RemoveAll(joined => joined.GetAbName() == name);
        tests.listAllAbtestModel.Add(test);
        if (IsManualSetConfigFB) FireBaseConfigManager.Instance.GM_SaveCurrentConfig();
    }

    private static GMChoice Test(ABName name)
    {
        var tests = AbtestController.Instance;
        var count = tests.GetModelAbInAll(name)?.listData?.Count ?? 3;
        string[] options = ["Off", .. Enumerable.Range(0, count).Select(option => $"Option {option}")];
        // "Off" takes index 0, so row index and option differ by one: "Option 1" is index 2 and
        // calls Choose with 1, while index 0 passes -1.
        return new GMChoice(Tests, name.ToString(), options, () => tests.GetOptionAb(name) + 1, index => Choose(name, index - 1));
    }
}
