namespace Starlume.Engine;

/// <summary>Anything that can be seen: sprites, texts, images, particles. A view calls <see cref="Draw"/> for those it shows.</summary>
public abstract class Visual : Component
{
    [Authored] public virtual Color Color { get; set; } = Color.White;

    public float Alpha
    {
        get => Color.A;
        set => Color = Color.WithAlpha(value);
    }

    /// <summary>Draws in the node's local space, with y upwards. The painter is already transformed.</summary>
    public abstract void Draw(Painter painter);
}
