/*
 * Checks which ways of going on ContinueChoices.For offers at four successive continues of one
 * game. Each row puts a test model with a chosen option into AbtestController, or none, and then
 * asks for indices 0 to 3. The flags come back as letters joined by blanks, so one string holds
 * the whole sequence.
 */
using Starlume.Engine;

namespace Starlume.Game.Tests.Hud;

public class ContinueWaysTests
{
    /// <summary>D diamonds, V video, F free, M membership; one letter group for each continue of a game.</summary>
    [Theory]
    [InlineData("", -1, "DV DV D D")]
    [InlineData("AB_CONTINUE_OCT3", 0, "V V D D")]
    [InlineData("AB_CONTINUE_OCT3", 1, "V DV D D")]
    [InlineData("AB_CONTINUE_OCT3", 2, "V V V V")]
    [InlineData("AB_CONTINUE_OCT3", 3, "DV DV DV DV")]
    [InlineData("AB_CONTINUE_CIRCLE2", 1, "DV DV D D")]
    [InlineData("AB_CONTINUE_2_BUTTON", 0, "DV VM D D")]
    public void The_ways_on_follow_from_the_test_and_from_earlier_continues(string test, int option, string expected)
    {
        using var host = new Headless();
        ConfigManager.Instance.configsFrb = new GameConfigFirebase();
        PlayerDataService.Instance.Init();
        GlobalService.Instance.songStartEachSession = 1;
        // With option -1 no model is added, so the first row shows the answer without a test.
        if (option >= 0)
        {
            var data = test == "AB_CONTINUE_2_BUTTON" ? """{"session_each_day":[{"revive_times":[2,1]}]}""" : "";
            AbtestController.Instance.listAllAbtestModel.Add(
                new AbTestModel { abName = test, focusOp = option, listData = [.. Enumerable.Repeat(data, 4)] });
        }

        var ways = Enumerable.Range(0, 4).Select(ContinueChoices.For);
        Assert.Equal(expected, string.Join(' ', ways.Select(Letters)));
    }

    /// <summary>
    /// The array fixes the order of the letters, so Diamonds with Video reads DV and not VD.
    /// </summary>
    private static string Letters(ContinueWays ways) =>
        string.Concat(
            new[] { ContinueWays.Diamonds, ContinueWays.Video, ContinueWays.Free, ContinueWays.Membership }.Where(way => ways.HasFlag(way))
                .Select(way => way.ToString()[0]));
}
