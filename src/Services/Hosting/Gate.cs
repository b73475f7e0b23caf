using System.Text.Json;

namespace Starlume.Services;

/// <summary>
/// The checks that every request and socket handshake passes before a service sees it, and the answer when a service throws.
/// </summary>
internal sealed class Gate(ServerOptions options, Limits limits)
{
    private static readonly TimeSpan Pause = TimeSpan.FromSeconds(1);

    public async Task Handle(HttpContext context, RequestDelegate next)
    {
        if (StatusBefore(context) is { } status)
        {
            await SlowDown(context, status);
            context.Response.StatusCode = status;
            return;
        }

        var address = Limits.AddressOf(context);
        using var body = new MemoryStream();
        try
        {
            if (!HttpMethods.IsGet(context.Request.Method)) await Read(context, body);
            Store.Writer = address;
            await next(context);
        }
        catch (Refusal refusal) when (!context.Response.HasStarted)
        {
            await SlowDown(context, refusal.Status);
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
        finally
        {
            limits.Bodies.GiveBack(address, body.Capacity);
        }
    }

    /// <summary>A client that asks without pause would otherwise keep the processors busy with refusals.</summary>
    private static Task SlowDown(HttpContext context, int status) =>
        status == StatusCodes.Status429TooManyRequests ? Task.Delay(Pause, context.RequestAborted) : Task.CompletedTask;

    private int? StatusBefore(HttpContext context)
    {
        // A web page knows neither of the names, and only browsers send an origin. Such requests must not use up the player's own.
        if (!ServerOptions.Hosts.Contains(context.Request.Host.Host) || context.Request.Headers.ContainsKey("Origin"))
            return StatusCodes.Status403Forbidden;
        if (!limits.Requests.Take(Limits.AddressOf(context))) return StatusCodes.Status429TooManyRequests;
        if (context.Request.ContentLength > options.MaxRequestBytes) return StatusCodes.Status413PayloadTooLarge;
        if (Caller.FromToken(context.Request.Headers[Caller.TokenHeader].ToString()) is not { } caller)
            return StatusCodes.Status401Unauthorized;
        context.Features.Set(caller);
        return null;
    }

    /// <summary>Services get whole bodies, so that a slow sender holds up only its own connection.</summary>
    private async Task Read(HttpContext context, MemoryStream body)
    {
        using var wait = CancellationTokenSource.CreateLinkedTokenSource(context.RequestAborted);
        wait.CancelAfter(options.BodyWait);
        var part = new byte[16 * 1024];
        try
        {
            Reserve((int)(context.Request.ContentLength ?? 0));
            while (await context.Request.Body.ReadAsync(part, wait.Token) is > 0 and var length)
            {
                if (body.Length + length > body.Capacity) Reserve(Math.Max(body.Capacity, length));
                body.Write(part, 0, length);
            }
        }
        catch (OperationCanceledException) when (!context.RequestAborted.IsCancellationRequested)
        {
            throw new Refusal(StatusCodes.Status408RequestTimeout, "too_slow");
        }

        body.Position = 0;
        context.Request.Body = body;

        void Reserve(int bytes)
        {
            if (!limits.Bodies.Take(Limits.AddressOf(context), bytes)) throw Refusal.TooMany();
            body.Capacity += bytes;
        }
    }

    private static int StatusFor(Exception exception) => exception switch
    {
        BadHttpRequestException bad => bad.StatusCode,
        JsonException or InvalidDataException => StatusCodes.Status400BadRequest,
        _ => StatusCodes.Status500InternalServerError,
    };
}
