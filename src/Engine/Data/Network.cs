using System.Collections.Immutable;
using System.Net;
using System.Net.Sockets;

namespace Starlume.Engine;

/// <summary>
/// The program's one way onto the network, for HTTP and WebSockets. A fixed host name can be mapped to an end point that is
/// only known at run time; names under the reserved domain ".example" that are not mapped fail without any lookup.
/// </summary>
public static class Network
{
    private static ImmutableDictionary<string, Route> _routes = ImmutableDictionary<string, Route>.Empty;
    private static HttpMessageHandler? _handler;
    private static HttpClient? _client;
    private static HttpClient? _rawClient;

    /// <summary>For an <see cref="HttpClient"/> of your own; pass "disposeHandler: false".</summary>
    public static HttpMessageHandler Handler =>
        LazyInitializer.EnsureInitialized(ref _handler, static () => CreateHandler(DecompressionMethods.All));

    /// <summary>Has no time limit of its own. Also serves as the invoker of a <c>ClientWebSocket</c>.</summary>
    public static HttpClient Client => LazyInitializer.EnsureInitialized(
        ref _client, static () => new HttpClient(Handler, disposeHandler: false) { Timeout = Timeout.InfiniteTimeSpan });

    /// <summary>Like <see cref="Client"/>, but leaves compressed answers and their headers as they came.</summary>
    public static HttpClient RawClient => LazyInitializer.EnsureInitialized(
        ref _rawClient, static () => new HttpClient(CreateHandler(DecompressionMethods.None)) { Timeout = Timeout.InfiniteTimeSpan });

    /// <summary>
    /// Sends everything for the host to the end point, whatever its port; "host:port" maps one port alone and goes before.
    /// Calls wait until the end point is known.
    /// </summary>
    /// <param name="headers">Added to every request and socket handshake for this host, and for no other.</param>
    public static void Map(string host, Task<EndPoint> endPoint, params (string Name, string Value)[] headers) =>
        _routes = _routes.SetItem(host.ToLowerInvariant(), new Route(endPoint, headers));

    private static Route? RouteTo(string host, int port) => _routes.GetValueOrDefault($"{host}:{port}") ?? _routes.GetValueOrDefault(host);

    private static bool IsReserved(string host) => host.EndsWith(".example", StringComparison.OrdinalIgnoreCase);

    private static HttpMessageHandler CreateHandler(DecompressionMethods decompression) => new RouteHeaders(new SocketsHttpHandler
    {
        AutomaticDecompression = decompression,
        ConnectCallback = Connect,
        Proxy = new SystemProxyForOthers(),
        UseCookies = false,
    });

    private static async ValueTask<Stream> Connect(SocketsHttpConnectionContext context, CancellationToken cancel)
    {
        var host = context.DnsEndPoint.Host;
        EndPoint target = context.DnsEndPoint;
        if (RouteTo(host, context.DnsEndPoint.Port) is { } route) target = await route.EndPoint.WaitAsync(cancel).ConfigureAwait(false);
        else if (IsReserved(host)) throw new SocketException((int)SocketError.HostNotFound);

        var socket = new Socket(SocketType.Stream, ProtocolType.Tcp) { NoDelay = true };
        try
        {
            await socket.ConnectAsync(target, cancel).ConfigureAwait(false);
            return new NetworkStream(socket, ownsSocket: true);
        }
        catch
        {
            socket.Dispose();
            throw;
        }
    }

    private sealed record Route(Task<EndPoint> EndPoint, (string Name, string Value)[] Headers);

    private sealed class RouteHeaders(HttpMessageHandler inner) : DelegatingHandler(inner)
    {
        protected override Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancellationToken)
        {
            if (Device.IsForcedOffline) return Task.FromException<HttpResponseMessage>(new HttpRequestException("No connection"));
            if (request.RequestUri is { IsAbsoluteUri: true } address && RouteTo(address.Host, address.Port) is { } route)
                foreach (var (name, value) in route.Headers) request.Headers.TryAddWithoutValidation(name, value);
            return base.SendAsync(request, cancellationToken);
        }
    }

    /// <summary>A proxy of the system must not see calls that are meant to stay on this machine.</summary>
    private sealed class SystemProxyForOthers : IWebProxy
    {
        public ICredentials? Credentials
        {
            get => HttpClient.DefaultProxy.Credentials;
            set => throw new NotSupportedException();
        }

        public Uri? GetProxy(Uri destination) => HttpClient.DefaultProxy.GetProxy(destination);

        public bool IsBypassed(Uri host) =>
            host.IsLoopback || IsReserved(host.Host) || _routes.ContainsKey(host.Host) || HttpClient.DefaultProxy.IsBypassed(host);
    }
}
