using System.Numerics;
using Starlume.Engine;

namespace Starlume;

/// <summary>Coins that a hit brought: "+5" at the right edge of the lanes.</summary>
public sealed class EffectCoin : EffectContent
{
    private const int Largest = 999;
    private const int LastLane = 3;

    public UiNumber number = null!;

    /// <summary>Distance from the right edge of the lanes, in board units.</summary>
    public float posXWithRatio = 1;

    private bool _isSetup;

    public void SetupPos()
    {
        _isSetup = true;
        var game = GamePlayCore.Instance;
        var edge = game.LaneX(LastLane) + game.tileSizeX / 2;
        Node.WorldPosition = Node.WorldPosition with { X = game.cam.WorldToScreen(new Vector2(edge - posXWithRatio, 0)).X };
    }

    public override void OnShowEffect(int data)
    {
        if (!_isSetup) SetupPos();
        if (data is <= 0 or > Largest) return;
        number.Value = data;
        ShowAnew();
    }
}
