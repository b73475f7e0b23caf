/*
 * Runs every sample of the game through SampleCheck and then tests the checker and the driver
 * themselves. The first test must find no faults; the others build faulty samples on purpose and
 * expect them to be reported, so that a checker that finds nothing cannot pass unnoticed.
 */
using Starlume.Engine;

namespace Starlume.Game.Tests;

public sealed class GalleryTests
{
    /// <summary>
    /// Only names are passed on, so each sample is a test case of its own; the test looks the
    /// sample up again, and Single fails if two share a name.
    /// </summary>
    public static TheoryData<string> Names => [.. Sample.All.Select(sample => sample.Name)];

    [Theory]
    [MemberData(nameof(Names))]
    public void A_sample_can_be_read_and_left_in_four_languages(string name)
    {
        var faults = SampleCheck.FaultsOf(Sample.All.Single(sample => sample.Name == name));
        Assert.True(faults.Count == 0, string.Join(Environment.NewLine, faults));
    }

    [Theory]
    [InlineData("<UiText Key='no.such.key'/>", "lacks the text 'no.such.key'")]
    [InlineData("<UiText Text='Level {0}'/>", "unfilled placeholder")]
    [InlineData("<UiText Text='a&#x5D0;'/>", "has no glyph")]
    [InlineData("<UiText Text='Far too long for so small a label'/>", "is cut")]
    [InlineData("<UiImage Icon='nosuch'/>", "There is no icon 'nosuch'")]
    public void The_check_finds_a_faulty_label_or_picture(string component, string fault)
    {
        // The box of 200 by 50 is what makes the long label too wide. Exactly one fault may be
        // reported, so the template must be faultless otherwise.
        var template = $"<Node><UiCanvas Depth='500'/><Node size='200 50'>{component}</Node></Node>";
        var sample = new Sample("Faulty", _ => Template.Parse("Faulty", template).Build());
        Assert.Contains(fault, Assert.Single(SampleCheck.FaultsOf(sample, "English")));
    }

    [Fact]
    public void The_check_finds_a_popup_that_ignores_escape_and_an_error_that_the_log_filters()
    {
        // The key handler logs instead of closing. The open popup is noted first; the logged error
        // follows when the game is disposed of and its exception is caught.
        var box = new MessageBoxDataModel { message = "a", messageYes = "b", keyBack = () => LogV2.LogError("Unheard") };
        Assert.Collection(
            SampleCheck.FaultsOf(new Sample("Trap", game => game.Open(Scenes.MessageBoxPopupNew, box)), "English"),
            fault => Assert.Contains("Escape does not close", fault),
            fault => Assert.Contains("Unheard", fault));
    }

    [Fact]
    public void The_driver_refuses_to_tap_what_is_covered_or_missing()
    {
        using var game = new GameDriver();
        // The settings popup now lies over the home screen, so "Play" exists but cannot be
        // reached.
        game.Tap("Settings");
        Assert.Contains("covered", Assert.Throws<InvalidOperationException>(() => game.Tap("Play")).Message);
        Assert.Contains("no such node", Assert.Throws<InvalidOperationException>(() => game.Tap("Play/Settings")).Message);
    }
}
