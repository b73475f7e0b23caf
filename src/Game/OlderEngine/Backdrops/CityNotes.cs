using System.Numerics;
using Starlume.Engine;

namespace Starlume;

/// <summary>A theme's short note that differs only in its pictures.</summary>
public sealed class BLUESKY_simple_note : NoteSimpleSyncOp3;

/// <summary>A theme's long note of three parts: two ends, and a middle that is stretched.</summary>
public sealed class BLUESKY_multi_note : NoteMultiSyncOp3
{
    /// <summary>Board units of the middle part's picture, a hundredth of its pixels.</summary>
    public const float sizeMidtile = 3;

    /// <summary>Board units of an end.</summary>
    public const float sizeTopBot = 90;

    public Node topNew = null!;
    public Node middleNew = null!;
    public Node botNew = null!;

    /// <summary>Marks the upper end.</summary>
    public Node pointTop = null!;

    /// <summary>The held part in the same three parts, all below one node.</summary>
    public Node[] touchKeepNew = [];

    private Node Held => touchKeepNew[1].Parent!;

    public override void SetUpTileUI(Vector2 scale)
    {
        const float markDistance = 160, lineMargin = 380;
        var middle = MiddleOf(height);
        middleNew.Scale = scale with { Y = middle };
        topNew.Y = TopOf(middle);
        pointTop.Y = height - markDistance;
        if (lineSprite.Alive())
        {
            lineSprite.Enabled = height > lineMargin;
            SetPictureHeight(lineSprite, Math.Max(height - lineMargin, 0));
        }

        Held.Active = false;
        ShowParts(true);
    }

    public override void OnShowUIWhenPressSub() => Held.Active = true;

    public override void ActiveTouchUI(float heightActive)
    {
        const float gap = 10;
        Held.Active = true;
        var middle = Math.Max(MiddleOf(heightActive) - gap / InGameUIControllerSyncOp3.scale, 0);
        touchKeepNew[1].Scale = touchKeepNew[1].Scale with { Y = middle };
        touchKeepNew[2].Y = TopOf(middle);
    }

    /// <summary>The held part stays.</summary>
    public override void EffectWhenFinishSub() => ShowParts(false);

    public override void OnKeepTouchEndSub() { }

    private static float MiddleOf(float height) => (height - 2 * sizeTopBot) / sizeMidtile;
    private static float TopOf(float middle) => middle * sizeMidtile + sizeTopBot;

    private void ShowParts(bool isShown) => middleNew.Active = topNew.Active = botNew.Active = isShown;
}
