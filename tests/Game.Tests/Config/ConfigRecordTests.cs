/*
 * Checks the small rules inside the configuration records: choice by version, country or song
 * count, values derived from JSON, and conditions on the player. Many cases need only a record
 * built by hand; those that depend on stored counters or A/B tests open a headless world first and
 * set the preferences there. Several records remember their first answer, so the order of reading,
 * changing and resetting matters in these tests.
 */
using System.Text.Json;
using kesso.JsonExpression;
using Starlume.Engine;

namespace Starlume.Game.Tests;

public class ConfigRecordTests
{
    /// <summary>
    /// Entries are versions without dots, so 120 is 1.2.0. Version 1.1.5 reaches 100 but not 120
    /// and gets false, and the order of entries does not matter. A version that cannot be read
    /// gives false even if all entries are true, while a lone entry of 999 answers for 1.0 as well.
    /// </summary>
    [Theory]
    [InlineData("1.1.5", "100:0 120:1", false)]
    [InlineData("1.2.0", "120:1 100:0", true)]
    [InlineData("0.9", "120:1 100:0", false)]
    [InlineData("1.2b", "100:1 120:1", false)]
    [InlineData("1.0", "999:1", true)]
    [InlineData("1.0", "", false)]
    public void A_switch_by_version_takes_the_highest_entry_reached(string version, string entries, bool expected)
    {
        var config = new BoolConfigByVersion();
        foreach (var entry in entries.Split(' ', StringSplitOptions.RemoveEmptyEntries))
            config.configs.Add(new() { version = int.Parse(entry.Split(':')[0]), value = entry.EndsWith('1') });
        Assert.Equal(expected, config.GetValueGreaterEqualTo(version));
        // The first answer is kept. In the first row 9.9.9 would reach 120 and give true if it
        // were worked out again, but false is expected.
        Assert.Equal(expected, config.GetValueGreaterEqualTo("9.9.9"));
        Assert.Equal(-1, new IntConfigByVersion().GetValueGreaterEqualTo(version));
    }

    /// <summary>
    /// The general switch must be on, the first word must be exactly "enable" or "true", and the
    /// song count must reach the limit: 4 of 5 is too few, 5 is enough. A limit that cannot be read
    /// does not hold the mechanic back.
    /// </summary>
    [Theory]
    [InlineData("enable,song_end:5", true, 4, false)]
    [InlineData("enable,song_end:5", true, 5, true)]
    [InlineData("enable,song_end:5", false, 9, false)]
    [InlineData("true,song_end:x", true, 0, true)]
    [InlineData("1", true, 9, false)]
    [InlineData("Enable,song_end:0", true, 9, false)]
    [InlineData("disable,0", true, 9, false)]
    public void Gameplay_mechanics_start_after_enough_songs(string text, bool general, int songs, bool expected)
    {
        using var world = new Headless();
        Prefs.SetInt("song_end_normal", songs);
        Assert.Equal(expected, new NewGameplayCriteria(text, general).IsEnable);
    }

    [Fact]
    public void A_tester_s_mechanic_wins_after_a_reset()
    {
        using var world = new Headless();
        var config = new NewGameplayConfig { generalEnabled = true, pitch = "enable,me_start:0" };
        Assert.True(config.Pitch.IsEnable);
        Prefs.SetString("GM_Pitch", "disable,0");
        // The tester's preference has no effect yet, because the criteria were built at the first
        // reading; Reset discards them so that the next reading sees it.
        Assert.True(config.Pitch.IsEnable);
        config.Reset();
        Assert.False(config.Pitch.IsEnable);
    }

    /// <summary>
    /// The version must match exactly: 1.3 does not fall back to the list of 1.2 and leaves the
    /// address empty. Of the two entries for 1.2 the first wins.
    /// </summary>
    [Theory]
    [InlineData("1.2", "b")]
    [InlineData("1.3", "")]
    public void Song_lists_are_chosen_by_the_first_entry_of_the_version(string version, string expected)
    {
        var config = new GameFastConfigModel
        {
            listConfig = [new() { version = "1.1", songListUrl = "a" }, new() { version = "1.2", songListUrl = "b" },
                new() { version = "1.2", songListUrl = "c" }],
        };
        config.makeCurrentConfig(version);
        Assert.Equal(expected, config.songListUrl);
    }

