using Starlume.Engine;

namespace Starlume;

/// <summary>Finds songs and their files.</summary>
public partial class GlobalService
{
    private const string FileLog = LogV2Type.LOAD_SONG_DATA;

    /// <summary>From this rank to the next one the text names a share of all players, in percent.</summary>
    private static readonly (int Rank, int Percent)[] RankShares = [(200, 1), (1000, 1), (1100, 10), (1500, 25), (2000, 50), (8000, 95)];

    public ConfigSongDataItem? GetSongByQvnID(string qvnId) => QVNHelper.Instance.GetSongDataFromCache(0, qvnId);

    /// <summary>A song by its ids, from any list of the game or from the songs that a search has found.</summary>
    public ConfigSongDataItem? GetSongDataItemFromId(string qvnId, int id) =>
        (id >= 1 ? ConfigManager.Instance.ConfigSongDataSummary.GetSongDataItem(id) : null)
        ?? (qvnId.Length > 0 ? GetSongByQvnID(qvnId) : null)
        ?? QVNHelper.Instance.GetSongDataFromCache(id, "");

    /// <summary>
    /// Looks for a song's file on the device, then among those that the game ships, which are copied where there is room.
    /// A copy that differs from the shipped file is renewed. When the file is found, <paramref name="dataURL"/> leads to it;
    /// otherwise it stays the address to download from.
    /// </summary>
    public void CheckCachedData(string fileName, int version, ref string dataURL, out bool isLocal)
    {
        var path = FileUtilities.GetWritablePath(fileName);
        var shipped = ShippedFile(dataURL, version);
        isLocal = File.Exists(path) && (shipped == null || IsCopyOf(shipped, path));
        if (isLocal)
        {
            dataURL = "file://" + path;
            LogV2.Log(FileLog, $"Song: {dataURL} - found in cache");
            return;
        }
        if (shipped == null)
        {
            var address = FileUtilities.WithoutQuery(dataURL);
            LogV2.Log(FileLog, $"Song is not embed: {ShippedName(dataURL, version)}\n--> download from: {address}");
            return;
        }
        try
        {
            Files.Write(path, File.ReadAllBytes(shipped));
            LogV2.Log(FileLog, $"First time play: {shipped} - found in embed --> copy to local success");
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            LogV2.Log(FileLog, $"First time play: {shipped} - found in embed --> copy to local failed: \n WritePath:{path}");
            path = shipped;
        }
        dataURL = "file://" + path;
        isLocal = true;
    }

    /// <summary>The copy of a song's file that came with the game, or null.</summary>
    public string? ShippedFile(string url, int version) => BuiltIn.FileOf(ShippedName(url, version));

    /// <summary>A leaderboard rank: its number, or from 201 on "TOP 10%" and the like.</summary>
    public string InterpolateRankToString(int rank)
    {
        if (rank <= RankShares[0].Rank)
            return rank.ToString();
        var next = Array.FindIndex(RankShares, share => rank <= share.Rank);
        if (next < 0)
            return $"TOP {RankShares[^1].Percent}%";
        var (from, to) = (RankShares[next - 1], RankShares[next]);
        return $"TOP {from.Percent + (to.Percent - from.Percent) * (rank - from.Rank) / (to.Rank - from.Rank)}%";
    }

    internal static string ShippedName(string url, int version) =>
        "local_song/" + (version > 0 ? version + "_" : "") + FileUtilities.WithoutQuery(url).Split('/')[^1];

    /// <summary>Compares in blocks: whole songs in memory would make work for the garbage collector just before a game.</summary>
    internal static bool IsCopyOf(string original, string copy)
    {
        try
        {
            using var expected = File.OpenRead(original);
            using var actual = File.OpenRead(copy);
            if (expected.Length != actual.Length)
                return false;
            Span<byte> left = stackalloc byte[1 << 15];
            Span<byte> right = stackalloc byte[left.Length];
            for (int count; (count = expected.Read(left)) > 0;)
            {
                actual.ReadExactly(right[..count]);
                if (!left[..count].SequenceEqual(right[..count]))
                    return false;
            }
            return true;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            return false;
        }
    }
}
