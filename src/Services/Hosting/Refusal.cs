namespace Starlume.Services;

/// <summary>Thrown by a service to refuse a request. The answer is the status with <c>{"code": status, "error": reason}</c>.</summary>
public sealed class Refusal(int status, string reason) : Exception(reason)
{
    public int Status { get; } = status;

    public static Refusal SignedOut() => new(StatusCodes.Status403Forbidden, "signed_out");

    /// <summary>The game tells the player to wait a minute.</summary>
    public static Refusal TooMany() => new(StatusCodes.Status429TooManyRequests, "too_many_attempts");

    public static Refusal NotYours() => new(StatusCodes.Status403Forbidden, "not_yours");
}
