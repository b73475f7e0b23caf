using System.Net;
using Microsoft.AspNetCore.Connections;
using Microsoft.AspNetCore.Hosting;
using Microsoft.Extensions.DependencyInjection;
using Microsoft.Extensions.Hosting;

namespace Starlume.Services;

/// <summary>The one web server behind all of the game's services. It runs inside the game, inside the tests, or alone.</summary>
public sealed class Server : IAsyncDisposable
{
    /// <summary>Every service: each adds its routes to the server.</summary>
    private static readonly Action<Server>[] Services =
    [
        AccountLinkService.Map,
        AccountRankingService.Map,
        BattleService.Map,
        CatalogueService.Map,
        ChallengeService.Map,
        ConfigurationService.Map,
        CountryService.Map,
        FeedbackService.Map,
        FileService.Map,
        IdentityService.Map,
        LeaderboardService.Map,
        PlaylistStorageService.Map,
        ProfileBackupService.Map,
        SeasonService.Map,
        ShareService.Map,
        SocialService.Map,
        SongChartService.Map,
        TimeService.Map,
        TournamentService.Map,
    ];

    private readonly WebApplication _app;

    private Server(ServerOptions options)
    {
        Options = options;
        Limits = new Limits(options);
        LongJobs = new LongJobs(Limits);
        Store = new Store(Path.Combine(options.DataFolder, Store.FileName), options.LogError, Limits.Growth);
        Owners = new Owners(Store, options.Time);
        Names = new PlayerNames(Store, Owners);
        Accounts = new Accounts(Store, Owners, Names, options);
        Boards = new Boards(Store);
        Functions = new CloudFunctions(this);
        _app = Build(options, Limits);
        _app.Use(new Gate(options, Limits).Handle);
        if (options.Intercept != null) _app.Use(options.Intercept);
        _app.UseWebSockets();
        _app.UseRouting();
        foreach (var map in Services) map(this);
    }

    public ServerOptions Options { get; }
    public Limits Limits { get; }
    public LongJobs LongJobs { get; }
    public Store Store { get; }
    public Owners Owners { get; }
    public PlayerNames Names { get; }
    public Accounts Accounts { get; }
    public Boards Boards { get; }
    public CloudFunctions Functions { get; }

    /// <summary>Use the overloads that take a <see cref="RequestDelegate"/>: the game runs without dynamic code.</summary>
    public IEndpointRouteBuilder Routes => _app;

    /// <summary>Cancelled when the server stops; sockets and timers end with it.</summary>
    public CancellationToken Stopping => _app.Lifetime.ApplicationStopping;

    public IPEndPoint EndPoint => new(Options.Address, new Uri(_app.Urls.First()).Port);

    /// <summary>Returns once the server accepts connections; throws when the port cannot be had.</summary>
    public static async Task<Server> Start(ServerOptions options)
    {
        var server = new Server(options);
        try
        {
            await server._app.StartAsync().ConfigureAwait(false);
            return server;
        }
        catch
        {
            await server.DisposeAsync().ConfigureAwait(false);
            throw;
        }
    }

    public async ValueTask DisposeAsync()
    {
        // Open requests are aborted rather than awaited: the player is closing the window.
        await _app.StopAsync(new CancellationToken(canceled: true)).ConfigureAwait(false);
        await _app.DisposeAsync().ConfigureAwait(false);
        Store.Dispose();
    }

    private static WebApplication Build(ServerOptions options, Limits limits)
    {
        var builder = WebApplication.CreateEmptyBuilder(new() { ContentRootPath = AppContext.BaseDirectory });
        builder.WebHost.UseKestrelCore().ConfigureKestrel(kestrel =>
        {
            kestrel.Listen(options.Address, options.Port, listen => listen.Use(next => connection => Admit(limits, connection, next)));
            kestrel.AddServerHeader = false;
            kestrel.Limits.MaxRequestBodySize = options.MaxRequestBytes;
            kestrel.Limits.MaxConcurrentConnections = options.MaxConnections;
            kestrel.Limits.MaxRequestBufferSize = 64 * 1024;
        });
        builder.Services.AddRoutingCore();
        builder.Services.AddSingleton<IHostLifetime, EmbeddedLifetime>();
        return builder.Build();
    }

    private static async Task Admit(Limits limits, ConnectionContext connection, ConnectionDelegate next)
    {
        var address = Limits.AddressOf((connection.RemoteEndPoint as IPEndPoint)?.Address);
        if (!limits.Connections.Take(address)) return;
        try
        {
            await next(connection);
        }
        finally
        {
            limits.Connections.GiveBack(address);
        }
    }

    /// <summary>Leaves Ctrl+C and SIGTERM to the program around the server; the default lifetime would swallow them.</summary>
    private sealed class EmbeddedLifetime : IHostLifetime
    {
        public Task WaitForStartAsync(CancellationToken cancellationToken) => Task.CompletedTask;
        public Task StopAsync(CancellationToken cancellationToken) => Task.CompletedTask;
    }
}
