using System.Globalization;
using System.Text.Json.Serialization;

namespace Starlume;

/// <summary>Option data of the word hunt.</summary>
public sealed class ABTestWordHunt
{
    public bool enabled;
    public string? linkUrl;
    public int numSongs;
    public int hourPush; // hour of the day of its reminder
    public string[]? words;
}

/// <summary>Option data of the cosmetics shop.</summary>
public sealed class ABCosmeticShop
{
    public bool enable;
    public int idRewardTile;
    public int idRewardTheme;
    public int requiredME; // song starts
    public int version;
    public string? url;
}

/// <summary>Option data of the playlists.</summary>
public sealed class ABTestPlaylist
{
    public List<string> giftedSongIds = [];

    /// <summary>Shared by everybody who is not in the test.</summary>
    public static ABTestPlaylist Default { get; } = new();
}

/// <summary>After how many songs the player is shown how to move the perfect line.</summary>
public sealed class ABPerfectLineOptimization
{
    public int numSongsToOnboardingAP = 3;
    public bool alwaysShowOnboardingSetting = true;
}

/// <summary>The song of the day, by days since the install.</summary>
public sealed class ABTestSongOfTheDay
{
    public bool enabled = true;
    public int quantity = 40;
    public Dictionary<int, string> promotedByDaydiff = [];

    public static ABTestSongOfTheDay Default { get; } = new();
}

/// <summary>Addresses that the song-data test puts in place of the usual tables.</summary>
public sealed class AbConfigUrlModel
{
    public string? songDataUrl;
    public string? levelDataUrl;
    public string? questDataUrl;
    public string? gachaDataUrl;
    public string? levelRewardDataUrl;
    public string? dailyBonusDataUrl;
}

/// <summary>Option data of the retired checkpoint test.</summary>
public sealed class AbTestCheckPointModel
{
    public List<int> DiamondForStartCheckPoint = [5, 20, 50];
    public List<string> CheckPointQueuePerDay = ["rewarded", "rewarded", "diamond", "diamond"];
}

/// <summary>Option data of the retired red-tile test.</summary>
public sealed class AbTestRedTileData
{
    [JsonInclude] private string? songDataUrl = null;
    [JsonInclude] private string[] config = [];

    public string? SongDataUrl => songDataUrl;

    /// <summary>The "number:text" entries, highest number first. Throws for an entry without a number.</summary>
    public string[] Config => [.. config.OrderByDescending(entry => int.Parse(entry.Split(':')[0], CultureInfo.InvariantCulture))];
}
