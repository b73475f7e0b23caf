namespace Starlume.Engine;

/// <summary>Makes its rectangle as large as its content, a text or a layout group on the same node, needs it.</summary>
public sealed class UiFit : UiArranger
{
    private bool _width;
    private bool _height = true;
    private float _maxWidth = float.PositiveInfinity;

    [Authored] public bool Width { get => _width; set => Set(ref _width, value); }
    [Authored] public bool Height { get => _height; set => Set(ref _height, value); }

    /// <summary>Where a fitted width ends and texts wrap, as in the bubbles of a chat.</summary>
    [Authored] public float MaxWidth { get => _maxWidth; set => Set(ref _maxWidth, value); }

    internal override void Arrange()
    {
        var rect = Node.MakeRect();
        var size = rect.Size;
        if (Width) size.X = Math.Min(Layout.Measure(Node, MaxWidth).X, MaxWidth);
        if (Height) size.Y = Layout.Measure(Node, size.X).Y;
        rect.Size = size;
    }
}
