using System.Collections;
using Starlume.Engine;

namespace Starlume;

public enum TabShopType { Packages = 1, Currencies = 2, Items = 3, Offer = 4 }

public interface ITabScroll
{
    Node gameobject { get; }
    TabShopType type { get; }

    /// <param name="curPos">Where the rows start: 0 in view, 1 to the right of it, -1 to the left.</param>
    void MoveTab(bool isLeft, int curPos);
}

/// <summary>A tab of the shop popup: a scrolling column whose rows slide sideways, the lower ones later, when the tab changes.</summary>
public class TabScrollBase : Component, ITabScroll
{
    private const float ScrollSeconds = 0.2f;

    public ShopPopup shopPopup = null!;
    public List<Node> itemsMove = [];

    /// <summary>Switched off during a slide, since they would put the rows back.</summary>
    public List<UiColumn> verticalLayouts = [];
    public List<UiFit> contentSizeFilters = [];

    /// <summary>The current slide brings the tab in.</summary>
    private bool _cacheIsActive;
    private Routine? _slide;

    public virtual TabShopType type => TabShopType.Items;
    public Node gameobject => Node;
    public IReadOnlyList<UiColumn> VerticalLayouts => verticalLayouts;
    public UiScroll scrollRect => field ??= Node.Need<UiScroll>();

    public override void OnDisable() => Rest();

    public void MoveTabToLeft(int curPos, bool isActive)
    {
        _cacheIsActive = isActive;
        MoveTab(isLeft: true, curPos);
    }

    public void MoveTabToRight(int curPos, bool isActive)
    {
        _cacheIsActive = isActive;
        MoveTab(isLeft: false, curPos);
    }

    public virtual void MoveTab(bool isLeft, int curPos)
    {
        Node.Active = true;
        StopRoutine(_slide);
        _slide = StartRoutine(Slide(isLeft, curPos));
    }

    /// <summary>Ends a slide and puts the rows in their places.</summary>
    public void resetItemsMovePos()
    {
        Rest();
        foreach (var row in itemsMove) row.X = RestX(row);
    }

    /// <param name="pos">1 is the top.</param>
    public void scrollTo(float pos)
    {
        var scroll = scrollRect;
        Tween.Kill(scroll);
        Tween.To(scroll, () => scroll.Position.Y, y => scroll.Position = scroll.Position with { Y = y }, pos, ScrollSeconds)
            .RealTime().OnDone(() => shopPopup.CachePosScrollTabDisplay = -1);
    }

    /// <summary>A row that was built at run time slides with the others.</summary>
    public void AddRow(Node row)
    {
        row.Active = true;
        if (!itemsMove.Contains(row)) itemsMove.Add(row);
    }

    /// <summary>Rows are centred in their column.</summary>
    private static float RestX(Node row) =>
        (row.Parent!.Rect!.Min.X + row.Parent.Rect.Max.X) / 2 + (row.Rect!.Pivot.X - 0.5f) * row.Rect.Width;

    private IEnumerator Slide(bool isLeft, int curPos)
    {
        // A tab that is shown for the first time is laid out before this.
        yield return Wait.EndOfFrame;
        SetLayouts(false);
        var width = Node.Rect!.Width;
        var start = Math.Sign(curPos) * width;
        foreach (var row in itemsMove)
        {
            Tween.Kill(row);
            if (_cacheIsActive) row.X = RestX(row) + start;
            var depth = Math.Clamp((Node.WorldPosition.Y - row.WorldPosition.Y) / (Screen.Height / 2), -1, 1);
            row.MoveXTo(RestX(row) + start + (isLeft ? -width : width), ShopPopup.TimeTweenItem)
                .Delay((1 + depth) * ShopPopup.MaxDelayTweenItem / 2).RealTime();
        }

        yield return Wait.RealSeconds(ShopPopup.MaxDelayTweenItem + ShopPopup.TimeTweenItem);
        onMoveDone();
    }

    private void onMoveDone()
    {
        resetItemsMovePos();
        if (!_cacheIsActive) Node.Active = false;
        else if (shopPopup.CurTabShopType == type && shopPopup.CachePosScrollTabDisplay >= 0) scrollTo(shopPopup.CachePosScrollTabDisplay);
    }

    private void Rest()
    {
        StopRoutine(_slide);
        _slide = null;
        foreach (var row in itemsMove) Tween.Kill(row);
        SetLayouts(true);
    }

    private void SetLayouts(bool isOn)
    {
        foreach (var fit in contentSizeFilters) fit.IfAlive()?.Enabled = isOn;
        foreach (var column in verticalLayouts) column.IfAlive()?.Enabled = isOn;
    }
}

/// <summary>The tab of the diamond packages and the coin exchange.</summary>
public sealed class TabCurrenciesShop : TabScrollBase
{
    public override TabShopType type => TabShopType.Currencies;
}
