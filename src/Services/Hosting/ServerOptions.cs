using System.Net;

namespace Starlume.Services;

/// <summary>Where a <see cref="Server"/> listens, what it serves and what it puts up with.</summary>
/// <param name="DataFolder">Holds the database.</param>
/// <param name="ContentFolder">The game's "content" folder.</param>
public sealed record ServerOptions(string DataFolder, string ContentFolder)
{
    /// <summary>The names under which games know their server, whatever its address. A web page cannot use them.</summary>
    public static readonly string[] Hosts = ["home.starlume.example", "shared.starlume.example"];

    /// <summary>The port of a server that runs alone.</summary>
    public const int DefaultPort = 6969;

    public IPAddress Address { get; init; } = IPAddress.Loopback;

    /// <summary>0 takes a free port.</summary>
    public int Port { get; init; }

    /// <summary>The only clock that services may read, so that a test can end a season.</summary>
    public TimeProvider Time { get; init; } = TimeProvider.System;

    /// <summary>The two letters that the country service answers.</summary>
    public string Country { get; init; } = "US";

    public long MaxRequestBytes { get; init; } = 2 * 1024 * 1024;

    /// <summary>For a whole body to arrive.</summary>
    public TimeSpan BodyWait { get; init; } = TimeSpan.FromSeconds(30);

    /// <summary>Of all addresses together.</summary>
    public int MaxConnections { get; init; } = 2000;

    /// <summary>Multiplies all <see cref="Limits"/>: tests play many players from one address.</summary>
    public double LimitFactor { get; init; } = 1;

    /// <summary>PBKDF2 rounds for new passphrases; tests take few.</summary>
    public int PassphraseRounds { get; init; } = 600_000;

    /// <summary>Receives the failures of services. May be called on any thread.</summary>
    public Action<string>? LogError { get; init; }

    /// <summary>Middleware in front of all services; tests inject faults with it.</summary>
    public Func<HttpContext, RequestDelegate, Task>? Intercept { get; init; }
}
