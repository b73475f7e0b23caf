using System.Collections;
using Starlume.Engine;

namespace Starlume;

/// <summary>Where a page stands. Only the first three are columns.</summary>
public enum PosCache { LEFT, CENTER, RIGHT, TOP, BOTTOM }

/// <summary>The settings of a page's slide.</summary>
public abstract class PageSlide : Component
{
    public PosCache posCacheType = PosCache.CENTER;

    /// <summary>The page; it is active only in the centre and while it moves.</summary>
    public Node? objActive;

    /// <summary>Seconds that each row moves.</summary>
    public float duration = 0.25f;

    /// <summary>Seconds between the starts of two rows.</summary>
    public float delayStep = 0.03f;

    public Node? centerPos;
    public Node? rightPos;
    public Node? leftPos;

    /// <summary>Rows at or above it do not move.</summary>
    public Node? topPos;

    public Node? bottomPos;

    /// <summary>The side that a switch without a target uses, and the target that it last chose.</summary>
    public PosCache swichType = PosCache.RIGHT;
    public PosCache posNextType = PosCache.RIGHT;

    /// <summary>Rows that move with the page without being its children.</summary>
    public List<Node> lBaseTrans = [];
}

/// <summary>An older kind of page that does not move.</summary>
public sealed class AnimVertical : PageSlide;

/// <summary>
/// Slides a page between three columns, row after row from the top. The rows are the page's children, except that
/// <see cref="scrollView"/> is replaced by the rows that it shows.
/// </summary>
public class AnimHorizontal : PageSlide
{
    public UiScroll? scrollView;
    public float distanDown = 1500;
    public float timeAnim = 0.25f;

    /// <summary>The parts that the vertical slide moves.</summary>
    public List<Node> baseUpdown = [];

    public MergeSceneType tabType;

    /// <summary>The page has arrived where it can be used.</summary>
    [NotAuthored] public bool activeInScene;

    private readonly RowSlide _rows = new();
    private Routine? _slide;
    private bool _isDown;

    public bool IsSliding => _slide != null;

    public override void OnCreate()
    {
        centerPos ??= SceneTree.FindNode("CenterPos");
        rightPos ??= SceneTree.FindNode("RightPos");
        leftPos ??= SceneTree.FindNode("LeftPos");
        topPos ??= SceneTree.FindNode("TopPos");
        bottomPos ??= SceneTree.FindNode("BottomPos");
    }

    /// <summary>The slide's routine ends here, and the page must not come back half-way.</summary>
    public override void OnDisable()
    {
        if (IsSliding && World.IsRunning) Arrive();
    }

    public MergeSceneType GetTabType() => tabType;

    public void SetTarget(Node page) => objActive = page;

    public void SetActiveTarget(Node page, Node row)
    {
        objActive = page;
        lBaseTrans = [row];
    }

    /// <summary>The world x of a column.</summary>
    public float GetPosNext(PosCache pos) => pos switch
    {
        PosCache.LEFT => leftPos.IfAlive()?.WorldPosition.X ?? -Screen.Width / 2,
        PosCache.CENTER => centerPos.IfAlive()?.WorldPosition.X ?? Screen.Width / 2,
        PosCache.RIGHT => rightPos.IfAlive()?.WorldPosition.X ?? Screen.Width * 3 / 2,
        _ => 0,
    };

    public PosCache GetNext() =>
        posCacheType != PosCache.CENTER ? PosCache.CENTER : swichType == PosCache.RIGHT ? PosCache.RIGHT : PosCache.LEFT;

    /// <summary>Places the page at once.</summary>
    public virtual void init(PosCache defaultPos)
    {
        KillAllCurrentTweens();
        posCacheType = defaultPos;
        Place();
    }

    public void SwitchTo()
    {
        posNextType = GetNext();
        SwitchTo(posNextType);
    }

    public void SwitchTo(PosCache posType)
    {
        KillAllCurrentTweens();
        scrollView.IfAlive()?.Stop();
        activeInScene = false;
        objActive.IfAlive()?.Active = true;
        var from = ShiftOf(posCacheType);
        posCacheType = posType;
        if (IsWorking) _slide = StartRoutine(Slide(from, ShiftOf(posType)));
        else Arrive();
    }

    /// <summary>Stops the rows where they are.</summary>
    public void KillAllCurrentTweens()
    {
        StopRoutine(_slide);
        _slide = null;
    }

    /// <summary>Slides the parts down out of view, or back up.</summary>
    public void SwitchDown(bool down)
    {
        // The distance is relative, so a repeated call would move the page for good.
        if (down == _isDown) return;
        _isDown = down;
        if (scrollView.Alive())
        {
            scrollView.Stop();
            scrollView.Enabled = false;
        }

        Tween? last = null;
        foreach (var part in baseUpdown)
        {
            // The distance is relative, so a running move must reach its goal first.
            Tween.Kill(part, complete: true);
            if (!down) part.Active = true;
            last = part.MoveYTo(part.Y + (down ? -distanDown : distanDown), timeAnim);
        }

        last?.OnDone(() =>
        {
            StateSwichAnimControl.Instance.IfAlive()?.activeInScene = true;
            if (down)
            {
                baseUpdown[^1].Active = false;
                return;
            }

            activeInScene = true;
            scrollView.IfAlive()?.Enabled = true;
        });
    }

    /// <summary>Places the parts at once where the slide would take them.</summary>
    public void SetDefaltPos(bool down)
    {
        if (down == _isDown) return;
        _isDown = down;
        foreach (var part in baseUpdown) part.Y += down ? -distanDown : distanDown;
    }

    private float ShiftOf(PosCache column) => GetPosNext(column) - GetPosNext(PosCache.CENTER);

    private IEnumerator Slide(float from, float to)
    {
        yield return _rows.Run(Rows, from, to, duration, delayStep);
        Arrive();
    }

    private void Arrive()
    {
        _slide = null;
        Place();
        if (posCacheType != PosCache.CENTER) return;
        activeInScene = true;
        StateSwichAnimControl.Instance.IfAlive()?.activeInScene = true;
    }

    /// <summary>A hidden page keeps its rows at rest, so that it may add, remove and recycle them meanwhile.</summary>
    private void Place()
    {
        _rows.Restore();
        if (objActive.Alive()) objActive.Active = posCacheType == PosCache.CENTER;
        if (posCacheType == PosCache.CENTER) return;
        foreach (var row in Rows().Where(row => !objActive.Alive() || !row.IsWithin(objActive))) _rows.Shift(row, ShiftOf(posCacheType));
    }

    private List<Node> Rows() => RowSlide.RowsOf(Node, scrollView, lBaseTrans, topPos.IfAlive()?.WorldPosition.Y ?? float.MaxValue);
}
