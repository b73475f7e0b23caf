using System.Numerics;
using Starlume.Engine;

namespace Starlume;

/// <summary>
/// The long note. A press scores like that of a short one; while the finger stays, the held part grows as the board goes by, and at
/// the top there is a bonus for the length. Themes derive their own looks from it.
/// </summary>
public class NoteMultiSyncOp3 : NoteBase
{
    /// <summary>Of the upper cap, for looks that have one.</summary>
    public const int TOP_SIZE = 30;

    /// <summary>Board units that a held note needs for a point of its bonus.</summary>
    private const float BonusUnit = ShortHeight;

    private const float HighestCutBox = 1040;
    private const float FinishedAlpha = 0.25f;

    /// <summary>The line begins and ends so far from the note's ends.</summary>
    private const float LineMargin = 210;

    private static readonly Dictionary<int, string> listScoreText = new(100);

    // Optional caps
    public SpriteRenderer? topSprite;
    public SpriteRenderer? BotSprite;

    /// <summary>Rides on the held part.</summary>
    public SpriteRenderer? headSprite;

    /// <summary>The held part.</summary>
    public SpriteRenderer tailSprite = null!;

    /// <summary>Shown until the hold ends: where to press.</summary>
    public SpriteRenderer? bgSprite;
    public SpriteRenderer? lineSprite;
    public Sprite? spriteLongNote;

    /// <summary>The pictures of the head; the first one is used.</summary>
    public Sprite[] spriteHead = [];

    /// <summary>Shown while the note is held.</summary>
    public Node objActive = null!;

    /// <summary>Blinks while the note is held.</summary>
    public Node? blinkEffectObject;

    /// <summary>The bonus.</summary>
    public BoardDigits? lbScoreLabel;

    private readonly ReusableWait _tick = new();

    public override bool isLongNote => true;

    /// <summary>The lights of the board under fingers that hold a note.</summary>
    public NoteTouchEffectManagement? touchKeepEffect { get; internal set; }
    public Node tailSpriteTranform => tailSprite.Node;
    public Node? lineSpriteTranform => lineSprite?.Node;
    public Node? headSpriteTranform => headSprite?.Node;
    public Node? bgSpriteObject => bgSprite?.Node;

    /// <summary>The held part, in board units.</summary>
    public float cacheYHeight { get; private set; }

    /// <summary>It was held to its end.</summary>
    public bool isMoveComplete { get; private set; }

    /// <summary>It holds itself.</summary>
    public bool isActiveAuto { get; private set; }
    public bool isActive { get; private set; }

    /// <summary>The time of the last tick of the hold.</summary>
    public double lastUpdate { get; private set; }

    protected override float HitHeight => HeightOfBox(MAX_COLLIDER_ADDITIONAL_SIZE);

    public bool IsMoveCompleted() => isMoveComplete;
    public override float GetDistanceAcceptPass() => 700;

    public override void Setup(NoteData _data, Vector2 _spawnPos, int _coffLoop, int _tileIndex, int _column, bool _isSilentNote)
    {
        base.Setup(_data, _spawnPos, _coffLoop, _tileIndex, _column, _isSilentNote);
        cacheYHeight = 0;
        isMoveComplete = isActiveAuto = isActive = false;
        SetLength((int)(_data.duration * InGameUIControllerSyncOp3.DistanceBySecond));
    }

    /// <summary>Shortens the note.</summary>
    public virtual void ForceCut(float newHeight)
    {
        SetHitHeight(Math.Min(HitHeight, HighestCutBox));
        SetLength((int)newHeight);
    }

    /// <summary>Lays the pictures out for the note's height.</summary>
    /// <param name="scale">Of the main picture.</param>
    public virtual void SetUpTileUI(Vector2 scale)
    {
        ForceCutSub(scale);
        objActive.Active = false;
        spriteObject.Active = true;
        if (bgSprite.Alive()) bgSprite.Node.Active = true;
        if (headSprite.Alive() && spriteHead.Length > 0) headSprite.Sprite = spriteHead[0];
    }

    public virtual void ForceCutSub(Vector2 scale)
    {
        var body = topSprite.Alive() ? height - TOP_SIZE : height;
        if (spriteLongNote.Alive()) sprite.Sprite = spriteLongNote;
        SetPictureHeight(sprite, body);
        if (lineSprite.Alive())
        {
            lineSprite.Enabled = body > 2 * LineMargin;
            SetPictureHeight(lineSprite, Math.Max(body - 2 * LineMargin, 0));
        }

        if (topSprite.Alive()) (topSprite.Node.Y, topSprite.Alpha) = (height, 1);
        if (BotSprite.Alive()) BotSprite.Alpha = 1;
    }

    public override void Press(TouchCover? _touchCover, int mode, Camera? cam)
    {
        touchCover = _touchCover;
        if (!isClickable) return;
        isClickable = false;
        isFinish = true;
        isMoveComplete = false;
        if (_touchCover != null) Board.CacheTouchForNote(_touchCover, this);
        PlayNote(mode, cam);
        isActiveAuto = IsAutomatic;
        if (blinkEffectObject.Alive()) blinkEffectObject.Active = true;
        if (!isActiveAuto && _touchCover != null) touchKeepEffect?.OnTouchDown(this, _touchCover);
    }

