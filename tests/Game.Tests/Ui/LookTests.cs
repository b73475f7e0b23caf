/*
 * Guards the look and wording of the game's markup. Two tests only inspect definitions, one by
 * scanning XML files and one by reading properties through reflection. The credits test builds a
 * popup and compares its labels with the song list. The tab tests build a bar with Tabs, advance
 * _world so that layout and scrolling can happen, and only then measure it with RightEdgeOfLast.
 */
using System.Text.RegularExpressions;
using System.Xml;
using System.Xml.Linq;
using Starlume.Engine;

namespace Starlume.Game.Tests.Ui;

public sealed class LookTests : IDisposable
{
    /// <summary>
    /// xUnit makes a new instance of the class for each test, so the engine host is created before
    /// the test body and disposed of after it.
    /// </summary>
    private readonly Headless _world = new();

    public void Dispose() => _world.Dispose();

    /// <summary>
    /// The pattern needs a slash in the path, so XML files at the top level are not scanned.
    /// SetLineInfo must stay, because the message casts the attribute to IXmlLineInfo to print
    /// where it stands.
    /// </summary>
    [Fact]
    public void Menus_and_popups_use_the_named_colours_and_the_type_scale()
    {
        // The board and its themes have colours of their own.
        var faults =
            from path in BuiltIn.PathsBelow("")
            where Regex.IsMatch(path, @"^(?!Gameplay/|themes/|Ui/Look\.).*/.*\.xml$")
            from element in XDocument.Load(BuiltIn.FileOf(path)!, LoadOptions.SetLineInfo).Descendants()
            where element.Name.LocalName.StartsWith("Ui", StringComparison.Ordinal) || element.Name.LocalName is "Value" or "Include"
            from value in element.Attributes()
            where Regex.IsMatch(value.Value, @"#[0-9A-F]{6}") || IsOddSize(value)
            select $"{path}({((IXmlLineInfo)value).LineNumber}): {value}";
        Assert.True(!faults.Any(), "Use the names of Ui/Look.xml:\n" + string.Join('\n', faults));

        // The sizes are compared as text: Size="28" on a UiText passes, Size="30" is reported. On
        // other elements only colours are checked.
        static bool IsOddSize(XAttribute value) => value.Name == "Size" && value.Parent!.Name.LocalName is "UiText" or "UiNumber"
            && value.Value is not ("96" or "42" or "32" or "28" or "24" or "20");
    }

    /// <summary>
    /// The value is discarded, so a property fails this test by throwing from its getter.
    /// </summary>
    [Fact]
    public void Every_colour_that_code_can_ask_for_is_defined() =>
        Assert.All(typeof(Look).GetProperties(), property => property.GetValue(null));

    [Fact]
    public void The_credits_name_every_shipped_song()
    {
        var shown = string.Join('\n',
            Template.Find("StateView/Popups/SpecialThankPopup").Build().AllInChildren<UiText>().Select(text => text.Text));
        var written = File.ReadAllText(Path.Combine(Files.ContentFolder, "CREDITS.md"));
        // The first row holds no song and is skipped. Column 1 must be a table cell of CREDITS.md,
        // column 2 must appear in the popup.
        var songs = BuiltIn.Need<string>("KPop_Songlist_Main_420_newBG").Split('\n', StringSplitOptions.RemoveEmptyEntries).Skip(1);
        // Assert.All passes on an empty list, so an empty song table has to fail here.
        Assert.NotEmpty(songs);
        Assert.All(songs.Select(row => row.Split('\t')), song =>
        {
            Assert.Contains($"| {song[1]} |", written);
            Assert.Contains(song[2], shown);
        });
    }

    [Fact]
    public void The_tabs_of_the_song_list_are_all_in_view_in_every_language()
    {
        Localization.LoadFolder("texts");
        var tabs = Tabs("list.for_you;list.new;954;955;956");
        // One bar serves all languages, so its labels must follow the change within two frames.
        foreach (var language in Localization.Languages)
        {
            Localization.Language = language;
            _world.Step(2);
            // The bar has a padding of 20, and one unit is left for rounding.
            Assert.True(RightEdgeOfLast(tabs) <= Screen.Width - 19, $"{language}: the last tab ends at {RightEdgeOfLast(tabs)}");
        }
    }

    [Fact]
    public void Too_many_tabs_scroll_to_the_chosen_one()
    {
        var tabs = Tabs("Classical;Country;Dance;Folk;Hip-hop;Indie;Pop;Rock");
        var heard = new List<int>();
        tabs.Changed.Add(heard.Add);
        _world.Step(2);
        Assert.True(RightEdgeOfLast(tabs) > Screen.Width);
        // Index 7 is the last of eight tabs. Scrolling to it must bring its right edge to the
        // padding, and Changed must report it once.
        tabs.Index = 7;
        _world.Run(0.5);
        Assert.Equal(Screen.Width - 20, RightEdgeOfLast(tabs), 1f);
        Assert.Equal([7], heard);
    }

    private static TabBar Tabs(string keys) =>
        Template.Parse("Test", $"""<Node template="Ui/Tabs" Keys="{keys}" Padding="20 8 20 8" />""").Build<TabBar>(
            UiCanvas.Create("Canvas").Node);

    private static float RightEdgeOfLast(TabBar tabs)
    {
        var last = tabs.row.Node.Children[tabs.row.Node.Children.Count - 1];
        return last.ToWorld(last.Rect!.Max).X;
    }
}
