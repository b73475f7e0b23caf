using System.Numerics;
using Starlume.Engine;

namespace Starlume;

/// <summary>
/// A held note that wanders through the lanes: the player keeps a finger on the band and follows it. What the finger has
/// covered fills; when it leaves the band, the rest stays empty.
/// </summary>
public sealed class SlideTile : TileBase
{
    private const float PlayedAlpha = 0.5f;
    private const float WaitingArrow = 0.35f;

    /// <summary>Arrows keep this far from the first one and from the band's end.</summary>
    private const float ArrowRoom = 1;

    private readonly SlidePath path = new();
    private readonly List<Vector2> outline = [];

    public PolygonCollider polygonCollider2D = null!;
    public SlideTileRenderer tileRenderer = null!;
    public SlideTileRenderer holdRenderer = null!;
    public BonusScoreInLongTile scoreBonus = null!;

    /// <summary>The band's picture, and a white one for colours from the configuration.</summary>
    public Sprite? usual, plain;

    /// <summary>Glows at the end of the fill.</summary>
    public SpriteRenderer tip = null!;

    /// <summary>Along the path; the first shows where to press, the last is copied when a path needs more.</summary>
    public List<SpriteRenderer> arrows = [];
    public Particles? particles;

    /// <summary>Of the fill, at its lower and its upper end.</summary>
    public Color[] holdColors = [Color.White, Color.White];
    public Color[] feverColors = [Color.White, Color.White];

    private Color[]? ownHoldColor;
    private Press? finger;
    private float filled;

    /// <summary>Its length against that of its note.</summary>
    private float _stretch = 1;
    private int litArrows;
    private int usedArrows;

    /// <summary>The touch that follows the slide.</summary>
    public int? HeldBy => finger?.Id;

    public override float MiddleX => GetPosXByY(MiddleY);

    public override int GetCorrectEndLane() => path.EndLane;
    public override float GetPosXofTail() => path.XAt(ContentSize.Y);
    public override float GetCompletePercent() => isHit ? Math.Clamp(filled / ContentSize.Y, 0, 1) : 0;

    /// <summary>Where the slide is at a height of the world.</summary>
    public float GetPosXByY(float y) => Node.WorldPosition.X + path.XAt(y - Node.WorldPosition.Y);

    /// <summary>Index of the last arrow before the path's first bend.</summary>
    public int GetLastArrowOfFirstSegIdx() =>
        usedArrows == 0 ? 0
            : Math.Clamp(arrows.FindLastIndex(usedArrows - 1, arrow => arrow.Node.Y <= path.Points[1].Y), Math.Min(1, usedArrows - 1),
                usedArrows - 1);

    public override void Setup(in TilePlace place)
    {
        base.Setup(place);
        finger = null;
        filled = 0;
        _stretch = 1;
        ContentSize = new Vector2(place.Size.X, Math.Max(place.Length, place.Size.Y));
        scoreBonus.ResetMe();
        tip.Alpha = holdRenderer.mesh.Alpha = 0;
        tileRenderer.mesh.Alpha = 1;
        UpdateLanePos(place.Lane, place.Position.X);
    }

    /// <summary>The hit area follows the band.</summary>
    public override void SetBoxSize(Vector2 size, float offsetY) { }

    /// <summary>The path is stretched, so that it still ends in its lane.</summary>
    public override void SetNewLength(float length)
    {
        _stretch *= length / ContentSize.Y;
        ContentSize = ContentSize with { Y = length };
        UpdateLanePos(lane, GamePlayCore.Instance.LaneX(lane));
    }

    public override void UpdateLanePos(int newLane, float x)
    {
        // The path counts from lane 0, wherever the slide begins.
        base.UpdateLanePos(newLane, x - newLane * tileSizeX);
        path.Lay(noteData, newLane, GamePlayCore.Instance, Config.tileSlideWidth);
        path.Stretch(_stretch);
        var own = OwnColors;
        ownHoldColor = own == null ? null : [own.HoldColor];
        tileRenderer.mesh.Sprite = own == null ? usual : plain;
        tileRenderer.Build(path, BandWidth, ContentSize.Y,
            own == null ? new BandColors(Plain) : new BandColors(own.Colors, IsByPoint: true, own.repeat));
        PlaceArrows();
        BuildOutline();
    }

    public override void OnHit(Press press)
    {
        base.OnHit(press);
        if (isHit && filled == 0) finger = press;
    }

    /// <summary>Only a press on the beginning counts.</summary>
    public override void Hit(Vector2 worldPosition)
    {
        if (worldPosition.Y < Node.WorldPosition.Y + tileSizeY) base.Hit(worldPosition);
    }

    public override void OnRelease(Press press)
    {
        base.OnRelease(press);
        if (press == finger) EndHold();
    }

    public override void AskAgain()
    {
        base.AskAgain();
        tileRenderer.mesh.Alpha = 1;
    }

    public override void OnUnused() => finger = null;

