using System.Numerics;
using System.Text;
using SkiaSharp;
using Topten.RichTextKit;

namespace Starlume.Engine;

/// <summary>How a text is to be laid out. Equal styles give equal layouts.</summary>
internal readonly record struct TextStyle(
    float Size, FontWeight Weight, float LineSpacing, TextAlign Align, float Width, float Height, int MaxLines, bool Ellipsis,
    Font? Font = null, bool IsItalic = false);

/// <summary>A text that has been laid out once and can be painted often, in any colour.</summary>
internal sealed class TextLayout : IDisposable
{
    private readonly List<(SKTextBlob Glyphs, SKColor Color, bool IsColored)> _runs = [];
    private readonly List<(SKRect Area, SKColor Color, bool IsColored)> _strokes = [];
    private readonly float _shift;

    /// <param name="keepsBlock">For texts that are edited: <see cref="Block"/> can be asked afterwards.</param>
    /// <param name="checksWords">Fills <see cref="HasCutWord"/>.</param>
    public TextLayout(IReadOnlyList<TextSpan> spans, TextStyle style, bool keepsBlock = false, bool checksWords = false)
    {
        var block = Lay(spans, style);
        HasCutWord = checksWords && block.Lines.Count > 1 && CutsWord(block, LettersOf(spans));
        if (!keepsBlock) (block, spans) = WithBetterBreaks(block, spans, style);
        if (!keepsBlock && block.MaxWidth is { } width)
        {
            var free = width - Balance(block, spans, width);
            _shift = style.Align switch { TextAlign.Left => 0, TextAlign.Right => free, _ => free / 2 };
        }

        Size = new Vector2(block.MeasuredWidth, block.MeasuredHeight);
        Left = block.MeasuredPadding.Left + _shift;
        // The block also calls itself truncated when its last permitted line was the text's last one.
        IsTruncated = block.Truncated && (block.Lines.Count == 0 || block.Lines[^1].End < block.Length
            || block.Lines[^1].Runs.Any(static run => run.RunKind == FontRunKind.Ellipsis));
        foreach (var line in block.Lines)
            foreach (var run in line.Runs) Add(run, style);
        if (keepsBlock) Block = block;
    }

    /// <summary>Knows where each character stands.</summary>
    public TextBlock? Block { get; }

    public Vector2 Size { get; }

    /// <summary>A word was longer than the line and continues on the next one.</summary>
    public bool HasCutWord { get; }

    /// <summary>Where the text begins when it is aligned within a width.</summary>
    public float Left { get; }

    public bool IsTruncated { get; }

    public void Paint(SKCanvas canvas, SKPaint paint)
    {
        var own = paint.Color;
        foreach (var (glyphs, color, isColored) in _runs)
        {
            if (isColored) paint.Color = Mix(color, own);
            canvas.DrawText(glyphs, _shift, 0, paint);
            if (isColored) paint.Color = own;
        }

        foreach (var (area, color, isColored) in _strokes)
        {
            if (isColored) paint.Color = Mix(color, own);
            canvas.DrawRect(area.Left + _shift, area.Top, area.Width, area.Height, paint);
            if (isColored) paint.Color = own;
        }
    }

    public void Dispose()
    {
        foreach (var (glyphs, _, _) in _runs) glyphs.Dispose();
        _runs.Clear();
    }

    private static TextBlock Lay(IReadOnlyList<TextSpan> spans, in TextStyle style)
    {
        var block = Fonts.NewBlock();
        block.Alignment =
            style.Align switch { TextAlign.Left => TextAlignment.Left, TextAlign.Right => TextAlignment.Right, _ => TextAlignment.Center };
        if (style.Width < float.PositiveInfinity) block.MaxWidth = Math.Max(style.Width, 1);
        if (style.Height < float.PositiveInfinity) block.MaxHeight = Math.Max(style.Height, 1);
        if (style.MaxLines > 0) block.MaxLines = style.MaxLines;
        block.EllipsisEnabled = style.Ellipsis;
        foreach (var span in spans)
        {
            block.AddText(span.Text, new Fonts.FontStyle
            {
                Font = style.Font,
                FontSize = span.Size ?? style.Size,
                FontWeight = (int)(span.IsBold && style.Weight < FontWeight.Bold ? FontWeight.Bold : style.Weight),
                LineHeight = style.LineSpacing,
                StrikeThrough = span.IsStruck ? StrikeThroughStyle.Solid : StrikeThroughStyle.None,
                // An unset colour is the text's own, which may change without a new layout.
                TextColor = span.Color is { } color ? ToSkia(color) : SKColor.Empty,
            });
        }

        block.Layout();
        return block;
    }

