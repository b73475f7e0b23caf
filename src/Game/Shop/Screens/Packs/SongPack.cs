namespace Starlume;

/// <summary>The song list's row for a pack: the popular one that is on offer, else the first that the player lacks.</summary>
public sealed class SongPack : PromoteAlbumItem
{
    /// <summary>There is a pack to offer.</summary>
    public static bool IsDue => FirstForSale != null;

    private static ConfigSongPackItem? FirstForSale => ConfigManager.Instance.configSongPack?.records.Find(IsForSale);

    public override void OnEnable()
    {
        base.OnEnable();
        // The row keeps its pack: the second half of a double click must not buy the next one.
        var pack = Pack ?? ConfigManager.Instance.configSongPack?.GetPacksByGroupActive(GROUP_PACK.POPULAR).Find(IsForSale) ?? FirstForSale;
        if (pack != null) Init(pack);
    }

    private static bool IsForSale(ConfigSongPackItem pack) => PackPrice.KindOf(pack) != TypesPack.FREE;
}
