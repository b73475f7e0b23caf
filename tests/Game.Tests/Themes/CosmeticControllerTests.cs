using Starlume.Engine;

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

    [Theory]
    [InlineData("BLUESKY", "BLUESKY")]
    [InlineData("STAGENEW", "STAGENEW")]
    [InlineData("KVX", "STAGENEW")]
    public void A_game_whose_theme_cannot_be_had_is_played_in_the_default_one(string theme, string played)
    {
        GlobalService.Instance.actionPhaseThemes = theme;
        cosmetic.StartLoadCosmetic();
        Assert.False(cosmetic.IsThemesReady);
        world.Until(() => cosmetic.IsThemesReady, what: "The theme");
        cosmetic.ApplyThemes();
        Assert.Equal(["finished"], events);
        Assert.Equal(("stagenew", played, 1f), (cosmetic.GetCurTheme()!.Name, GlobalService.Instance.actionPhaseThemes, cosmetic.themeProgress));
    }

    [Fact]
    public void Another_theme_takes_the_place_of_the_first_one_only_when_it_is_a_theme()
    {
        cosmetic.StartLoadCosmetic();
        world.Until(() => cosmetic.IsThemesReady, what: "The theme");
        cosmetic.ApplyThemes();
        var first = cosmetic.GetCurTheme()!;

        cosmetic.ApplyThemesByThemeLoader(Template.Parse("test", """<Node name="broken"/>"""));
        world.Step();
        Assert.True(first.Alive());
        Assert.Same(first, cosmetic.GetCurTheme());

        cosmetic.ApplyThemesByThemeLoader(Template.Parse("test", """<Node name="bare"><ThemeNormal/></Node>"""));
        world.Step();
        Assert.False(first.Alive());
        Assert.Equal("bare", cosmetic.GetCurTheme()!.Name);
        Assert.True(cosmetic.GetTileSet().tileStart.Alive());
    }
}
