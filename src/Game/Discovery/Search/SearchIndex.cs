namespace Starlume;

/// <summary>Finds items by the words of their names. It scans: 5,000 songs take well under a millisecond.</summary>
public sealed class SearchIndex<T>
{
    /// <summary>The keys of an item are one text, "_word _word".</summary>
    private readonly (T Item, string Keys)[] _entries;

    public SearchIndex(IEnumerable<T> items, Func<T, string> nameOf) =>
        _entries = [.. items.Select(item => (item, KeysOf(nameOf(item))))];

    /// <summary>The items with a key that contains the query, each once and in their order. Accents and apostrophes are ignored.</summary>
    public List<T> Retrieve(string query) => query.Contains(' ') ? [] : RetrieveAll([query]);

    /// <summary>The items that every word of a typed text finds; none for a blank text.</summary>
    public List<T> Search(string text) => SearchQuery.Queries(text) is { Length: > 0 } queries ? RetrieveAll(queries) : [];

    private static string KeysOf(string name) => SearchQuery.Words(SearchQuery.Fold(name.ToLowerInvariant())) is { Length: > 0 } words
        ? SearchQuery.WordStart + string.Join(" " + SearchQuery.WordStart, words)
        : "";

    private List<T> RetrieveAll(string[] queries)
    {
        var folded = Array.ConvertAll(queries, SearchQuery.Fold);
        var found = new List<T>();
        foreach (var (item, keys) in _entries)
        {
            var matches = 0;
            while (matches < folded.Length && keys.Contains(folded[matches], StringComparison.Ordinal)) matches++;
            if (matches == folded.Length) found.Add(item);
        }

        return found;
    }
}
