using System.Numerics;
using Starlume.Engine;

namespace Starlume;

/// <summary>
/// A note on the board of the older engine. Its node stands at the note's lower left corner, in board units. The factory of the
/// board makes it, <see cref="Setup"/> places it, and <see cref="Reset"/> returns it to its pool.
/// </summary>
public abstract class NoteBase : Component
{
    /// <summary>Of a short note.</summary>
    public const int ShortHeight = 480;

    /// <summary>Board units above a note from which the board can do without it.</summary>
    private const float ResetDistance = 400;

    /// <summary>Where notes press themselves: so far above the lower edge of the screen.</summary>
    private const float AutoHeight = 300;

    /// <summary>The song speeds up the notes, whose hit areas grow by as much, within limits.</summary>
    protected const float MAX_COLLIDER_ADDITIONAL_SIZE = 240;

    public SpriteRenderer sprite = null!;
    public Sprite? pressNoteSimple;
    public Sprite? onNoteSimple;
    public SpriteRenderer? sptLine;

    /// <summary>A friend about to be passed; one world unit in size.</summary>
    public UiImage? addAvatar;

    /// <summary>The friend takes the place of <see cref="sptLine"/>.</summary>
    public bool hideLineNoteWhenBestScore;

    protected BoxCollider? box;
    private Node? poolRoot;

    /// <summary>The other note of a pair.</summary>
    [NotAuthored] public NoteBase? dual_note_referen;

    public Node spriteTranform => sprite.Node;
    public Node spriteObject => sprite.Node;
    public virtual bool isLongNote => false;
    public virtual bool isBonus => false;
    public NoteData data { get; private set; } = new();

    /// <summary>Of the note in the song.</summary>
    public int tileIndex { get; private set; }

    /// <summary>The lane, 0 to 3.</summary>
    public int indexColumn { get; set; }
    public int height { get; protected set; } = ShortHeight;
    public int coffLoop { get; private set; }
    public bool isClickable { get; protected set; } = true;

    /// <summary>What pressed it.</summary>
    public TouchCover? touchCover { get; protected set; }

    /// <summary>It was pressed.</summary>
    public bool isFinish { get; protected set; }

    /// <summary>The second one of a pair: a press scores, but plays nothing.</summary>
    public bool isSilentNote { get; protected set; }

    /// <summary>It was in view when the notes moved, so a tap on it says nothing about where the player taps.</summary>
    public bool isNotSyncNote { get; set; }

    /// <summary>How far it stood from its own place when it was made.</summary>
    public float distanTouchFalse { get; set; }

    /// <summary>Its own place.</summary>
    public Vector2 posNative { get; private set; }

    /// <summary>Rises with every note of a game.</summary>
    public int GlobalIndex { get; set; }
    public bool IsClickable => isClickable;

    protected static InGameUIControllerSyncOp3 Board => InGameUIControllerSyncOp3.Instance;
    protected static StarlumeGameplayData Play => StarlumeGameplayData.Instance;

    /// <summary>The song plays itself, or notes press themselves for testers.</summary>
    protected static bool IsAutomatic => GameConsts.isPlayAuto || Board.gameplay.isListenThisSong;

    protected virtual float HitHeight =>
        680 + Math.Min((Math.Max(Play.GetSpeedSoundTrack(), 1) - 1) * MAX_COLLIDER_ADDITIONAL_SIZE, MAX_COLLIDER_ADDITIONAL_SIZE);

    public bool GetFinish() => isFinish;
    public Node GetTf() => Node;
    public void ResetClickable() => isClickable = true;

    public void RefeshUI()
    {
        if (onNoteSimple.Alive()) sprite.Sprite = onNoteSimple;
    }

