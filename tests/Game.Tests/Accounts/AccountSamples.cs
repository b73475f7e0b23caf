/*
 * Declares the account screens as named samples, each with the steps that lead a running game to
 * the state to be shown. Most open a scene or popup directly; some then fill in fields or tap a
 * button, and run the game for half a second so that the popup can settle. Leave holds the tap
 * that leads out of a sample.
 */
namespace Starlume.Game.Tests.Accounts;

internal sealed class AccountSamples : ISamples
{
    public Sample[] All =>
    [
        new("Account/sign in", OpenSignIn),
        new("Account/new", game =>
        {
            SocialSdk.SharedServer = "192.168.1.20:6969";
            OpenSignIn(game);
            var dialog = GameDriver.Find<SignInDialog>();
            dialog.tabs.Index = 1;
            dialog.playerName.Text = "Ada";
            dialog.passphrase.Text = TestAccounts.Passphrase;
            dialog.repeated.Text = "four";
            dialog.OnSubmit();
            game.Run(0.5);
        }),
        new("Account/conflict", game => game.Open(Scenes.NewConflictDataPopup, Conflict())) { MayCut = ["Player"] },
        new("Account/replace", game =>
        {
            game.Open(Scenes.NewConflictDataPopup, Conflict());
            game.Tap("Device/Keep");
        })
        { MayCut = ["Player"], Leave = game => game.Tap("Replace") },
        new("Account/older conflict", game => game.Open(Scenes.ConflictDataPopUp, Conflict()))
        {
            Leave = game => game.Tap("ConflictDataPopUp/close"),
        },
        new("Account/invitation", game => game.Open(Scenes.LoginMessagePopup)),
        new("Account/link", game =>
        {
            ViewFramework.OpenPopup(nameof(LinkAccountPopup));
            game.Run(0.5);
        }),
    ];

    private static void OpenSignIn(GameDriver game)
    {
        ViewFramework.OpenPopup(nameof(SignInDialog));
        game.Run(0.5);
    }

    /// <summary>
    /// The handle's callback does nothing, so an answer tapped in a sample changes no profile. The
    /// name contains a tag to show how the popups treat markup in it.
    /// </summary>
    private static ConflictDataHandle Conflict() =>
        new(new PlayerDataModel { facebook_name = "<color=Gold>Ada", level = 14, coin = 1_284_500, ruby = 320 }, _ => { });
}
