/*
 * Lists one row that opens the kid profile without data, so in its settings state, after filling
 * an empty name with "Tester".
 */
namespace Starlume;

internal sealed class KidModeGMRows : IGMRows
{
    public IEnumerable<GMRow> Rows => [new GMScreen(Scenes.KidModeProfilePopup, OpenProfile)];

    // The profile does not close without a name.
    private static void OpenProfile()
    {
        var profile = PlayerDataService.Instance.GetPlayerData();
        if (profile.kidProfileName.Length == 0) profile.kidProfileName = "Tester";
        SceneManager.Instance.OpenScreen(Scenes.KidModeProfilePopup);
    }
}
