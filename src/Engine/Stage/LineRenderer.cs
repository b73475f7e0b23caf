/*
 * Strokes a path that is built from the points on first need and kept until something changes.
 * LocalBounds and Draw both call Build when _path is null, and every setter calls Forget to drop
 * the path. A null _path therefore also means that _bounds is out of date.
 */
using System.Numerics;
using SkiaSharp;

namespace Starlume.Engine;

/// <summary>A line through points, with round corners; a closed one is an outline.</summary>
public sealed class LineRenderer : BoardVisual
{
    private readonly List<Vector2> _points = [];
    private SKPath? _path;
    private Bounds _bounds;
    private bool _isClosed;
    private float _width = 0.1f;

    [Authored]
    public bool IsClosed
    {
        get => _isClosed;
        set
        {
            _isClosed = value;
            Forget();
        }
    }

    /// <summary>In world units.</summary>
    [Authored]
    public float Width
    {
        get => _width;
        set
        {
            // The path itself does not depend on the width, but _bounds does, and the two are only
            // rebuilt together.
            _width = value;
            Forget();
        }
    }

    /// <summary>The points are in the node's own space.</summary>
    public void SetPoints(ReadOnlySpan<Vector2> points)
    {
        _points.Clear();
        _points.AddRange(points);
        Forget();
    }

    public override void OnDestroy() => Forget();

    protected internal override Bounds LocalBounds
    {
        get
        {
            if (_path == null) Build();
            return _bounds;
        }
    }

    protected override void Draw(Painter painter, SKBlendMode blend)
    {
        if (_path == null) Build();
        var paint = painter.Fill(Color);
        paint.BlendMode = blend;
        paint.Style = SKPaintStyle.Stroke;
        paint.StrokeWidth = _width;
        paint.StrokeJoin = SKStrokeJoin.Round;
        paint.StrokeCap = SKStrokeCap.Round;
        painter.Canvas.DrawPath(_path!, paint);
    }

    private void Build()
    {
        using var builder = new SKPathBuilder();
        _bounds = default;
        for (var i = 0; i < _points.Count; i++)
        {
            var point = _points[i];
            if (i == 0) builder.MoveTo(point.X, point.Y);
            else builder.LineTo(point.X, point.Y);
            _bounds = i == 0 ? new Bounds(point, point) : new Bounds(Vector2.Min(_bounds.Min, point), Vector2.Max(_bounds.Max, point));
        }

        // Closing joins the last point to the first with a round corner instead of two caps.
        if (_isClosed && _points.Count > 1) builder.Close();
        _path = builder.Detach();
        // The stroke reaches half its width beyond the points, and culling would cut it off
        // without this margin. Points (0, 0) and (4, 0) with width 1 give (-0.5, -0.5) to (4.5,
        // 0.5).
        _bounds = new Bounds(_bounds.Min - new Vector2(_width / 2), _bounds.Max + new Vector2(_width / 2));
    }

    private void Forget()
    {
        // The path holds native memory, so it is released here rather than left to the finalizer.
        _path?.Dispose();
        _path = null;
    }
}
