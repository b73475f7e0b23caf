/*
 * Checks the battle season: its points and ranking, the claim of its reward after the end, and the
 * pictures it refers to. Each test starts its own server, and the season ends when the first test
 * moves the server's clock. Requests go through Ask to FormClient, which posts a form and parses
 * the JSON answer. Most refusals arrive as a negative result_code in that answer, and ResultOf
 * reads the code of a reward request.
 */
using System.Net;
using System.Text.Json;
using System.Text.Json.Nodes;

namespace Starlume.Services.Tests;

public sealed class SeasonTests
{
    [Fact]
    public async Task A_season_ranks_its_players_and_its_end_gives_each_reward_to_one_device()
    {
        await using var test = await TestServer.Start();
        var (ada, bo, cy) = (await test.SignUp("Ada"), await test.SignUp("Bo"), await test.SignUp("Cy"));
        var second = await test.SignUp("Ada", "login");
        var season = (await Ask(ada.Device, "fetchSeason"))["data"]!;
        Assert.Equal(14 * 86_400_000L, season["time_end"]!.GetValue<long>() - season["time_start"]!.GetValue<long>());
        var tiers = season["season_rewards"]!.AsArray().Select(tier => tier!["rank"]!.GetValue<int>()).ToList();
        // The tiers have to come in ascending order of rank, and one of them has to end at 10.
        Assert.True(tiers.Count >= 4 && tiers.Contains(10) && tiers.SequenceEqual(tiers.Order()));

        await Post(ada, 30, 2);
        await Post(bo, 100, 0);
        await Post(ada, 50, 1);
        await Post(cy, 999_999, 0);
        var top = (await Ask(bo.Device, "top"))["data"]!.AsArray();
        // Points add up, so Ada has 30 + 50 = 80, and a single post counts for at most 1000, which
        // cuts Cy's 999,999. Only index 0 is a win: Ada came in at 2 and 1 and has 0 of 2.
        Assert.Equal(["Cy 1000 1/1", "Bo 100 1/1", "Ada 80 0/2"], top.Select(row =>
            $"{row!["facebook_name"]} {row["battle_points"]} {row["total_win"]}/{row["total_battle"]}"));
        // An avatar type that is not a plain id is blanked, a known frame is kept, and the country
        // is put in lower case.
        Assert.Equal(("", "frame_wave", "us"), ($"{top[0]!["avatarType"]}", $"{top[0]!["avatarFrameType"]}", $"{top[0]!["country"]}"));
        Assert.Equal("3 80", await RankOf(ada));

        // Nothing can be claimed, or be noted as closed, while the season runs.
        var number = season["season"]!.GetValue<int>();
        // Code 1 means that the season still runs. Below, 2 hands out the reward and 3 says there
        // is none for this device.
        Assert.Equal(1, await ResultOf(ada, number));
        // The end itself already belongs to the next season, so the clock needs no extra
        // millisecond.
        test.Clock.Now = DateTimeOffset.FromUnixTimeMilliseconds(season["time_end"]!.GetValue<long>());
        Assert.Equal(number + 1, (await Ask(ada.Device, "fetchSeason"))["data"]!["season"]!.GetValue<int>());
        Assert.Equal("0 0", await RankOf(ada));
        var reward = await Ask(ada.Device, "getUserSeason", new { facebook_id = ada.Id, season = number });
        Assert.Equal((2, 3, number + 1, "frame_crown,medal_bronze"), ((int)reward["result_code"]!, (int)reward["final_rank"]!,
            (int)reward["current_season"]!, (string)reward["data"]!["rank_frame"]!));

        // The first device may have been closed before it saved: it is asked again, the other one only after a day.
        Assert.Equal((2, 3), (await ResultOf(ada, number), await ResultOf(second, number)));
        test.Clock.Now += TimeSpan.FromDays(1);
        // The values are awaited from left to right, so the second device asks first. It takes the
        // reward over after the day, and the first one is now turned away.
        Assert.Equal((2, 3), (await ResultOf(second, number), await ResultOf(ada, number)));
        await Ask(second.Device, "setClaimed", new { facebook_id = ada.Id, season = number });
        test.Clock.Now += TimeSpan.FromDays(2);
        // Two days would be enough for another handover, but a claimed reward stays closed for
        // both devices. The season before has no result for Ada and gives -2.
        Assert.Equal((3, 3, -2), (await ResultOf(ada, number), await ResultOf(second, number), await ResultOf(ada, number - 1)));
        // Bo's game has already gone on to the running season.
        Assert.Equal((1, 2), (await ResultOf(ada, number + 1), await ResultOf(bo, number + 1)));
        // Bo asked for the running season and got 2, because his reward from the ended one was
        // still open. Once that is claimed, the same question gives 1.
        await Ask(bo.Device, "setClaimed", new { facebook_id = bo.Id, season = number });
        Assert.Equal((3, 1), (await ResultOf(bo, number), await ResultOf(bo, number + 1)));

        Task<JsonObject> Post((HttpClient Device, string Id, string) player, int points, int place)
        {
            var data =
                new { facebook_id = player.Id, battle_points = points, index = place, country = "US", avatarType = "../x", avatarFrameType = "frame_wave" };
            return Ask(player.Device, "postScore", data);
        }

        async Task<string> RankOf((HttpClient Device, string Id, string) player)
        {
            var answer = await Ask(player.Device, "rankMe", new { facebook_id = player.Id });
            return $"{answer["rank_me"]} {answer["battle_points"]}";
        }
    }