    /// <summary>Moves line breaks to where they read better. Whole phrases are worth a further line, sentences are not.</summary>
    private static (TextBlock Block, IReadOnlyList<TextSpan> Spans) WithBetterBreaks(
        TextBlock block, IReadOnlyList<TextSpan> spans, TextStyle style)
    {
        if (block.LineCount < 2 || block.Truncated) return (block, spans);
        if (style.Align == TextAlign.Center) Try(LineBreaks.OfSentences(LettersOf(spans)), block.LineCount);
        var letters = LettersOf(spans);
        // Balancing alone takes all paragraphs together.
        if (letters.Any(static letter => letter.Value == '\n' || LineBreaks.IsKanaOrHangul(letter)))
            Try(LineBreaks.OfPhrases(letters, PlacesOf(letters), style.Width), block.LineCount + 1);
        return (block, spans);

        void Try(List<int> starts, int mostLines)
        {
            if (starts.Count == 0) return;
            var changed = LineBreaks.Insert(spans, starts);
            var tried = Lay(changed, style);
            if (tried.LineCount > mostLines || tried.Truncated || CutsWord(tried, LettersOf(changed))) return;
            (block, spans) = (tried, changed);
        }

        float[] PlacesOf(Rune[] letters)
        {
            var line = Lay(spans, style with { Align = TextAlign.Left, Width = float.PositiveInfinity });
            var places = new float[letters.Length + 1];
            for (var i = 0; i < letters.Length; i++)
                places[i + 1] = places[i] + (letters[i].Value == '\n' ? 0 : PlaceOf(i + 1) - PlaceOf(i));
            return places;

            float PlaceOf(int index) => line.GetCaretInfo(new CaretPosition(index)).CaretXCoord;
        }
    }

    /// <summary>Makes lines about equally long, so that no word is left alone at the end; returns the width that they then need.</summary>
    private static float Balance(TextBlock block, IReadOnlyList<TextSpan> spans, float width)
    {
        var lines = block.LineCount;
        if (lines < 2 || block.Truncated) return width;
        var letters = LettersOf(spans);
        float narrow = width / 2, wide = width;
        while (wide - narrow > 4)
        {
            var tried = (narrow + wide) / 2;
            block.MaxWidth = tried;
            if (block.LineCount == lines && !block.Truncated && !CutsWord(block, letters)) wide = tried;
            else narrow = tried;
        }

        block.MaxWidth = wide;
        block.Layout();
        return wide;
    }

    private static Rune[] LettersOf(IReadOnlyList<TextSpan> spans) => [.. string.Concat(spans.Select(span => span.Text)).EnumerateRunes()];

    /// <summary>A line breaks inside a word that was longer than the line. East Asian scripts may break after any character.</summary>
    private static bool CutsWord(TextBlock block, Rune[] letters)
    {
        foreach (var line in block.Lines)
            if (line.End > 0 && line.End < letters.Length && IsOneWord(letters[line.End - 1], letters[line.End])) return true;
        return false;

        static bool IsOneWord(Rune last, Rune next) =>
            last.Value < 0x1100 && Rune.IsLetterOrDigit(last) && next.Value < 0x2E80 && !Rune.IsWhiteSpace(next);
    }

    private static SKColor ToSkia(Color color) => (SKColor)new SKColorF(color.R, color.G, color.B, color.A);

    private static SKColor Mix(SKColor color, SKColor own) => color.WithAlpha((byte)(color.Alpha * own.Alpha / 255));

    private void Add(FontRun run, in TextStyle style)
    {
        if (run.Glyphs.Length == 0 || run.RunKind == FontRunKind.TrailingWhitespace) return;
        using var font = new SKFont(run.Typeface, run.Style.FontSize)
        {
            Subpixel = true,
            Edging = SKFontEdging.Antialias,
            Hinting = SKFontHinting.None,
            // No font has an italic cut, and a label's own font has only one weight.
            SkewX = style.IsItalic ? -0.2f : 0,
            Embolden = style.Font != null && run.Style.FontWeight >= (int)FontWeight.Bold && !run.Typeface.IsBold,
        };
        using var builder = new SKTextBlobBuilder();
        var glyphs = run.Glyphs.AsSpan();
        builder.AddPositionedRun(glyphs, font, run.GlyphPositions.AsSpan());
        var color = run.Style.TextColor;
        var isColored = color != SKColor.Empty;
        if (builder.Build() is { } blob) _runs.Add((blob, color, isColored));
        if (run.Style.StrikeThrough == StrikeThroughStyle.None) return;
        var middle = run.Line.YCoord + run.Line.BaseLine - run.Style.FontSize * 0.28f;
        _strokes.Add((new SKRect(run.XCoord, middle, run.XCoord + run.Width, middle + run.Style.FontSize * 0.07f), color, isColored));
    }
}
