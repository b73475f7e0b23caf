using System.Net;
using Microsoft.AspNetCore.Http;
using Starlume.Engine;
using Starlume.Services;

namespace Starlume.Game.Tests;

public enum ServiceFault
{
    None,

    /// <summary>Every connection is dropped.</summary>
    Stopped,

    /// <summary>No answer comes until the fault is taken back.</summary>
    Slow,

    /// <summary>Status 200 with a page such as a hotel network's.</summary>
    Garbled,

    /// <summary>The first half of the real answer, sent as if it were whole.</summary>
    CutOff,
}

/// <summary>
/// The real services on loopback: one server and one database for the whole test process, since starting one for each test
/// would be slow. Faults and the list of requests belong to the world and end with it.
/// </summary>
public static class LocalServices
{
    [KeptAcrossWorlds] private static readonly Lazy<Server> Instance = new(Start);
    [KeptAcrossWorlds] private static int _waiting;
    [KeptAcrossWorlds] private static int _handled;
    private static string[] _requests = [];

    public static Server Server => Instance.Value;

    public static ServiceFault Fault { get; set; }

    /// <summary>Limits the fault to the paths that contain this text.</summary>
    public static string FaultPath { get; set; } = "";

    /// <summary>Returns a body to send for a path in place of the service's answer, or null.</summary>
    public static Func<string, byte[]?>? Override { get; set; }

    /// <summary>Replaces the page size that searches ask for, since the whole shipped catalogue fits on one page.</summary>
    public static int? PageSize { get; set; }

    /// <summary>Whether a client still waits for an answer that <see cref="ServiceFault.Slow"/> holds back.</summary>
    public static bool IsWaitedFor => _waiting > 0;

    /// <summary>The paths that were requested in this world.</summary>
    public static IReadOnlyList<string> Requests => _requests;

    /// <summary>Takes the current world online. Call it again after a restart.</summary>
    /// <param name="isShared">Other players use the server too, as with "--server".</param>
    public static void Connect(bool isShared = true)
    {
        // Late requests of the last world must not count as this one's.
        SpinWait.SpinUntil(() => Volatile.Read(ref _handled) == 0, 5_000);
        Device.IsForcedOffline = false;
        ServiceLink.Connect(Task.FromResult<EndPoint>(Server.EndPoint));
        Device.IsInNetwork = static () => true;
        if (isShared) SocialSdk.SharedServer = "friends:6969";
    }

    /// <summary>Starts the game with its services, as the program does. The fault also holds after a restart.</summary>
    public static GameDriver StartGame(
        ServiceFault fault = ServiceFault.None, Action<GameDriver>? prepare = null, Func<bool>? until = null, bool isShared = true)
    {
        return new(prepare: game =>
        {
            Connect(isShared);
            Fault = fault;
            prepare?.Invoke(game);
        }, until: until);
    }

    /// <summary>Waits while no request can time out, however busy the machine is.</summary>
    public static void WhileTimeStandsStill(Func<bool> condition)
    {
        var isMet = SpinWait.SpinUntil(() =>
        {
            World.Frame(0);
            return condition();
        }, TimeSpan.FromMinutes(1));
        if (!isMet) throw new TimeoutException("The condition was not met within a minute.");
    }

    private static Server Start()
    {
        var data = Directory.CreateTempSubdirectory("starlume-services-");
        AppDomain.CurrentDomain.ProcessExit += (_, _) =>
        {
            Server.Store.Dispose();
            data.Delete(recursive: true);
        };
        var options = new ServerOptions(data.FullName, Files.ContentFolder)
        {
            Time = new WorldTime(),
            PassphraseRounds = 10,
            LimitFactor = int.MaxValue,
            LogError = text => EngineLog.Exception(new InvalidOperationException(text)),
            Intercept = Intercept,
        };
        return Task.Run(async () =>
        {
            var server = await Server.Start(options);
            // Simulated time does not wait for the disk.
            server.Store.Execute($"PRAGMA synchronous = OFF");
            return server;
        }).Result;
    }

    private static async Task Intercept(HttpContext context, RequestDelegate next)
    {
        // The battles' connections last as long as their players.
        var isShort = !context.Request.Path.StartsWithSegments("/socket.io");
        if (isShort) Interlocked.Increment(ref _handled);
        try
        {
            await Answer(context, next);
        }
        finally
        {
            if (isShort) Interlocked.Decrement(ref _handled);
        }
    }

    private static async Task Answer(HttpContext context, RequestDelegate next)
    {
        var path = context.Request.Path.Value!;
        lock (Instance) _requests = [.. _requests, path];
        if (PageSize is { } size && context.Request.Query.ContainsKey("limit"))
            context.Request.QueryString = QueryString.Create(context.Request.Query.Where(pair => pair.Key != "limit")).Add("limit",
                $"{size}");
        if (FaultFor(path) == ServiceFault.Slow) await HoldBack(context, path);
        if (FaultFor(path) == ServiceFault.Stopped) context.Abort();
        else if (FaultFor(path) == ServiceFault.Garbled) await context.Text("<html><body>Please sign in</body></html>", "text/html");
        else if (FaultFor(path) == ServiceFault.CutOff) await SendHalf(context, next);
        else if (Override?.Invoke(path) is { } body) await context.Bytes(body);
        else await next(context);
    }

    private static async Task HoldBack(HttpContext context, string path)
    {
        Interlocked.Increment(ref _waiting);
        try
        {
            while (FaultFor(path) == ServiceFault.Slow) await Task.Delay(10, context.RequestAborted);
        }
        finally
        {
            Interlocked.Decrement(ref _waiting);
        }
    }

    private static ServiceFault FaultFor(string path) => path.Contains(FaultPath) ? Fault : ServiceFault.None;

    private static async Task SendHalf(HttpContext context, RequestDelegate next)
    {
        var wire = context.Response.Body;
        var whole = new MemoryStream();
        context.Response.Body = whole;
        await next(context);
        context.Response.Body = wire;
        await context.Bytes(whole.ToArray()[..(int)(whole.Length / 2)]);
    }

    /// <summary>The services tell the time that the test has set.</summary>
    private sealed class WorldTime : TimeProvider
    {
        public override long TimestampFrequency => TimeSpan.TicksPerSecond;
        public override DateTimeOffset GetUtcNow() => new(DateTime.SpecifyKind(Clock.UtcNow, DateTimeKind.Utc));
        public override long GetTimestamp() => Clock.UtcNow.Ticks;
    }
}
