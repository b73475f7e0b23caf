using System.Collections;
using Starlume.Engine;

namespace Starlume;

/// <summary>
/// Slides the rows of a page one after another, and knows where each belongs. The rows are collected each frame, after the layout,
/// since a list makes its rows only once it is active.
/// </summary>
public sealed class RowSlide(int axis = 0)
{
    private readonly Dictionary<Node, float> _rest = [];

    /// <param name="wait">Seconds before the first row starts.</param>
    public IEnumerator Run(Func<List<Node>> rowsInOrder, float from, float to, float duration, float delayStep, float wait = 0)
    {
        var start = Clock.Time + wait;
        while (true)
        {
            yield return Wait.EndOfFrame;
            var rows = rowsInOrder();
            var elapsed = Clock.Time - start;
            if (elapsed >= duration + delayStep * Math.Max(0, rows.Count - 1)) break;
            for (var i = 0; i < rows.Count; i++)
                Shift(rows[i], float.Lerp(from, to, Ease.OutQuad(Math.Clamp((elapsed - delayStep * i) / duration, 0, 1))));
        }
    }

    public void Shift(Node row, float by)
    {
        _rest.TryAdd(row, axis == 0 ? row.X : row.Y);
        Place(row, _rest[row] + by);
    }

    /// <summary>Returns every row to its place.</summary>
    public void Restore()
    {
        foreach (var (row, place) in _rest)
            if (row.Alive()) Place(row, place);
        _rest.Clear();
    }

    /// <summary>
    /// A page's rows from the top: its active children, but those in view in place of a scroll view, and others that move with it.
    /// </summary>
    public static List<Node> RowsOf(Node page, UiScroll? scrollView, List<Node> others, float below = float.MaxValue)
    {
        var rows = others.FindAll(static row => row.Alive());
        foreach (var child in page.Children)
        {
            if (scrollView.Alive() && child == scrollView.Node && child.Active) AddRowsInView(scrollView, rows);
            else rows.Add(child);
        }

        return [.. rows.Distinct().Where(row => row.Active && row.WorldPosition.Y < below).OrderByDescending(
            static row => row.WorldPosition.Y)];
    }

    private void Place(Node row, float place)
    {
        if (axis == 0) row.X = place;
        else row.Y = place;
    }

    private static void AddRowsInView(UiScroll scroll, List<Node> rows)
    {
        var view = scroll.Node.ScreenBounds();
        foreach (var row in scroll.Content.Children)
        {
            var bounds = row.ScreenBounds();
            if (bounds.Max.Y > view.Min.Y && bounds.Min.Y < view.Max.Y) rows.Add(row);
        }
    }
}
