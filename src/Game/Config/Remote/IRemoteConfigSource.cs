namespace Starlume;

public enum LastFetchStatus
{
    Success,
    Failure,
    Pending,
}

public enum FetchFailureReason
{
    Invalid,
    Throttled,
    Error,
}

/// <summary>
/// Where the remote configuration comes from. Values are fetched first and take effect when they are activated; a fetch that
/// gets no answer at all ends in an exception.
/// </summary>
public interface IRemoteConfigSource
{
    LastFetchStatus LastFetchStatus { get; }
    FetchFailureReason LastFetchFailureReason { get; }
    DateTime ThrottledUntil { get; }

    Task Fetch();
    Task Activate();

    /// <summary>The keys of the active values; null before there are any.</summary>
    IReadOnlyCollection<string>? Keys { get; }

    /// <summary>Objects and lists as JSON, everything else as bare text.</summary>
    string GetValue(string key);
}
