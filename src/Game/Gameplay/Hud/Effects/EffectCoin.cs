using Starlume.Engine;

namespace Starlume;

/// <summary>Coins that a hit brought: "+5" at the right edge of the lanes.</summary>
public sealed class EffectCoin : EffectContent
{
    private const int Largest = 999;

    public UiNumber number = null!;

    public override void OnShowEffect(int data)
    {
        if (data is <= 0 or > Largest) return;
        number.Value = data;
        ShowAnew();
    }
}
