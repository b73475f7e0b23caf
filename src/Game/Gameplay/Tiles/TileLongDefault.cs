/*
 * Extends the held tile with a ring at the place to press, an edge on top of the fill, colours
 * from the configuration and repeated haptic knocks. Setup lets the base class size the tile, then
 * places the ring and picks the colours, which ChooseFill applies once the tile is hit. Hit starts
 * the knocks; release, reuse or destruction stops them, while completing the tile only hides the
 * edge. The knocking flag is static, so a second tile held meanwhile starts none.
 */
using System.Collections;
using System.Numerics;
using Starlume.Engine;

namespace Starlume;

/// <summary>The usual held tile: a ring shows where to press, a bright edge follows the finger, and the hand feels the note.</summary>
public class TileLongDefault : TileLong
{
    /// <summary>One held tile at a time is felt.</summary>
    private static bool isPlayingHaptic;

    /// <summary>The place to press.</summary>
    public SpriteRenderer spriteCircle = null!;

    /// <summary>The upper edge of the fill.</summary>
    public SpriteRenderer tip = null!;

    /// <summary>Its colour during fever.</summary>
    public Color blinkColor = new(1, 0, 0.945f);

    /// <summary>White pictures of the tile and its fill, for colours from the configuration.</summary>
    public Sprite? plain, plainFill;

    /// <summary>
    /// What the sprite showed before it was coloured, put back when the tile is next set up without
    /// colours.
    /// </summary>
    private Sprite? usual;
    private Color holdColor;
    private Routine? haptic;
    private SpriteGradient? spriteGradient;

    public override void Setup(in TilePlace place)
    {
        base.Setup(place);
        // PlaceToPress needs the sizes set by the base: a tile height of 4 and a length of 2 give
        // 2 / 2 = 1.
        spriteCircle.Node.Position = new Vector2(0, PlaceToPress);
        spriteCircle.Alpha = 1;
        UpdateColors();
    }

    public override void Hit(Vector2 worldPosition)
    {
        base.Hit(worldPosition);
        // A hit that the board refuses leaves IsHeld false and starts nothing.
        if (IsHeld && !isPlayingHaptic && ConfigManager.Instance.UseLongNoteHaptic) haptic = StartRoutine(PlayHaptic());
    }

    public override void AskAgain()
    {
        base.AskAgain();
        spriteCircle.Alpha = 1;
    }

    public override void OnUnused()
    {
        base.OnUnused();
        // Stopping clears the shared flag and ends all haptics, so an idle tile must not do it
        // here.
        if (haptic != null) StopHaptic();
    }

    public override void OnDestroy()
    {
        base.OnDestroy();
        if (haptic != null) StopHaptic();
    }

    protected override void DoHitEffect(Vector2 worldPosition)
    {
        base.DoHitEffect(worldPosition);
        spriteCircle.Alpha = 0;
    }

    protected override void LetGo(Press press)
    {
        base.LetGo(press);
        StopHaptic();
    }

    protected override void ShowFever(bool isOn)
    {
        base.ShowFever(isOn);
        // Keeping the alpha leaves a hidden edge hidden when fever changes between holds.
        if (feverSprite.Alive()) tip.Color = (feverSprite.Enabled ? blinkColor : Color.White).WithAlpha(tip.Alpha);
    }

    protected override void ChooseFill()
    {
        base.ChooseFill();
        // A material on the sprite marks a coloured tile; the fever fill goes before its colours.
        var isColoured = sprite.Material != null && !IsFeverFill;
        if (isColoured) spriteEffect.Sprite = plainFill;
        spriteEffect.Color = (isColoured ? holdColor : Color.White).WithAlpha(spriteEffect.Alpha);
    }

    protected override void EndHitEffect()
    {
        base.EndHitEffect();
        tip.Alpha = 0;
    }

    protected override void ShowHold(float height)
    {
        base.ShowHold(height);
        tip.Alpha = spriteEffect.Alpha;
        tip.Node.Position = new Vector2(0, height);
    }

    /// <summary>The configuration may colour the tiles of one kind of held notes.</summary>
    private void UpdateColors()
    {
        var colors = noteData.type == NoteDataType.Hold
            && ConfigManager.Instance.configsFrb.defaultConfig.tileConfig is { enable: true } config ? config.GetHolderConfig() : null;
        if (colors is not { Colors.Count: > 0 })
        {
            if (sprite.Material != null) (sprite.Material, sprite.Sprite) = (null, usual);
            return;
        }

        // Saved on the first colouring only, since afterwards the sprite already shows the plain
        // picture.
        if (sprite.Material == null) (usual, sprite.Sprite) = (sprite.Sprite, plain);
        spriteGradient ??= sprite.Node.GetOrAdd<SpriteGradient>();
        // A single colour serves both ends, as Min(1, 0) is 0; colours after the second are
        // ignored.
        spriteGradient.SetColor(top: colors.Colors[Math.Min(1, colors.Colors.Count - 1)], bottom: colors.Colors[0]);
        spriteGradient.Refresh(SpriteGradient.DEFAULT);
        holdColor = colors.HoldColor;
    }

    private IEnumerator PlayHaptic()
    {
        isPlayingHaptic = true;
        var knock = ConfigManager.Instance.configsFrb.GetLongNoteHapticSetting();
        while (isPlayingHaptic)
        {
            // The first knock comes one interval after the press, which Hit has already made felt.
            yield return Wait.Seconds(knock.interval);
            Haptics.PlayTransient(knock.intensity, knock.sharpness);
        }
    }

    private void StopHaptic()
    {
        StopRoutine(haptic);
        haptic = null;
        isPlayingHaptic = false;
        Haptics.StopAll();
    }
}
