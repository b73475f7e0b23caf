using System.Collections;
using Starlume.Engine;

namespace Starlume;

/// <summary>
/// The slide of a page of the oldest menu. It stands on the page, whose children move one after another: aside with a change of
/// tabs, down while an overlay covers the page. A page that is away is inactive.
/// </summary>
public class AnimSwichTabControll : Component
{
    /// <summary>Units that the rows are moved.</summary>
    private const float Aside = 1300;
    private const float Below = 2300;

    /// <summary>Seconds that a page waits for the one that it follows.</summary>
    private const float EntryDelay = 0.15f;

    /// <summary>A child whose rows in view move in its place.</summary>
    public UiScroll? scrollView;

    /// <summary>Seconds that each row moves, and between the starts of two rows.</summary>
    public float duration = 0.25f;
    public float delayStep = 0.03f;

    public MergeSceneType tabtype;

    /// <summary>Shown only while the page has settled in view.</summary>
    public Node? dragObj;

    /// <summary>Rows that move with the page without being its children.</summary>
    public List<Node> lObjAnimBase = [];

    private RowSlide _rows = new();
    private Routine? _slide;
    private Action? _arrive;

    /// <summary>The page has settled in view.</summary>
    public event Action? finishActiveInScene;

    public bool activeInScene { get; private set; }
    public bool running => _slide != null;

    private static StateSwichAnimControl? State => StateSwichAnimControl.Instance.IfAlive();

    /// <summary>Slides everything to the left: the page enters from the right, or leaves.</summary>
    public void SwichAnim(bool enters) => Slide(axis: 0, enters ? Aside : 0, enters ? 0 : -Aside);

    /// <summary>Slides everything to the right.</summary>
    public void SwichAnimRight(bool enters) => Slide(axis: 0, enters ? -Aside : 0, enters ? 0 : Aside);

    public virtual void SwichAnimDown() => Slide(axis: 1, 0, -Below);

    public virtual void SwichAnimUP() => Slide(axis: 1, -Below, 0);

    /// <summary>Shows or hides the page without a slide.</summary>
    public void Place(bool isShown)
    {
        Stop();
        Node.Active = isShown;
        Settle(isShown);
    }

    /// <summary>Lets a new overlay wait below the screen for its slide.</summary>
    public void WaitBelow()
    {
        Stop();
        _rows = new RowSlide(axis: 1);
        foreach (var row in RowSlide.RowsOf(Node, scrollView, lObjAnimBase)) _rows.Shift(row, -Below);
    }

    /// <summary>The slide's routine ends here, and the page must not come back half-way.</summary>
    public override void OnDisable()
    {
        if (running && World.IsRunning) Arrive();
    }

    private void Slide(int axis, float from, float to)
    {
        Stop();
        scrollView.IfAlive()?.Stop();
        Settle(false);
        State?.activeInScene = false;
        SetRunning(true);
        _rows = new RowSlide(axis);
        List<Node>? found = null;
        _arrive = () =>
        {
            SetRunning(false);
            if (to == 0) Settle(true);
            else Node.Active = false;
        };
        Node.Active = true;
        if (IsWorking) _slide = StartRoutine(Steps());
        else Arrive();

        void SetRunning(bool isRunning)
        {
            if (axis == 0) State?.ngangRunning = isRunning;
            else State?.docRunning = isRunning;
        }

        IEnumerator Steps()
        {
            yield return _rows.Run(RowsInOrder, from, to, duration, delayStep, axis == 0 && to == 0 ? EntryDelay : 0);
            Arrive();
        }

        // To the right and downwards the last row goes first.
        List<Node> RowsInOrder()
        {
            // On their way up or down, rows no longer stand in order.
            if (axis == 1 && found != null) return found;
            found = RowSlide.RowsOf(Node, scrollView, lObjAnimBase);
            if (axis == 0 ? to > from : to < from) found.Reverse();
            return found;
        }
    }

    /// <summary>Of this page only: others may still be moving.</summary>
    private void Stop()
    {
        StopRoutine(_slide);
        _slide = null;
        _rows.Restore();
    }

    private void Arrive()
    {
        Stop();
        _arrive?.Invoke();
    }

    private void Settle(bool isSettled)
    {
        activeInScene = isSettled;
        dragObj.IfAlive()?.Active = isSettled;
        if (!isSettled) return;
        State?.activeInScene = true;
        finishActiveInScene?.Invoke();
    }
}
