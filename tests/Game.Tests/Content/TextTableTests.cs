/*
 * Checks the text tables, the loading hints and the fonts under content/Resources against each
 * other. FindResources locates that folder, ReadCsv turns its tables into rows, and the static
 * Rows keeps them for the tests. Rows[0] is the head with the language names; a later row starts
 * with its key, followed by the English text and then the other languages. The main test gathers
 * its faults in a list before it asserts, so one run names them together.
 */
using System.Text.RegularExpressions;
using SkiaSharp;
using Starlume.Engine;

namespace Starlume.Game.Tests.Content;

/// <summary>Every text the game shows exists in every language, keeps its parameters and can be drawn with the shipped fonts.</summary>
public class TextTableTests
{
    /// <summary>
    /// Has to stand above Rows: static fields are set in the order of their declaration, and Rows
    /// reads this path.
    /// </summary>
    internal static readonly string Resources = FindResources();
    /// <summary>
    /// The head of the first file stays as Rows[0] and the heads of the other files are dropped, so
    /// their columns are read by the names in that one head.
    /// </summary>
    static readonly List<string[]> Rows = Directory.GetFiles(Path.Combine(Resources, "texts"), "*.csv")
        .SelectMany((file, index) => ReadCsv(file).Skip(index == 0 ? 0 : 1)).ToList();

    [Fact]
    public void Every_text_is_there_in_every_language_with_the_same_parameters()
    {
        var faults = new List<string>();
        // One column for the key and 14 for the languages.
        Assert.Equal(15, Rows[0].Length);
        foreach (var row in Rows.Skip(1))
        {
            // A row of another length is reported once and then skipped, since its cells can't be
            // matched to the languages.
            if (row.Length != Rows[0].Length)
            {
                faults.Add($"{row[0]}: {row.Length} columns");
                continue;
            }

            var english = row[1];
            if (Regex.Match(row[0], @"^(.*)\.(one|few|other)$") is { Success: true } plural)
            {
                // A plural form is measured against the English of its .other row, because the
                // English cell of its own row may be empty: "x.few" is compared with "x.other".
                var forms = new[] { Plurals.One, Plurals.Few, Plurals.Other }
                    .Select(suffix => Rows.Find(other => other[0] == plural.Groups[1].Value + suffix)).ToArray();
                if (forms.Contains(null)) faults.Add($"{row[0]}: a plural needs the rows .one, .few and .other");
                english = forms[^1]?[1] ?? english;
            }

            for (var column = 1; column < row.Length; column++)
            {
                if (!IsUsed(row[0], Rows[0][column]))
                    continue;
                if (string.IsNullOrWhiteSpace(row[column]))
                    faults.Add($"{row[0]}: no {Rows[0][column]} text");
                else if (Parameters(row[column]) != Parameters(english))
                    faults.Add($"{row[0]}: {Rows[0][column]} has \"{Parameters(row[column])}\", English \"{Parameters(english)}\"");
            }
        }

        faults.AddRange(Rows.GroupBy(row => row[0]).Where(group => group.Count() > 1).Select(group => $"{group.Key}: twice"));
        Assert.Empty(faults);
    }

    /// <summary>
    /// Two parts after the split mean exactly one hyphen: "a-b" gives 2, "a-b-c" gives 3.
    /// </summary>
    [Theory]
    [InlineData("317")]
    [InlineData("318")]
    [InlineData("320")]
    [InlineData("670")]
    public void A_text_that_is_cut_at_its_hyphen_has_just_one(string key) =>
        Assert.All(Rows.Single(row => row[0] == key).Skip(1), text => Assert.Equal(2, text.Split('-').Length));

    [Fact]
    public void Every_loading_hint_has_its_translations()
    {
        // A line of hints.txt is itself the key of a row, so it has to match that key to the
        // letter.
        var keys = Rows.Select(row => row[0]).ToHashSet();
        var hints = File.ReadAllLines(Path.Combine(Resources, "hints.txt"));
        Assert.NotEmpty(hints);
        Assert.All(hints, hint => Assert.Contains(hint, keys));
    }

    [Theory]
    [InlineData("Bold")]
    [InlineData("Medium")]
    public void The_fonts_of_a_weight_draw_every_character(string weight)
    {
        var fonts =
            Directory.GetFiles(Path.Combine(Resources, "fonts"), $"*-{weight}.ttf").Select(file => new SKFont(SKTypeface.FromFile(file)))
                .ToList();
        // Glyph 0 means that a font lacks the character, so it counts as missing when every font
        // of the weight returns 0.
        var missing = Rows.SelectMany(row => row).SelectMany(text => text.EnumerateRunes()).Distinct()
            .Where(rune => fonts.All(font => font.GetGlyph(rune.Value) == 0));
        Assert.Equal("", string.Concat(missing));
    }

    // The cell of a plural form stays empty in languages that lack the form.
    static bool IsUsed(string key, string language) => Path.GetExtension(key) is not (Plurals.One or Plurals.Few)
        || Enumerable.Range(0, 5).Any(count => Plurals.SuffixFor(language, count) == Path.GetExtension(key));

    /// <summary>
    /// Sorting lets a language put its parameters in another order, while a lost, doubled or
    /// differently formatted one still shows: "{1} of {0:N0}" gives "{0:N0} {1}".
    /// </summary>
    static string Parameters(string text) =>
        string.Join(" ", Regex.Matches(text, @"\{\d[^}]*\}|\[\w+\]").Select(match => match.Value).Order());

    static string FindResources()
    {
        // GetDirectoryName returns null above the root, which ends the walk.
        for (var folder = AppContext.BaseDirectory; folder != null; folder = Path.GetDirectoryName(folder))
        {
            var resources = Path.Combine(folder, "content", "Resources");
            if (Directory.Exists(Path.Combine(resources, "texts")))
                return resources;
        }

        throw new DirectoryNotFoundException("No content/Resources above the tests.");
    }

    // One row a line and every cell in quotes, but for the head.
    static List<string[]> ReadCsv(string file) => File.ReadAllText(file).Split('\n', StringSplitOptions.RemoveEmptyEntries)
        .Select((line, row) => row == 0
            ? line.Split(',')
            : !line.StartsWith('"') ? throw new FormatException($"{Path.GetFileName(file)}({row + 1}): every cell must be in quotes")
            : Regex.Matches(line, "\"((?:[^\"]|\"\")*)\"").Select(cell => cell.Groups[1].Value.Replace("\"\"", "\"")).ToArray())
        .ToList();
}
