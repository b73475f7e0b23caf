using System.Numerics;
using Starlume.Engine;

namespace Zelltone.Tindra;

/// <summary>An area that scrolls and clips only while its content overflows.</summary>
public sealed class Scrollable : Component
{
    public bool m_Vertical = true;
    public bool m_Horizontal;
    public Node? m_Content;

    private (Vector2 View, Vector2 Content)? _bounds;

    public UiScroll scrollRect => Node.GetOrAdd<UiScroll>();
    public UiMask rectMask2D => Node.GetOrAdd<UiMask>();
    public bool m_Moveable { get; private set; }

    public bool vertical
    {
        get => m_Vertical;
        set
        {
            m_Vertical = value;
            if (Get<UiScroll>() is { } scroll) scroll.Vertical = value;
        }
    }

    public bool horizontal
    {
        get => m_Horizontal;
        set
        {
            m_Horizontal = value;
            if (Get<UiScroll>() is { } scroll) scroll.Horizontal = value;
        }
    }

    public override void OnCreate()
    {
        scrollRect.Vertical = m_Vertical;
        scrollRect.Horizontal = m_Horizontal;
        if (m_Content.Alive()) scrollRect.Content = m_Content;
        CheckOverflow();
    }

    public override void OnRectChange()
    {
        if (IsWorking) CheckOverflow();
    }

    // A content that fits itself to its text gets its size later, and nobody reports that.
    public override void OnLateFrame() => CheckOverflow();

    private void CheckOverflow()
    {
        if (!m_Content.Alive()) return;
        var view = Node.MakeRect().Size;
        var content = m_Content.MakeRect().Size;
        if (_bounds == (view, content)) return;
        _bounds = (view, content);
        var wasMovable = m_Moveable;
        m_Moveable = (m_Horizontal && content.X > view.X) || (m_Vertical && content.Y > view.Y);
        scrollRect.Content = m_Content;
        // Once switched off, the scroll view could not bring a scrolled content back.
        if (wasMovable && !m_Moveable) scrollRect.ScrollBy(Vector2.Zero);
        scrollRect.Enabled = m_Moveable;
        rectMask2D.Enabled = m_Moveable;
    }
}
