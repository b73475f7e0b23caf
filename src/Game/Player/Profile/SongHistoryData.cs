namespace Starlume;

/// <summary>One entry of the play history.</summary>
public class SongHistoryData
{
    public int songID;
    public string qvnID = "";

    /// <summary>In seconds since 1970, server time in the device's time zone.</summary>
    public long lastTimePlayed;

    public SongHistoryData()
    {
    }

    public SongHistoryData(int songID, string qvnID, long lastTimePlayed)
    {
        this.songID = songID;
        this.qvnID = qvnID;
        this.lastTimePlayed = lastTimePlayed;
    }

    public bool IsSong(int id, string contentId) =>
        (songID > 0 && songID == id) || (contentId.Length > 0 && qvnID == contentId);
}
