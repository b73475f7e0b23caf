/*
 * Runs the SDK against a real server in the same process, under a clock the test controls. The
 * constructor starts the server and then connects the SDK to it; a restart renews the game side
 * but keeps the server and its data. Requests pass through an interceptor that records them and
 * may answer in the server's place, while finished spans are collected beside them. Answers arrive
 * through frames, so the helpers that wait pump frames of zero length until a condition holds.
 */
using System.Collections.Concurrent;
using System.Net;
using Microsoft.AspNetCore.Http;
using Starlume.Services;

namespace Music.QVN.Tests;

/// <summary>A request as the server received it.</summary>
public sealed record SeenRequest(string Path, string Query, Dictionary<string, string> Headers);

/// <summary>The SDK in a fresh world, connected to a real server of its own. Both clocks move only when the test says so.</summary>
public sealed class SdkRig : TimeProvider, IDisposable
{
    private static readonly DateTime Start = new(2030, 5, 6, 7, 8, 9, DateTimeKind.Utc);

    private readonly DirectoryInfo _serverData = Directory.CreateTempSubdirectory("starlume-catalogue-");
    private readonly Server _server;
    private bool _isStopped;

    public SdkRig()
    {
        // Passing the rig as time source puts the server on the simulated clock, shifted by
        // ServerLead.
        var options =
            new ServerOptions(_serverData.FullName, Files.ContentFolder) { Time = this, Intercept = Intercept, LogError = EngineLog.Error };
        // Started on the thread pool, where the caller's synchronization context is absent, so
        // blocking on the result cannot hold up the start itself.
        _server = Task.Run(() => Server.Start(options)).Result;
        Connect();
    }

    public Headless Game { get; } = new();
    /// <summary>
    /// Looked up at each use instead of being stored, so that callers get the current instance
    /// after a restart.
    /// </summary>
    public QVNSDK Sdk => QVNSDK.Instance;
    public GameService Service => Sdk.GameService;
    public string Key => QVNSetting.Load().accessKey;

    /// <summary>
    /// Server threads add to this while the test reads it, hence the concurrent queue.
    /// </summary>
    public ConcurrentQueue<SeenRequest> Requests { get; } = [];
    public string[] Paths => [.. Requests.Select(request => request.Path)];
    public List<TraceData> Spans { get; } = [];

    /// <summary>Handlers that answer in place of the server, by path below the endpoint.</summary>
    public ConcurrentDictionary<string, Func<HttpContext, RequestDelegate, Task>> Faults { get; } = [];

    /// <summary>How far the server's clock is ahead of the device's.</summary>
    public TimeSpan ServerLead { get; set; }

    /// <summary>
    /// Holds the request open without an answer until the client gives up or the server aborts it.
    /// </summary>
    public static Task Silence(HttpContext context, RequestDelegate next) => Task.Delay(Timeout.Infinite, context.RequestAborted);

    /// <summary>
    /// The next handler is not called, so the server does no work of its own for the request.
    /// </summary>
    public static Func<HttpContext, RequestDelegate, Task> Reply(int status, string body) => (context, _) =>
    {
        context.Response.StatusCode = status;
        return context.Text(body, "application/json");
    };

    /// <summary>
    /// Setting ServerLead to two hours, for example, ages the tokens for the server while the
    /// device notices nothing.
    /// </summary>
    public override DateTimeOffset GetUtcNow() => Clock.UtcNow + ServerLead;

    public SdkRig SignIn()
    {
        Assert.True(Call<InitResponse>(done => Service.Init(Key, done)).IsSuccess);
        // Cleared so that tests can compare whole request and span lists without the sign-in.
        Requests.Clear();
        Spans.Clear();
        return this;
    }

