using System.Collections;

namespace Starlume;

/// <summary>
/// One song list as an indexed table. It reads its text itself: at once, or spread over frames so that a long list
/// does not stall the screen. <see cref="ConfigManager"/> holds one table for each list of the game.
/// </summary>
public partial class ConfigSongData : GConfigDataTable<ConfigSongDataItem>
{
    /// <summary>Rows read in one frame.</summary>
    private const int RowsPerFrame = 51;

    public SongConfigType mSongType;

    /// <summary>The songs that have a place in the popular list, in its order.</summary>
    public List<ConfigSongDataItem> positions = [];

    public ConfigSongData()
        : base(nameof(ConfigSongData))
    {
    }

    /// <summary>Reads every row at once and drops songs without an id.</summary>
    public bool ManualParseFromString(string content)
    {
        var text = new TableText(content);
        text.NextLine();
        while (text.NextLine())
        {
            if (ReadRow(text) is { id: not 0 } song)
                records.Add(song);
        }
        RebuildIndexField<int>(nameof(ConfigSongDataItem.id));
        RebuildIndexField<string>(nameof(ConfigSongDataItem.typeSong));
        RebuildIndexField<int>(nameof(ConfigSongDataItem.Category));
        return true;
    }

    /// <summary>A routine that reads a few rows each frame. The callback receives whether the table holds any song.</summary>
    public IEnumerator ManualParseDataSequence(string content, Action<bool>? OnParseCompleted)
    {
        LogV2.Log("MANUAL PARSE " + content.Length);
        var text = new TableText(content);
        text.NextLine();
        var rows = 0;
        while (text.NextLine())
        {
            if (ReadRow(text) is { } song)
                records.Add(song);
            if (++rows == RowsPerFrame)
            {
                rows = 0;
                yield return null;
            }
        }
        OnDataLoaded();
        yield return null;
        positions = [.. records.Where(song => song.popularPos < ConfigSongDataItem.NoPopularPosition).OrderBy(song => song.popularPos)];
        OnParseCompleted?.Invoke(!isEmpty);
    }

    public ConfigSongDataItem? GetSongDataItemById(int id) => FindRecordByIndex(nameof(ConfigSongDataItem.id), id);

    /// <summary>The song with that id, or, without one, the first with that content id.</summary>
    public ConfigSongDataItem? GetSongDataItemById(int id, string? qvnId) =>
        id >= 1 ? GetSongDataItemById(id) : records.Find(song => song.qvnID == qvnId);

    public ConfigSongDataItem? GetSongByTypeSong(string tag) => FindRecordByIndex(nameof(ConfigSongDataItem.typeSong), tag);

    /// <summary>Takes a song out that the content service no longer has.</summary>
    public void RemoveFromIndex(ConfigSongDataItem? song)
    {
        if (song is null)
            return;
        records.Remove(song);
        if (song.id >= 1)
            DeleteRecordByIndex(nameof(ConfigSongDataItem.id), song.id);
    }

    /// <summary>URLs typed into a sheet often carry blanks around them.</summary>
    public void FixWrongData()
    {
        foreach (var song in records)
        {
            song.urlNoteData = song.urlNoteData.Trim();
            song.urlAudioFile = song.urlAudioFile.Trim();
        }
    }

    /// <summary>Makes the second song one that a video unlocks, and the first too when the tutorial recommends songs for free.</summary>
    public void SwapFirstSongs()
    {
        var first = ConfigManager.Instance.configsFrb.TutorialFlow is { freeRecmd: true } ? 0 : 1;
        for (var i = first; i < Math.Min(2, count); i++)
            records[i].SetUnlockType(SongTypes.UNLOCK_BY_VIDEO, -1);
    }

    /// <summary>Enters this table's songs into the game-wide summary in place of those that its list had before.</summary>
    public void SummarySongID() => ConfigManager.Instance.ConfigSongDataSummary.Replace(records, mSongType);

    protected override void OnDataLoaded() =>
        RebuildThreeIndex<int, string, int>(nameof(ConfigSongDataItem.id), nameof(ConfigSongDataItem.typeSong),
            nameof(ConfigSongDataItem.Category));

    private static ConfigSongDataItem? ReadRow(TableText text)
    {
        var song = new ConfigSongDataItem().ReadData(text.Line, text.LineNumber);
        if (song is null)
            LogV2.LogError($"Error line = {text.Line}");
        return song;
    }
}
