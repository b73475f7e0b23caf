using System.Numerics;
using Starlume.Engine;

namespace Starlume;

/// <summary>
/// A tile for a held note. Its lower end is pressed like a short tile; while the finger stays down, a fill climbs as the board
/// goes by, and at the top the tile is complete. Lifting the finger early costs nothing but the bonus. The classes below it
/// are the looks of different tile sets.
/// </summary>
public abstract class TileLong : TileBase, IPressTarget
{
    /// <summary>The fill runs ahead of the finger by so much.</summary>
    private const float Lead = 1;

    private const float ShortestLine = 0.3f;
    private const float PlayedAlpha = 0.4f;
    private const float HeldAlpha = 0.6f;

    /// <summary>In fever, the share of the fill below the finger that is faint.</summary>
    private const float FaintFill = 0.295f;

    /// <summary>Beyond this height of the fill, the faint part of the fever picture falls behind.</summary>
    private const float FeverLagFrom = 15;

    /// <summary>Takes presses on the upper part, which do nothing, before they reach the background.</summary>
    public BoxCollider body = null!;
    public BonusScoreInLongTile scoreBonus = null!;

    /// <summary>The fill.</summary>
    public SpriteRenderer spriteEffect = null!;

    /// <summary>Leads from the place to press to the end.</summary>
    public SpriteRenderer? spriteLine;

    /// <summary>The fill of a single tile and of the first one of a pair, of the second one, and in fever.</summary>
    public Sprite? s1, s2, s3;

    private Vector2 finger;

    /// <summary>The touch that pressed the tile; none when the board hit it by itself.</summary>
    private int? heldBy;
    private float filled;
    private float _lineStart;

    /// <summary>A look may put these on the fever picture and the fill, which then fade below the finger.</summary>
    private AlphaGradient? gradientFever, gradientHold;

    /// <summary>A finger holds the tile.</summary>
    public bool IsHeld { get; private set; }

    public override float GetCompletePercent() => isHit ? Math.Clamp(filled / ContentSize.Y, 0, 1) : 0;

    /// <summary>How high above the tile's lower edge its first part has to be pressed.</summary>
    protected float PlaceToPress => Math.Min(tileSizeY, ContentSize.Y) / 2;

    public override void OnCreate()
    {
        base.OnCreate();
        if (ignoreFeverMess || !feverSprite.Alive()) return;
        gradientFever = feverSprite.Get<AlphaGradient>();
        gradientHold = spriteEffect.Get<AlphaGradient>();
        gradientFever?.SetupMaterial();
        gradientHold?.SetupMaterial();
    }

    public override void Setup(in TilePlace place)
    {
        base.Setup(place);
        SetGradients(0, 0);
        IsHeld = false;
        heldBy = null;
        filled = 0;
        sprite.Alpha = 1;
        if (feverSprite.Alive()) feverSprite.Alpha = 1;
        SetNewLength(Math.Max(place.Length, place.Size.Y / 2));
        scoreBonus.ResetMe();
        ShowHold(0);
    }

    public override void SetNewLength(float length)
    {
        ContentSize = new Vector2(tileSizeX, length);
        sprite.Size = ContentSize;
        if (feverSprite.Alive()) feverSprite.Size = ContentSize;
        body.Size = ContentSize;
        body.Offset = new Vector2(0, length / 2);
        ShowLine(Math.Max(filled, PlaceToPress));
    }

    public override void OnHit(Press press)
    {
        if (press.Hit == body.Node)
        {
            LogV2.Log("Hit spriteLong: " + body.Name);
            return;
        }

        var wasHit = isHit;
        base.OnHit(press);
        if (isHit && !wasHit) heldBy = press.Id;
    }

    public sealed override void OnRelease(Press press)
    {
        // Other fingers may have touched the tile too, or rest on it since its last note.
        if (press.Id == heldBy) LetGo(press);
    }

    public override void ShieldHit(Vector2 worldPos)
    {
        base.ShieldHit(worldPos);
        EndHitEffect();
    }

    public override void AskAgain()
    {
        base.AskAgain();
        sprite.Alpha = 1;
    }

    public override void OnUnused() => IsHeld = false;

    public override void OnFrame()
    {
        if (!IsHeld) return;
        filled = CurrentCamera.ScreenToWorld(finger).Y + Lead - Node.WorldPosition.Y;
        if (filled >= ContentSize.Y) CompleteTile();
        else if (filled > 0) ShowHold(filled);
    }

    /// <summary>The fill stays as high as the finger stands on the screen, also when the finger moves.</summary>
    protected override void DoHitEffect(Vector2 worldPosition)
    {
        finger = CurrentCamera.WorldToScreen(worldPosition);
        ChooseFill();
        sprite.Alpha = HeldAlpha;
        IsHeld = true;
    }

    /// <summary>The finger that held the tile has left.</summary>
    protected virtual void LetGo(Press press)
    {
        // Dark as before, the rest would look like a tile that still waits.
        if (IsHeld && feverSprite.Alive()) feverSprite.Alpha = HeldAlpha;
        base.OnRelease(press);
        EndHitEffect();
    }

    protected virtual void EndHitEffect() => IsHeld = false;

    /// <summary>Fever often begins or ends with the very press that starts a hold.</summary>
    protected override void ShowFever(bool isOn)
    {
        base.ShowFever(isOn);
        if (isHit) ChooseFill();
    }

    /// <summary>Gives the fill its picture.</summary>
    protected virtual void ChooseFill()
    {
        var isSecond = dual_tile.Alive() && dual_tile.globalIndex < globalIndex;
        spriteEffect.Sprite = IsFeverFill ? s3 : isSecond ? s2 : s1;
    }

    protected bool IsFeverFill => s3.Alive() && feverSprite is { Enabled: true };

    /// <summary>Shows the fill up to a height above the tile's lower edge.</summary>
    protected virtual void ShowHold(float height)
    {
        spriteEffect.Alpha = height > 0 ? 1 : 0;
        if (height <= 0) return;
        spriteEffect.Size = new Vector2(tileSizeX, height);
        if (feverSprite is { Enabled: true })
        {
            var lag = Math.Max(0, height / FeverLagFrom - 1) * Lead;
            SetGradients((height - Lead - lag) / ContentSize.Y, (height - Lead) / height * FaintFill);
        }

        if (spriteLine.Alive()) ShowLine(Math.Max(height, _lineStart));
    }

    /// <summary>The line has just been given its length and stands on its lower end; skins adjust it here.</summary>
    protected virtual void SetLengthSpriteLong(SpriteRenderer line) { }

    private void ShowLine(float from)
    {
        if (!spriteLine.Alive()) return;
        var length = ContentSize.Y - tileSizeY / 3 - from;
        spriteLine.Alpha = length > ShortestLine ? 1 : 0;
        spriteLine.Size = spriteLine.Size with { Y = Math.Max(length, ShortestLine) };
        spriteLine.Node.Position = new Vector2(0, from);
        _lineStart = from;
        SetLengthSpriteLong(spriteLine);
    }

    private void SetGradients(float fever, float hold)
    {
        gradientFever?.SetPercentage(fever);
        gradientHold?.SetPercentage(hold);
    }

    private void CompleteTile()
    {
        EndHitEffect();
        spriteEffect.Alpha = 0;
        if (spriteLine.Alive()) spriteLine.Alpha = 0;
        sprite.Alpha = PlayedAlpha;
        if (feverSprite.Alive()) feverSprite.Alpha = PlayedAlpha;
        bonus = scoreBonus.AddAndShowScore(this);
        if (feverSprite is { Enabled: true }) SetGradients(1, 1);
        Complete();
    }
}
