/*
 * Lists the popups to be sampled, each with the steps that bring it up in a running game. Most
 * come from the game's own panel of test commands through FromPanel, while the rating and feedback
 * samples open a scene and tap in it. The forced update has to be configured before the game
 * starts, so it uses Prepare and waits for an overlay.
 */
using Starlume.Engine;
using Starlume.Game.Tests.Start;

namespace Starlume.Game.Tests.Home;

internal sealed class PopupSamples : ISamples
{
    public Sample[] All =>
    [
        new("Popups/update-forced", game => game.Run(2)) { Prepare = _ => ForceUpdate(), Until = () => Overlays.Any, StaysOpen = true },
        new("Popups/rating", Rating),
        new("Popups/rating-hint", _ => MessageBus.Annouce(new Message(MessageBusType.ShowToolTip))),
        new("Popups/feedback", Feedback),
        FromPanel("update", "RequireUpdatePopup"),
        FromPanel("request", "RequestPopup"),
        FromPanel("share", "ShowImageShare"),
        FromPanel("profile-menu", "UserProfilePopUp"),
        FromPanel("tooltip", "TutorialPopup"),
        FromPanel("tab-hint", "PopupTutorialMainMenu"),
        FromPanel("favourite-hint", "PopupTutorialResultScreen"),
        FromPanel("free-songs", "RewardTutorialSong"),
        FromPanel("messages", "In-game test messages"),
    ];

    public static void ForceUpdate()
    {
        Prefs.SetInt("IS_NEW_USER", 1);
        // Naming the running version itself makes the update compulsory, whatever that version is.
        StartSamples.Configuration().requireUpdateConfig = new() { forceSpecificVersions = [GameConsts.VERSION] };
    }

    private static Sample FromPanel(string name, string label) => new("Popups/" + name, game =>
    {
        // Single throws when a label is missing or occurs twice, so a renamed row fails here.
        GMScreens.Complete(GMRow.All()).OfType<GMCall>().Single(row => row.Label == label).Run();
        game.Run(0.6);
    });

    private static void Rating(GameDriver game)
    {
        game.Open(Scenes.RateMessagePopup);
        game.Tap("star4");
    }

    private static void Feedback(GameDriver game)
    {
        game.Open(Scenes.FeedbackPopup);
        game.Tap("send");
        game.Tap("reason3");
    }
}
