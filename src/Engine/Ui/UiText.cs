using System.Numerics;
using SkiaSharp;

namespace Starlume.Engine;

/// <summary>
/// A text within its rectangle: laid out when something changed, painted cheaply otherwise. It is plain unless
/// <see cref="HasMarkup"/> says that it holds tags. For numbers that change all the time there is <see cref="UiNumber"/>.
/// </summary>
public partial class UiText : UiLettering, IMeasured
{
    private string _text = "";
    private string? _key;
    private object?[]? _arguments;
    private float _minSize;
    private bool _wraps;
    private bool _ellipsis = true;
    private bool _upper;
    private bool _markup;
    private bool _italic;
    private Font? _font;
    private float _lineSpacing = 1;
    private int _maxLines;
    private TextLayout? _layout;
    private Vector2 _layoutSize;
    private List<TextSpan>? _spans;
    private (float Width, Vector2 Size)? _measured;

    /// <summary>Preloads the tables and fonts that the first text would wait for. Thread-safe.</summary>
    public static void Prepare()
    {
        foreach (var weight in Enum.GetValues<FontWeight>())
            new TextLayout([new TextSpan("1")],
                new TextStyle(20, weight, 1, TextAlign.Left, float.PositiveInfinity, float.PositiveInfinity, 0, false)).Dispose();
    }

    [Authored]
    public string Text
    {
        get => _key == null ? _text : _arguments == null ? Localization.Get(_key) : Localization.Get(_key, _arguments);
        set
        {
            if (_key == null && _arguments == null && _text == value) return;
            (_text, _key, _arguments) = (value ?? "", null, null);
            Reset();
        }
    }

    /// <summary>A key of the table of texts; the text then follows the language.</summary>
    [Authored]
    public string? Key
    {
        get => _key;
        set
        {
            if (_key == value && _arguments == null) return;
            (_key, _arguments) = (value, null);
            Reset();
        }
    }

    /// <summary>If set, a text that is too long shrinks down to this size before it is truncated.</summary>
    [Authored] public float MinSize { get => _minSize; set => Set(ref _minSize, value); }

    [Authored] public bool Wraps { get => _wraps; set => Set(ref _wraps, value); }

    /// <summary>Truncates what does not fit with "…"; if false, the text overflows its rectangle.</summary>
    [Authored] public bool Ellipsis { get => _ellipsis; set => Set(ref _ellipsis, value); }

    /// <summary>Null for the main font.</summary>
    [Authored] public Font? Font { get => _font; set => Set(ref _font, value); }

    [Authored] public bool IsItalic { get => _italic; set => Set(ref _italic, value); }

    [Authored] public bool UpperCase { get => _upper; set => Set(ref _upper, value); }

    /// <summary>
    /// The text holds &lt;b&gt;, &lt;s&gt;, &lt;color=#RRGGBBAA&gt; or &lt;size=N&gt;. Never set it for what players wrote.
    /// </summary>
    [Authored] public bool HasMarkup { get => _markup; set => Set(ref _markup, value); }

    [Authored] public float LineSpacing { get => _lineSpacing; set => Set(ref _lineSpacing, value); }
    [Authored] public int MaxLines { get => _maxLines; set => Set(ref _maxLines, value); }

    /// <summary>The size of the whole text when nothing limits it.</summary>
    public Vector2 PreferredSize => MeasureWithin(float.PositiveInfinity);

    /// <summary>Shows a text of the table with its placeholders {0}, {1} and so on filled. It follows the language.</summary>
    public void SetKey(string key, params object?[] arguments)
    {
        if (_key == key && _arguments != null && _arguments.SequenceEqual(arguments)) return;
        _key = key;
        _arguments = [.. arguments];
        Reset();
    }

    /// <summary>Text with tags whose placeholders {0}, {1} and so on are filled with plain values.</summary>
    public void SetMarkup(string pattern, params object?[] arguments)
    {
        (_text, _key, _arguments, _markup) = (pattern, null, arguments, true);
        Reset();
    }

    /// <summary>Shows a rewritten copy of another label's text. Arguments of its markup stay plain.</summary>
    public void SetFrom(UiText source, Func<string, string> rewrite)
    {
        HasMarkup = source._markup;
        var pattern = _markup && source._key != null ? Localization.Pattern(source._key, source._arguments) : source.Text;
        if (_markup && source._arguments != null) SetMarkup(rewrite(pattern), source._arguments);
        else Text = rewrite(pattern);
    }