    [Fact]
    public void Derived_values_follow_what_was_read()
    {
        using var world = new Headless();
        // Covers derived members that must reflect the parsed fields and not the defaults they
        // were created with.
        var config = JsonMapper.General.Read<GameConfigFirebase>("""
            {
              "logV2Config": " iap,ads ,,", "listIAPSale_Christmas": ["a,1", "b"], "fs_commercial_break_new_ui": "true",
              "defaultConfig": {"enable_haptic_tile": "LightImpact"}, "globalConfig": {"ListDisableIAPCountryCode": ["XY"], "lstEventSendToAF": ["e"]},
              "configDataABTest": {"ratingFlow": {"id": "r"}}, "tutorialSongList": [{"id": 3, "song_ids": [1, 2]}]
            }
            """);
        // Parts are trimmed but empty ones are kept, so the two trailing commas give two empty
        // entries.
        Assert.Equal(["iap", "ads", "", ""], config.GetLogV2Config);
        // Only the part before the comma names the pack, so "a,1" answers to "a" and not to its
        // full text.
        Assert.Equal((true, false), (config.CheckSalePack("a"), config.CheckSalePack("a,1")));
        Assert.Equal(FSCommercialBreakType.NEW, config.GetFSCommercialBreakType);
        Assert.Equal(HapticType.LightImpact, config.defaultConfig.hapticTileType);
        Assert.Contains("XY", config.globalConfig.HashDisableIapCountryCode);
        Assert.Equal(["e"], config.globalConfig.hashAFEvent);
        // The JSON gives only the id, so the 4 is the record's own default.
        Assert.Equal(4, ((AB_Rating)config.configDataABTest!.GetABData("r")!).minStar);
        Assert.Equal([1, 2], config.TutSongList.Single().song_ids!);
    }

    /// <summary>
    /// The player's country is lowered before the search but the entries are not, so an entry in
    /// capitals can never match.
    /// </summary>
    [Theory]
    [InlineData("VN", "vn", true)]
    [InlineData("VN", "VN", false)]
    public void Countries_of_the_first_day_s_banner_are_lower_case(string country, string entry, bool expected) =>
        Assert.Equal(expected, new GameSpinoffConfig { countryEnableBannerDay0 = [entry] }.CheckCountryShowBannerDay0(country));

    [Theory]
    [InlineData("VN", "VN")]
    [InlineData("vn", "default")]
    [InlineData("US", "default")]
    public void Links_are_chosen_by_country(string country, string expected)
    {
        var links = new LinkConfig("everywhere");
        links.listData.Add(new() { country = "VN" });
        Assert.Equal(expected, links.GetDataWithCoutryCode(country)!.country);
        // The first entry is the default made by the constructor. Without it a country that has no
        // entry of its own gets null, and "vn" does not match "VN".
        links.listData.RemoveAt(0);
        Assert.Equal(country == "VN", links.GetDataWithCoutryCode(country) != null);
    }

    /// <summary>
    /// The player has 4 starts. A bare counter means "at least", so 3 matches. An empty object or
    /// $and is true and an empty $or is false. A test the player is not in has the value -1. In an
    /// object with several keys, a failing $vip_type does not undo the match of me_start.
    /// </summary>
    [Theory]
    [InlineData("{}", true)]
    [InlineData("""{"$or": []}""", false)]
    [InlineData("""{"$not": {"$and": []}}""", false)]
    [InlineData("""{"$ab.AB_KID_MODE": -1}""", true)]
    [InlineData("""{"$gt": {"$ab.NO_SUCH_TEST": -1}}""", false)]
    [InlineData("""{"$and": [{"$ge": {"$daydiff": 0}}, {"$lt": {"me_start": 10}}]}""", true)]
    [InlineData("""{"$and": [{"me_start": 3}, {"$le": {"me_start": 2}}]}""", false)]
    [InlineData("""{"me_start": 3, "$vip_type": "iap"}""", true)]
    [InlineData("""{"$vip_type": "iap"}""", false)]
    public void Conditions_on_the_player(string condition, bool expected)
    {
        using var world = new Headless();
        Prefs.SetInt("accumulated_count_me_start", 4);
        Assert.Equal(expected, JsonExpressionEvaluator.IsMatch(condition));
    }

    /// <summary>
    /// Refused are an empty text, a comparison without a named value, a word where a number is
    /// needed, and an $and whose content is not a list.
    /// </summary>
    [Theory]
    [InlineData("")]
    [InlineData("""{"$ge": 3}""")]
    [InlineData("""{"me_start": "many"}""")]
    [InlineData("""{"$and": {"me_start": 1}}""")]
    public void Misformed_conditions_are_refused(string condition)
    {
        using var world = new Headless();
        // ThrowsAny also accepts subclasses, which matters because the JSON parser reports broken
        // text with a type derived from JsonException.
        Assert.ThrowsAny<JsonException>(() => JsonExpressionEvaluator.IsMatch(condition));
    }
}
