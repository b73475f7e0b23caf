/*
 * Logs the configured A/B tests first and then the player's own, split by state into running and
 * focus. That second part reads listAllAbtestModel, which RunAbSystem fills, so a call before it
 * shows no tests there.
 */
namespace Starlume;

public sealed partial class AbtestController
{
    public void DebugInfo(string text) => LogV2.Log(LogV2Type.AB_TEST, text);

    /// <summary>Writes all tests and the player's own into the log, but no option data, since that can hold keys.</summary>
    public void LogInfo()
    {
        // Lists compare by reference, so a version is found only when lAllAbTest is the very list
        // that an entry holds; otherwise -1 is logged.
        var version = ConfigManager.Instance.configsFrb.listAllAbtest_2019Jan2.Find(entry => entry.data == lAllAbTest)?.dataVersion ?? -1;
        DebugInfo("*All AbTest Config: versionAb " + version);
        foreach (var test in lAllAbTest)
            DebugInfo($"--{test.GetAbName()} state:{test.state}");
        DebugInfo("*AB test RUN choosed:");
        foreach (var test in listAllAbtestModel.FindAll(test => test.GetState() == AbTestState.RUN))
            DebugInfo($"--{test.GetAbName()} Options: {test.focusOp} data: {test.dataJsonStr.Length} characters");
        DebugInfo("*AB test FOCUS:");
        foreach (var test in listAllAbtestModel.FindAll(test => test.GetState() == AbTestState.FOCUS))
            DebugInfo($"--{test.GetAbName()} Options: {test.focusOp} applyFor: {test.applyFor} data: {test.dataJsonStr.Length} characters");
    }
}
