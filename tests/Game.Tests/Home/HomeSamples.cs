/*
 * Lists the states of the home and its settings that can be shown as samples. Each entry pairs a
 * name with the steps that lead there from a started game, and the helpers below hold the steps
 * that need more than one call. An entry may also bring its own Leave step when the usual way out
 * does not fit.
 */
using Starlume.Engine;

namespace Starlume.Game.Tests.Home;

internal sealed class HomeSamples : ISamples
{
    public Sample[] All =>
    [
        new("Home/list", _ => { }),
        new("Home/list-end", game => game.Wheel("Songs", -100)),
        new("Home/experienced", Experienced),
        new("Home/quit", game => game.Press("Escape")),
        new("Settings/main", game => game.Tap("Settings")),
        new("Settings/lane-key", AskForKey) { Leave = LeaveQuestionAndPopup },
        new("Settings/language", game => OverSettings(game, Scenes.ChooseLanguagePopUp)),
        new("Settings/credits", game => OverSettings(game, Scenes.SpecialThankPopup)),
        new("Settings/thanks", game => OverSettings(game, Scenes.ThanksPopUp)),
    ];

    /// <summary>Long numbers, stars and crowns.</summary>
    private static void Experienced(GameDriver game)
    {
        var player = PlayerDataService.Instance;
        player.AddCoin(987_654);
        player.AddRuby(12_345, isDelay: false);
        foreach (var (song, stars, score) in new[] { (101, 6, 1_234_567), (102, 3, 4_321), (103, 1, 87) })
            player.GetPlayerData().UpdateSongDataScore(song, 0, stars, score, false, "");
        // The scores were written straight into the player's data, so the list has to be told to
        // show them.
        MessageBus.Annouce(new Message(MessageBusType.ResetSongsList));
        game.Run(2);
    }

    private static void AskForKey(GameDriver game)
    {
        game.Tap("Settings");
        game.Tap(GameDriver.Find<LaneKeySetting>().caps[0].Node);
    }

    private static void LeaveQuestionAndPopup(GameDriver game)
    {
        game.Press(Keys.Back);
        // The first press may close the question alone or the settings with it. The second is sent
        // only if something is still open, as the back key on a bare home asks to quit.
        if (Overlays.Any) game.Press(Keys.Back);
    }

    private static void OverSettings(GameDriver game, Scenes popup)
    {
        game.Tap("Settings");
        game.Open(popup);
    }
}
