namespace Starlume;

/// <summary>A table that the <see cref="LazyConfigLoader"/> can reload: where it comes from and where it goes.</summary>
/// <param name="Key">The name under which the step registers.</param>
/// <param name="Shipped">The shipped table that is used when the step fails and no table is loaded.</param>
internal abstract record LazyStep(string Key, string Url, int Version, string Shipped, Func<bool> IsLoaded)
{
    public string File { get; init; } = LazyConfigLoader.GetLocalFileName(Url, $"{Version}");
}

/// <summary>A song list. A new version is a new file.</summary>
/// <param name="GmKey">The preference that tells the testers where the list came from.</param>
internal sealed record LazySongStep(string Key, string Url, int Version, string Shipped,
    Func<bool> IsLoaded, string GmKey, Action<ConfigSongData> Install)
    : LazyStep(Key, Url, Version, Shipped, IsLoaded)
{
    /// <summary>Without an address the list is empty.</summary>
    public bool IsOptional { get; init; }
    public bool RecordsAddress { get; init; }
}

/// <summary>Any other table. A preference holds the version of its local copy.</summary>
internal sealed record LazyDataStep(string Key, string Url, int Version, string Shipped, Func<bool> IsLoaded)
    : LazyStep(Key, Url, Version, Shipped, IsLoaded)
{
    public required string VersionKey { get; init; }
    public required Func<GameVersionModel, int> VersionOf { get; init; }

    /// <summary>Takes the table's name and its text.</summary>
    public required Func<string, string?, bool> TryInstall { get; init; }
    public string? GmKey { get; init; }
    public bool IsSeeded { get; init; } = true;

    /// <summary>The version is stored also when the local copy was parsed.</summary>
    public bool StoresVersion { get; init; }

    /// <summary>What a missing version preference reads as.</summary>
    public int MissingVersion { get; init; }

    /// <summary>What seeding compares the shipped version with, in place of the last run's.</summary>
    public int? LocalVersion { get; init; }
}
