using System.Numerics;
using Starlume;
using Starlume.Engine;

namespace Zelltone;

/// <summary>The fill and a ring on its edge change with the mood.</summary>
public sealed class TileLongCORVA() : SkinnedLongTile(Rules.ResetsCircleScale | Rules.HangingLine | Rules.HitHidesCircle)
{
    public Sprite[] arrTexCirle = [];
    public SpriteRenderer sprCircleEffect = null!;

    protected override SpriteRenderer Edge => sprCircleEffect;

    protected override void ShowMood(int mood)
    {
        ShowFill(mood);
        Show(sprCircleEffect, arrTexCirle, mood);
        SetStartFrame(mood, arrTexEffect.Length);
    }
}

/// <summary>Rings and line change with the mood, and hits are announced with their lane.</summary>
public sealed class TileLongBrasswing() : SkinnedLongTile(Rules.ResetsCircleScale | Rules.HitHidesCircle)
{
    /// <summary>By how much the line reaches further at both ends.</summary>
    private const float Overhang = 1;

    public Sprite[] arrTexLine = [];
    public Sprite[] arrTexCirle = [];
    public SpriteRenderer sprCircleEffect = null!;

    protected override SpriteRenderer Edge => sprCircleEffect;

    public int laneIdx => lane;

    public override void Hit(Vector2 worldPosition)
    {
        base.Hit(worldPosition);
        if (isHit) MessageBus.Annouce(new Message(MessageBusType.HitTile, laneIdx));
    }

    protected override void SetLengthSpriteLong(SpriteRenderer line)
    {
        line.Size += new Vector2(0, 2 * Overhang);
        line.Node.Y += line.Size.Y - Overhang;
    }

    protected override void ShowMood(int mood)
    {
        if (mood < 0) return;
        Show(sprCircleEffect, arrTexCirle, mood);
        Show(spriteCircle, arrTexCirle, mood);
        Show(spriteLine, arrTexLine, mood);
        SetStartFrame(mood, arrTexLine.Length);
    }
}

/// <summary>Only the sparks change with the mood.</summary>
public sealed class TileLongTamsel() : SkinnedLongTile(Rules.HitHidesCircle | Rules.HitHidesLine)
{
    protected override void ShowMood(int mood) => SetStartFrame(mood, moods: 3);
}

/// <summary>The fill and a star on its edge change with the mood; the sparks are pink or blue.</summary>
public sealed class TileLongQXZ() : SkinnedLongTile(Rules.ResetsCircleScale | Rules.HangingLine | Rules.HitHidesCircle)
{
    private static readonly int[] arrPinks = [0, 2, 3];

    /// <summary>The pink picture of each emitter, in sevenths of the sheet. The blue one comes before it.</summary>
    private static readonly int[] PinkFrames = [4, 2, 7];

    public Sprite[] arrTexStar = [];
    public SpriteRenderer sprStar = null!;

    protected override SpriteRenderer Edge => sprStar;

    protected override void ShowMood(int mood)
    {
        ShowFill(mood);
        Show(sprStar, arrTexStar, mood);
        var offset = Array.IndexOf(arrPinks, mood) >= 0 ? 0 : -1;
        for (var i = 0; i < Math.Min(arrParticle.Length, PinkFrames.Length); i++)
        {
            var share = (PinkFrames[i] + offset) / 7f;
            SetFrames(arrParticle[i], share, share);
        }
    }
}

/// <summary>Each of four moods has a fill and two pictures of sparks.</summary>
public sealed class TileLongLavresse() : SkinnedLongTile(Rules.ResetsTipScale | Rules.HangingLine | Rules.HitHidesCircle)
{
    protected override void ShowMood(int mood)
    {
        ShowFill(mood);
        if (mood is < 0 or > 3) return;
        foreach (var sparks in arrParticle) SetFrames(sparks, 2 * mood / 7f, (2 * mood + 1) / 7f);
    }
}

/// <summary>Fill and sparks change with the mood; a held tile shows no line.</summary>
public sealed class TileLongFreshwell() : SkinnedLongTile(Rules.ResetsTipScale | Rules.HitHidesCircle | Rules.HitHidesLine)
{
    protected override void ShowMood(int mood)
    {
        ShowFill(mood);
        SetStartFrame(mood, moods: 6);
    }
}

/// <summary>Fill and sparks change with those moods that have a fill.</summary>
public sealed class TileLongJXT() : SkinnedLongTile(Rules.ResetsCircleScale | Rules.HangingLine | Rules.HitHidesCircle)
{
    protected override void ShowMood(int mood)
    {
        if (!Holds(arrTexEffect, mood)) return;
        ShowFill(mood);
        SetStartFrame(mood, arrTexEffect.Length);
    }
}
