namespace Starlume;

/// <summary>An artist of the discovery screen.</summary>
public sealed class ConfigArtistDiscoveryItem
{
    /// <summary>The "artistId" of the artist's songs.</summary>
    [Column(0)] public string id = "";
    [Column(1)] public string name = "";
    [Column(2)] public string coverUrl = "";

    /// <summary>Id in the content service.</summary>
    [Column(3)] public string qvnId = "";
}

/// <summary>The artists that the discovery screen offers, in its order.</summary>
public sealed class ConfigArtistDiscovery : GConfigDataTable<ConfigArtistDiscoveryItem>;
