namespace Starlume;

/// <summary>Addresses of a song list by country.</summary>
public sealed class SongConfigRemoteModel
{
    public string? urlUS;
    public string? urlID;
    public string? urlJP;
    public string? urlKR;
}

/// <summary>The song list of players who came through one advertisement.</summary>
public sealed class UAConfig
{
    public string? AdId;
    public string? SongListType;
}

public sealed class ConfigCoinData
{
    public string? linkSongData;
    public string? linkLevelConfig;
    public string? linkQuestConfig;
    public string? eventName;
    public int videoAdsRewardLife = 2;
}

public sealed class TutorialSongList
{
    public int id;
    public string? name;
    public int[]? song_ids;
}
