using System.Numerics;
using Starlume.Engine;

namespace Zelltone.Tindra;

/// <summary>How a <see cref="Resizable"/> follows along one axis.</summary>
[AuthoredRecord]
public sealed class ResizeInfo
{
    public bool enable;

    /// <summary>The two margins; on the vertical axis, those below and above.</summary>
    public float paddingLeft, paddingRight;
}

/// <summary>Keeps a rectangle as large as another one plus margins, in whole units.</summary>
public sealed class Resizable : Component
{
    public Node? source;
    public ResizeInfo horz = new(), vert = new();

    /// <summary>By default this node.</summary>
    public Node? target;

    public override void OnCreate()
    {
        if (!source.Alive()) return;
        var dispatcher = source.GetOrAdd<ResizableDispatcher>();
        dispatcher.AddListener(ResizableDispatcher.SizeChanged, Fit);
        UntilDestroyed(() => dispatcher.RemoveListener(ResizableDispatcher.SizeChanged, Fit));
        Fit();
    }

    private void Fit()
    {
        if (!source.Alive()) return;
        var rect = (target.IfAlive() ?? Node).MakeRect();
        var followed = source.MakeRect().Size;
        rect.Size = new Vector2(Length(horz, followed.X, rect.Width), Length(vert, followed.Y, rect.Height));
    }

    private static float Length(ResizeInfo info, float followed, float current)
    {
        var wanted = MathF.Round(followed + info.paddingLeft + info.paddingRight);
        return info.enable && wanted != MathF.Round(current) ? wanted : current;
    }
}

/// <summary>Dispatches <see cref="SizeChanged"/> when the rounded size of its rectangle changes.</summary>
public sealed class ResizableDispatcher : Component, IEventSource
{
    public const string SizeChanged = "SizeChanged";

    private Vector2 _size;

    public override void OnRectChange()
    {
        var size = Vector2.Round(Node.MakeRect().Size);
        if (size == _size) return;
        _size = size;
        this.Dispatch(SizeChanged);
    }
}
