/*
 * Counts watched videos per song in a plain list, searched by song id.
 */
namespace Starlume;

/// <summary>Rewarded videos that were watched for special songs.</summary>
public class SpecialSongData
{
    public List<SpecialSongItemData> specialSongViewed = [];

    public void AddView(int songId) => UpdateView(songId, GetViewItemData(songId) + 1);

    /// <summary>
    /// Sets the count outright and adds an entry only for an unknown song, which keeps one entry
    /// per id.
    /// </summary>
    public void UpdateView(int songId, int count)
    {
        if (specialSongViewed.Find(song => song.songId == songId) is { } known)
            known.adsViewed = count;
        else
            specialSongViewed.Add(new() { songId = songId, adsViewed = count });
    }

    /// <summary>
    /// An unknown song counts 0, so its first AddView stores 1.
    /// </summary>
    public int GetViewItemData(int songId) => specialSongViewed.Find(song => song.songId == songId)?.adsViewed ?? 0;
}

public class SpecialSongItemData
{
    public int songId;
    public int adsViewed;
}
