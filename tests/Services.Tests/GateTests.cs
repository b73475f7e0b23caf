using System.Net;
using System.Net.Sockets;
using System.Text;
using System.Text.Json;
using Microsoft.AspNetCore.Http;

namespace Starlume.Services.Tests;

public sealed class GateTests
{
    [Theory]
    [InlineData("Accept", "*/*", HttpStatusCode.OK)]
    [InlineData("Origin", "https://page.example", HttpStatusCode.Forbidden)]
    [InlineData("Host", "127.0.0.1:6969", HttpStatusCode.Forbidden)]
    [InlineData("Host", "page.example", HttpStatusCode.Forbidden)]
    [InlineData(Caller.TokenHeader, null, HttpStatusCode.Unauthorized)]
    [InlineData(Caller.TokenHeader, "1234", HttpStatusCode.Unauthorized)]
    public async Task OnlyDevicesWithATokenGetThrough(string header, string? value, HttpStatusCode expected)
    {
        await using var test = await TestServer.Start();
        var device = test.NewDevice();
        device.DefaultRequestHeaders.Remove(header);
        if (value != null) device.DefaultRequestHeaders.Add(header, value);
        Assert.Equal(expected, (await device.GetAsync("ping")).StatusCode);
    }

    [Fact]
    public async Task NewTokensDoNotEscapeTheRateLimit()
    {
        await using var test = await TestServer.Start();
        test.Server.Limits.Requests.Take(IPAddress.Loopback, 5998);
        var answers = new List<HttpStatusCode>();
        for (var i = 0; i < 6; i++) answers.Add((await test.NewDevice().GetAsync("ping")).StatusCode);
        Assert.Equal(HttpStatusCode.OK, answers[0]);
        Assert.Contains(HttpStatusCode.TooManyRequests, answers);
        Assert.Equal(HttpStatusCode.OK, (await test.NewDevice("127.0.0.2").GetAsync("ping")).StatusCode);
    }

    [Fact]
    public async Task AWebPageDoesNotUseUpThePlayersRequests()
    {
        await using var test = await TestServer.Start();
        test.Server.Limits.Requests.Take(IPAddress.Loopback, 5999);
        var page = test.NewDevice();
        page.DefaultRequestHeaders.Host = "127.0.0.1:6969";
        for (var i = 0; i < 5; i++) await page.GetAsync("share/picture.jpg");
        Assert.Equal(HttpStatusCode.OK, (await test.NewDevice().GetAsync("ping")).StatusCode);
    }

    [Fact]
    public async Task OneAddressCannotTakeAllConnections()
    {
        await using var test = await TestServer.Start(options => options with { MaxConnections = 250 });
        var silent = new List<Socket>();
        for (var i = 0; i < 400; i++) silent.Add(await ServerRoute.Connect(test.Server.EndPoint));
        Assert.Equal(HttpStatusCode.OK, (await test.NewDevice("127.0.0.2").GetAsync("ping")).StatusCode);
        await Assert.ThrowsAsync<HttpRequestException>(() => test.NewDevice().GetAsync("ping"));
        silent.ForEach(socket => socket.Dispose());
        for (var left = 600; ; left--)
        {
            try
            {
                Assert.Equal(HttpStatusCode.OK, (await test.NewDevice().GetAsync("ping")).StatusCode);
                return;
            }
            catch (HttpRequestException) when (left > 0)
            {
                await Task.Delay(50);
            }
        }
    }

    /// <summary>A body that does not end takes memory, so an address has only a few and not for long.</summary>
    [Fact]
    public async Task UnfinishedBodiesAreLimited()
    {
        await using var test = await TestServer.Start(options => options with { BodyWait = TimeSpan.FromSeconds(2) });
        var answers = await Task.WhenAll(Enumerable.Range(0, 6).Select(_ => Send()));
        Assert.InRange(answers.Count(status => status == "408"), 1, 2);
        Assert.All(answers, status => Assert.Contains(status, new[] { "408", "429" }));
        Assert.Equal(HttpStatusCode.BadRequest, (await test.NewDevice().PostAsync("chart/play", new StringContent("x"))).StatusCode);

        async Task<string> Send()
        {
            const int length = 1_900_000;
            using var stream = new NetworkStream(await ServerRoute.Connect(test.Server.EndPoint), ownsSocket: true);
            await stream.WriteAsync(Encoding.ASCII.GetBytes(
                $"POST /chart/play HTTP/1.1\r\nHost: {ServerRoute.Host}\r\n{Caller.TokenHeader}: {new string('a', 64)}\r\nContent-Length: {length + 1}\r\n\r\n"));
            // The server may refuse it halfway.
            _ = stream.WriteAsync(new byte[length]).AsTask().ContinueWith(sent => sent.Exception, TaskScheduler.Default);
            var answer = new byte[12];
            await stream.ReadExactlyAsync(answer);
            return Encoding.ASCII.GetString(answer)[9..];
        }
    }

    [Theory]
    [InlineData("1", false, HttpStatusCode.OK)]
    [InlineData("{oops", false, HttpStatusCode.BadRequest)]
    [InlineData("0", false, HttpStatusCode.InternalServerError)]
    [InlineData("1                  ", false, HttpStatusCode.RequestEntityTooLarge)]
    [InlineData("1                  ", true, HttpStatusCode.RequestEntityTooLarge)]
    public async Task BadBodiesAreRefusedAndOnlyOurOwnFaultsLogged(string body, bool isChunked, HttpStatusCode expected)
    {
        var log = new List<string>();
        await using var test =
            await TestServer.Start(options => options with { MaxRequestBytes = 16, LogError = log.Add, Intercept = Divide });
        var device = test.NewDevice();
        device.DefaultRequestHeaders.TransferEncodingChunked = isChunked;
        Assert.Equal(expected, (await device.PostAsync("divide?key=secret", new StringContent(body))).StatusCode);
        Assert.Equal(expected == HttpStatusCode.InternalServerError ? 1 : 0, log.Count);
        Assert.DoesNotContain(log, line => line.Contains("secret"));

        static async Task Divide(HttpContext context, RequestDelegate next) =>
            await context.Json(1 / await JsonSerializer.DeserializeAsync<int>(context.Request.Body));
    }
}
