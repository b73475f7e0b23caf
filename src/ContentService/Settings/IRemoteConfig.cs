namespace Music.QVN;

/// <summary>The game's remote configuration, as far as the SDK reads its switches from it.</summary>
public interface IRemoteConfig
{
    bool LastFetchSucceeded { get; }
    IEnumerable<string> Keys { get; }

    /// <summary>Fetches unless the last fetch is younger than <paramref name="cacheAge"/>.</summary>
    Task FetchAsync(TimeSpan cacheAge);

    /// <summary>Puts the fetched values into use.</summary>
    Task Activate();

    string GetString(string key);
}
