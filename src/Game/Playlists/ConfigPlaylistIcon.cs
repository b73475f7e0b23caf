namespace Starlume;

/// <summary>A picture that a playlist can wear.</summary>
public sealed class ConfigPlaylistIconItem
{
    [Column(0)] public string iconUrl = "";
    [Column(1)] public string widecardUrl = "";
    [Column(2)] public int isFavorite;
    [Column(3)] public int isPremium;

    public bool IsFavorite => isFavorite == 1;
    public bool IsPremium => isPremium == 1;
}

/// <summary>The playlist icons. A playlist names its icon by the position of the row.</summary>
public sealed class ConfigPlaylistIcon : GConfigDataTable<ConfigPlaylistIconItem>;
