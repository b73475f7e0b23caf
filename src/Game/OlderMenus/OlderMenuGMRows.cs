/*
 * Builds the testers' rows that open the older screens and set values those screens read. The
 * screen rows go through Open, which settles the template in the scene manager's Generations
 * before it opens the scene. A changed switch shows when a screen next reads its value.
 */
using Starlume.Engine;
using Zelltone.Rovevazaz;

namespace Starlume;

/// <summary>The testers' way to the menus that nothing in the game opens.</summary>
internal sealed class OlderMenuGMRows : IGMRows
{
    private static GameConfigFirebase Remote => ConfigManager.Instance.configsFrb;

    /// <summary>
    /// GetNames and GetValues list an enum in the same order, so a name's index also finds its
    /// value.
    /// </summary>
    public IEnumerable<GMRow> Rows =>
    [
        new GMCall(GMGroup.Screens, "Older menu", static () => Open(Scenes.MergeSceneUI_1, null)),
        new GMCall(GMGroup.Screens, "Oldest menu", static () => Open(Scenes.MergeSceneUI_1, nameof(MergeSceneUI))),
        new GMCall(GMGroup.Screens, "Older home", static () => Open(Scenes.MergeSceneUI_2, "HomeScene")),
        new GMCall(GMGroup.Screens, "Older home: hint at the battles", static () =>
        {
            // Without both the menu frame and the older home, the tap does nothing.
            if (SceneTree.Find<MainMenuController>() is not { } frame || HomeSceneController.instance.IfAlive()?.ojbOnline is not { } entry)
                return;
            var place = entry.ScreenBounds();
            frame.ActiveOnboardingOnline(place.Max, place.Min, place.Center);
        }),
        new GMChoice(GMGroup.Tests, "Oldest menu's social page", Enum.GetNames<ABSceneThemesAug2>(),
            static () => Array.IndexOf(Enum.GetValues<ABSceneThemesAug2>(), ABTestManager.Instance.currThemes),
            static index => ABTestManager.Instance.currThemes = Enum.GetValues<ABSceneThemesAug2>()[index]),
        new GMSwitch(GMGroup.Tests, "Social page: leads on to the battles", static () => SceneManager.Instance.activeOnboardingControll,
            static isOn => SceneManager.Instance.activeOnboardingControll = isOn),
        new GMSwitch(GMGroup.Tests, "Social page: event card", static () => Remote.isActivePopupEvent,
            static isOn => Remote.isActivePopupEvent = isOn),
        new GMSwitch(GMGroup.Tests, "Social page: music link", static () => Remote.showAppleMusicButton,
            static isOn => Remote.showAppleMusicButton = isOn),
        GMSwitch.Pref(GMGroup.Tests, "Older home: play buttons in turn", SliderHomeButton.TestKey),
        GMSwitch.Pref(GMGroup.Tests, "Older home: songs without numbers", HomeSceneController.RowTestKey),
        new GMText(GMGroup.Services, "Friends' ids", static () =>
        {
            // Requests the ids only while the list is null and the player is logged in. They
            // arrive in a callback, so the text can be empty at first. A failed load leaves the
            // list null, and the next read asks again.
            LeaderBoardManager.Instance.Init();
            return string.Join('\n', LeaderBoardManager.Instance.m_listFriends ?? []);
        }),
    ];

    /// <param name="generation">The template that takes the screen's place.</param>
    private static void Open(Scenes screen, string? generation)
    {
        var generations = SceneManager.Instance.Generations;
        // Two rows share MergeSceneUI_1: without the removal, "Older menu" would open the template
        // that "Oldest menu" had stored.
        if (generation == null) generations.Remove(screen);
        else generations[screen] = generation;
        // Another generation of the present screen is another screen.
        SceneManager.Instance.OpenScene(screen, force: true);
    }
}
