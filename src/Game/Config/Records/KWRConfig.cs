namespace Starlume;

/// <summary>Switch and addresses of the catalogue service.</summary>
public sealed class KWRConfig
{
    public string? recommendAPI;
    public string? urlTutorial;
    public string? urlMainSong;
    public string? urlSongpack;
    public string? urlArtist;
    public string? botPos;
    public string? localizeIntro;
    public int versionMain;
    public int versionTutorial;
    public int versionPack;
    public int versionArtist;
    public int limitRecentID;
    public int minSongStartForRecommend;
    public bool useLongRecommendList;
    public string? songLengthToDisplay;
    public bool forceMotif;
    public bool removeTile;
    public bool enable;

    private static KWRConfig? currentConfig;

    /// <summary>The record in use, taken at the first call and kept for the run.</summary>
    public static KWRConfig GetCurrentConfig() => currentConfig ??= ABTestManager.Instance.ABTestKWR;
}
