/*
 * Guards the table of screens from two sides. One test reads the game's source as text, collects
 * the ids and view names passed to opening calls, and looks up their templates. The other opens
 * each listed screen in a running game and leaves it with the back key.
 */
using System.Text.RegularExpressions;
using Starlume.Engine;

namespace Starlume.Game.Tests.Testers;

public sealed partial class ScreenTableTests
{
    [Fact]
    public void Every_id_that_the_code_opens_has_a_template()
    {
        using var host = new Headless();
        var folder = Path.Combine(Files.ContentFolder, "..", "src", "Game");
        var code = string.Concat(Directory.EnumerateFiles(folder, "*.cs", SearchOption.AllDirectories).Select(File.ReadAllText));
        // Two passes: the first cuts out the call up to its first argument, the second takes the
        // ids in it, so OpenPopup(isNew ? Scenes.OnBoarding : Scenes.QuestNoti) yields both.
        var ids = Opening().Matches(code).SelectMany(call => Id().Matches(call.Value)).Select(id => id.Groups[1].Value).ToHashSet();
        var views = ViewByName().Matches(code).Select(call => call.Groups[1].Value).ToHashSet();
        // Known names must be among the finds, or a pattern that matched nothing would pass the
        // checks below.
        Assert.Superset(new HashSet<string> { "ChooseLanguagePopUp", "QuestNoti", "OnBoarding" }, ids);
        Assert.Superset(new HashSet<string> { "PinPopup", "MessagePopup" }, views);
        // The one popup without a template: its caller asks first.
        Assert.Equal([nameof(Scenes.PopularPopup)], ids.Where(name => !Enum.Parse<Scenes>(name).HasTemplate()));
        Assert.DoesNotContain(views, name => Template.TryFind(StateViewRegistry.Folder + name) == null);
    }

    [Fact]
    public void Every_listed_screen_opens_and_closes_again()
    {
        using var game = new GameDriver();
        var screens = GMScreens.Complete(GMRow.All()).OfType<GMScreen>().ToList();
        Assert.Contains(screens, screen => screen.Id == Scenes.OverloadHardDisk);
        foreach (var screen in screens)
        {
            screen.Run();
            game.Until(() => Overlays.Any, what: $"{screen.Id} (see src/Game/Debug/README.md)");
            game.Settle();
            // Up to three presses are allowed, as one may not clear all overlays.
            for (var i = 0; i < 3 && Overlays.Any; i++) game.Press(Keys.Back);
            Assert.False(Overlays.Any, $"Escape does not close {screen.Id}.");
        }
    }

    /// <summary>A call up to the end of its first argument, which may choose between several ids.</summary>
    [GeneratedRegex(@"(?:Open(?:Popup|Scene|Screen|Overlay)\w*|RegisterPopupFlowShow)\([^,;)]+")]
    private static partial Regex Opening();

    [GeneratedRegex(@"\bScenes\.(\w+)")]
    private static partial Regex Id();

    /// <summary>
    /// Takes a quoted name or the last part of a nameof: nameof(Views.PinPopup) gives PinPopup.
    /// </summary>
    [GeneratedRegex("""ViewFramework\.Open\w+\((?:"|nameof\((?:\w+\.)*)(\w+)""")]
    private static partial Regex ViewByName();
}
