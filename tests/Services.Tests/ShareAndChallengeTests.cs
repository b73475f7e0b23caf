/*
 * Checks the daily challenge lists and the drawing of share pictures. The challenge test posts
 * scores from two accounts and a guest, then reads the list as text while it moves the server's
 * clock. The share test sends one scene per case and, where it is accepted, fetches the picture
 * from the address in the answer.
 */
using System.Net;
using System.Net.Http.Json;
using System.Text.Json.Nodes;

namespace Starlume.Services.Tests;

public sealed class ShareAndChallengeTests
{
    [Fact]
    public async Task A_challenge_keeps_each_accounts_best_of_the_day()
    {
        await using var test = await TestServer.Start();
        var ada = await test.SignUp("Ada");
        var bo = await test.SignUp("Bo");
        var guest = test.NewDevice();
        Assert.Equal(HttpStatusCode.Forbidden, await Post(guest, "master", 999));
        Assert.Equal(HttpStatusCode.BadRequest, await Post(ada.Device, "other", 5));
        // 1L << 40 does not fit into 32 bits, and such a score is refused, not cut down.
        Assert.Equal(HttpStatusCode.BadRequest, await Post(ada.Device, "master", 1L << 40));
        await Post(ada.Device, "master", 50);
        await Post(ada.Device, "master", 20);
        await Post(bo.Device, "master", 70);
        await Post(bo.Device, "beginner", 80);
        // Ada's later 20 does not replace her 50, and Bo's 80 belongs to the beginner list.
        Assert.Equal("16-51: Bo 70, Ada 50", await Board());
        // A score sent while the clock is 100 days ahead must neither replace Bo's 70 nor clear
        // the list of the real day.
        test.Clock.Jump(TimeSpan.FromDays(100));
        await Post(bo.Device, "master", 5);
        test.Clock.Jump(TimeSpan.FromDays(-100));
        Assert.Equal("16-51: Bo 70, Ada 50", await Board());
        test.Clock.Now += TimeSpan.FromHours(17);
        // 16 hours and 51 minutes were left, so 17 hours later the next day is 9 minutes old. It
        // has 23 hours and 51 minutes left and an empty list.
        Assert.Equal("23-51: ", await Board());

        // The id in the request is Ada's whoever sends it: only the sign-in may count.
        async Task<HttpStatusCode> Post(HttpClient device, string challengeType, long score) =>
            (await device.PostAsJsonAsync("backend/functions/ChallengeScoreUpdate",
                new { challengeType, score, facebook_id = ada.Id })).StatusCode;

        async Task<string> Board()
        {
            var answer = await guest.PostAsJsonAsync("backend/functions/GetChallengeLeader", new { challengeTypes = (string[])["master"] });
            var result = JsonNode.Parse(await answer.Content.ReadAsStringAsync())!["result"]!;
            return $"{result["leftDay"]}: "
                + string.Join(", ", result["master"]!.AsArray().Select(row => $"{row!["fbUsername"]} {row["score"]}"));
        }
    }

    /// <summary>
    /// One to four players are drawn, even with empty entries, odd characters or an unusable song
    /// name. Five players, a null entry, no list or no JSON at all are refused.
    /// </summary>
    [Theory]
    [InlineData("""{"typeScene":"multiplayerResult","rawDataUser":[{"name":"星\u0000","rank":-4,"me":true},{},{},{}]}""", HttpStatusCode.OK)]
    [InlineData("""{"typeScene":"normalResultScore","songName":"../app-icon","rawDataUser":[{"score":2147483647}]}""", HttpStatusCode.OK)]
    [InlineData("""{"rawDataUser":[{},{},{},{},{}]}""", HttpStatusCode.BadRequest)]
    [InlineData("""{"rawDataUser":[null]}""", HttpStatusCode.BadRequest)]
    [InlineData("{}", HttpStatusCode.BadRequest)]
    [InlineData("<html>", HttpStatusCode.BadRequest)]
    public async Task A_share_is_drawn_or_refused(string data, HttpStatusCode status)
    {
        await using var test = await TestServer.Start();
        var device = test.NewDevice();
        // The header names a path outside the avatars, and it must not keep the picture from being
        // drawn.
        device.DefaultRequestHeaders.Add("X-Avatar", "../../CREDITS");
        var answer = await device.PostAsync("share/shareResult", new FormUrlEncodedContent([new("data", data)]));
        Assert.Equal(status, answer.StatusCode);
        if (status != HttpStatusCode.OK) return;
        var picture = await device.GetByteArrayAsync($"{JsonNode.Parse(await answer.Content.ReadAsStringAsync())!["image"]}");
        // FF D8 are the first two bytes of a JPEG.
        Assert.Equal([0xFF, 0xD8], picture[..2]);
    }
}
