/*
 * Chooses song-list settings for one app version out of a list of candidates. makeCurrentConfig
 * copies the matching entry into the outer fields of the same names, so listConfig has to be
 * filled before the call and the outer fields read after it.
 */
namespace Starlume;

/// <summary>Song-list addresses chosen by app version.</summary>
public sealed class GameFastConfigModel
{
    public List<FastConfigModel> listConfig = [];
    public string version = "";
    public bool safeMode;
    public bool usingFbSongList;
    public string tutSongListUrl = "";
    public string songListUrl = "";
    public float maxLoadTime = 6f; // seconds

    /// <summary>Takes over the values of the version's first entry; without one nothing changes.</summary>
    public void makeCurrentConfig(string appVersion)
    {
        // Versions are compared as exact text, so "1.2" does not match an entry for "1.2.0".
        if (listConfig.Find(entry => entry.version == appVersion) is not { } chosen)
            return;
        version = chosen.version;
        safeMode = chosen.safeMode;
        usingFbSongList = chosen.usingFbSongList;
        tutSongListUrl = chosen.tutSongListUrl;
        songListUrl = chosen.songListUrl;
        maxLoadTime = chosen.maxLoadTime;
    }
}

public sealed class FastConfigModel
{
    public string version = "";
    public bool safeMode;
    public bool usingFbSongList;
    public string tutSongListUrl = "";
    public string songListUrl = "";
    /// <summary>
    /// An entry that keeps this default still replaces the outer 6 seconds with 5 when it is
    /// chosen.
    /// </summary>
    public float maxLoadTime = 5f; // seconds
}
