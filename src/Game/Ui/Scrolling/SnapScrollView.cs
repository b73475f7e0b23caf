using System.Numerics;
using Starlume.Engine;

namespace Starlume;

/// <summary>
/// Pages that are swiped sideways one at a time. It moves nothing itself: each page's states are blended from 0 (one page to the
/// left) over 1 (in view) to 2 (one page to the right).
/// </summary>
public sealed class SnapScrollView : Component
{
    private const float TurnSeconds = 0.5f;
    private const float SettleSeconds = 0.15f;
    private const float DragDistance = 10;

    /// <summary>At this sensitivity and above the pages stick to the finger, at any frame rate.</summary>
    private const float FullSensitivity = 0.6f;

    /// <summary>All pages; a page's name is that of its node.</summary>
    public List<UiStates> children = [];

    public float sensitive = 1;

    /// <summary>Pages moved by a swipe across the screen.</summary>
    public float amountSwipe = 1;

    /// <summary>How far to the right a swipe must go to lead back.</summary>
    public float minSnap = 20;

    /// <summary>A release goes on in the swipe's direction instead of to the nearest page.</summary>
    public bool snap;

    public bool allowNext = true;
    public bool lockScroll;
    public bool autoScroll;
    public float timeAutoScroll = 3;

    /// <summary>Switched off during a sideways swipe.</summary>
    public UiScroll? scrollableContent;

    private readonly List<UiStates> _pages = [];
    private float _pushed = -1;
    private float _autoScrollCountdown;
    private bool _isInited;
    private bool _isDragging = true;
    private bool _isHorizontal;
    private Tween? _move;
    private Vector2 _start;
    private Vector2 _last;

    public Signal<float> OnProgressChanged { get; } = new();
    public Signal<int> OnPageChanged { get; } = new();

    /// <summary>Tells during a swipe whether it has gone far enough to be no tap.</summary>
    public Signal<bool> OnDragging { get; } = new();

    /// <summary>0 on the first page, 1 on the second, and between them while they move.</summary>
    public float progress { get; set; }

    public int CurrentPage => (int)MathF.Round(progress);
    public int PageCount => _pages.Count;

    private bool IsTweening => _move is { IsDone: false };

    /// <summary>Uses the named pages in this order, and starts on the first.</summary>
    public void Init(IEnumerable<string> activeItems)
    {
        _move?.Kill();
        _pages.Clear();
        _pages.AddRange(activeItems.SelectMany(name => children.Where(page => page.Node.Name == name).Take(1)));
        foreach (var page in _pages) page.Node.Active = true;
        progress = 0;
        _pushed = -1;
        Push();
        _isInited = true;
        _autoScrollCountdown = timeAutoScroll;
    }

    public void AddChild(UiStates? item)
    {
        if (item.Alive()) children.Add(item);
    }

    public void SetLock(bool isLock) => lockScroll = isLock;
    public bool HasPage(string name) => children.Exists(page => page.Node.Name == name);
    public string GetPageName(int page) => page >= 0 && page < PageCount ? _pages[page].Node.Name : "";
    public string GetCurrentPageName() => GetPageName(CurrentPage);

    public void SetPage(int page, float tweenTime)
    {
        if (page == CurrentPage && !IsTweening || page < 0 || page >= PageCount) return;
        _autoScrollCountdown = timeAutoScroll;
        OnPageChanged.Raise(page);
        if (tweenTime > 0)
        {
            MoveTo(page, tweenTime);
            return;
        }

        _move?.Kill();
        progress = page;
        Push();
    }

    /// <summary>For arrow buttons; the last page is followed by the first.</summary>
    [Bindable] public void Next() => Turn(1);
    [Bindable] public void Previous() => Turn(-1);

    public override void OnFrame()
    {
        if (!_isInited) return;
        Push();
        if (autoScroll && _autoScrollCountdown > 0 && (_autoScrollCountdown -= Clock.RealDelta) <= 0) SetPage(CurrentPage + 1, TurnSeconds);
        if (Touches.Count == 0)
        {
            Release();
            return;
        }

        var touch = Touches.All[0];
        if (touch.Phase == TouchPhase.Began)
        {
            _isDragging = !IsTweening;
            _start = _last = touch.Position;
        }
        else if (_isDragging && touch.Phase != TouchPhase.Stationary)
        {
            Drag(touch.Position);
            if (touch.IsOver) Release();
        }
    }

    public override void OnAppFocus(bool focused)
    {
        if (!focused && _isInited) Release();
    }

    public override void OnDisable() => _move?.Kill();

    private void Turn(int step)
    {
        if (PageCount > 0) SetPage((CurrentPage + step + PageCount) % PageCount, 0.25f);
    }

    private void Push()
    {
        if (progress == _pushed) return;
        _pushed = progress;
        for (var i = 0; i < _pages.Count; i++) _pages[i].Blend = Math.Clamp(i + 1 - progress, 0, 2);
        OnProgressChanged.Raise(progress);
    }

    private void Drag(Vector2 position)
    {
        if (IsTweening) return;
        var change = Vector2.Abs(position - _last);
        if (!_isHorizontal && change.Y > Math.Max(1, 2 * change.X))
        {
            Release();
            return;
        }

        if (!_isHorizontal && change.X > Math.Max(1, 2 * change.Y)) SetHorizontal(true);
        var travel = (_last.X - position.X) / Screen.Size.X;
        _last = position;
        if (lockScroll || (travel > 0 && !allowNext)) travel = 0;
        var share = Math.Clamp(sensitive / FullSensitivity, 0, 1);
        progress = Math.Clamp(progress + travel * amountSwipe * share, 0, Math.Max(0, PageCount - 1));
        OnDragging.Raise(Math.Abs(position.X - _start.X) > DragDistance);
    }

    private void Release()
    {
        if (!_isDragging) return;
        _isDragging = false;
        if (_isHorizontal) SetHorizontal(false);
        if (IsTweening) return;
        if (!snap)
        {
            MoveTo(CurrentPage, SettleSeconds);
            OnPageChanged.Raise(CurrentPage);
            return;
        }

        var page = (int)(_last.X <= _start.X + minSnap ? MathF.Ceiling(progress) : MathF.Floor(progress));
        MoveTo(page, Math.Clamp(Math.Abs(page - progress) / 2, SettleSeconds, 0.4f)).OnDone(() => OnPageChanged.Raise(page));
    }

    private void SetHorizontal(bool isHorizontal)
    {
        _isHorizontal = isHorizontal;
        scrollableContent.IfAlive()?.Enabled = !isHorizontal;
    }

    private Tween MoveTo(int page, float seconds)
    {
        _move?.Kill();
        return _move = Tween.Between(this, progress, page, seconds, value => progress = value).RealTime();
    }
}
