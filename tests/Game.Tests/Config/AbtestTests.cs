/*
 * Plays through starts of the game with given A/B tests and checks which options and data the
 * player ends up with. Assign puts the tests into the remote configuration and runs the
 * assignment; Restart on the headless world then begins another start, so later assignments show
 * what was remembered. Running builds tests that are drawn by weight, and Focus builds tests that
 * fix an option. The last tests read the outcome through ABTestManager, which turns option data
 * into features.
 */
using Starlume.Engine;

namespace Starlume.Game.Tests;

public class AbtestTests
{
    /// <summary>
    /// Asks for the instance at each use, so that no test holds on to a controller from before a
    /// restart.
    /// </summary>
    private static AbtestController Tests => AbtestController.Instance;

    /// <summary>
    /// Options index listData: option 1 has the data "two". A percentage of 101 is used by the
    /// tests to make sure that the player is drawn.
    /// </summary>
    private static AbTestModel Running(ABName name, int percent, params int[] options) => new()
    {
        abName = name.ToString(),
        state = "RUN",
        percentUserAb = percent,
        percentOps = [.. options],
        eventName = ["first", "second"],
        listData = ["""{"isUsingMultiplier":true}""", "two"],
    };

    /// <summary>
    /// Both options carry the same data, so options 0 and 1 differ only in their number, and any
    /// other option lies outside the list.
    /// </summary>
    private static AbTestModel Focus(ABName name, int option, string data = "", string applyFor = "all") =>
        new() { abName = name.ToString(), state = "FOCUS", applyFor = applyFor, focusOp = option, listData = [data, data] };

    /// <summary>A start of the game with these tests.</summary>
    private static void Assign(bool fetched, params AbTestModel[] tests)
    {
        // The tests stand in the entry with data version 2; version 1 has no data, so reading that
        // entry would assign nothing.
        ConfigManager.Instance.configsFrb =
            new() { listAllAbtest_2019Jan2 = [new() { dataVersion = 1 }, new() { dataVersion = 2, data = [.. tests] }] };
        Tests.RunAbSystem(fetched);
    }

    /// <summary>
    /// Weights are relative: 70 and 60 out of 130 give 5385 and 4615 of 10000 draws. The first
    /// weight above 100 wins every draw, even before a larger one, so 100, 101, 102 always gives
    /// index 1. If all weights are 0 the last index is taken, and an empty list gives 0.
    /// </summary>
    [Theory]
    [InlineData(new[] { 50, 30, 20 }, new[] { 5000, 3000, 2000 })]
    [InlineData(new[] { 0, 70, 0, 60 }, new[] { 0, 5385, 0, 4615 })]
    [InlineData(new[] { 100, 101, 102 }, new[] { 0, 10000, 0 })]
    [InlineData(new[] { 0, 0 }, new[] { 0, 10000 })]
    [InlineData(new int[0], new[] { 10000 })]
    public void Draws_follow_the_weights(int[] weights, int[] expected)
    {
        using var world = new Headless();
        var counts = new int[expected.Length];
        for (var i = 0; i < 10000; i++)
            counts[Tests.GetIndexRandom([.. weights])]++;
        // A weight that must not win allows no hit at all. For the others, 200 is four standard
        // deviations of an even split (the root of 10000 * 0.5 * 0.5 is 50), so chance hardly ever
        // breaks the test.
        foreach (var (count, wanted) in counts.Zip(expected))
            Assert.InRange(count, wanted == 0 ? 0 : wanted - 200, wanted == 0 ? 0 : wanted + 200);
    }