    /// <summary>Starts a call and returns its answer, which must come exactly once and on the main thread.</summary>
    /// <param name="meanwhile">Runs after the start, to let time pass.</param>
    public SdkResponse<T> Call<T>(Action<Action<SdkResponse<T>>> start, Action<Func<bool>>? meanwhile = null)
    {
        var answers = new List<(SdkResponse<T> Response, int Thread)>();
        start(response => answers.Add((response, Environment.CurrentManagedThreadId)));
        meanwhile?.Invoke(() => answers.Count > 0);
        // Background work must end too, since it could still queue a second answer.
        Until(() => answers.Count > 0 && !Background.IsBusy);
        // Extra frames give a wrongly repeated answer the chance to appear before the count is
        // checked.
        for (var i = 0; i < 5; i++) World.Frame(0);
        Assert.Equal(Environment.CurrentManagedThreadId, Assert.Single(answers).Thread);
        return answers[0].Response;
    }

    /// <summary>Runs a search that must succeed.</summary>
    public SearchSongResponse Search(Func<ISearchSongAction, ISearchSongAction> configure)
    {
        var response = TrySearch(configure);
        Assert.True(response.IsSuccess, response.ErrorMessage);
        return (SearchSongResponse)response.Data!;
    }

    public SdkResponse<ISearchSongResponse> TrySearch(
        Func<ISearchSongAction, ISearchSongAction> configure, Action<Func<bool>>? meanwhile = null) =>
        Call<ISearchSongResponse>(done =>
        {
            // The handler is added before Run, so an answer that comes at once is heard too.
            Sdk.OnResponse_SearchSong.Add(done);
            configure(new QVNSearchAction(Service)).Run();
        }, meanwhile);

    public T Await<T>(Task<T> task)
    {
        Until(() => task.IsCompleted);
        return task.Result;
    }

    /// <summary>Runs frames in which no time passes, so that a busy machine cannot cause a time-out.</summary>
    public void Until(Func<bool> condition)
    {
        // The simulated clock stands still here, so only real time can end a wait that would hang.
        // The failure shows the last 20 log lines.
        var real = global::System.Diagnostics.Stopwatch.StartNew();
        while (!condition())
        {
            Assert.True(real.Elapsed.TotalSeconds < 60, string.Join('\n', Game.Log.ToArray().TakeLast(20)));
            World.Frame(0);
            Thread.Sleep(1);
        }
    }

    public void Restart()
    {
        Game.Restart();
        Connect();
    }

    public void StopServer()
    {
        // The flag lets a test stop the server itself and still be disposed normally.
        if (!_isStopped) Task.Run(() => _server.DisposeAsync().AsTask()).Wait();
        _isStopped = true;
    }

    public void Dispose()
    {
        // The server has to let go of its files before their folder is deleted.
        StopServer();
        _serverData.Delete(recursive: true);
        Game.Dispose();
    }

    private void Connect()
    {
        Device.IsForcedOffline = false;
        Device.HasNetwork = static () => true;
        // Wall time follows the game's running time, so both move only as frames with a length are
        // run.
        Clock.WallClock = static () => Start.AddSeconds(Clock.RealTime);
        SdkDeployment.Current.identifier = "game.test";
        // Both endpoints lead to the same server, so switching between them needs no second one.
        foreach (var endpoint in new[] { QVNConstant.API_BASE_URL, QVNConstant.API_BASE_URL_STAGING })
            Network.Map(Utils.GetHost(endpoint), Task.FromResult<EndPoint>(_server.EndPoint), (Caller.TokenHeader, new string('a', 64)));
        Sdk.HoneycombManager.Sent += Spans.Add;
    }

    private Task Intercept(HttpContext context, RequestDelegate next)
    {
        var request = context.Request;
        // The version prefix is dropped, so faults and expected paths are written as "/search".
        var path = request.Path.Value!.Replace("/v4", "");
        var headers = request.Headers.ToDictionary(header => header.Key, header => header.Value.ToString(),
            StringComparer.OrdinalIgnoreCase);
        // Recorded before a fault is looked up, so replaced and silent requests count as well.
        Requests.Enqueue(new SeenRequest(path, request.QueryString.Value ?? "", headers));
        return Faults.TryGetValue(path, out var fault) ? fault(context, next) : next(context);
    }
}
