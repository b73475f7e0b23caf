using System.Numerics;
using Starlume.Engine;

namespace Starlume;

/// <summary>
/// Draws a band of even width along a path, up to any height. The first quarter of its picture is the beginning, the last one
/// the end; what is between them is stretched.
/// </summary>
public sealed class SlideTileRenderer : Component
{
    private const float Cap = 0.25f;

    private readonly List<(float Y, float V)> rows = [];

    public MeshRenderer mesh = null!;

    internal void Build(SlidePath path, float width, float height, in BandColors colors)
    {
        rows.Clear();
        var cap = Math.Min(width * Cap, height / 2);
        rows.Add((0, 0));
        rows.Add((cap, Cap));
        // Not foreach: the interface's enumerator would be allocated in every frame of a hold.
        for (var i = 0; i < path.Points.Count; i++)
        {
            var y = path.Points[i].Y;
            if (y > cap && y < height - cap) rows.Add((y, Cap + (1 - 2 * Cap) * (y - cap) / (height - 2 * cap)));
        }

        rows.Add((height - cap, 1 - Cap));
        rows.Add((height, 1));
        mesh.Resize(rows.Count * 2, (rows.Count - 1) * 2);
        for (var i = 0; i < rows.Count; i++)
        {
            var (y, v) = rows[i];
            var middle = new Vector2(path.XAt(y), y);
            var half = new Vector2(width / 2, 0);
            var color = colors.At(path, y, height);
            mesh.SetCorner(i * 2, middle - half, new Vector2(0, v), color);
            mesh.SetCorner(i * 2 + 1, middle + half, new Vector2(1, v), color);
            if (i == 0) continue;
            mesh.SetTriangle(i * 2 - 2, i * 2 - 2, i * 2 - 1, i * 2);
            mesh.SetTriangle(i * 2 - 1, i * 2 - 1, i * 2 + 1, i * 2);
        }
    }
}

/// <summary>The colours of a band.</summary>
/// <param name="Colors">Spread evenly from the lower end to the upper one, or one for each point of the path.</param>
/// <param name="Repeats">They begin anew when there are more points; otherwise the last one holds on.</param>
internal readonly record struct BandColors(IReadOnlyList<Color> Colors, bool IsByPoint = false, bool Repeats = false)
{
    public Color At(SlidePath path, float y, float height)
    {
        if (!IsByPoint) return Between(y / height * (Colors.Count - 1));
        var points = path.Points;
        var next = 1;
        while (next < points.Count - 1 && points[next].Y < y) next++;
        var (from, to) = (points[next - 1].Y, points[next].Y);
        return Between(next - 1 + (to > from ? Math.Clamp((y - from) / (to - from), 0, 1) : 0));
    }

    private Color Between(float place) => Color.Lerp(Of((int)place), Of((int)place + 1), place - (int)place);

    private Color Of(int index) => Colors[Repeats ? index % Colors.Count : Math.Min(index, Colors.Count - 1)];
}
