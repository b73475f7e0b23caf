using System.Numerics;
using Starlume.Engine;

namespace Starlume;

/// <summary>A small number on the board, drawn with a set of digit pictures around its node's place.</summary>
public sealed class BoardDigits : Component
{
    /// <summary>Digits stand closer than their pictures are wide.</summary>
    private const float Spacing = 0.62f;

    private const int Largest = 99;

    /// <summary>The pictures' name before "-0".</summary>
    public string set = "score";

    /// <summary>Shown before the number, when the set has it: "plus".</summary>
    public string sign = "";

    public SpriteRenderer[] places = [];

    private readonly Sprite?[] digits = new Sprite?[10];
    private Sprite? before;

    public override void OnCreate()
    {
        for (var i = 0; i < digits.Length; i++) digits[i] = BuiltIn.Need<Sprite>($"digits/{set}-{i}");
        if (sign.Length > 0) before = BuiltIn.Need<Sprite>($"digits/{set}-{sign}");
        Hide();
    }

    public void Show(int value)
    {
        value = Math.Clamp(value, 0, Largest);
        var count = 0;
        if (before.Alive()) Put(count++, before);
        if (value >= 10) Put(count++, digits[value / 10]!);
        Put(count++, digits[value % 10]!);
        var step = digits[0]!.WorldSize.X * Spacing;
        for (var i = 0; i < places.Length; i++)
        {
            places[i].Alpha = i < count ? 1 : 0;
            places[i].Node.Position = new Vector2((i - (count - 1) / 2f) * step, 0);
        }
    }

    public void Hide()
    {
        foreach (var place in places) place.Alpha = 0;
    }

    private void Put(int index, Sprite sprite) => places[index].Sprite = sprite;
}
