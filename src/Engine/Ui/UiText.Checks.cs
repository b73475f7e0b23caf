using System.Text;

namespace Starlume.Engine;

/// <summary>Whether the player can read the whole text; for tests of screens.</summary>
public partial class UiText
{
    /// <summary>The text as it is drawn: without tags, with its arguments.</summary>
    public string ShownText => string.Concat(Spans.Select(span => span.Text));

    /// <summary>The text does not fit its rectangle and ends in an ellipsis.</summary>
    public bool IsCut => LaidOut(Rect.Size).IsTruncated;

    /// <summary>The characters that no shipped font can draw.</summary>
    public string MissingGlyphs => string.Concat(ShownText.EnumerateRunes().Distinct().Where(LacksGlyph));

    private bool LacksGlyph(Rune letter) =>
        !letter.IsAscii && !Rune.IsWhiteSpace(letter) && !IsInvisible(letter) && !Fonts.IsShipped(letter.Value, Weight);

    /// <summary>Joiners, direction marks and variation selectors.</summary>
    private static bool IsInvisible(Rune letter) => letter.Value is >= 0x200B and <= 0x200F or 0x2060 or >= 0xFE00 and <= 0xFE0F;
}