    /// <param name="_spawnPos">The base of the song's loop.</param>
    public virtual void Setup(NoteData _data, Vector2 _spawnPos, int _coffLoop, int _tileIndex, int _column, bool _isSilentNote)
    {
        Node.Active = true;
        isNotSyncNote = false;
        distanTouchFalse = Board.distanTouchFalse;
        isSilentNote = _isSilentNote;
        (coffLoop, tileIndex, indexColumn) = (_coffLoop, _tileIndex, _column);
        if (!isBonus) data = _data;
        Node.SetParent(Board.lineRoot);
        Node.Scale = Vector2.One;
        posNative = new Vector2(InGameUIControllerSyncOp3.tileWidth * _column, Board.NativeHeight(_data, _spawnPos.Y));
        Node.Position = posNative + new Vector2(0, distanTouchFalse);
        height = ShortHeight;
        isClickable = true;
        isFinish = false;
        RefeshUI();
        sprite.Alpha = 1;
        SetHitHeight(HitHeight);
        if (isLongNote || isBonus) return;
        if (addAvatar.Alive()) addAvatar.Node.Active = false;
        Board.CanAddAvatarToNextNotes(this);
    }

    public void SetupInPool(Node _rootPool)
    {
        poolRoot = _rootPool;
        Reset();
    }

    public virtual void Reset()
    {
        Node.SetParent(poolRoot);
        Node.Scale = Vector2.One;
        Node.Position = Vector2.Zero;
        Node.Active = false;
        isFinish = isSilentNote = isNotSyncNote = false;
        isClickable = true;
        dual_note_referen = null;
    }

    /// <param name="mode">The grade: 1 to 3.</param>
    /// <param name="cam">Shows where the touch is on the board; without it the note's own place counts.</param>
    public virtual void Press(TouchCover? _touchCover, int mode, Camera? cam) { }

    public virtual void OnKeepTouch() { }
    public virtual void OnReleaseTouch() { }
    public virtual void EffectWhenFinish() { }

    /// <summary>How far the note may go below the screen before it is missed.</summary>
    public virtual float GetDistanceAcceptPass() => ShortHeight;

    public virtual void FadeOut(float fadeDuration) => sprite.FadeTo(0, fadeDuration);

    /// <summary>Grades a tap: it has to be near the line, and then the distance of the note's middle from the line counts.</summary>
    /// <returns>3 perfect, 2 good, 1 other.</returns>
    public int GetModePerfect(Vector2 vecPerfect, Vector2 pressLocation)
    {
        var config = ConfigManager.Instance.configs;
        if (Math.Abs(vecPerfect.Y - pressLocation.Y) >= config.DISTANCE_WITH_NOTE) return DororIduduzizuGamePlaySyncOp3.Other;
        var distance = Math.Abs(vecPerfect.Y - (Node.Y + config.NOTE_CENTER));
        return distance < config.DISTANCE_PERFECT ? DororIduduzizuGamePlaySyncOp3.Perfect
            : distance < config.DISTANCE_GOOD ? DororIduduzizuGamePlaySyncOp3.Good
            : DororIduduzizuGamePlaySyncOp3.Other;
    }

    /// <summary>When the lower edge of the screen is above this height, the note is missed, or presses itself.</summary>
    public float GetTopHeightForPass() => Node.Y + (IsAutomatic ? -AutoHeight : GetDistanceAcceptPass());

    /// <summary>When the lower edge of the screen is above this height, the note can be used again.</summary>
    public float GetTopHeightForReset() => Node.Y + height + ResetDistance;

    public bool IsLevelWith(float y) => y >= Node.Y && y <= Node.Y + height;

    protected void SetHitHeight(float value)
    {
        if (!box.Alive()) box = Node.Get<BoxCollider>();
        if (box.Alive()) box.Size = box.Size with { Y = value };
    }

    /// <summary>What a press of any note does, beside its look: it moves the notes, plays the song and scores.</summary>
    protected void PlayNote(int mode, Camera? cam)
    {
        if (!isNotSyncNote)
            Board.IncreasePressSuccessSync(data,
                cam.Alive() && touchCover != null ? cam.ScreenToWorld(touchCover.position) : Node.WorldPosition);
        if (!isSilentNote) Board.IncreasePressSuccess(data);
        // The second note of a pair may be the one that brings a lost game back.
        if (!isSilentNote || Board.cacheForContinue) Board.PlaySound(data, data.timeAppear, data.timeKeepSong, Play.Speed);
        if (!isSilentNote) Play.NoteTouch(touchOn: true, endRoundMidi: false);

        if (GameConsts.isPlayAuto) mode = DororIduduzizuGamePlaySyncOp3.Perfect;
        Board.TellTapped(mode);
        Board.gameplay.IncreaseAndShowScore(mode, 1);
    }
}
