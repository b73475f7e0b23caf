using Starlume.Engine;

namespace Starlume;

/// <summary>A picture that a playlist can wear.</summary>
public sealed class ConfigPlaylistIconItem
{
    [Column(0)] public string iconUrl = "";
    [Column(1)] public string widecardUrl = "";
    [Column(2)] public int isFavorite;
    [Column(3)] public int isPremium;

    public Sprite? sprite { get; set; }
    public Sprite? widecardSprite { get; set; }

    public bool IsFavorite => isFavorite == 1;
    public bool IsPremium => isPremium == 1;
}

/// <summary>The playlist icons. A playlist names its icon by its address or by the position of the row.</summary>
public sealed class ConfigPlaylistIcon : GConfigDataTable<ConfigPlaylistIconItem>
{
    /// <summary>The first row stands in for one that the table lacks.</summary>
    public ConfigPlaylistIconItem? RowAt(int index) => records.ElementAtOrDefault(index) ?? records.FirstOrDefault();

    /// <summary>Starts to load the pictures that are missing; nothing waits for them.</summary>
    public void InitSprite()
    {
        foreach (var row in records)
        {
            if (!row.sprite.Alive()) Load(row.iconUrl, picture => row.sprite = picture);
            if (!row.widecardSprite.Alive()) Load(row.widecardUrl, picture => row.widecardSprite = picture);
        }
    }

    public Sprite? GetSpriteByUrl(string url) => records.Find(row => row.iconUrl == url)?.sprite;

    /// <param name="url">The address of the row's square icon.</param>
    public Sprite? GetWideSpriteByUrl(string url) => records.Find(row => row.iconUrl == url)?.widecardSprite;

    private static void Load(string url, Action<Sprite?> done)
    {
        // Not the shipped copy: that cache destroys a picture that no view shows.
        if (!string.IsNullOrWhiteSpace(url)) PictureRequest.Start(url, done);
    }
}
