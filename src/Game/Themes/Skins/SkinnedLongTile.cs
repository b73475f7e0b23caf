using System.Numerics;
using Starlume.Engine;

namespace Starlume;

/// <summary>A held tile whose pictures and sparks follow the mood of the song. Each skin is a set of rules and a reaction.</summary>
public abstract class SkinnedLongTile(SkinnedLongTile.Rules rules) : TileLongDefault
{
    /// <summary>The fill of each mood.</summary>
    public Sprite[] arrTexEffect = [];

    /// <summary>Emit while the tile is held.</summary>
    public Particles[] arrParticle = [];

    [Flags]
    public enum Rules
    {
        ResetsCircleScale = 1,
        ResetsTipScale = 2,

        /// <summary>The line's picture hangs from its node, which therefore stands at the line's upper end.</summary>
        HangingLine = 4,
        HitHidesCircle = 8,
        HitHidesLine = 16,
    }

    /// <summary>A picture that rides on the fill's upper edge.</summary>
    protected virtual SpriteRenderer? Edge => null;

    public override void OnCreate()
    {
        base.OnCreate();
        this.Listen(MessageBusType.ChangeTile, OnMoodChange, Until.Destroyed);
    }

    public override void OnEnable()
    {
        base.OnEnable();
        OnMoodChange(null);
    }

    public override void Setup(in TilePlace place)
    {
        base.Setup(place);
        if (Has(Rules.ResetsCircleScale)) spriteCircle.Node.Scale = Vector2.One;
        if (Has(Rules.ResetsTipScale)) tip.Node.Scale = Vector2.One;
        spriteCircle.Enabled = true;
        spriteLine.IfAlive()?.Enabled = true;
        // Pooled tiles stay enabled, and a sliced background sets the mood without a message.
        OnMoodChange(null);
    }

    public override void Hit(Vector2 worldPosition)
    {
        base.Hit(worldPosition);
        if (!isHit) return;
        if (Has(Rules.HitHidesCircle)) spriteCircle.Enabled = false;
        if (Has(Rules.HitHidesLine)) spriteLine.IfAlive()?.Enabled = false;
    }

    public override void OnUnused()
    {
        base.OnUnused();
        foreach (var sparks in arrParticle) sparks.Stop();
    }

    public void OnMoodChange(Message? message) => ShowMood(GlobalService.Instance.bgIdxMoodChange);

    protected abstract void ShowMood(int mood);

    protected override void DoHitEffect(Vector2 worldPosition)
    {
        base.DoHitEffect(worldPosition);
        foreach (var sparks in arrParticle) sparks.Play();
    }

    protected override void EndHitEffect()
    {
        base.EndHitEffect();
        ShowEdge();
        foreach (var sparks in arrParticle) sparks.Stop();
    }

    protected override void SetLengthSpriteLong(SpriteRenderer line)
    {
        if (Has(Rules.HangingLine)) line.Node.Y += line.Size.Y;
    }

    protected override void ShowHold(float height)
    {
        base.ShowHold(height);
        ShowEdge();
    }

    /// <summary>A mood outside the table leaves the picture as it is.</summary>
    protected static void Show(SpriteRenderer? picture, Sprite[] table, int mood)
    {
        if (picture.Alive() && Holds(table, mood)) picture.Sprite = table[mood];
    }

    protected static bool Holds(Sprite[] table, int mood) => mood >= 0 && mood < table.Length && table[mood].Alive();

    /// <summary>Picks the pictures of a sheet between two fractions of it.</summary>
    protected static void SetFrames(Particles sparks, float from, float to)
    {
        const float rounding = 0.001f;
        var frames = sparks.SheetColumns * sparks.SheetRows;
        sparks.StartFrame = new Between(Frame(from), Frame(to));

        float Frame(float share) => Math.Clamp(share * frames + rounding, 0, frames - rounding);
    }

    protected void ShowFill(int mood)
    {
        if (!Holds(arrTexEffect, mood)) return;
        // A hold takes its fill from these two.
        s1 = arrTexEffect[mood];
        s2 = s1;
        spriteEffect.Sprite = s1;
    }

    protected void SetStartFrame(int mood, int moods)
    {
        var share = (float)mood / Math.Max(1, moods);
        foreach (var sparks in arrParticle) SetFrames(sparks, share, share);
    }

    private void ShowEdge() => Edge.IfAlive()?.Alpha = tip.Alpha;

    private bool Has(Rules rule) => (rules & rule) != 0;
}
