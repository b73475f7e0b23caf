namespace Starlume.Engine;

/// <summary>
/// One layer of the picture: a camera that looks at the board, or a canvas of the interface.
/// The renderer draws the working views by rising depth into the screen's units.
/// </summary>
public abstract class View : Component
{
    private static readonly List<View> Working = [];
    private static readonly List<View> Sorted = [];
    private int _depth;

    [Authored]
    public int Depth
    {
        get => _depth;
        set
        {
            _depth = value;
            World.OrderChanged();
        }
    }

    /// <summary>
    /// The enabled views from the lowest to the topmost; at equal depth, canvases above cameras and later ones above earlier ones.
    /// </summary>
    internal static ListView<View> InOrder
    {
        get
        {
            Sorted.Clear();
            foreach (var view in Working)
            {
                var index = Sorted.Count;
                while (index > 0 && IsAbove(Sorted[index - 1], view)) index--;
                Sorted.Insert(index, view);
            }

            return new ListView<View>(Sorted);
        }
    }

    private static bool IsAbove(View a, View b) => a.Depth > b.Depth || (a.Depth == b.Depth && a is UiCanvas && b is not UiCanvas);

    public override void OnEnable()
    {
        Working.Add(this);
        World.OrderChanged();
    }

    public override void OnDisable()
    {
        Working.Remove(this);
        World.OrderChanged();
    }

    /// <summary>
    /// Draws what may reach beyond the screen's area to the edges of the window, such as a backdrop; it lies under everything
    /// else of the view. The painter's space is the same as in <see cref="Draw"/>.
    /// </summary>
    public virtual void DrawWide(Painter painter) { }

    /// <summary>
    /// Draws what the view shows, cut off at the screen's edges. The painter's space is the screen's: 588 x 1045, the origin
    /// at the bottom left.
    /// </summary>
    public abstract void Draw(Painter painter);
}
