using System.Numerics;
using SkiaSharp;

namespace Starlume.Engine;

public enum TextAlign { Left, Center, Right }

public enum TextPlace { Top, Middle, Bottom }

/// <summary>
/// A text within its rectangle: laid out when something changed, painted cheaply otherwise. It is plain unless
/// <see cref="HasMarkup"/> says that it holds tags. For numbers that change all the time there is <see cref="UiNumber"/>.
/// </summary>
public sealed class UiText : UiGraphic, IMeasured
{
    private readonly TextLook _look = new();
    private string _text = "";
    private string? _key;
    private object?[]? _arguments;
    private float _size = 24;
    private float _minSize;
    private FontWeight _weight = FontWeight.Bold;
    private TextAlign _align = TextAlign.Center;
    private bool _wraps;
    private bool _cuts = true;
    private bool _upper;
    private bool _markup;
    private float _lineSpacing = 1;
    private int _maxLines;
    private TextLayout? _layout;
    private Vector2 _layoutSize;
    private List<TextSpan>? _spans;

    [Authored]
    public string Text
    {
        get => _key != null ? Localization.Get(_key) : _text;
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

    [Authored] public float Size { get => _size; set => Set(ref _size, value); }

    /// <summary>Where it is set, a text that is too long becomes smaller, down to this size, before it is cut.</summary>
    [Authored] public float MinSize { get => _minSize; set => Set(ref _minSize, value); }

    [Authored] public FontWeight Weight { get => _weight; set => Set(ref _weight, value); }
    [Authored] public TextAlign Align { get => _align; set => Set(ref _align, value); }
    [Authored] public TextPlace Place { get; set; } = TextPlace.Middle;
    [Authored] public bool Wraps { get => _wraps; set => Set(ref _wraps, value); }

    /// <summary>Ends what does not fit with "…"; off, the text runs on beyond its rectangle.</summary>
    [Authored] public bool Cuts { get => _cuts; set => Set(ref _cuts, value); }

    [Authored] public bool UpperCase { get => _upper; set => Set(ref _upper, value); }

    /// <summary>The text holds &lt;b&gt;, &lt;s&gt;, &lt;color=#RRGGBBAA&gt; or &lt;size=N&gt;. Never set it for what players wrote.</summary>
    [Authored] public bool HasMarkup { get => _markup; set => Set(ref _markup, value); }

    [Authored] public float LineSpacing { get => _lineSpacing; set => Set(ref _lineSpacing, value); }
    [Authored] public int MaxLines { get => _maxLines; set => Set(ref _maxLines, value); }

    [Authored] public float Outline { get => _look.Outline; set => _look.Outline = value; }
    [Authored] public Color OutlineColor { get => _look.OutlineColor; set => _look.OutlineColor = value; }

    /// <summary>How far a soft light around the letters reaches; 0 for none.</summary>
    [Authored] public float Glow { get => _look.Glow; set => _look.Glow = value; }

    [Authored] public Color GlowColor { get => _look.GlowColor; set => _look.GlowColor = value; }
    [Authored] public Vector2 GlowOffset { get => _look.GlowOffset; set => _look.GlowOffset = value; }

    /// <summary>The size of the whole text when nothing limits it.</summary>
    public Vector2 PreferredSize => MeasureWithin(float.PositiveInfinity);

    /// <summary>Text with tags whose places {0}, {1} and so on are filled with plain values.</summary>
    public void SetMarkup(string pattern, params object?[] arguments)
    {
        (_text, _key, _arguments, _markup) = (pattern, null, arguments, true);
        Reset();
    }

    /// <summary>The size that the text needs when it is wrapped at a width.</summary>
    public Vector2 MeasureWithin(float width)
    {
        using var layout = new TextLayout(Spans, Style(_size, _wraps ? width : float.PositiveInfinity, float.PositiveInfinity));
        return new Vector2(MathF.Ceiling(layout.Size.X), MathF.Ceiling(layout.Size.Y));
    }

    Vector2 IMeasured.Measure(float width) => MeasureWithin(width);

    public override void OnEnable()
    {
        Localization.Changed += Reset;
        // The language may have changed while it was away.
        if (_layout != null) Reset();
    }

    public override void OnDisable() => Localization.Changed -= Reset;
    public override void OnDestroy() => Forget();

    protected override void Paint(Painter painter, Vector2 size)
    {
        if (Text.Length == 0) return;
        if (_layout == null || _layoutSize != size) LayOut(size);
        var free = size.Y - _layout!.Size.Y;
        var top = Place switch { TextPlace.Top => 0, TextPlace.Bottom => free, _ => free / 2 };
        var canvas = painter.Canvas;
        var left = _wraps || _cuts ? 0 : LeftOfOverlong(size.X);
        if (canvas.QuickReject(SKRect.Create(left - _look.Reach, top - _look.Reach, Math.Max(size.X, _layout.Size.X) + 2 * _look.Reach, _layout.Size.Y + 2 * _look.Reach))) return;
        canvas.Translate(left, top);
        _look.Paint(painter, _layout, Color);
    }

    private List<TextSpan> Spans
    {
        get
        {
            if (_spans != null) return _spans;
            var text = Text;
            if (_upper && !_markup) text = text.ToUpper(System.Globalization.CultureInfo.CurrentCulture);
            _spans = _markup ? Markup.Read(text, _arguments) : [new TextSpan(text)];
            if (_upper && _markup) _spans = _spans.ConvertAll(span => span with { Text = span.Text.ToUpper(System.Globalization.CultureInfo.CurrentCulture) });
            return _spans;
        }
    }

    private TextStyle Style(float size, float width, float height) =>
        new(size, _weight, _lineSpacing, _align, width, height, _wraps ? _maxLines : 0, _cuts);

    private void LayOut(Vector2 size)
    {
        Forget();
        _layoutSize = size;
        var height = _cuts && _wraps ? size.Y : float.PositiveInfinity;
        var width = _cuts || _wraps ? size.X : float.PositiveInfinity;
        _layout = _minSize > 0 && _minSize < _size ? Shrunk(size) : new TextLayout(Spans, Style(_size, width, height) with { MaxLines = _wraps ? _maxLines : 1 });
    }

    /// <summary>The largest size at which the text fits; halving the range finds it in a few layouts.</summary>
    private TextLayout Shrunk(Vector2 area)
    {
        float small = _minSize, large = _size;
        var fitting = _minSize;
        for (var tried = _size; ; tried = (small + large) / 2)
        {
            using var whole = new TextLayout(Spans, Style(tried, _wraps ? area.X : float.PositiveInfinity, float.PositiveInfinity));
            var fits = whole.Size.X <= area.X && (!_wraps || whole.Size.Y <= area.Y);
            if (fits) fitting = small = tried;
            else large = tried;
            if ((fits && tried == _size) || large - small < 0.5f) break;
        }

        return new TextLayout(Spans, Style(fitting, area.X, _wraps ? area.Y : float.PositiveInfinity) with { MaxLines = _wraps ? _maxLines : 1 });
    }

    private float LeftOfOverlong(float width) => _align switch
    {
        TextAlign.Left => 0,
        TextAlign.Right => width - _layout!.Size.X,
        _ => (width - _layout!.Size.X) / 2,
    };

    private void Set<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return;
        field = value;
        Reset();
    }

    private void Reset()
    {
        Forget();
        _spans = null;
        Layout.Changed(this);
    }

    private void Forget()
    {
        _layout?.Dispose();
        _layout = null;
        _look.Forget();
    }
}
