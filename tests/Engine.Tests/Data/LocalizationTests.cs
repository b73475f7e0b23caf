/*
 * Checks the text lookup of Localization against small CSV tables held in the tests. Tests load a
 * table, set a language and read texts back, either directly through Get or through UiText labels
 * that hold a key. Localization is static, so the tables, the language and the Changed handlers
 * are shared state, and each test first opens a Headless world and disposes of it at the end.
 */
namespace Starlume.Engine.Tests;

public class LocalizationTests
{
    /// <summary>
    /// Packs the awkward CSV cases into one table: both kinds of line end, doubled quotes, a
    /// written-out backslash n that must become a line break, a blank line, empty cells and a key
    /// that itself spans two lines.
    /// </summary>
    private const string Table =
        "KEY,English,French\r\nhello,\"Hello, \"\"{0}\"\"!\",\"Salut,\\n{0}\"\nonly,English only,\n\nempty,,\n\"two\nlines\",a,b";

    /// <summary>
    /// An empty cell falls back to English, as "only" does in French. When English is empty too, or
    /// the key is unknown, the key itself is the text. An unknown language reads as English.
    /// </summary>
    [Theory]
    [InlineData("English", "hello", "Hello, \"{0}\"!")]
    [InlineData("French", "hello", "Salut,\n{0}")]
    [InlineData("French", "only", "English only")]
    [InlineData("French", "empty", "empty")]
    [InlineData("French", "two\nlines", "b")]
    [InlineData("French", "unknown", "unknown")]
    [InlineData("Klingon", "hello", "Hello, \"{0}\"!")]
    public void Texts_follow_the_language(string language, string key, string text)
    {
        using var world = new Headless();
        Localization.Load(Table);
        Localization.Language = language;
        Assert.Equal(text, Localization.Get(key));
    }

    /// <summary>
    /// French counts 0 as singular; Russian takes "one" for 1 and 21, "few" for 2 and "other" for
    /// 0, 11 and 112. Japanese fills only "other", which then serves 1 as well, while the wholly
    /// empty Korean column uses the English forms.
    /// </summary>
    [Theory]
    [InlineData("English", "0 songs|1 song|2 songs|11 songs|21 songs|112 songs")]
    [InlineData("French", "0 titre|1 titre|2 titres|11 titres|21 titres|112 titres")]
    [InlineData("Russian", "0 песен|1 песня|2 песни|11 песен|21 песня|112 песен")]
    [InlineData("Japanese", "0曲|1曲|2曲|11曲|21曲|112曲")]
    [InlineData("Korean", "0 songs|1 song|2 songs|11 songs|21 songs|112 songs")]
    public void A_label_keeps_its_arguments_and_takes_the_plural_form_of_the_new_language(string language, string expected)
    {
        using var world = new Headless();
        Localization.Load("""
            KEY,English,French,Russian,Japanese,Korean
            songs.one,{0} song,{0} titre,{0} песня,,
            songs.few,,,{0} песни,,
            songs.other,{0} songs,{0} titres,{0} песен,{0}曲,
            """);
        int[] counts = [0, 1, 2, 11, 21, 112];
        var labels = counts.Select(count =>
        {
            var label = new Node("label").Add<UiText>();
            label.SetKey("songs", count);
            return label;
        }).ToList();
        // The labels exist before the language is set, so they must rebuild their text from the
        // stored key and count.
        Localization.Language = language;
        Assert.Equal(expected, string.Join('|', labels.Select(label => label.Text)));
    }

    [Theory]
    [InlineData("KEY,English\nb,B\na,again", "'a' in second is already in first")]
    [InlineData("KEY,French\nb,B", "second has other columns")]
    public void Tables_that_clash_are_refused_and_the_present_texts_stay(string second, string message)
    {
        using var world = new Headless();
        Localization.Load(Table);
        var error = Assert.Throws<FormatException>(() => Localization.Load([("first", "KEY,English\na,A"), ("second", second)]));
        Assert.Contains(message, error.Message);
        Assert.Equal("English only", Localization.Get("only"));
    }

    [Fact]
    public void A_new_table_keeps_the_language_and_tells_those_who_show_texts()
    {
        using var world = new Headless();
        Localization.Load(Table);
        Localization.Language = "French";
        var changes = 0;
        Localization.Changed += () => changes++;
        // French moves from the second text column to the third, so the language has to be matched
        // by name and not by position.
        Localization.Load("KEY,Italian,French\nhello,Ciao {0},Bonjour {0}");
        Assert.Equal(("French", "Bonjour Léa", 1), (Localization.Language, Localization.Get("hello", "Léa"), changes));
        world.Restart();
        Localization.Load(Table);
        Assert.Equal("French", Localization.Language);
    }
}
