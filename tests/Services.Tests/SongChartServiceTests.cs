/*
 * Plays songs over HTTP from two devices and reads the weekly chart back as exact JSON, while the
 * test moves the server's clock. Later calls drop their status, so a play that was not counted
 * shows only in the chart.
 */
using System.Net;

namespace Starlume.Services.Tests;

public sealed class SongChartServiceTests
{
    [Fact]
    public async Task Only_real_plays_of_the_last_seven_days_count_and_one_device_is_limited()
    {
        await using var server = await TestServer.Start();
        using var first = server.NewDevice();
        using var second = server.NewDevice();
        Assert.Equal("""{"songs":[]}""", await first.GetStringAsync("/chart/week"));
        Assert.Equal(HttpStatusCode.BadRequest, await Play(first, "1 OR 1"));

        await Play(first, "5");
        server.Clock.Now += TimeSpan.FromDays(6);
        for (var i = 0; i < 103; i++) await Play(first, "7");
        await Play(second, "7");
        // 103 plays from the first device count as 100, and the second device adds one: 101.
        Assert.Equal("""{"songs":[{"id":7,"plays":101},{"id":5,"plays":1}]}""", await second.GetStringAsync("/chart/week"));
        server.Clock.Now += TimeSpan.FromDays(1);
        Assert.Equal("""{"songs":[{"id":7,"plays":101}]}""", await second.GetStringAsync("/chart/week"));

        // A wrong clock makes no plays disappear.
        server.Clock.Jump(TimeSpan.FromDays(100));
        // Jump shifts the date but not the timestamp, so this play is dated 100 days ahead and
        // must stay out of the chart below.
        await Play(first, "9");
        server.Clock.Jump(TimeSpan.FromDays(-100));
        await Play(first, "5");
        Assert.Equal("""{"songs":[{"id":7,"plays":101},{"id":5,"plays":1}]}""", await second.GetStringAsync("/chart/week"));

        static async Task<HttpStatusCode> Play(HttpClient device, string song)
        {
            using var form = new FormUrlEncodedContent([new("song", song)]);
            using var answer = await device.PostAsync("/chart/play", form);
            return answer.StatusCode;
        }
    }
}