    public override void OnFrame()
    {
        var game = GamePlayCore.Instance;
        if (game.isAutoplay && isHit) FillTo(game.syncLine.WorldPosition.Y - Node.WorldPosition.Y + Config.sliderFill);
        if (finger == null) return;
        var at = CurrentCamera.ScreenToWorld(finger.Position);
        if (!polygonCollider2D.Contains(at)) EndHold();
        else FillTo(at.Y - Node.WorldPosition.Y + Config.sliderFill);
    }

    protected override void ShowFever(bool isOn) { }

    protected override void DoHitEffect(Vector2 worldPosition)
    {
        if (isShieldHit) tileRenderer.mesh.Alpha = PlayedAlpha;
    }

    private static TileConfig Config => ConfigManager.Instance.configsFrb.defaultConfig.tileConfig;
    private static readonly Color[] Plain = [Color.White];

    /// <summary>The configuration may bring colours in place of the tile's.</summary>
    private static TileConfigItem? OwnColors =>
        Config is { enable: true } config && config.GetSliderConfig() is { Colors.Count: > 0 } colors ? colors : null;

    private float BandWidth => tileSizeX * Config.tileSlideWidth;

    private void FillTo(float height)
    {
        if (height <= filled || filled >= ContentSize.Y) return;
        filled = Math.Min(height, ContentSize.Y);
        if (filled >= ContentSize.Y)
        {
            CompleteTile();
            return;
        }

        holdRenderer.Build(path, BandWidth, filled,
            new BandColors(!ignoreFeverMess && GamePlayCore.Instance.IsInFeverMode() ? feverColors : ownHoldColor ?? holdColors));
        holdRenderer.mesh.Alpha = tip.Alpha = 1;
        tip.Node.Position = new Vector2(path.XAt(filled), filled);
        // An arrow lights up just before the fill is there.
        for (; litArrows < usedArrows && arrows[litArrows].Node.Y <= filled + 1; litArrows++)
        {
            arrows[litArrows].Alpha = 1;
            if (!particles.Alive()) continue;
            particles.Node.Position = arrows[litArrows].Node.Position;
            particles.Play();
        }
    }

    private void EndHold()
    {
        finger = null;
        tip.Alpha = 0;
    }

    private void CompleteTile()
    {
        EndHold();
        holdRenderer.mesh.Alpha = 0;
        tileRenderer.mesh.Alpha = PlayedAlpha;
        bonus = scoreBonus.AddAndShowScore(this);
        Complete();
    }

    private void PlaceArrows()
    {
        litArrows = usedArrows = 0;
        Place(tileSizeY / 2, 1);
        for (var i = 1; i < path.Points.Count; i++)
        {
            var (from, to) = (path.Points[i - 1].Y, path.Points[i].Y);
            var height = to - from;
            var parts = height > 8 ? 4 : height > 6 ? 3 : 2;
            for (var part = 1; part < parts; part++)
            {
                var y = float.Lerp(from, to, part / (float)parts);
                if (y > tileSizeY / 2 + ArrowRoom && y < ContentSize.Y - ArrowRoom) Place(y, WaitingArrow);
            }
        }

        for (var i = usedArrows; i < arrows.Count; i++) arrows[i].Alpha = 0;

        void Place(float y, float alpha)
        {
            if (arrows.Count == 0) return;
            if (usedArrows == arrows.Count) arrows.Add(arrows[^1].Node.Copy(Node).Need<SpriteRenderer>());
            var arrow = arrows[usedArrows++];
            var ahead = path.XAt(y + 1) - path.XAt(y);
            arrow.Node.Position = new Vector2(path.XAt(y), y);
            arrow.Node.Angle = -MathF.Atan(ahead) * (180 / MathF.PI);
            arrow.Alpha = alpha;
        }
    }

    /// <summary>
    /// The area where the finger may be: the band, wider on both sides and longer at its ends. After a bend the outer edge
    /// stays for a while.
    /// </summary>
    private void BuildOutline()
    {
        var half = BandWidth / 2 + tileSizeX * Config.sliderOffsetX;
        var longer = tileSizeX * Config.sliderOffsetY;
        var kept = 1 - Config.sliderPercentY;
        var points = path.Points;
        outline.Clear();
        for (var i = 0; i < points.Count; i++)
        {
            if (i == 0) outline.Add(new Vector2(points[0].X + half, -longer));
            else if (points[i].X < points[i - 1].X)
                outline.Add(new Vector2(points[i - 1].X + half, points[i].Y - (points[i].Y - points[i - 1].Y) * kept));
            outline.Add(points[i] + new Vector2(half, 0));
        }

        outline.Add(points[^1] + new Vector2(half, longer));
        outline.Add(points[^1] + new Vector2(-half, longer));
        for (var i = points.Count - 1; i >= 0; i--)
        {
            outline.Add(points[i] - new Vector2(half, 0));
            if (i == 0) outline.Add(new Vector2(points[0].X - half, -longer));
            else if (points[i].X > points[i - 1].X)
                outline.Add(new Vector2(points[i - 1].X - half, points[i].Y - (points[i].Y - points[i - 1].Y) * kept));
        }

        polygonCollider2D.SetPoints(System.Runtime.InteropServices.CollectionsMarshal.AsSpan(outline));
    }
}
