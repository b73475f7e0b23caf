namespace Starlume;

/// <summary>What a row of the discovery page shows. The names are those of navigation paths and of the configuration.</summary>
public enum DiscoveryKind { ALBUM, GENRE, ARTIST, PLAYLIST, SHARD }

/// <summary>The rows of the discovery page. A row's "id" is a <see cref="DiscoveryKind"/>; "limit" 0 shows all of its tiles.</summary>
public sealed class Layout2020Config
{
    public List<DiscoveryCateModel> sections =
    [
        new() { id = "ALBUM", name = "albums", localized = "discovery.albums", pos = 1, limit = 10 },
        new() { id = "GENRE", name = "genres", localized = "discovery.genres", pos = 2, limit = 10 },
        new() { id = "ARTIST", name = "artists", localized = "discovery.artists", pos = 3, limit = 10 },
        new() { id = "PLAYLIST", name = "My Playlists", localized = "discovery.playlists", pos = 4, limit = 10 },
        new() { id = "SHARD", name = "song shard", localized = "discovery.shards", pos = 5, limit = 10 },
    ];

    /// <summary>The kinds that have a row, by position. Unknown ids are skipped.</summary>
    public IEnumerable<DiscoveryKind> Order() =>
        Enum.GetValues<DiscoveryKind>().Where(kind => Find(kind) != null).OrderBy(kind => Find(kind)!.pos);

    /// <summary>A kind without a row can still be reached by a link, and then has its default names.</summary>
    public DiscoveryCateModel SectionOf(DiscoveryKind kind) => Find(kind) ?? new Layout2020Config().Find(kind)!;

    private DiscoveryCateModel? Find(DiscoveryKind kind) => sections.Find(section => section.id == kind.ToString());
}
