using System.Collections;
using Starlume.Engine;

namespace Starlume;

/// <summary>
/// What the start of the game runs before anything asks for a setting, a test or a text. It waits a moment for the remote
/// values, since an install that starts without them is drawn into no test.
/// </summary>
public static class ConfigurationStart
{
    private const double LongestWait = 5; // seconds

    public static IEnumerator Run()
    {
        GameSettingInitial.Instance.LoadLocalGameVersions();
        GameSettingInitial.Instance.LoadTexts();
        var remote = FireBaseConfigManager.Instance;
        remote.InitializeFirebase();
        var latest = Clock.RealTime + LongestWait;
        yield return Wait.Until(() => remote.fetchCompleteOK || Clock.RealTime >= latest);
        AbtestController.Instance.RunAbSystem(remote.fetchCompleteOK);
        // From now on the copy of the last fetch is good for this build of the game.
        Prefs.SetString(GameConsts.LAST_GAME_VERSION, GameConsts.BUILD_NUMBER);
    }
}
