using System.Net;
using System.Text.Json;
using Microsoft.AspNetCore.Http;

namespace Starlume.Services.Tests;

public sealed class GateTests
{
    [Theory]
    [InlineData("Accept", "*/*", HttpStatusCode.OK)]
    [InlineData("Origin", "https://page.example", HttpStatusCode.Forbidden)]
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
        await using var test = await TestServer.Start(options => options with { RequestsPerMinute = 2 });
        var answers = new List<HttpStatusCode>();
        for (var i = 0; i < 6; i++) answers.Add((await test.NewDevice().GetAsync("ping")).StatusCode);
        Assert.Equal(HttpStatusCode.OK, answers[0]);
        Assert.Contains(HttpStatusCode.TooManyRequests, answers);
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
        await using var test = await TestServer.Start(options => options with { MaxRequestBytes = 16, LogError = log.Add, Intercept = Divide });
        var device = test.NewDevice();
        device.DefaultRequestHeaders.TransferEncodingChunked = isChunked;
        Assert.Equal(expected, (await device.PostAsync("divide?key=secret", new StringContent(body))).StatusCode);
        Assert.Equal(expected == HttpStatusCode.InternalServerError ? 1 : 0, log.Count);
        Assert.DoesNotContain(log, line => line.Contains("secret"));

        static async Task Divide(HttpContext context, RequestDelegate next) =>
            await context.Json(1 / await JsonSerializer.DeserializeAsync<int>(context.Request.Body));
    }
}
