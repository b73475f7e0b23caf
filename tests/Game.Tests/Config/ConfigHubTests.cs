/*
 * Covers values that ConfigManager derives from more than its own fields: the song suggestion from
 * an A/B test, the pitch effect from a remembered draw, and the play location from the open tab.
 * Each test starts a headless game and then goes through the shared instances, so configuration
 * has to be set before the value is read.
 */
using Starlume.Engine;

namespace Starlume.Game.Tests;

public class ConfigHubTests
{
    private static ConfigManager Hub => ConfigManager.Instance;

    /// <summary>
    /// Makes the data that of option 0 in a focus test for everyone, so no draw is involved, and
    /// runs the assignment at once.
    /// </summary>
    private static void Suggest(string data)
    {
        var test =
            new AbTestModel
            {
                abName = nameof(ABName.AB_SONG_SUGGESTION),
                state = "FOCUS",
                applyFor = "all",
                focusOp = 0,
                listData = [data],
            };
        Hub.configsFrb = new() { listAllAbtest_2019Jan2 = [new() { dataVersion = 2, data = [test] }] };
        AbtestController.Instance.RunAbSystem(true);
    }

    /// <summary>
    /// The data is option;number;address. An unreadable number becomes 0 and an unknown option
    /// becomes Ab_levelpopup, with the player still in the test. A fourth part leaves the address
    /// empty. Without any separator nothing is used, and the player counts as outside the test.
    /// </summary>
    [Theory]
    [InlineData("Ab_removelevel;many", true, SongSuggestionOption.SuggestionOption.Ab_removelevel, 0, "")]
    [InlineData("Ab_removecomplete;12;https://x.example/list", true, SongSuggestionOption.SuggestionOption.Ab_removecomplete, 12, "https://x.example/list")]
    [InlineData("unknown;3;a;b", true, SongSuggestionOption.SuggestionOption.Ab_levelpopup, 3, "")]
    [InlineData("Ab_removelevel", false, SongSuggestionOption.SuggestionOption.Ab_levelpopup, 0, "")]
    public void The_suggestion_test_is_read_from_its_data(string data, bool isIn, SongSuggestionOption.SuggestionOption option, int number,
        string url)
    {
        using var game = new Headless();
        if (!isIn) game.Expect("Fail to parse data SongSuggestion " + data);
        Suggest(data);
        var read = Hub.SongSuggestionOption;
        Assert.Equal((isIn, option, number, url), (read.isInAbtest, read.optionSuggest, read.numberSongSuggest, read.urlSongList));
    }

    [Fact]
    public void The_pitch_of_fast_loops_is_drawn_once_unless_the_configuration_decides()
    {
        using var game = new Headless();
        // Here -1 leaves the choice to the draw, and 0 percent makes its result certain.
        Hub.configs = new() { abTestChangePitchGameplay = -1, abTestChangePitchGameplayPercent = 0 };
        Assert.True(Hub.GetEffectAudio());
        // A new draw at 100 percent would turn out the other way, so true shows that the first
        // result was kept. A configured 1 then overrides it without a draw.
        Hub.configs.abTestChangePitchGameplayPercent = 100;
        Assert.True(Hub.GetEffectAudio());
        Hub.configs.abTestChangePitchGameplay = 1;
        Assert.False(Hub.GetEffectAudio());
    }

    [Fact]
    public void The_open_tab_names_where_the_next_song_is_started_from()
    {
        using var game = new Headless();
        var session = GlobalService.Instance;
        Hub.CurrentSceneType = MergeSceneType.COSMETIC_SHOP;
        Assert.Equal(("shop", SceneLocationForAnalytics.shop), (session.CurrentSongPlayType, SceneManager.Instance.SceneLocation));
        // For the shop tab this flag decides the play type, shop when false and home when true,
        // while the scene location is home either way.
        session.isSetToHome = false;
        Hub.CurrentSceneType = MergeSceneType.SHOP;
        Assert.Equal(("shop", SceneLocationForAnalytics.home), (session.CurrentSongPlayType, SceneManager.Instance.SceneLocation));
        session.isSetToHome = true;
        // Setting the same tab again must still take effect, since only the flag has changed. The
        // previous location is now home because the assignment before had already moved there.
        Hub.CurrentSceneType = MergeSceneType.SHOP;
        Assert.Equal(("home", SceneLocationForAnalytics.home), (session.CurrentSongPlayType, SceneManager.Instance.PreviousSceneLocation));
    }
}
