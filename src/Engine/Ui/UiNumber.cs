using System.Globalization;
using System.Numerics;

namespace Starlume.Engine;

/// <summary>
/// A number that may change every frame, such as a score or a count-down: each digit is laid out once and used again.
/// </summary>
public sealed class UiNumber : UiLettering, IMeasured
{
    private readonly Dictionary<char, Glyph> _glyphs = [];
    private readonly char[] _letters = new char[64];
    private int _length;
    private long _value;
    private string _prefix = "";
    private bool _isGrouped = true;
    private float _width = -1;
    private bool _hasDigits;

    [Authored] public long Value { get => _value; set => Set(ref _value, value); }

    /// <summary>Text before the number, such as "×".</summary>
    [Authored] public string Prefix { get => _prefix; set => Set(ref _prefix, value); }

    /// <summary>1,284 rather than 1284.</summary>
    [Authored] public bool IsGrouped { get => _isGrouped; set => Set(ref _isGrouped, value); }

    Vector2? IMeasured.Measure(float width) => PreferredSize;

    public Vector2 PreferredSize
    {
        get
        {
            Prepare();
            return new Vector2(_width, _length > 0 ? Get(_letters[0]).Layout.Size.Y : 0);
        }
    }

    public override void OnDestroy()
    {
        foreach (var glyph in _glyphs.Values) glyph.Forget();
        _glyphs.Clear();
    }

    protected override void Reset()
    {
        var width = _width;
        _length = 0;
        // A number in a row of others makes room for itself.
        if (width >= 0 && IsCreated && PreferredSize.X != width) Layout.Changed(this);
    }

    protected override void Paint(Painter painter, Vector2 size)
    {
        Prepare();
        if (_length == 0) return;
        var canvas = painter.Canvas;
        var free = size - PreferredSize;
        // A number that is too wide for its place becomes smaller as a whole.
        var scale = free.X < 0 ? size.X / _width : 1;
        if (scale < 1) free = size - PreferredSize * scale;
        canvas.Translate(
            Align switch { TextAlign.Left => 0, TextAlign.Right => free.X, _ => free.X / 2 },
            Place switch { TextPlace.Top => 0, TextPlace.Bottom => free.Y, _ => free.Y / 2 });
        if (scale < 1) canvas.Scale(scale);
        if (Glow > 0)
        {
            PrepareDigits(painter);
            PaintGlyphs(painter, isGlow: true);
        }

        PaintGlyphs(painter, isGlow: false);
    }

    /// <summary>Numbers that glow count during play, where a digit's first appearance should cost nothing.</summary>
    private void PrepareDigits(Painter painter)
    {
        if (_hasDigits) return;
        _hasDigits = true;
        for (var digit = '0'; digit <= '9'; digit++) Get(digit).LookFor(Look).PrepareGlow(painter, Get(digit).Layout);
    }

    private void PaintGlyphs(Painter painter, bool isGlow)
    {
        var canvas = painter.Canvas;
        canvas.Save();
        for (var i = 0; i < _length; i++)
        {
            var glyph = Get(_letters[i]);
            if (isGlow) glyph.LookFor(Look).PaintGlow(painter, glyph.Layout, Color.A);
            else Look.PaintLetters(painter, glyph.Layout, Color);
            canvas.Translate(glyph.Layout.Size.X, 0);
        }

        canvas.Restore();
    }

    private void Prepare()
    {
        if (_length > 0) return;
        Add(_prefix);
        _value.TryFormat(_letters.AsSpan(_length), out var digits, _isGrouped ? "N0" : "D", CultureInfo.CurrentCulture);
        _length += digits;
        _width = 0;
        for (var i = 0; i < _length; i++) _width += Get(_letters[i]).Layout.Size.X;
    }

    private void Add(string signs)
    {
        // Room for the longest number stays free.
        for (var i = 0; i < signs.Length && _length < _letters.Length - 26; i++) _letters[_length++] = signs[i];
    }

    private Glyph Get(char letter)
    {
        if (_glyphs.TryGetValue(letter, out var glyph) && glyph.Fits(this)) return glyph;
        glyph?.Forget();
        return _glyphs[letter] = new Glyph(letter, this);
    }

    /// <summary>One letter with a picture of its own glow.</summary>
    private sealed class Glyph(char letter, UiNumber number)
    {
        private readonly float _size = number.Size;
        private readonly FontWeight _weight = number.Weight;
        private readonly TextLook _glow = new(isSingleLetter: true);

        // A blank at the end would count for nothing.
        public TextLayout Layout { get; } = new(
            [new TextSpan(letter == ' ' ? "\u00A0" : letter.ToString())],
            new TextStyle(number.Size, number.Weight, 1, TextAlign.Left, float.PositiveInfinity, float.PositiveInfinity, 1, false));

        public bool Fits(UiNumber number) => _size == number.Size && _weight == number.Weight;

        public TextLook LookFor(TextLook look)
        {
            (_glow.Glow, _glow.GlowColor) = (look.Glow, look.GlowColor);
            return _glow;
        }

        public void Forget()
        {
            Layout.Dispose();
            _glow.Forget();
        }
    }
}
