/*
 * Turns the remote text and switch for the failed-song ad into typed answers.
 */
namespace Starlume;

/// <summary>The ad after a failed song.</summary>
public sealed class AdSongFail
{
    public bool enable;
    public string type = "fs";
    public int interval_start;
    public int interval_end = 15;
    public bool first_fail_only;
    public bool is_revive;
    public bool first_fail_ui;
    public bool song_end_ui;

    /// <summary>
    /// The match is exact and case-sensitive: "FS" or an empty text gives MREC.
    /// </summary>
    public AdSongFailType GetAdSongFailType => type == "fs" ? AdSongFailType.FS : AdSongFailType.MREC;

    public bool isFSAdType => enable && GetAdSongFailType == AdSongFailType.FS;
}

public enum AdSongFailType
{
    FS,
    MREC,
}
