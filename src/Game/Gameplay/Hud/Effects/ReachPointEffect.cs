using System.Numerics;
using Starlume.Engine;

namespace Starlume;

/// <summary>The stars or crowns that the player has reached so far, popping in side by side.</summary>
public class ReachPointEffect : Component
{
    /// <summary>From icon to icon.</summary>
    public float _range = 100;

    /// <summary>Seconds from icon to icon.</summary>
    public float _delayPhase = 0.3f;

    public Node[] _stars = [];
    public Node[] _crowns = [];

    public override void OnEnable() => HideAll();

    /// <param name="point">1 to 3 for stars, 4 to 6 for crowns.</param>
    public void Show(int point)
    {
        if (AbtestController.Instance.GetOptionAb(ABName.AB_ANIM_STAR_CROWN_3D) >= 0) return;
        HideAll();
        var icons = point > 3 ? _crowns : _stars;
        var count = Math.Min(point > 3 ? point - 3 : point, icons.Length);
        for (var i = 0; i < count; i++)
        {
            var icon = icons[i];
            icon.Rect!.AnchoredPosition = new Vector2((i - (count - 1) * 0.5f) * _range, 0);
            Tween.Call(this, i * _delayPhase, () => icon.Active = true);
        }
    }

    public void HideAll()
    {
        Tween.Kill(this);
        foreach (var icon in _stars) icon.Active = false;
        foreach (var icon in _crowns) icon.Active = false;
    }
}

/// <summary>The same row for templates that place it by itself, without the effects of taps.</summary>
public sealed class StarCrownUIShow : ReachPointEffect;
