using System.Numerics;
using Starlume.Engine;

namespace Starlume;

/// <summary>Fits the parts of a battle ranking's panel to the width of its screen.</summary>
public sealed class BattleRankingUIHelper : Component
{
    public const float NORMAL_WIDTH = 588;

    public Node middle = null!;
    public Node bottom = null!;

    public override void OnCreate()
    {
        var (forMiddle, forBottom) = Fit(Node.Root.GetInChildren<UiCanvas>()?.Node.Rect?.Size.X ?? Screen.Width);
        middle.Scale = new Vector2(forMiddle);
        bottom.Scale = new Vector2(forBottom);
    }

    /// <summary>The scales of both parts. On a wide screen the lower one leaves some room at its sides.</summary>
    public static (float Middle, float Bottom) Fit(float width) =>
        width > NORMAL_WIDTH ? (NORMAL_WIDTH / width, NORMAL_WIDTH / width - 0.05f) : (width / NORMAL_WIDTH, width / NORMAL_WIDTH);
}
