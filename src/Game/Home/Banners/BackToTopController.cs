using System.Numerics;
using Starlume.Engine;

namespace Starlume;

/// <summary>Offers a way to the top of a list as soon as the player scrolls back up, by dragging or with the wheel.</summary>
public sealed class BackToTopController : Component
{
    // Shares of the way down the list.
    private const float AtTop = 0.01f;
    private const float FarDown = 0.1f;

    public UiScroll scrollRect = null!;
    public Node backToTopButton = null!;
    public float scrollToTopDuration = 0.5f;

    private float _dragStart;
    private float _last;

    public bool isButtonVisible => backToTopButton.Active;
    public bool isScrolling => Tween.IsRunning(this);

    private float Depth => 1 - scrollRect.Position.Y;

    public override void OnStart()
    {
        HideButton();
        Listen(scrollRect.Changed, (Vector2 _) => OnMoved(), Until.Destroyed);
        Listen(scrollRect.DragBegan, OnBeginDrag, Until.Destroyed);
        Listen(scrollRect.DragEnded, () => OnScrolled(_dragStart), Until.Destroyed);
    }

    public void HideButton() => backToTopButton.Active = false;

    public void CheckShowButton()
    {
        if (Depth > FarDown) backToTopButton.Active = true;
    }

    [Bindable]
    public void OnBackToTop()
    {
        HideButton();
        if (isScrolling) return;
        scrollRect.Stop();
        Tween.Between(this, Depth, 0, scrollToTopDuration, depth => scrollRect.Position = new Vector2(0, 1 - depth)).Ease(Ease.Linear);
    }

    private void OnBeginDrag()
    {
        Tween.Kill(this);
        _dragStart = Depth;
    }

    private void OnMoved()
    {
        if (Depth < AtTop) HideButton();
        // The spring at the lower end moves the list up without the player asking for it.
        else if (!scrollRect.IsDragged && !isScrolling && _last <= 1 && Depth < 1 && Depth != _last) OnScrolled(_last);
        _last = Depth;
    }

    private void OnScrolled(float from)
    {
        if (Depth > from) HideButton();
        else CheckShowButton();
    }
}