    [Fact]
    public void An_install_keeps_its_option_and_data_while_the_test_runs()
    {
        using var world = new Headless();
        // Weights 0 and 1 leave only option 1 of the first test; the player stays out of the
        // second.
        Assign(true, Running(ABName.AB_NEXT_EVOLUTION, 101, 0, 1), Running(ABName.AB_CHECKPOINT, 50, 1));
        Assert.Equal((1, "two", -1), (Tests.GetOptionAb(ABName.AB_NEXT_EVOLUTION), Tests.GetDataOptionAb(ABName.AB_NEXT_EVOLUTION),
            Tests.GetOptionAb(ABName.AB_CHECKPOINT)));

        for (var start = 0; start < 3; start++)
        {
            world.Restart();
            // Share, weights and data now all speak against the first result, so option 1 and
            // "two" can only come from what was stored. Being left out is remembered too: 101
            // percent does not bring the player into the second test.
            var changed = Running(ABName.AB_NEXT_EVOLUTION, 0, 101);
            changed.listData = ["other", "other"];
            Assign(true, changed, Running(ABName.AB_CHECKPOINT, 101, 101));
            Assert.Equal((1, "two"), (Tests.GetOptionAb(ABName.AB_NEXT_EVOLUTION), Tests.GetDataOptionAb(ABName.AB_NEXT_EVOLUTION)));
            Assert.Equal(-1, Tests.GetOptionAb(ABName.AB_CHECKPOINT));
        }

        // A focus test overrides the stored option, which lets option 0 and its data replace the
        // remembered 1 and "two".
        world.Restart();
        Assign(true, Focus(ABName.AB_NEXT_EVOLUTION, 0, "forced by a tester"));
        Assert.Equal("forced by a tester", Tests.GetDataOptionAb(ABName.AB_NEXT_EVOLUTION));
    }

    [Fact]
    public void A_first_start_without_remote_values_is_never_drawn_later()
    {
        using var world = new Headless();
        Assign(false, Running(ABName.AB_NEXT_EVOLUTION, 101, 101));
        Assert.Contains(world.Log, line => line.Contains("fetchmissing_offline"));
        world.Restart();
        // The player stays out of the drawn test although everybody would now be taken, while a
        // focus test for all still applies.
        Assign(true, Running(ABName.AB_NEXT_EVOLUTION, 101, 101), Focus(ABName.AB_CHECKPOINT, 1));
        Assert.Equal((-1, 1), (Tests.GetOptionAb(ABName.AB_NEXT_EVOLUTION), Tests.GetOptionAb(ABName.AB_CHECKPOINT)));
    }

    /// <summary>
    /// The second start offers a different new-player test, so what counts is having been in such a
    /// test on the first start, not in this one. The price test is for all, yet gives -1 in both
    /// rows.
    /// </summary>
    [Theory]
    [InlineData(true, 0)]
    [InlineData(false, -1)]
    public void Focus_tests_for_new_players_follow_those_who_were_in_one_from_the_start(bool atFirst, int later)
    {
        using var world = new Headless();
        Assign(true, atFirst ? [Focus(ABName.AB_CHECKPOINT, 0, applyFor: "newuser")] : []);
        world.Restart();
        Assign(true, Focus(ABName.AB_ONBOARDING, 0, applyFor: "newuser"), Focus(ABName.AB_SUBSCRIPTION_PRICE, 0));
        Assert.Equal((later, -1), (Tests.GetOptionAb(ABName.AB_ONBOARDING), Tests.GetOptionAb(ABName.AB_SUBSCRIPTION_PRICE)));
    }

    [Fact]
    public void Unknown_names_are_dropped_and_options_past_their_data_have_none()
    {
        using var world = new Headless();
        // Names must match an enum member exactly. The wrong case and the bare number, which
        // Enum.Parse would accept, are both dropped, leaving two tests. Option 5 is kept although
        // listData has only two entries; its data is then empty.
        Assign(true, new AbTestModel { abName = "ab_checkpoint" }, new AbTestModel { abName = "14" }, Focus(ABName.AB_CHECKPOINT, 5),
            Focus(ABName.AB_ONBOARDING, -1));
        Assert.Equal(2, Tests.lAllAbTest.Count);
        Assert.Equal((5, "", -1, ""), (Tests.GetOptionAb(ABName.AB_CHECKPOINT), Tests.GetDataOptionAb(ABName.AB_CHECKPOINT),
            Tests.GetOptionAb(ABName.AB_ONBOARDING), Tests.GetDataOptionAb(ABName.AB_ONBOARDING)));
    }

