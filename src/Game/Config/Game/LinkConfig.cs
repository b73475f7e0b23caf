namespace Starlume;

/// <summary>Addresses of a table by country, with a "default" entry.</summary>
public sealed class LinkConfig
{
    public List<Data> listData = [];

    public LinkConfig()
    {
    }

    public LinkConfig(string defaultUrl) => listData.Add(new() { url = defaultUrl, country = ConfigType.DEFAULT });

    public sealed class Data
    {
        public string? url;
        public string? country;
    }

    public static class ConfigType
    {
        public const string DEFAULT = "default";
        public const string AB_SONG_CONFIG = "ab_song_config";
        public const string AB_LEVEL_CONFIG = "ab_level_config";
        public const string SONG = "song";
        public const string LEVEL = "level";
    }

    /// <summary>The entry of the country, compared with its case, else the default entry.</summary>
    public Data? GetDataWithCoutryCode(string country) => Find(country) ?? Find(ConfigType.DEFAULT);

    private Data? Find(string country) => listData.Find(data => data?.country == country);
}
