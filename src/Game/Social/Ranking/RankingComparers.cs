/*
 * Orders ranking rows for sorting. The base class turns a row into one int and compares those
 * ints, and each subclass only supplies the formula and the direction. The song list's comparer
 * stands apart because it needs several keys with a tie-break.
 */
namespace Starlume;

/// <summary>Orders records by a number.</summary>
public abstract class RankingComparer<T>(Func<T, int> sum, bool descending) : IComparer<T>
{
    public int GetSum(T record) => sum(record);

    /// <summary>
    /// Descending swaps the operands instead of negating the result. Both rows must be non-null,
    /// since the formulas read their fields.
    /// </summary>
    public int Compare(T? x, T? y) => descending ? sum(y!).CompareTo(sum(x!)) : sum(x!).CompareTo(sum(y!));
}

public sealed class CompareScoreInfoPlayerInSongAsc() : RankingComparer<InfoPlayerInSong>(row => row.score, descending: false);

public sealed class CompareScoreInfoPlayerInSongDesc() : RankingComparer<InfoPlayerInSong>(row => row.score, descending: true);

public sealed class CompareScoreInfoPlayerInSongAscMult() : RankingComparer<InfoPlayerInSong>(row => row.scoreMult, descending: false);

public sealed class CompareScoreInfoPlayerInSongDescMult() : RankingComparer<InfoPlayerInSong>(row => row.scoreMult, descending: true);

/// <summary>
/// One crown weighs as much as 100 levels: 3 crowns at level 20 give 32000, and 2 crowns at level
/// 50 give 25000.
/// </summary>
public sealed class OnePlayerRankingComparer()
    : RankingComparer<OnePlayerRankingData>(player => player.totalCrown * 10000 + player.level * 100, descending: true);

public sealed class OnePlayerRankingComparerRank()
    : RankingComparer<OnePlayerRankingData>(player => player.totalCrown * 10000 + player.level * 100 + player.totalStar, descending: true);

public sealed class GlobalRankingComparer()
    : RankingComparer<GlobalRankingPlayer>(player => player.total_crown * 10000 + player.level * 100, descending: true);

/// <summary>The order of a song's list: by score, crowns, stars and name, each descending.</summary>
public sealed class CompareInfoPlayerInSong : IComparer<InfoPlayerInSong>
{
    /// <summary>
    /// The name decides only between equal merits, with the operands swapped as well, so "Zoe"
    /// comes before "Adam".
    /// </summary>
    public int Compare(InfoPlayerInSong? x, InfoPlayerInSong? y) => Merit(y!).CompareTo(Merit(x!)) is not 0 and var order
        ? order
        : string.Compare(y!.player_name, x!.player_name, StringComparison.CurrentCulture);

    /// <summary>
    /// A row with crowns but no stars counts as crowns + 3 stars: crown 2 with star 0 ranks as 5
    /// stars.
    /// </summary>
    private static (int, int, int) Merit(InfoPlayerInSong row) =>
        (row.RankedScore, row.crown, row.star == 0 && row.crown > 0 ? row.crown + 3 : row.star);
}
