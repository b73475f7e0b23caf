using System.Numerics;
using Starlume.Engine;

namespace Zelltone.Tindra;

/// <summary>
/// A horizontal pager: a drag, or an arrow key while it has the focus, turns one page. Add a <see cref="UiMask"/> to hide the
/// neighbouring pages.
/// </summary>
[WakeOrder(-1)] // The indicator must know the page before it first shows it.
public class PageView : Component, IDragTarget, IControl
{
    /// <summary>The share of a page that a drag must pass to turn it.</summary>
    private const float TurnShare = 0.3f;

    /// <summary>The strip of pages, hung at the left edge. Each child is one page, as wide as the view.</summary>
    public Node? m_Content;

    [DynamicRange(getMax = nameof(maxIndex))] public int m_Index;
    public PageViewIndicator? m_indicator;

    /// <summary>Raised whenever <see cref="index"/> is set, which every release of a drag does.</summary>
    public readonly OnChangePageEvent m_onChangePage = new();

    private bool _isCreated;
    private bool _isDragging;
    private float _grip;
    private float _width;

    public int maxIndex => m_Content.Alive() ? m_Content.Children.Count - 1 : -1;
    public bool IsUsable => maxIndex > 0 && UiGroup.AllowsUse(Node);

    /// <summary>The current page. Setting it slides there; while the pager is still being set up, it jumps and raises nothing.</summary>
    public int index
    {
        get => m_Index;
        set
        {
            m_Index = value;
            m_indicator.IfAlive()?.SetActiveIndex(value);
            if (!_isCreated)
            {
                SetContentAnchoredPosition(RestPosition);
                return;
            }

            Content.Node.Move(RestPosition);
            m_onChangePage.Raise(value);
        }
    }

    private UiRect Content => m_Content.IfAlive()?.MakeRect() ?? throw new InvalidOperationException($"{this} has no content.");
    private float Width => Node.MakeRect().Width;
    private bool IsMovable => m_Content.Alive() && Content.Width > Width;
    private Vector2 RestPosition => new(-m_Index * Width, Content.AnchoredPosition.Y);

    /// <summary>Applies the x coordinate only.</summary>
    public virtual void SetContentAnchoredPosition(Vector2 position) =>
        Content.AnchoredPosition = Content.AnchoredPosition with { X = position.X };

    /// <summary>Makes the dots turn the pages: m_onChangeTab="#pager.ShowIndicatedPage".</summary>
    [Bindable]
    public void ShowIndicatedPage()
    {
        if (m_indicator.Alive() && m_indicator.activeIndex != m_Index) index = m_indicator.activeIndex;
    }

    public override void OnCreate()
    {
        _isCreated = true;
        NonDrawingGraphic.EnsureTouchable(Node);
        TellIndicator();
    }

    public override void OnStart()
    {
        TellIndicator();
        OnRectChange();
    }

    public override void OnDisable() => _isDragging = false;

    public override void OnRectChange()
    {
        if (!_isCreated || !m_Content.Alive() || _width == Width) return;
        _width = Width;
        m_Content.KillTweens();
        SetContentAnchoredPosition(RestPosition);
    }

    public bool OnKey(string key)
    {
        var page = m_Index + key switch { "Left" => -1, "Right" => 1, _ => 0 };
        if (page == m_Index || page < 0 || page > maxIndex) return false;
        index = page;
        return true;
    }

    // Upright drags are left to a list around the pager.
    public bool WantsDrag(Press press) =>
        m_Content.Alive() && Math.Abs(press.Position.X - press.Start.X) > Math.Abs(press.Position.Y - press.Start.Y);

    public void OnDragBegin(Press press)
    {
        if (!IsMovable) return;
        _isDragging = true;
        Content.Node.KillTweens();
        _grip = Content.AnchoredPosition.X - Node.ToLocal(press.World).X;
    }

    public void OnDrag(Press press)
    {
        if (_isDragging) SetContentAnchoredPosition(new Vector2(_grip + Node.ToLocal(press.World).X, 0));
    }

    public void OnDragEnd(Press press)
    {
        _isDragging = false;
        var max = Content.SizeDelta.X * Content.Pivot.X - Width * Content.AnchorMin.X;
        var x = IsMovable ? Math.Clamp(Content.AnchoredPosition.X, max + Width - Content.Width, max) : 0;
        var pages = -x / Width - m_Index;
        index = Math.Abs(pages) > TurnShare ? Math.Clamp(m_Index + Math.Sign(pages), 0, Math.Max(0, maxIndex)) : m_Index;
    }

    private void TellIndicator()
    {
        if (m_indicator.Alive()) m_indicator.activeIndex = m_Index;
    }
}

/// <summary>Carries the index of a page.</summary>
public sealed class OnChangePageEvent : Signal<int>;

/// <summary>The dots of a <see cref="PageView"/>.</summary>
public sealed class PageViewIndicator : TabView2;
