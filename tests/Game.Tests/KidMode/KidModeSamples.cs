/*
 * Lists the kid mode screens as named samples, each with the steps that lead a game there and,
 * where needed, the steps to leave. Most build on Enter, which completes the switch begun by
 * StartSwitch, and Profile then opens the popup in a given state.
 */
using Starlume.Engine;

namespace Starlume.Game.Tests.KidMode;

internal sealed class KidModeSamples : ISamples
{
    public Sample[] All =>
    [
        new("Kid/offer", game => game.Tap("kidOffer")),
        new("Kid/switch", StartSwitch) { StaysOpen = true },
        new("Kid/pin", Pin),
        new("Kid/name", game => Profile(game, KidModeProfilePopupState.OnboardingName)),
        new("Kid/profile", game => Profile(game, KidModeProfilePopupState.ProfileSettings)),
        new("Kid/settings", game => Profile(game, KidModeProfilePopupState.ProfileSettings, showSetting: true)) { Leave = LeaveBoth },
        new("Kid/home", Enter),
        new("Kid/ranks", game =>
        {
            Enter(game);
            // The song is picked after Enter, since the switch changes the catalogue.
            var song = ConfigManager.Instance.configSongData!.records[0];
            PlayerDataService.Instance.GetPlayerData().UpdateSongDataScore(song.id, 0, 2, 300, false, song.qvnID);
            game.Tap("RanksTab");
        }) { Leave = game => game.Press(Keys.Back) },
    ];

    private static void StartSwitch(GameDriver game)
    {
        game.Tap("kidOffer");
        game.Tap("buy");
        GameDriver.Find<KidModeController>().toggle.IsOn = true;
        // A run this short stops while the switch is still under way; Enter does the waiting
        // itself.
        game.Run(0.3);
    }

    private static void Enter(GameDriver game)
    {
        // Flag and name are set before the switch, so that no introduction keeps an overlay open
        // and Until can finish.
        Prefs.SetInt(KidModeController.PREF_IS_KID_MODE_ONBOARDING, 1);
        PlayerDataService.Instance.GetPlayerData().kidProfileName = "Mia";
        StartSwitch(game);
        game.Until(() => !Overlays.Any, 60);
        game.Settle();
    }

    private static void Pin(GameDriver game)
    {
        DevicePasscode.EvaluatePolicy();
        // 1111 and 2222 differ, so entry starts again and 33 leaves it half filled.
        foreach (var digit in "1111222233") game.Press(digit.ToString());
    }

    private static void Profile(GameDriver game, KidModeProfilePopupState state, bool showSetting = false)
    {
        Enter(game);
        SceneManager.Instance.OpenScreen(Scenes.KidModeProfilePopup,
            new KidModeProfilePopupData { state = state, showSetting = showSetting });
        game.Settle();
    }

    private static void LeaveBoth(GameDriver game)
    {
        game.Press(Keys.Back);
        // The second Back is sent only if an overlay is left, so it can't act on the screen below.
        if (Overlays.Any) game.Press(Keys.Back);
    }
}
