/*
 * Tests a text field through keyboard, mouse and composed input. The constructor steps the world
 * once and then focuses the field, so typing reaches it from the start. Tests send input through
 * the world or TextInput and compare Shown, which writes text and selection as one string.
 */
using System.Numerics;

namespace Starlume.Engine.Tests;

public sealed class TextEditingTests : IDisposable
{
    private readonly Headless _world = new();
    private readonly UiInput _field = UiCanvas.Create("Canvas").Node.AddRect<UiInput>("Field").At(Vector2.Zero, new(100), new(400, 200));

    public TextEditingTests()
    {
        _world.Step();
        _field.Focus();
    }

    public void Dispose() => _world.Dispose();

    /// <summary>The text with its selection, or its caret, in brackets.</summary>
    private string Shown => _field.Text.Insert(_field.Selection.Start + _field.Selection.Length, "]").Insert(_field.Selection.Start, "[");

    /// <summary>In the keys ^ stands for Control and + for Shift.</summary>
    [Theory]
    [InlineData("one two", "+Left +Left", "one t[wo]")]
    [InlineData("one two", "+Left +Left Left", "one t[]wo")]
    [InlineData("one, two", "^Left ^+Left", "[one, ]two")]
    [InlineData("one two", "Home ^Right +End", "one[ two]")]
    [InlineData("one two ", "^Backspace", "one []")]
    [InlineData("one two", "Home ^Delete", "[] two")]
    [InlineData("one two", "^+Left ^X Home ^V", "two[]one ")]
    [InlineData("ab", "^A ^C End ^C ^V", "abab[]")]
    [InlineData("ab", "^A ^V", "[ab]")]
    [InlineData("ab", "Backspace Backspace ^Z ^Z ^Y", "a[]")]
    [InlineData("aaa\naaa\naaa", "Left Up +Up", "aa[a\naa]a\naaa")]
    [InlineData("aaa\naaa", "^Home Down Down", "aaa\naaa[]")]
    [InlineData("aaa\nbbb", "Home Left +Home", "[aaa]\nbbb")]
    [InlineData("a\nb", "Return", "a\nb\n[]")]
    public void The_editing_keys_do_what_they_do_everywhere(string text, string keys, string expected)
    {
        // The kind is set before typing, so that the line breaks arrive in a field of several
        // lines.
        if (text.Contains('\n')) _field.Kind = InputKind.Lines;
        _field.Label.Wraps = _field.Kind == InputKind.Lines;
        // Typing leaves the caret at the end, where the keys begin. "Backspace Backspace ^Z ^Z ^Y"
        // on "ab" gives "a", nothing, "a", "ab" and again "a".
        _world.Type(text);
        foreach (var key in keys.Split(' '))
            _world.PressKey(key.TrimStart('^', '+'),
                (key.Contains('^') ? KeyModifiers.Control : 0) | (key.Contains('+') ? KeyModifiers.Shift : 0));
        Assert.Equal(expected, Shown);
    }

    [Fact]
    public void The_mouse_selects_by_dragging_a_word_by_two_clicks_and_all_by_three()
    {
        _field.Text = "first second";
        _field.Unfocus();
        // The field spans 100 to 500, so the drag runs from right of the text back to its
        // beginning and also has to focus the field.
        _world.Drag(new Vector2(490, 200), new Vector2(105, 200));
        Assert.Equal("[first second]", Shown);
        // The query is lazy: the taps happen while Assert.Equal walks through it, each result read
        // right after its tap.
        var shown = Enumerable.Range(0, 3).Select(_ =>
        {
            _world.Tap(new Vector2(118, 200));
            return Shown;
        });
        Assert.Equal(["[]first second", "[first] second", "[first second]"], shown);
    }

    [Fact]
    public void Composed_text_shows_at_the_caret_and_counts_only_once_it_is_committed()
    {
        _field.Text = "ab";
        _field.Selection = (1, 0);
        TextInput.Compose("にほん", 3);
        // While text is being composed these keys must neither delete the "a" or "b" nor end the
        // input.
        _world.PressKeys("Backspace", "Return");
        Assert.Equal(("aにほんb", "ab", true), (_field.Label.Text, _field.Text, _field.IsFocused));
        // The picture is not looked at; drawing just has to succeed in the middle of a
        // composition.
        Renderer.CapturePng();
        _world.Type("日本");
        Assert.Equal(("a日本b", "a日本[]b"), (_field.Label.Text, Shown));
        TextInput.Compose("x", 1);
        // Leaving the field drops the uncommitted "x" from the label.
        _field.Unfocus();
        Assert.Equal("a日本b", _field.Label.Text);
    }
}