    /// <summary>The size that the text needs when it is wrapped at a width.</summary>
    public Vector2 MeasureWithin(float width)
    {
        if (!_wraps) width = float.PositiveInfinity;
        if (_measured is { } known && known.Width == width) return known.Size;
        using var layout = new TextLayout(Spans, Style(Size, width, float.PositiveInfinity));
        var size = new Vector2(MathF.Ceiling(layout.Size.X), MathF.Ceiling(layout.Size.Y));
        _measured = (width, size);
        return size;
    }

    Vector2? IMeasured.Measure(float width) => MeasureWithin(width);

    // Not on enabling: words are switched on and off at every tap, and subscribing allocates.
    public override void OnCreate()
    {
        base.OnCreate();
        Localization.Changed += Reset;
        Reset();
    }

    public override void OnDestroy()
    {
        Localization.Changed -= Reset;
        Forget();
    }

    protected override void Paint(Painter painter, Vector2 size)
    {
        if (_key == null && _text.Length == 0) return;
        var layout = LaidOut(size);
        var corner = CornerOf(layout, size);
        var canvas = painter.Canvas;
        var reach = Look.Reach;
        if (canvas.QuickReject(SKRect.Create(corner.X - reach, corner.Y - reach, Math.Max(size.X, layout.Size.X) + 2 * reach,
            layout.Size.Y + 2 * reach))) return;
        canvas.Translate(corner.X, corner.Y);
        Look.PaintGlow(painter, layout, Color.A);
        Look.PaintLetters(painter, layout, Color);
    }

    /// <summary>Where the layout's top left stands within the rectangle.</summary>
    private Vector2 CornerOf(TextLayout layout, Vector2 size)
    {
        var free = size - layout.Size;
        return new Vector2(
            _wraps || _ellipsis ? 0 : Align switch { TextAlign.Left => 0, TextAlign.Right => free.X, _ => free.X / 2 },
            Place switch { TextPlace.Top => 0, TextPlace.Bottom => free.Y, _ => free.Y / 2 });
    }

    private List<TextSpan> Spans
    {
        get
        {
            if (_spans != null) return _spans;
            // Markup is read before the arguments are filled in, so that an argument is never taken for a tag.
            var text = _markup && _key != null ? Localization.Pattern(_key, _arguments) : Text;
            // An empty field still has a line for its caret.
            if (_isEdited && text.Length == 0) text = "\u200B";
            if (_upper && !_markup) text = Localization.Upper(text);
            _spans = _markup ? Markup.Read(text, _arguments) : [new TextSpan(text)];
            if (_upper && _markup) _spans = _spans.ConvertAll(span => span with { Text = Localization.Upper(span.Text) });
            return _spans;
        }
    }

    private TextStyle Style(float size, float width, float height) =>
        new(size, Weight, _lineSpacing, Align, width, height, _wraps ? _maxLines : 0, _ellipsis, _font, _italic);

    private TextLayout LaidOut(Vector2 size)
    {
        if (_layout != null && _layoutSize == size) return _layout;
        Forget();
        _layoutSize = size;
        var width = _ellipsis || _wraps ? size.X : float.PositiveInfinity;
        var height = _ellipsis && _wraps ? size.Y : float.PositiveInfinity;
        return _layout = _minSize > 0 && _minSize < Size
            ? Shrunk(size)
            : new TextLayout(Spans, Style(Size, width, height) with { MaxLines = _wraps ? _maxLines : 1 }, _isEdited);
    }

    /// <summary>The largest size at which the text fits without breaking a word, found by binary search.</summary>
    private TextLayout Shrunk(Vector2 area)
    {
        float small = _minSize, large = Size;
        var fitting = _minSize;
        for (var tried = Size; ; tried = (small + large) / 2)
        {
            using var whole = new TextLayout(Spans, Style(tried, _wraps ? area.X : float.PositiveInfinity, float.PositiveInfinity),
                checksWords: _wraps);
            var fits = whole.Size.X <= area.X && (!_wraps || (whole.Size.Y <= area.Y && !whole.HasCutWord));
            if (fits) fitting = small = tried;
            else large = tried;
            if ((fits && tried == Size) || large - small < 0.5f) break;
        }

        return new TextLayout(Spans,
            Style(fitting, area.X, _wraps ? area.Y : float.PositiveInfinity) with { MaxLines = _wraps ? _maxLines : 1 });
    }

    protected override void Reset()
    {
        Forget();
        _spans = null;
        _measured = null;
        Layout.Changed(this);
    }

    private void Forget()
    {
        _layout?.Dispose();
        _layout = null;
        Look.Forget();
    }
}