    /// <summary>The held part begins at the finger.</summary>
    /// <param name="posTouch">On the board.</param>
    public void OnShowUIWhenPress(Vector2 posTouch)
    {
        const float lead = 190, least = 380;
        isActive = true;
        cacheYHeight = Math.Max(posTouch.Y + lead - Node.Y, least);
        OnShowUIWhenPressSub();
        ActiveTouchUI(Math.Min(cacheYHeight, height));
    }

    /// <summary>For looks: the note was pressed.</summary>
    public virtual void OnShowUIWhenPressSub() { }

    public override void OnFrame()
    {
        if (!isActiveAuto && !isActive) return;
        if (!isMoveComplete) IncreaseActiveHeight(Board.gameplay.IsRunning ? Board.cacheDeltaMove.Y : 0);
        if (!isClickable) OnKeepTouch();
    }

    /// <param name="addY">How far the board went by.</param>
    public void IncreaseActiveHeight(float addY)
    {
        cacheYHeight += addY / InGameUIControllerSyncOp3.scale;
        if (cacheYHeight < height) ActiveTouchUI(cacheYHeight);
        else
        {
            SetPictureHeight(tailSprite, height);
            OnReleaseTouch();
        }
    }

    public void SetupActiveHeight() => ActiveTouchUI(Math.Min(cacheYHeight, height));

    /// <summary>Shows the held part.</summary>
    public virtual void ActiveTouchUI(float heightActive)
    {
        objActive.Active = true;
        SetPictureHeight(tailSprite, heightActive);
        if (headSprite.Alive()) headSprite.Node.Y = heightActive;
    }

    /// <summary>The finger is still there.</summary>
    public override void OnKeepTouch()
    {
        const double tick = 0.06;
        if (!_tick.IsDone) return;
        lastUpdate = Clock.RealTime;
        _tick.RealSeconds(tick);
    }

    public void ActiveNotes() => isActive = true;

    /// <summary>The note was held to its end.</summary>
    public override void OnReleaseTouch()
    {
        if (!isMoveComplete)
        {
            isMoveComplete = true;
            var bonus = Math.Max((int)MathF.Round(height / BonusUnit) - 1, 1);
            if (lbScoreLabel.Alive())
            {
                lbScoreLabel.Node.Active = true;
                SetTextNumScore(bonus);
            }

            Board.gameplay.IncreaseAndShowScore(0, bonus);
            EffectWhenFinish();
            isActive = false;
        }

        Play.NoteTouch(touchOn: false, endRoundMidi: false);
    }

    /// <summary>The finger has left the note.</summary>
    public virtual void OnKeepTouchEnd()
    {
        isActive = false;
        OnKeepTouchEndSub();
        touchKeepEffect?.OnTouchUp(this);
        Play.NoteTouch(touchOn: false, endRoundMidi: false);
    }

    public virtual void OnKeepTouchEndSub() => StopBlink();

    public override void EffectWhenFinish()
    {
        EffectWhenFinishSub();
        Board.UpdateNewPointInProgressShowFriend();
    }

    public virtual void EffectWhenFinishSub()
    {
        StopBlink();
        objActive.Active = false;
        if (bgSprite.Alive()) bgSprite.Node.Active = false;
        if (lineSprite.Alive()) lineSprite.Enabled = false;
        sprite.Alpha = FinishedAlpha;
        if (topSprite.Alive()) topSprite.Alpha = FinishedAlpha;
        if (BotSprite.Alive()) BotSprite.Alpha = FinishedAlpha;
    }

    public void SetTextNumScore(int scoreSpr) => lbScoreLabel.IfAlive()?.Show(scoreSpr);

    /// <summary>"+3".</summary>
    public static string GetScoreText(int score)
    {
        if (!listScoreText.TryGetValue(score, out var text)) listScoreText[score] = text = $"+{score}";
        return text;
    }

    public override void FadeOut(float fadeDuration)
    {
        base.FadeOut(fadeDuration);
        foreach (var part in new[] { bgSprite, headSprite, lineSprite }) part.IfAlive()?.FadeTo(0, fadeDuration);
        foreach (var digit in lbScoreLabel.IfAlive()?.places ?? []) digit.FadeTo(0, fadeDuration);
        tailSprite.FadeTo(0, fadeDuration).OnDone(() => Node.Active = false);
    }

    /// <summary>Pictures stand on nodes that are enlarged to board units, a hundred times.</summary>
    protected static void SetPictureHeight(SpriteRenderer picture, float height) =>
        picture.Size = picture.Size with { Y = height / picture.Node.Scale.Y };

    private void SetLength(int length)
    {
        height = length;
        if (lbScoreLabel.Alive())
        {
            lbScoreLabel.Node.Active = false;
            lbScoreLabel.Node.Y = length;
        }

        SetUpTileUI(spriteTranform.Scale);
    }

    private static float HeightOfBox(float most)
    {
        var speed = Play.GetSpeedSoundTrack();
        return speed > 0 ? 800 + Math.Min((speed - 1) * MAX_COLLIDER_ADDITIONAL_SIZE, most) : 700;
    }

    private void StopBlink()
    {
        if (blinkEffectObject.Alive()) blinkEffectObject.Active = false;
    }
}

/// <summary>The long note whose picture is sliced.</summary>
public class NoteMulti_SliceSprite : NoteMultiSyncOp3;
