/*
 * Adds index-aware tests, best-element searches, loops and logging to sequences. The searches go
 * through FindBest, which walks the sequence once and returns the winner with its index, where
 * index -1 stands for an empty sequence; the public methods differ in how they report that case.
 * The loops rest on WithIndices, which is lazy like DebugLog, while ForEach and Execute enumerate
 * at once.
 */
using Starlume.Engine;

namespace Zelltone.Tindra;

/// <summary>Sequence functions that know the index of an element, or find the best one. Of equals the first wins.</summary>
public static class EnumerableExtension
{
    public enum FindType { MAX, MIN }

    public static bool Any<T>(this IEnumerable<T> source, Func<T, int, bool> predicate) => source.Where(predicate).Any();

    /// <summary>
    /// Looks for an element that fails, so it stops at the first failure and is true for an empty
    /// sequence.
    /// </summary>
    public static bool All<T>(this IEnumerable<T> source, Func<T, int, bool> predicate) =>
        !source.Any((item, index) => !predicate(item, index));

    /// <summary>The index of the largest element; -1 for an empty sequence.</summary>
    public static int ArgMax<T>(this IEnumerable<T> source) where T : IComparable<T> => source.ArgMax(static item => item);

    public static int ArgMax<T, TKey>(this IEnumerable<T> source, Func<T, TKey> key) where TKey : IComparable<TKey> =>
        FindBest(source, key, FindType.MAX).Index;

    public static T FindMax<T, TKey>(this IEnumerable<T> source, Func<T, TKey> key) where TKey : IComparable<TKey> =>
        Required(FindBest(source, key, FindType.MAX));

    public static T FindMin<T, TKey>(this IEnumerable<T> source, Func<T, TKey> key) where TKey : IComparable<TKey> =>
        Required(FindBest(source, key, FindType.MIN));

    /// <summary>
    /// An empty sequence gives the default of T, which for a value type is a real value: an empty
    /// sequence of int gives 0, not null.
    /// </summary>
    public static T? FindMaxOrDefault<T, TKey>(this IEnumerable<T> source, Func<T, TKey> key) where TKey : IComparable<TKey> =>
        FindBest(source, key, FindType.MAX).Item;

    public static T? FindMinOrDefault<T, TKey>(this IEnumerable<T> source, Func<T, TKey> key) where TKey : IComparable<TKey> =>
        FindBest(source, key, FindType.MIN).Item;

    public static void ForEach<T>(this IEnumerable<T> source, Action<T> action) => source.ForEach((item, _) => action(item));

    public static void ForEach<T>(this IEnumerable<T> source, Action<T, int> action)
    {
        foreach (var (item, index) in source.WithIndices()) action(item, index);
    }

    /// <summary>Logs each element when it is taken from the sequence.</summary>
    public static IEnumerable<T> DebugLog<T>(this IEnumerable<T> source, string message = "") =>
        source.DebugLog(message, static item => item?.ToString());

    /// <summary>
    /// An iterator, so nothing is logged until somebody enumerates it, and a second enumeration
    /// logs again.
    /// </summary>
    public static IEnumerable<T> DebugLog<T>(this IEnumerable<T> source, string message, Func<T, string?> toText)
    {
        foreach (var item in source)
        {
            EngineLog.Info(message + toText(item));
            yield return item;
        }
    }

    /// <summary>Runs a lazy sequence to its end.</summary>
    public static void Execute<T>(this IEnumerable<T> source) => source.ForEach(static _ => { });

    public static IEnumerable<(T Item, int Index)> WithIndices<T>(this IEnumerable<T> source) =>
        source.Select(static (item, index) => (item, index));

    /// <summary>
    /// The first element is taken unconditionally because bestKey holds no real key yet. Later ones
    /// must be strictly better, which keeps the first of equals: keys 3, 7, 7 with MAX give index
    /// 1.
    /// </summary>
    private static (T? Item, int Index) FindBest<T, TKey>(IEnumerable<T> source, Func<T, TKey> keyOf, FindType type)
    {
        (T? Item, int Index) best = (default, -1);
        TKey? bestKey = default;
        foreach (var candidate in source.WithIndices())
        {
            var key = keyOf(candidate.Item);
            // A comparer may return any positive or negative number, so only its sign is compared.
            if (best.Index >= 0 && Math.Sign(Comparer<TKey>.Default.Compare(key, bestKey)) != (type == FindType.MAX ? 1 : -1)) continue;
            best = candidate;
            bestKey = key;
        }

        return best;
    }

    /// <summary>
    /// Tests the index and not the item, since a null element can be a legitimate winner.
    /// </summary>
    private static T Required<T>((T? Item, int Index) source) =>
        source.Index >= 0 ? source.Item! : throw new ArgumentNullException(nameof(source), "The sequence is empty.");
}
