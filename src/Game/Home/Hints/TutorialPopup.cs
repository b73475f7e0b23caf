/*
 * Puts a copy of the given node over the original's place and a bubble beside it. OnSet makes the
 * copy, lets its buttons close the popup and calls SetToolTipPos, which measures the text, places
 * bubble and arrow and starts the growth. Close runs the callback that came with the data.
 */
using System.Numerics;
using Starlume.Engine;

namespace Starlume;

/// <summary>The node to highlight, the bubble's text, and what runs when the tooltip closes.</summary>
public readonly record struct TutorialPopupData(Node rect, string content, Action? OnClose);

/// <summary>A tooltip: a copy of one node above the shade, and a bubble that points at it.</summary>
public sealed class TutorialPopup : StateView
{
    private const float LowestBubble = 100;
    private const float Padding = 20;
    private const float ScreenMargin = 12;
    private const float GrowSeconds = 0.5f;

    public Node parent = null!;
    public Node tooltip = null!;
    public Node arrow = null!;
    public UiText content = null!;
    public float widthContent = 360;
    public bool shouldCloseWhenEnable;

    private Action? _onClose;

    /// <summary>
    /// Leaves the text in the label, because the measuring is done on the label itself.
    /// </summary>
    public static float CalculateLineHeight(UiText label, string text, float width, float minimum)
    {
        label.Text = text;
        return Math.Max(minimum, label.MeasureWithin(width).Y);
    }

    public override void OnSet(object? data)
    {
        var given = (TutorialPopupData)data!;
        _onClose = given.OnClose;
        // The callback is stored before this test, so that closing early can still run it.
        if (shouldCloseWhenEnable || !given.rect.Alive())
        {
            shouldCloseWhenEnable = false;
            Close();
            return;
        }

        var source = given.rect.Rect!;
        // The two nodes may have different parents, so the middle of the rectangle goes through
        // world space.
        var centre = parent.ToLocal(given.rect.ToWorld((source.Min + source.Max) / 2));
        var copy = given.rect.Copy(parent);
        copy.Get<TutorialPopupHelper>().IfAlive()?.Enabled = false;
        copy.Rect!.Hang(new Vector2(0.5f), centre, source.Size);
        var buttons = copy.Get<UiButton>().IfAlive() is { } own ? [own] : copy.AllInChildren<UiButton>();
        foreach (var button in buttons) button.Click.Add(Close);
        SetToolTipPos(centre, source.Height, given.content);
    }

    public override void Close()
    {
        // Keeps the callback from running twice for one opening.
        if (!IsOpen) return;
        base.Close();
        Helpers.Callback(_onClose);
    }

    /// <summary>The bubble lies on the side of the screen's middle, so that its arrow always faces the node.</summary>
    private void SetToolTipPos(Vector2 centre, float height, string text)
    {
        // At a width of 360 the text gets 320, and the bubble is at least 80 + 20 = 100 high.
        var size =
            new Vector2(widthContent, CalculateLineHeight(content, text, widthContent - 2 * Padding, LowestBubble - Padding) + Padding);
        var isBelow = centre.Y > 0;
        var shift = widthContent * 0.5f * 0.8f;
        // Math.Clamp throws if the limit is negative, so the parent must be at least 24 wider than
        // the bubble.
        var limit = (parent.Rect!.Width - widthContent) / 2 - ScreenMargin;
        // The bubble moves towards the middle: at width 360 the shift is 144, so a node at 100
        // puts it at -44, if the limit allows.
        var x = Math.Clamp(centre.X + (centre.X > 0 ? -shift : shift), -limit, limit);
        var gap = height / 2 + arrow.Rect!.Height;
        var edge = new Vector2(0.5f, isBelow ? 1 : 0);
        tooltip.Rect!.Hang(new Vector2(0.5f), default, size);
        tooltip.Rect.Pivot = edge;
        tooltip.Rect.AnchoredPosition = new Vector2(x, centre.Y + (isBelow ? -gap : gap));
        arrow.Rect.Hang(edge, default, arrow.Rect.Size);
        arrow.Rect.Pivot = new Vector2(0.5f);
        // Follows the node when the limit has moved the bubble, but stays within the bubble's
        // width.
        arrow.Rect.AnchoredPosition = new Vector2(Math.Clamp(centre.X - x, -shift, shift), 0);
        // The pivot lies on the edge with the arrow, so the bubble grows away from the node.
        tooltip.Scale = new Vector2(1, 0);
        Tween.To(tooltip, () => tooltip.Scale.Y, y => tooltip.Scale = new Vector2(1, y), 1, GrowSeconds);
    }
}
