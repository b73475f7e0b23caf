namespace Starlume;

/// <summary>Stub of the request for a rating: it is never queued.</summary>
public static class RatingRequest
{
    public static void Check() { }
}
