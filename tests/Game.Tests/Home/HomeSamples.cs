namespace Starlume.Game.Tests.Home;

internal sealed class HomeSamples : ISamples
{
    public Sample[] All =>
    [
        new("Home/list", _ => { }),
        new("Home/quit", game => game.Press("Escape")),
        new("Settings/main", game => game.Tap("Settings")),
        new("Settings/language", game => game.Open(Scenes.ChooseLanguagePopUp)),
        new("Settings/credits", game => game.Open(Scenes.SpecialThankPopup)),
    ];
}
