/*
 * Connects the game's web clients to services running locally and checks answers, waiting,
 * failures and tokens. The first class works on a bare Headless host, where Get starts a call and
 * steps frames until it is done. The second starts the whole game against services with a chosen
 * fault.
 */
using System.Net;
using Starlume.Engine;
using Starlume.Services;

namespace Starlume.Game.Tests;

public sealed class ServiceLinkTests : IDisposable
{
    private readonly Headless _host = new();

    public void Dispose() => _host.Dispose();

    private WebCall Get(string url)
    {
        var call = WebCall.Get(url).Start();
        // A call finishes only while frames go by, so waiting without stepping the host would
        // hang.
        _host.Until(() => call.IsDone);
        return call;
    }

    [Fact]
    public void TheGamesClientsUnderstandTheServices()
    {
        LocalServices.Connect();
        FireBaseConfigManager.Instance.InitializeFirebase();
        GeoLocationManager.Instance.Initialize();
        _host.Until(() => FireBaseConfigManager.Instance.fetchCompleteOK);
        Assert.StartsWith("server", ConfigManager.Instance.configsFrb!.checkversion_config);
        Assert.Equal("United States", JsonMapper.General.Read<CountryCodeModel>(Get(GameConfigModel.CHECK_GEO_IP_URL).Text)!.country);
        foreach (var service in new GetTimeAPI[] { new WorldTimeAPI(), new WorldTimeServer() })
        {
            var then = new DateTime(2031, 2, 3, 4, 5, 6, DateTimeKind.Utc);
            Clock.WallClock = () => then;
            var answer = Get(service.API).Text;
            // The clock moves on a day between the answer and its reading. The expected time can
            // therefore only come from the answer and not from the local clock.
            Clock.WallClock = () => then.AddDays(1);
            Assert.Equal(then.ToLocalTime(), service.HandleResponse(answer));
        }
    }

    [Fact]
    public void CallsWaitForTheServerAndUnmappedNamesFail()
    {
        // An unfinished task stands for a server that is still starting.
        var home = new TaskCompletionSource<EndPoint>();
        Device.IsForcedOffline = false;
        ServiceLink.Connect(home.Task);
        var early = WebCall.Get(Deployment.Connectivity).Start();
        // A name without a mapping fails at once, although the server is not up yet, while the
        // early call keeps waiting until SetResult gives the address.
        Assert.True(Get(Deployment.FanPage).IsNetworkError);
        Assert.False(early.IsDone);
        home.SetResult(LocalServices.Server.EndPoint);
        _host.Until(() => early.IsDone);
        Assert.Null(early.Error);
    }

    /// <summary>
    /// The shared server cannot be reached in either row. The check must then go by
    /// Device.IsInNetwork: true still counts as connected, false does not.
    /// </summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_shared_server_that_is_down_is_told_from_a_lost_network(bool isInNetwork)
    {
        Device.IsForcedOffline = false;
        Device.IsInNetwork = () => isInNetwork;
        ServiceLink.Connect(Task.FromResult<EndPoint>(LocalServices.Server.EndPoint), new DnsEndPoint("localhost", 1));
        bool? answer = null;
        var check = new Node("Check").Add<PingInternetConnected>();
        check.StartRoutine(check.CheckInternetConnection(hasInternet => answer = hasInternet));
        _host.Until(() => answer != null, 15);
        Assert.Equal(isInNetwork, answer);
    }

    [Fact]
    public void EachServerGetsItsOwnLastingToken()
    {
        var options = new ServerOptions(Files.DataFolder, Files.ContentFolder)
        {
            Intercept = (context, _) => context.Text(context.Request.Headers[Caller.TokenHeader].ToString()),
        };
        // Started on a pool thread, so that blocking on Result cannot hold up a continuation that
        // needs this thread.
        var echo = Task.Run(() => Server.Start(options)).Result;
        var first = Tokens();
        _host.Restart(kill: true);
        Assert.Equal(first, Tokens());
        Assert.NotEqual(first.Home, first.Shared);
        // The files in the data folder must not contain the shared token as readable text,
        // although it outlasts a killed process.
        Assert.DoesNotContain(Directory.GetFiles(Files.DataFolder), file => File.ReadAllText(file).Contains(first.Shared));
        Task.Run(() => echo.DisposeAsync().AsTask()).Wait();

        (string Home, string Shared) Tokens()
        {
            // Run again after the restart, which needs the connection set up anew. Both names lead
            // to the same server, so different tokens must come from the client.
            Device.IsForcedOffline = false;
            ServiceLink.Connect(Task.FromResult<EndPoint>(echo.EndPoint), new DnsEndPoint("127.0.0.1", echo.EndPoint.Port));
            return (Get(Deployment.Home).Text, Get(Deployment.Shared).Text);
        }
    }
}

/// <summary>
/// Starts the game once for each fault and expects it to become playable with the server's
/// configuration or the built-in one.
/// </summary>
public sealed class StartWithServicesTests
{
    [Theory]
    [InlineData(ServiceFault.None, "server")]
    [InlineData(ServiceFault.Stopped, "built-in")]
    [InlineData(ServiceFault.Slow, "built-in")]
    [InlineData(ServiceFault.Garbled, "built-in")]
    [InlineData(ServiceFault.CutOff, "built-in")]
    public void TheGameReachesItsHomeWhateverTheServicesDo(ServiceFault fault, string configuration)
    {
        using var game = LocalServices.StartGame(fault, driver => driver.Expect("WorldTimeAPI response"));
        // Only a working service delivers a configuration to wait for; with a fault this wait
        // would not end.
        if (fault == ServiceFault.None) game.Until(() => FireBaseConfigManager.Instance.fetchCompleteOK);
        Assert.StartsWith(configuration, ConfigManager.Instance.configsFrb!.checkversion_config);

        // A returning player's start also waits for the song of the day.
        game.Restart();
        game.LoadSong();
        game.Until(game.TapStartTile);
    }
}
