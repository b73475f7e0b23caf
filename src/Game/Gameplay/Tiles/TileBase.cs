using System.Numerics;
using Starlume.Engine;

namespace Starlume;

/// <summary>What the board tells a tile when it places it.</summary>
/// <param name="Position">The middle of the lane at the tile's lower edge.</param>
/// <param name="Size">Of a short tile: the width of a lane and the height of one tile.</param>
/// <param name="Length">What passes the line while the note sounds.</param>
/// <param name="Index">Rises with every tile of a game, from 1.</param>
public readonly record struct TilePlace(NoteData Note, int Lane, Vector2 Position, Vector2 Size, float Length, int Index);

/// <summary>
/// A tile of the board. It never moves by itself: it turns presses into hits, tells the board of them, shows what happened to
/// it, and answers where it begins and ends.
/// </summary>
public abstract class TileBase : Component, IPressTarget
{
    /// <summary>Unhit tiles take a press before hit ones, and of several the one that was placed first.</summary>
    private const int Waiting = 1 << 24;

    private static readonly Action<TileBase, Vector2> NobodyHears = static (_, _) => { };

    /// <summary>The haptic test's data, read once a run.</summary>
    private static string? _hapticConfig;

    // Set by the board, one listener each
    public Action<TileBase, Vector2> OnTileHit_PointerDown = NobodyHears;
    public Action<TileBase, Vector2> OnTileHit_PointerUp = NobodyHears;
    public Action<TileBase> OnTileHit_Completed = static _ => { };
    public Action<TileBase, Vector2> OnShieldHit = NobodyHears;

    /// <summary>The area that fingers hit.</summary>
    public BoardCollider hit_box = null!;
    public SpriteRenderer sprite = null!;

    /// <summary>Shown in place of the sprite while fever is on.</summary>
    public SpriteRenderer? feverSprite;

    /// <summary>Fever leaves this tile as it is.</summary>
    public bool ignoreFeverMess { get; private set; }

    public static Camera CurrentCamera { get; set; } = null!;

    public ICheckHitTile? checkHitTileCustomLogic { get; set; }
    public NoteData noteData { get; private set; } = new();

    /// <summary>The note has sounded; the second value holds for one frame.</summary>
    public bool reachedSync { get; private set; }
    public bool reachedSyncThisFrame { get; private set; }
    public float tileSizeX { get; private set; }
    public float tileSizeY { get; private set; }
    public bool isHit { get; protected set; }

    /// <summary>A shield broke the tile in place of the player.</summary>
    public bool isShieldHit { get; internal set; }

    /// <summary>A shield had broken it and counted it as played; after a loss it waits again.</summary>
    public bool IsAskedAgain { get; private set; }
    public int globalIndex { get; private set; }
    public int lane { get; private set; }

    /// <summary>The lane at the upper end; a slide ends in another than it begins.</summary>
    public virtual int GetCorrectEndLane() => lane;

    /// <summary>The other tile of a pair.</summary>
    public TileBase? dual_tile { get; internal set; }

    /// <summary>Earned by holding the tile to its end.</summary>
    public int bonus { get; protected set; }

    /// <summary>Width and length of the whole tile.</summary>
    public Vector2 ContentSize { get; protected set; }

    /// <summary>Must not be pressed, and may go by.</summary>
    public virtual bool IsRed => false;

    /// <summary>False while the tile is hidden and out of the game.</summary>
    public virtual bool IsTouchable => true;

    /// <summary>World height of the upper edge.</summary>
    public virtual float GetYTop() => Node.WorldPosition.Y + ContentSize.Y;

    /// <summary>How much of the tile was played, 0 to 1.</summary>
    public virtual float GetCompletePercent() => isHit ? 1 : 0;

    /// <summary>How far to the side of the node the upper end stands.</summary>
    public virtual float GetPosXofTail() => 0;

    /// <summary>Where the middle of the part that is pressed stands in the world.</summary>
    public float MiddleY => Node.WorldPosition.Y + tileSizeY / 2;

    /// <summary>Where the tile is at that height.</summary>
    public virtual float MiddleX => Node.WorldPosition.X;

    /// <summary>How far the board had gone on since the last picture when the finger came down.</summary>
    public float ClimbedAtPress { get; private set; }

    /// <summary>The last press came from a lane key, which aims at the line by itself.</summary>
    public bool IsPressedByKey { get; private set; }

    /// <summary>The word hunt's letter, while the tile carries it.</summary>
    public TileWord? TileWord { get; internal set; }

    /// <summary>The part that has to be pressed has gone by.</summary>
    public virtual bool IsTouchableAreaOutOfScreen(float bottomY) => Node.WorldPosition.Y + Math.Min(tileSizeY, ContentSize.Y) < bottomY;

    public bool IsTotallyOutOfScreen(float bottomY) => GetYTop() < bottomY;

    public bool IsYInsideTouchableRange(Vector2 point) => point.Y >= Node.WorldPosition.Y && point.Y <= GetYTop();

