/*
 * Walks the tag matches from left to right and turns the text between them into spans that carry
 * the formatting in force there. An opening tag saves the previous formatting on a stack and its
 * end tag restores it, so nested tags add up.
 */
using System.Globalization;
using System.Text.RegularExpressions;

namespace Starlume.Engine;

/// <summary>
/// Parses texts with &lt;b&gt;, &lt;s&gt;, &lt;color=#RRGGBBAA&gt; and &lt;size=N&gt;; all other characters are literal.
/// Arguments are filled in after the tags were read, so that a player's name is never taken for a tag.
/// </summary>
internal static partial class Markup
{
    public static List<TextSpan> Read(string text, object?[]? arguments = null)
    {
        var spans = new List<TextSpan>();
        var open = new Stack<(string Tag, TextSpan Before)>();
        var marks = new TextSpan("");
        var position = 0;
        foreach (Match match in Tag().Matches(text))
        {
            Add(text[position..match.Index]);
            position = match.Index + match.Length;
            var name = match.Groups["name"].Value.ToLowerInvariant();
            if (match.Groups["end"].Length > 0)
            {
                // Only the innermost open tag can be closed: with b and then s open, an end tag
                // for b is dropped and both stay in force.
                if (open.Count > 0 && open.Peek().Tag == name) marks = open.Pop().Before;
                continue;
            }

            // Pushed even if the value cannot be parsed, so that its end tag does not close an
            // outer tag.
            open.Push((name, marks));
            var value = match.Groups["value"].Value.Trim('"');
            marks = name switch
            {
                "b" => marks with { IsBold = true },
                "s" => marks with { IsStruck = true },
                "color" when StyleSheet.TryParseColor(value, out var color) => marks with { Color = color },
                "size" when float.TryParse(value, CultureInfo.InvariantCulture, out var size) => marks with { Size = size },
                _ => marks,
            };
        }

        Add(text[position..]);
        return spans;

        void Add(string part)
        {
            if (part.Length == 0) return;
            // Each part is formatted alone, so no tag may split a placeholder.
            spans.Add(marks with { Text = arguments == null ? part : string.Format(CultureInfo.CurrentCulture, part, arguments) });
        }
    }

    [GeneratedRegex("""<(?<end>/)?(?<name>b|s|color|size)(=(?<value>[^>]*))?>""", RegexOptions.IgnoreCase)]
    private static partial Regex Tag();
}