    [Fact]
    public void Progression_features_are_merged_from_their_tests()
    {
        using var world = new Headless();
        // The result is more than the sum of the data: the booster is on though no data names it,
        // the mission comes from a test with empty data, and the tournament flag of this test is
        // not taken over.
        Assign(true, Focus(ABName.AB_NEXT_EVOLUTION_2, 0, """{"isUsingMultiplier":true,"isUsingTournament":true}"""),
            Focus(ABName.AB_NEXT_EVOLUTION_SONGSHARD_REVAMP, 0, """{"isUsingSongShard":true,"dailyShard":6}"""),
            Focus(ABName.AB_NEW_MISSION, 0));
        var features = ABTestManager.Instance.ABTestNextEvolution;
        Assert.Equal((true, true, false, true, true, 6), (features.isUsingMultiplier, features.isUsingBooster, features.isUsingTournament,
            features.isUsingMission, features.isUsingSongShard, features.dailyShard));
        Assert.Equal([4, 3, 2, 1], features.shardClaimPerRank);
        // Merging must not write into the shared default record, or the features would leak to
        // players outside the tests.
        Assert.False(AbTestNextEvolution.Default.isUsingBooster);
    }

    [Fact]
    public void Missions_and_tournaments_keep_their_configured_values()
    {
        using var world = new Headless();
        // Here the same tournament flag does count, since it comes from AB_NEXT_EVOLUTION and not
        // from AB_NEXT_EVOLUTION_2.
        Assign(true, Focus(ABName.AB_NEXT_EVOLUTION, 0, """{"isUsingMission":true,"isUsingTournament":true}"""));
        Assert.True(ABTestManager.Instance.ABTestNextEvolution is { isUsingMission: true, isUsingTournament: true });
    }

    [Fact]
    public void Getters_answer_from_the_player_s_options()
    {
        using var world = new Headless();
        world.Expect("AB_WORD_HUNT2");
        // The shop counts as enabled although its data says false, so being in the test decides
        // and the data only adds values such as requiredME. A number that cannot be read ("three")
        // becomes 0, and broken JSON leaves the word hunt off with a line in the log.
        Assign(true, Focus(ABName.AB_COSMETIC_SHOP, 0, """{"enable":false,"requiredME":4}"""),
            Focus(ABName.AB_KWR2, 1, """{"enable":true}"""),
            Focus(ABName.AB_NO_AD_NUM_ME_START, 0, "three"), Focus(ABName.AB_KID_MODE, 0), Focus(ABName.AB_WORD_HUNT2, 0, "{broken"));
        // Set after the assignment, so that finding it null below shows that reading the manager's
        // values clears it.
        ConfigManager.Instance.configsFrb!.KwrConfig = new();
        var manager = ABTestManager.Instance;
        // Starts from a stored 1, to show that the test's option 0 both answers false and resets
        // the preference.
        Prefs.SetInt("PREF_KID_MODE", 1);
        Assert.Equal((true, 4, true, 0, false), (manager.EnableCosmeticShop, manager.CosmeticShop.requiredME, manager.ABTestKWR.enable,
            manager.ABTestNoISNumMeStart, manager.ABTestWordHunt.enabled));
        Assert.Null(ConfigManager.Instance.configsFrb.KwrConfig);
        Assert.False(manager.IsInKidMode);
        Assert.Equal(0, Prefs.GetInt("PREF_KID_MODE"));
        Assert.True(manager.IsPlaylistEnabled);
        Assert.Contains(world.Log, line => line.Contains("AB_WORD_HUNT2 cannot be read"));
    }
}