    public virtual void Setup(in TilePlace place)
    {
        noteData = place.Note;
        (tileSizeX, tileSizeY) = (place.Size.X, place.Size.Y);
        ContentSize = place.Size;
        globalIndex = place.Index;
        lane = place.Lane;
        reachedSync = reachedSyncThisFrame = isHit = isShieldHit = IsAskedAgain = false;
        dual_tile = null;
        bonus = 0;
        ClimbedAtPress = 0;
        IsPressedByKey = false;
        Node.WorldPosition = place.Position;
        hit_box.Order = Waiting - globalIndex;
        ShowFever(!ignoreFeverMess && GamePlayCore.Instance.IsInFeverMode());
    }

    public virtual void SetBoxSize(Vector2 size, float offsetY)
    {
        if (hit_box is BoxCollider box) (box.Size, box.Offset) = (size, new Vector2(0, offsetY));
    }

    /// <summary>Long kinds take a new length from their lower edge up.</summary>
    public virtual void SetNewLength(float length) { }

    public virtual void UpdateLanePos(int newLane, float x)
    {
        lane = newLane;
        Node.WorldPosition = Node.WorldPosition with { X = x };
    }

    /// <summary>Called every frame with the line's height.</summary>
    public void UpdatePosition(float line)
    {
        reachedSyncThisFrame = !reachedSync && Node.WorldPosition.Y <= line - tileSizeY / 4;
        reachedSync |= reachedSyncThisFrame;
    }

    public virtual void OnPress(Press press)
    {
        var game = GamePlayCore.Instance;
        // In a game that was minimised, a tap on a tile that is still far from the line only resumes.
        var onlyResumes = game.IsPausedByInterupt() && MiddleY - game.perfectLine.WorldPosition.Y > game.getDistantGood;
        if (!game.lockTap && !onlyResumes)
        {
            Counter.touches += Touches.Count;
            ClimbedAtPress = game.ClimbedUntil(press.Time);
            IsPressedByKey = press.Id >= Touch.FirstKeyId;
            OnHit(press);
        }

        if (game.IsPausedByInterupt()) game.UnPauseInterup();
    }

    public virtual void OnRelease(Press press)
    {
        if (isHit) OnTileHit_PointerUp(this, press.World);
    }

    public virtual void OnHit(Press press)
    {
        if (!isHit) Hit(press.World);
    }

    /// <summary>A press at a point of the world, if the board lets it count.</summary>
    public virtual void Hit(Vector2 worldPosition)
    {
        if (isShieldHit) return;
        if (!(checkHitTileCustomLogic?.ShoudBeCountAsHit(this, worldPosition) ?? true)) return;
        isHit = true;
        LetPressesThrough();
        DoHitEffect(worldPosition);
        OnTileHit_PointerDown(this, worldPosition);
        Haptic();
    }

    /// <summary>The feedback of a hit: the kind of the player's test, otherwise of the settings. A watched game is not felt.</summary>
    public static void Haptic()
    {
        if (GamePlayCore.IsInstanceValid() && GamePlayCore.Instance.isInSpectatorMode) return;
        _hapticConfig ??= AbtestController.Instance.GetDataOptionAb(ABName.AB_HAPTIC_TILE);
        Haptics.Play(Enum.TryParse<HapticType>(_hapticConfig, out var kind) ? kind : GlobalService.UserHapticSetting);
    }

    /// <summary>A shield breaks the tile.</summary>
    public virtual void ShieldHit(Vector2 worldPos)
    {
        isShieldHit = true;
        LetPressesThrough();
        DoHitEffect(worldPos);
        OnShieldHit(this, worldPos);
    }

    /// <summary>Takes back that a shield broke the tile.</summary>
    public virtual void AskAgain()
    {
        isShieldHit = false;
        IsAskedAgain = true;
        hit_box.Order = Waiting - globalIndex;
    }

    /// <summary>The tile goes back to wait for its next note.</summary>
    public virtual void OnUnused() { }

    public override void OnCreate()
    {
        ignoreFeverMess = FeverOption.Current.IsIgnoredByTiles;
        if (GMTool.useTouchAssistant) hit_box.Enabled = false;
        this.Listen(MessageBusType.FeverModeColor, OnFeverModeActivate, Until.Destroyed);
    }

    protected virtual void DoHitEffect(Vector2 worldPosition) { }

    protected virtual void ShowFever(bool isOn)
    {
        if (!feverSprite.Alive()) return;
        feverSprite.Enabled = isOn;
        sprite.Enabled = !isOn;
    }

    /// <summary>Presses now reach the tiles that overlap this one, but still not the background.</summary>
    protected virtual void LetPressesThrough() => hit_box.Order = -globalIndex;

    protected void Complete() => OnTileHit_Completed(this);

    /// <summary>White ends the fever.</summary>
    private void OnFeverModeActivate(Message message)
    {
        if (!ignoreFeverMess) ShowFever(message.data is Color color && color != Color.White);
    }
}
