/*
 * Tests how a theme is loaded, checked and applied, with a lone CosmeticController in a headless
 * world. The constructor fills the shared services and records the controller's error and finish
 * events in one list. A typical test starts the load, runs the world until IsThemesReady, then
 * applies the theme and looks at what stands. Handwritten templates go in through
 * GameSettingInitial.TestTheme.
 */
using Starlume.Engine;
using Starlume.Game.Tests.Gameplay;

namespace Starlume.Game.Tests.Themes;

public sealed class CosmeticControllerTests : IDisposable
{
    private readonly Headless world = new();
    private readonly CosmeticController cosmetic;
    private readonly List<string> events = [];

    public CosmeticControllerTests()
    {
        MessageBus.Instance.Initialize();
        ConfigManager.Instance.configs = new GameConfigModel();
        ConfigManager.Instance.configsFrb = new GameConfigFirebase();
        PlayerDataService.Instance.isTutorialDone = true;
        cosmetic = (CosmeticController)new Node("Screen").Add(new CosmeticController { themesParent = new Node("Themes") });
        cosmetic.OnError += text => events.Add(text);
        cosmetic.OnFinish += () => events.Add("finished");
    }

    public void Dispose() => world.Dispose();

    /// <summary>
    /// BLUESKY keeps its recorded name although the stagenew theme is shown, while KVX is recorded
    /// as STAGENEW too.
    /// </summary>
    [Theory]
    [InlineData("BLUESKY", "BLUESKY")]
    [InlineData("STAGENEW", "STAGENEW")]
    [InlineData("KVX", "STAGENEW")]
    public void A_game_whose_theme_cannot_be_had_is_played_in_the_default_one(string theme, string played)
    {
        GlobalService.Instance.actionPhaseThemes = theme;
        cosmetic.StartLoadCosmetic();
        Assert.False(cosmetic.IsThemesReady());
        world.Until(() => cosmetic.IsThemesReady(), what: "The theme");
        cosmetic.ApplyThemes();
        // Falling back counts as a finish and raises no error, so the list has one entry.
        Assert.Equal(["finished"], events);
        Assert.Equal(("stagenew", played, 1f),
            (cosmetic.GetCurTheme()!.Name, GlobalService.Instance.actionPhaseThemes, cosmetic.themeProgress));
    }

    [Fact]
    public void Who_becomes_a_member_during_the_load_can_play()
    {
        BoardGame.Join("AB_THEME_TILES_SELECTION", "");
        GlobalService.Instance.actionPhaseThemes = "DEFAULT";
        cosmetic.StartLoadCosmetic();
        // Membership arrives between the start of the load and its end, and the tile selection
        // must still be filled.
        PlayerDataService.Instance.SetVipPass(1);
        world.Until(() => cosmetic.IsThemesReady(), what: "The theme");
        Assert.NotEmpty(cosmetic.themeSelectionLoader!.themeSelection.listTileSet);
    }

    [Fact]
    public void Another_theme_takes_the_place_of_the_first_one_only_when_it_is_a_theme()
    {
        cosmetic.StartLoadCosmetic();
        world.Until(() => cosmetic.IsThemesReady(), what: "The theme");
        cosmetic.ApplyThemes();
        var first = cosmetic.GetCurTheme()!;

        cosmetic.ApplyThemesByThemeLoader(Loaded("""<Node name="broken"/>"""), "GIRL");
        // The step gives a replaced theme time to go, so finding the first one alive shows that
        // the broken template was refused.
        world.Step();
        Assert.True(first.Alive());
        Assert.Same(first, cosmetic.GetCurTheme());

        cosmetic.ApplyThemesByThemeLoader(Loaded("""<Node name="bare"><ThemeNormal/></Node>"""), "GIRL");
        world.Step();
        Assert.False(first.Alive());
        Assert.Equal("bare", cosmetic.GetCurTheme()!.Name);
        // The bare theme names no tile set, yet a live one must be served.
        Assert.True(cosmetic.GetTileSet().tileStart.Alive());
    }

    /// <summary>
    /// No theme at all, a theme with nothing in it, and one that points to a missing node: on this
    /// path the default replaces each, and the selected theme is reset as well.
    /// </summary>
    [Theory]
    [InlineData("""<Node name="plain"/>""")]
    [InlineData("""<Node name="bare"><ThemeNormal/></Node>""")]
    [InlineData("""<Node name="broken"><ThemeNormal tileSet="#missing"/></Node>""")]
    public void A_template_that_is_no_usable_theme_gives_way_to_the_default_one(string template)
    {
        GameSettingInitial.TestTheme = Template.Parse("test", template);
        cosmetic.StartLoadCosmetic();
        cosmetic.ApplyThemes();
        Assert.Equal(("stagenew", "STAGENEW"), (cosmetic.GetCurTheme()!.Name, ThemeShop.themeSelected));
    }

    /// <summary>
    /// The loader serves the test template in place of themes/girl, so TestTheme must be set before
    /// StartLoad.
    /// </summary>
    private static ThemeLoader Loaded(string template)
    {
        GameSettingInitial.TestTheme = Template.Parse("test", template);
        var loader = new ThemeLoader("themes/girl");
        loader.StartLoad();
        return loader;
    }
}
