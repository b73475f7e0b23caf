using Starlume.Engine;

namespace Starlume.Engine.Tests;

public class LocalizationTests
{
    private const string Table = "KEY,English,French\r\nhello,\"Hello, \"\"{0}\"\"!\",\"Salut,\\n{0}\"\nonly,English only,\n\nempty,,\n\"two\nlines\",a,b";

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

    [Fact]
    public void A_new_table_keeps_the_language_and_tells_those_who_show_texts()
    {
        using var world = new Headless();
        Localization.Load(Table);
        Localization.Language = "French";
        var changes = 0;
        Localization.Changed += () => changes++;
        Localization.Load("KEY,Italian,French\nhello,Ciao {0},Bonjour {0}");
        Assert.Equal(("French", "Bonjour Léa", 1), (Localization.Language, Localization.Get("hello", "Léa"), changes));
        world.Restart();
        Localization.Load(Table);
        Assert.Equal("French", Localization.Language);
    }
}
