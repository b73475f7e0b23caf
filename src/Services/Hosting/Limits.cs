using System.Net;

namespace Starlume.Services;

/// <summary>How much of the server each network address may take, so that nobody can take it from the others.</summary>
public sealed class Limits
{
    private const double Megabyte = 1024 * 1024;
    private const double Minute = 60;
    private const double Day = 24 * 3600;

    private readonly ServerOptions _options;

    internal Limits(ServerOptions options)
    {
        _options = options;
        Connections = Create(200);
        Requests = Create(6000, 6000 / Minute);
        Bodies = Create(4 * Megabyte);
        Jobs = Create(12);
        Guesses = Create(20, 12 / Minute);
        NewAccounts = Create(50, 50 / Day);
        Growth = Create(64 * Megabyte, 64 * Megabyte / Day);
    }

    /// <summary>Open ones, battles included.</summary>
    public Limiter<IPAddress> Connections { get; }

    public Limiter<IPAddress> Requests { get; }

    /// <summary>Bytes of request bodies in memory: those that still arrive and those that are being answered.</summary>
    public Limiter<IPAddress> Bodies { get; }

    /// <summary>Requests that wait for their turn in <see cref="LongJobs"/>.</summary>
    public Limiter<IPAddress> Jobs { get; }

    /// <summary>Wrong passphrases and room passwords. Counted by account, they would lock its owner out.</summary>
    public Limiter<IPAddress> Guesses { get; }

    public Limiter<IPAddress> NewAccounts { get; }

    /// <summary>Bytes by which requests enlarge the database. What replaces something of the same size is free.</summary>
    public Limiter<IPAddress> Growth { get; }

    /// <summary>The address that counts: an IPv6 line has a whole network of 64 bits for itself.</summary>
    public static IPAddress AddressOf(IPAddress? address)
    {
        if (address == null) return IPAddress.None;
        if (address.IsIPv4MappedToIPv6) return address.MapToIPv4();
        var bytes = address.GetAddressBytes();
        if (bytes.Length > 8) bytes.AsSpan(8).Clear();
        return new IPAddress(bytes);
    }

    public static IPAddress AddressOf(HttpContext context) => AddressOf(context.Connection.RemoteIpAddress);

    private Limiter<IPAddress> Create(double atOnce, double perSecond = 0) =>
        new(_options.Time, atOnce * _options.LimitFactor, perSecond * _options.LimitFactor);
}
