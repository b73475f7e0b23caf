using System.Numerics;
using Starlume.Engine;

namespace Starlume;

/// <summary>Makes what decorates a tile as wide as the tile's picture.</summary>
public sealed class ScaleFitTile : Component
{
    public SpriteRenderer Target = null!;

    /// <summary>Of the decoration itself, in world units.</summary>
    public float Width = 1;

    /// <summary>Which share of the picture it takes.</summary>
    public float WidthRatio = 1;

    public override void OnStart() => Node.Scale = new Vector2(WidthRatio * Target.Size.X * Target.Node.Scale.X / Width, 1);
}
