namespace Starlume;

/// <summary>An artist of the discovery screen.</summary>
public sealed class ConfigArtistDiscoveryItem
{
    public string id = "";

    /// <summary>Id in the content service.</summary>
    public string qvnId = "";
}

/// <summary>The table of artists that the discovery screen offers. Nothing fills it yet.</summary>
public sealed class ConfigArtistDiscovery : GConfigDataTable<ConfigArtistDiscoveryItem>;
