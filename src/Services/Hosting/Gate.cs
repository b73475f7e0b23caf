using System.Net;
using System.Text.Json;
using System.Threading.RateLimiting;

namespace Starlume.Services;

/// <summary>The checks that every request and socket handshake passes before a service sees it, and the answer when a service throws.</summary>
internal sealed class Gate(ServerOptions options) : IDisposable
{
    private readonly PartitionedRateLimiter<IPAddress> _limiter = PartitionedRateLimiter.Create<IPAddress, IPAddress>(address =>
        RateLimitPartition.GetFixedWindowLimiter(address, _ => new() { PermitLimit = options.RequestsPerMinute, Window = TimeSpan.FromMinutes(1) }));

    public async Task Handle(HttpContext context, RequestDelegate next)
    {
        if (StatusBefore(context) is { } status)
        {
            context.Response.StatusCode = status;
            return;
        }

        try
        {
            await next(context);
        }
        catch (Refusal refusal) when (!context.Response.HasStarted)
        {
            context.Response.StatusCode = refusal.Status;
            await context.Json(new { code = refusal.Status, error = refusal.Message });
        }
        catch (Exception exception) when (!context.RequestAborted.IsCancellationRequested)
        {
            var answer = StatusFor(exception);
            // Without the query, which may hold ids and keys.
            if (answer == StatusCodes.Status500InternalServerError) options.LogError?.Invoke($"{context.Request.Path} failed: {exception}");
            if (context.Response.HasStarted) context.Abort();
            else context.Response.StatusCode = answer;
        }
    }

    public void Dispose() => _limiter.Dispose();

    private int? StatusBefore(HttpContext context)
    {
        // Only browsers send it, and no web page has any business with a server on the player's machine.
        if (context.Request.Headers.ContainsKey("Origin")) return StatusCodes.Status403Forbidden;
        using var lease = _limiter.AttemptAcquire(context.Connection.RemoteIpAddress ?? IPAddress.None);
        if (!lease.IsAcquired) return StatusCodes.Status429TooManyRequests;
        if (context.Request.ContentLength > options.MaxRequestBytes) return StatusCodes.Status413PayloadTooLarge;
        if (Caller.FromToken(context.Request.Headers[Caller.TokenHeader].ToString()) is not { } caller) return StatusCodes.Status401Unauthorized;
        context.Features.Set(caller);
        return null;
    }

    private static int StatusFor(Exception exception) => exception switch
    {
        BadHttpRequestException bad => bad.StatusCode,
        JsonException or InvalidDataException => StatusCodes.Status400BadRequest,
        _ => StatusCodes.Status500InternalServerError,
    };
}
