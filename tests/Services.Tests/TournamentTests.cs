/*
 * Drives the tournament API over HTTP through one week and into the next, with the test setting
 * the clock. Record insists on a result_code of 1 and unpacks the JSON text in rawdata, while Code
 * returns the bare number, which suits calls that may be refused. Ids and dates from earlier
 * answers feed the later calls, so the order of the steps matters.
 */
using System.Text.Json.Nodes;

namespace Starlume.Services.Tests;

public sealed class TournamentTests
{
    [Fact]
    public async Task A_tournament_runs_from_joining_to_the_claims_and_the_next_one()
    {
        await using var test = await TestServer.Start();
        test.Clock.Now = new(2030, 5, 7, 12, 0, 0, TimeSpan.Zero);
        var (ada, bo) = (test.NewDevice(), test.NewDevice());
        var record = await Record(ada, "checkTournament", new { appsflyer_id = "ada", tournament_id = "", name = "", first_score = 300 });
        var id = (string)record["tournament_id"]!;
        Assert.Equal((2, 0, ""), ((int)record["status"]!, record["players"]!.AsArray().Count, (string)record["next_tournament_id"]!));
        Assert.Equal(DayOfWeek.Sunday, DateTimeOffset.Parse((string)record["end_time"]!).DayOfWeek);

        // Only who has joined collects; the first day's score comes along once.
        await Score(ada, "ada", 50);
        Assert.Equal(1, await Code(ada, "updateName", new { appsflyer_id = "ada", name = "Ada" }));
        Assert.Equal(1, await Code(ada, "updateName", new { appsflyer_id = "ada", name = "Ada2" }));
        await Code(bo, "updateName", new { appsflyer_id = "bo", name = "Bo" });
        await Score(bo, "bo", 200);
        await Score(bo, "bo", 200);
        await Score(ada, "ada", -500);
        // Ada's 50 came before she had a name and is dropped; joining brings her first_score of
        // 300, once despite the second rename, and -500 is ignored. Bo has no first score, so 200
        // + 200 makes 400.
        Assert.Equal("Bo 400, Ada2 300", await Players());
        // Bo's device may not score for the profile that Ada's device has been using.
        Assert.Equal(-4, await Code(bo, "updateScore", new { appsflyer_id = "ada", tournament_id = id, score = 999 }));
        Assert.Equal(3, await Code(ada, "claimReward", new { appsflyer_id = "ada", tournament_id = id }));

        // Sunday: it is over, nothing counts, and there is no next one yet.
        test.Clock.Now = DateTimeOffset.Parse((string)record["end_time"]!);
        await Score(ada, "ada", 9000);
        record = await Record(ada, "checkRank", new { appsflyer_id = "ada", tournament_id = id });
        Assert.Equal((3, false, ""), ((int)record["status"]!, (bool)record["is_claimed"]!, (string)record["next_tournament_id"]!));
        Assert.Equal(-5, await Code(ada, "checkTournament", new { appsflyer_id = "new", tournament_id = "" }));
        var claim = await Record(ada, "claimReward", new { appsflyer_id = "ada", tournament_id = id });
        Assert.Equal(2, (int)claim["rank"]!);
        Assert.NotEmpty(claim["reward"]!.AsArray());
        // Claiming again returns the same answer, so a repeated request neither fails nor changes
        // the reward.
        Assert.Equal(claim.ToJsonString(),
            (await Record(ada, "claimReward", new { appsflyer_id = "ada", tournament_id = id })).ToJsonString());
        Assert.Equal(-1, (int)(await Record(ada, "claimReward", new { appsflyer_id = "nobody", tournament_id = id }))["rank"]!);

        // record is the checkRank answer here, which knows the next date although the next id is
        // still empty.
        test.Clock.Now = DateTimeOffset.Parse((string)record["next_tournament_date"]!);
        record = await Record(ada, "checkTournament", new { appsflyer_id = "ada", tournament_id = id, name = "Ada" });
        var next = (string)record["next_tournament_id"]!;
        Assert.Equal((3, false), ((int)record["status"]!, next == id || next == ""));
        record = await Record(ada, "checkTournament", new { appsflyer_id = "ada", tournament_id = next, name = "Ada", first_score = 300 });
        // The 300 came along in the first tournament and is not granted again, so Ada starts at 0.
        Assert.Equal((2, 0), ((int)record["status"]!, (int)record["players"]![0]!["score"]!));

        // Drops the result code, so a score that is refused shows up only in the list of players.
        Task Score(HttpClient device, string player, int score) =>
            Code(device, "updateScore", new { appsflyer_id = player, tournament_id = id, score });

        async Task<string> Players() =>
            string.Join(", ", (await Record(ada, "checkRank", new { appsflyer_id = "ada", tournament_id = id }))["players"]!
            .AsArray().Select(row => $"{row!["name"]} {row["score"]}"));
    }

    [Fact]
    public async Task Of_two_devices_with_one_profile_only_the_first_claims()
    {
        await using var test = await TestServer.Start();
        var first = await test.SignUp("Ada");
        var second = await test.SignUp("Ada", "login");
        var player = new { appsflyer_id = first.Id, tournament_id = "", name = "Ada", first_score = 5, facebook_id = first.Id };
        var record = await Record(first.Device, "checkTournament", player);
        Assert.Equal(first.Id, (string)record["players"]![0]!["facebook_id"]!);
        // From Monday morning to the next Monday, which is past the Sunday on which the tournament
        // ends.
        test.Clock.Now += TimeSpan.FromDays(7);
        var claim = new { appsflyer_id = first.Id, tournament_id = (string)record["tournament_id"]! };
        // Tuple parts are awaited from left to right: the first device claims, the second gets -1,
        // and the first gets its rank again.
        Assert.Equal((1, -1, 1), (await Claim(first.Device), await Claim(second.Device), await Claim(first.Device)));
        Assert.True((bool)(await Record(second.Device, "checkRank", claim))["is_claimed"]!);

        async Task<int> Claim(HttpClient device) => (int)(await Record(device, "claimReward", claim))["rank"]!;
    }

    private static async Task<JsonObject> Record(HttpClient device, string path, object data)
    {
        var answer = await device.AskForm("tournament/api/" + path, data);
        Assert.Equal(1, (int)answer["result_code"]!);
        return JsonRequests.ParseObject(answer.Text("rawdata"));
    }

    private static async Task<int> Code(HttpClient device, string path, object data) =>
        (int)(await device.AskForm("tournament/api/" + path, data))["result_code"]!;
}
