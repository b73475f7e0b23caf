using System.Globalization;
using System.Text.RegularExpressions;

namespace Starlume.Services;

/// <summary>The small languages of filters ("music_genres!=Pop,speed>=1500") and orders ("song_popularity:DESC,name").</summary>
/// <param name="field">The values of a named field of an item, or null for an unknown name.</param>
internal sealed partial class Expressions<T>(Func<T, string, IEnumerable<object>?> field)
{
    private static readonly Comparer<string> Order = Comparer<string>.Create(Compare);

    /// <summary>Keeps the items that meet all conditions.</summary>
    public IEnumerable<T> Where(IEnumerable<T> items, string conditions)
    {
        foreach (var condition in Terms(conditions))
        {
            if (Condition().Match(condition) is not { Success: true, Groups: var parts })
                throw CatalogueException.BadRequest($"'{condition}' is not a condition");
            items = items.Where(item => Holds(item, parts["field"].Value, parts["sign"].Value, parts["value"].Value)).ToList();
        }

        return items;
    }

    public bool Holds(T item, string name, string sign, string value)
    {
        var comparisons = Values(item, name).Select(own => Compare(own, value));
        return sign switch
        {
            "=" => comparisons.Contains(0),
            "!=" => !comparisons.Contains(0),
            ">=" => comparisons.Any(result => result >= 0),
            _ => comparisons.Any(result => result <= 0),
        };
    }

    /// <summary>Items that the order does not tell apart stay as they were.</summary>
    public IEnumerable<T> OrderBy(IEnumerable<T> items, string order)
    {
        foreach (var term in Enumerable.Reverse(Terms(order)))
        {
            var name = term.Split(':')[0];
            Func<T, string> key = item => Values(item, name).FirstOrDefault("");
            var isDescending = term.EndsWith(":DESC", StringComparison.OrdinalIgnoreCase);
            items = (isDescending ? items.OrderByDescending(key, Order) : items.OrderBy(key, Order)).ToList();
        }

        return items;
    }

    private static string[] Terms(string list) => list.Split(',', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries);

    /// <summary>Numbers by value and before all texts; texts without regard to case and accents.</summary>
    private static int Compare(string? a, string? b) => (Number(a), Number(b)) switch
    {
        ({ } first, { } second) => first.CompareTo(second),
        (null, null) => string.Compare(a, b, CultureInfo.InvariantCulture, CompareOptions.IgnoreCase | CompareOptions.IgnoreNonSpace),
        (var first, _) => first == null ? 1 : -1,
    };

    private static decimal? Number(string? text) =>
        decimal.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out var number) ? number : null;

    [GeneratedRegex(@"^(?<field>[\w.]+)(?<sign>!=|>=|<=|=)(?<value>.*)$")]
    private static partial Regex Condition();

    private IEnumerable<string> Values(T item, string name) =>
        (field(item, name) ?? throw CatalogueException.BadRequest($"'{name}' is not a field"))
        .Select(value => Convert.ToString(value, CultureInfo.InvariantCulture) ?? "");
}
