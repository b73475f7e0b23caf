using System.Numerics;
using SkiaSharp;
using Topten.RichTextKit;

namespace Starlume.Engine;

/// <summary>What a field needs to know of its text: where characters stand.</summary>
public partial class UiText
{
    private bool _isEdited;

    /// <summary>A field writes into it.</summary>
    internal bool IsEdited
    {
        get => _isEdited;
        set
        {
            (_isEdited, _ellipsis) = (value, false);
            Reset();
        }
    }

    /// <summary>The line of the caret before a character, measured from the rectangle's top left.</summary>
    internal SKRect CaretPlace(int index)
    {
        var layout = LaidOut(Rect.Size);
        var corner = CornerOf(layout, Rect.Size);
        var place = layout.Block!.GetCaretInfo(new CaretPosition(RunesBefore(index))).CaretRectangle;
        place.Offset(corner.X, corner.Y);
        return place;
    }

    /// <summary>The character before which a point, measured from the rectangle's top left, puts the caret.</summary>
    internal int CaretIndexAt(Vector2 point)
    {
        var layout = LaidOut(Rect.Size);
        point -= CornerOf(layout, Rect.Size);
        var runes = layout.Block!.HitTest(point.X, point.Y).ClosestCodePointIndex;
        var index = 0;
        foreach (var rune in Text.EnumerateRunes())
        {
            if (runes-- <= 0) break;
            index += rune.Utf16SequenceLength;
        }

        return index;
    }

    private int RunesBefore(int index)
    {
        var runes = 0;
        foreach (var _ in Text.AsSpan(0, Math.Min(index, Text.Length)).EnumerateRunes()) runes++;
        return runes;
    }
}
