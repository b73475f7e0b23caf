/*
 * Plain settings for a seasonal pack, promotion popups and the limits of artist and genre
 * selection, with no logic of their own.
 */
namespace Starlume;

/// <summary>A seasonal pack and when its popup shows.</summary>
public sealed class Halloweenconfig
{
    public bool IsShow;
    public int TimesSongPlayedShowPopup = 3;
    /// <summary>
    /// Null until a configuration supplies items, even when IsShow is true, so readers check both.
    /// </summary>
    public List<ItemBaseData>? Data;
}

/// <summary>How often each promotion popup shows.</summary>
public sealed class PromotionConfig
{
    public bool isActive = true;
    /// <summary>
    /// Null by default although isActive starts true; being active does not imply that there are
    /// popups.
    /// </summary>
    public List<Popup>? data;

    public sealed class Popup
    {
        public string? id;
        public int count;
    }
}

public sealed class sr_config
{
    public int minArtistSelect;
    public int maxArtistSelect;
    public int minGenreSelect;
    public int maxGenreSelect;
    public int isBlockLevelUp;
    public int NumberArtistDefault;
    public int MaxArtistExpand;
    public int TutResult;
    public float TutResultTimer = 15f;
    public int NumberDaysFreeDailyMix = 2;
    public int NotiDay;
    public int totalUnlockSongs = 3;
    public int totalLockSongs = 2;
}
