using System.Numerics;
using Starlume.Engine;

namespace Starlume;

/// <summary>A theme's short note that tells the backdrop where it was touched.</summary>
public sealed class POPULAR_simple_note : NoteSimpleSyncOp3
{
    /// <summary>The effect belongs to the note rather than to the finger, and takes the note's place.</summary>
    public bool useNotePos;

    private List<SpriteRenderer>? spts;

    private List<SpriteRenderer> Pictures => spts ??= Node.AllInChildren<SpriteRenderer>(includeInactive: true);

    public override void Setup(NoteData _data, Vector2 _spawnPos, int _coffLoop, int _tileIndex, int _column, bool _isSilentNote)
    {
        base.Setup(_data, _spawnPos, _coffLoop, _tileIndex, _column, _isSilentNote);
        foreach (var picture in Pictures) picture.Alpha = 1;
    }

    public override void Press(TouchCover? _touchCover, int mode, Camera? cam)
    {
        var isNew = isClickable;
        base.Press(_touchCover, mode, cam);
        if (!isNew) return;
        var place = _touchCover?.position ?? default;
        if (useNotePos && cam.Alive()) place = cam.WorldToScreen((midlePoint.IfAlive() ?? Node).WorldPosition);
        Play.NoteTouch(place, tileIndex, isLongNote: false);
        if (!useNotePos) return;
        foreach (var picture in Pictures) picture.Alpha = 0;
        if (addAvatar.Alive()) addAvatar.Node.Active = false;
    }
}

/// <summary>
/// A theme's long note that tells the backdrop where its held part ends. Its pictures stand below a node of a hundred times the size.
/// </summary>
public sealed class POPULAR_multi_note : NoteMultiSyncOp3
{
    private const float CACHE_WIDTH_NOTE = 2.45f;

    /// <summary>The line's distance from the ends of the note.</summary>
    private const float CACHE_HEIGHT_LINE = 2.5f;
    private const float MID_NOTE = 1.24f;

    /// <summary>The held part is a little larger than the note, and covers it.</summary>
    private const float TAIL_SCALE = 1.081501f;
    private const float TailWidth = 2.48f;
    private const float Unit = 100;

    public float lineScaleX = 0.21f;

    /// <summary>The upper end of the held part.</summary>
    public Node topTails = null!;
    public float addHeightLine;

    private Camera? myCam;

    public override void SetUpTileUI(Vector2 scale)
    {
        objActive.Active = false;
        spriteTranform.Scale = Vector2.One;
        sprite.Size = new Vector2(CACHE_WIDTH_NOTE, height / Unit);
        if (lineSprite.Alive())
        {
            lineSprite.Enabled = true;
            lineSprite.Size = new Vector2(lineScaleX, Math.Max(height / Unit - CACHE_HEIGHT_LINE + addHeightLine, 0));
        }

        if (bgSpriteObject.Alive()) bgSpriteObject.Active = true;
    }

    public override void Press(TouchCover? _touchCover, int mode, Camera? cam)
    {
        base.Press(_touchCover, mode, cam);
        myCam = cam;
    }

    public override void ActiveTouchUI(float heightActive)
    {
        var tail = heightActive / Unit / TAIL_SCALE;
        tailSprite.Size = new Vector2(TailWidth, tail);
        topTails.Position = new Vector2(MID_NOTE, tail);
        if (objActive.Active) return;
        objActive.Active = true;
        if (myCam.Alive()) Play.NoteTouch(myCam.WorldToViewport(topTails.WorldPosition), tileIndex, isLongNote: true);
    }

    public override void OnReleaseTouch()
    {
        base.OnReleaseTouch();
        Play.NoteEnded(tileIndex);
    }

    public override void OnKeepTouchEnd()
    {
        base.OnKeepTouchEnd();
        Play.NoteEnded(tileIndex);
    }
}
