using Starlume.Engine;

namespace Starlume;

/// <summary>A number on the board, one sprite for each digit.</summary>
public sealed class RenderSpriteNumber : Component
{
    /// <summary>The sprites of the digits 0 to 9.</summary>
    public Sprite[] phase_1 = [];

    /// <summary>The places, from left to right.</summary>
    public SpriteRenderer[] mainRendr = [];

    /// <summary>A larger number changes nothing.</summary>
    public int maxVal = 9999;
    public bool alignCenter;

    /// <summary>The width of a digit, before the scale of its place.</summary>
    public float characterSize = 0.32f;

    /// <summary>The digits of the number, the last one first.</summary>
    public List<int> numSplit { get; } = [];

    public override void OnEnable() => RenderNumber(0);

    public void RenderNumber(int value)
    {
        if (value < 0 || value > maxVal) return;
        numSplit.Clear();
        do
        {
            numSplit.Add(value % 10);
            value /= 10;
        }
        while (value > 0);
        ShowArc();
    }

    public void ShowArc()
    {
        var width = 0f;
        for (var i = 0; i < mainRendr.Length; i++)
        {
            var isUsed = i < numSplit.Count;
            mainRendr[i].Sprite = isUsed ? phase_1[numSplit[^(i + 1)]] : null;
            if (isUsed) width += characterSize * mainRendr[i].Node.WorldScale.X;
        }

        if (alignCenter) Node.Position = Node.Position with { X = (characterSize - width) * 0.5f };
    }
}
