namespace Starlume;

/// <summary>How often songs were played on without end.</summary>
public class ListSongEndlessInfo
{
    public List<SongEndlessInfo> songEndlessInfos = [];

    /// <summary>Counts one more play; the first one begins with the videos watched for it.</summary>
    public void Add(int songId, int adsWatched)
    {
        if (songEndlessInfos.Find(info => info.songId == songId) is { } known)
            known.totalPlay++;
        else
            songEndlessInfos.Add(new() { songId = songId, totalPlay = adsWatched });
    }

    /// <summary>-1 for a song that was never played so.</summary>
    public int GetTotalPlay(int songId) => songEndlessInfos.Find(info => info.songId == songId)?.totalPlay ?? -1;
}

public class SongEndlessInfo
{
    public int songId;
    public int totalPlay;
}