    [Fact]
    public async Task Only_the_account_itself_gets_points_and_rewards()
    {
        await using var test = await TestServer.Start();
        var (ada, bo) = (await test.SignUp("Ada"), await test.SignUp("Bo"));
        foreach (var path in new[] { "postScore", "postProfile", "rankMe", "getUserSeason", "setClaimed" })
        {
            // Another account's id gives -4 and an empty one -2, on all five paths. The empty list
            // below shows that the refused points were not kept.
            Assert.Equal(-4, (int)(await Ask(bo.Device, path, new { facebook_id = ada.Id, battle_points = 10 }))["result_code"]!);
            Assert.Equal(-2, (int)(await Ask(bo.Device, path, new { facebook_id = "" }))["result_code"]!);
        }

        Assert.Empty((await Ask(ada.Device, "top"))["data"]!.AsArray());
        // JSON that breaks off is refused with a status, unlike the cases above, which answer with
        // a code.
        var broken = await ada.Device.PostAsync("ranking/api/postScore", new FormUrlEncodedContent([new("data", "{\"facebook_id\":")]));
        Assert.Equal(HttpStatusCode.BadRequest, broken.StatusCode);
    }

    [Fact]
    public async Task Every_picture_of_a_reward_is_served()
    {
        await using var test = await TestServer.Start();
        var device = test.NewDevice();
        var avatars = (await Ask(device, "getAllAvatar"))["data"]!.AsArray().Select(id => $"{id}").ToList();
        // A tier may name several frames, separated by commas, or none. Splitting an empty text
        // still gives one empty part, which is filtered out.
        var frames =
            (await Ask(device, "fetchSeason"))["data"]!["season_rewards"]!.AsArray().SelectMany(tier => $"{tier!["rank_frame"]}".Split(','))
            .Where(id => id.Length > 0);
        // An avatar lies in a folder named after the part of its id before the first underscore.
        string[] files = [.. avatars.Select(id => $"Avatars/{id.Split('_')[0]}/{id}"), .. frames.Select(id => "RankedFrames/" + id)];
        foreach (var file in files.Distinct())
            Assert.StartsWith("image/", (await device.GetAsync($"content/Battle_Mode/{file}.png")).Content.Headers.ContentType?.MediaType);
    }

    private static async Task<int> ResultOf((HttpClient Device, string Id, string) player, int season) =>
        (int)(await Ask(player.Device, "getUserSeason", new { facebook_id = player.Id, season }))["result_code"]!;

    private static Task<JsonObject> Ask(HttpClient device, string path, object? data = null) => device.AskForm("ranking/api/" + path, data);
}

internal static class FormClient
{
    public static async Task<JsonObject> AskForm(this HttpClient device, string path, object? data)
    {
        var form = new Dictionary<string, string> { ["version"] = "1.0.3" };
        // The data travels as JSON text inside one form field, and the field is left out when
        // there is none. The status of the answer is not checked, so a caller that cares about it
        // has to post by itself.
        if (data != null) form["data"] = JsonSerializer.Serialize(data);
        var answer = await device.PostAsync(path, new FormUrlEncodedContent(form));
        return JsonRequests.ParseObject(await answer.Content.ReadAsStringAsync());
    }
}
