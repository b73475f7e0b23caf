namespace Starlume;

/// <summary>The weekly ranking of songs. None is loaded yet.</summary>
public sealed class ChartRankingManager : SingletonMono<ChartRankingManager>
{
    /// <summary>The ranking's entries in order, once it is loaded.</summary>
    public List<ChartDataParseItem>? data => null;

    /// <summary>The price reduction of a song in the ranking's sale, as a fraction; 0 for others.</summary>
    public float SongInTopChart(int songId) => 0f;
}
