using System.Net;

namespace Starlume.Services.Tests;

public sealed class FeedbackServiceTests
{
    [Fact]
    public async Task Feedback_is_stored_as_written_within_its_limits()
    {
        await using var server = await TestServer.Start();
        using var device = server.NewDevice();
        const string text = "\nOther'); DROP TABLE feedback; -- é";
        Assert.Equal(HttpStatusCode.OK, await Post(text));
        Assert.Equal(HttpStatusCode.BadRequest, await Post(""));
        Assert.Equal(HttpStatusCode.BadRequest, await Post(new string('a', 4001)));
        Assert.Equal([text], server.Server.Store.Query($"SELECT text FROM feedback", row => row.GetString(0)));

        for (var i = 1; i < 50; i++) await Post("more");
        Assert.Equal(HttpStatusCode.TooManyRequests, await Post("more"));
        server.Clock.Now += TimeSpan.FromDays(1);
        Assert.Equal(HttpStatusCode.OK, await Post("more"));

        async Task<HttpStatusCode> Post(string feedback)
        {
            using var form = new FormUrlEncodedContent([new("game_id", "game"), new("feedback", feedback)]);
            using var answer = await device.PostAsync("/spin-off-post-user-feedback", form);
            return answer.StatusCode;
        }
    }
}
