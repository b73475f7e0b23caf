using System.Numerics;
using Starlume.Engine;

namespace Starlume;

/// <summary>The short note: one press plays and finishes it.</summary>
public class NoteSimpleSyncOp3 : NoteBase
{
    /// <summary>Of a look that has no picture for it.</summary>
    private const float PressedAlpha = 0.2f;

    /// <summary>Shown until the note is pressed.</summary>
    public Node? notePoint;

    /// <summary>The middle of the picture, where some themes show a touch.</summary>
    public Node? midlePoint;

    public override void Setup(NoteData _data, Vector2 _spawnPos, int _coffLoop, int _tileIndex, int _column, bool _isSilentNote)
    {
        if (sptLine.Alive()) sptLine.Enabled = true;
        if (notePoint.Alive()) notePoint.Active = true;
        base.Setup(_data, _spawnPos, _coffLoop, _tileIndex, _column, _isSilentNote);
    }

    public override void Press(TouchCover? _touchCover, int mode, Camera? cam)
    {
        touchCover = _touchCover;
        if (!isClickable) return;
        isClickable = false;
        isFinish = true;
        if (addAvatar.IfAlive() is { IsWorking: true }) AudioEffectManager.Instance.PlayEffectAddAvatar();
        PlayNote(mode, cam);
        Board.SetEffectPerfect(this, mode);
        EffectWhenFinish();
    }

    public override void EffectWhenFinish()
    {
        if (pressNoteSimple.Alive()) sprite.Sprite = pressNoteSimple;
        else sprite.Alpha = PressedAlpha;
        if (notePoint.Alive()) notePoint.Active = false;
        Board.UpdateNewPointInProgressShowFriend();
        Play.NoteTouch(touchOn: false, endRoundMidi: data.noteEvent == DororIduduzizuGamePlaySyncOp3.EndOfSong);
    }

    /// <summary>Takes the note out of the game, but leaves it to be seen.</summary>
    public void SetVisible()
    {
        isSilentNote = true;
        isFinish = true;
        isClickable = false;
        sprite.Alpha = 0.5f;
    }
}
