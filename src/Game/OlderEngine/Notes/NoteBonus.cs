using System.Numerics;
using Starlume.Engine;

namespace Starlume;

/// <summary>A box that rides beside a note, two lanes from it. It may go by, and a press on it wins what is in it.</summary>
public sealed class NoteBonus : NoteBase
{
    /// <summary>Board units below the screen's edge at which the box is given up.</summary>
    private const float GoneDistance = 300;

    /// <summary>The prize.</summary>
    public SpriteRenderer? body;

    private Vector2 _lastPlace;

    public enum BonusType { Diamond, Life }

    public BonusType bonusType { get; set; }

    /// <summary>The note that it rides beside.</summary>
    public NoteBase? noteFollow { get; private set; }
    public Node? tfFollow => noteFollow?.Node;
    public override bool isBonus => true;

    public override void Setup(NoteData _data, Vector2 _spawnPos, int _coffLoop, int _tileIndex, int _column, bool _isSilentNote) =>
        base.Setup(_data, _spawnPos, _coffLoop, _tileIndex, OtherHalf(_column), _isSilentNote);

    public void Follow(NoteBase note)
    {
        noteFollow = note;
        Node.Y = note.Node.Y;
    }

    public override void Press(TouchCover? _touchCover, int mode, Camera? cam)
    {
        if (isFinish) return;
        FinishBox();
        AnalyticsHelper.LogNormalAnalytic("EventBox_Click");
        GlobalService.Instance.BoxEventInGame++;
        Board.gameplay.ProcessBonusTile(this);
        Board.PlayAnimGetBoxEvent(sprite.Node.WorldPosition);
    }

    public void FinishBox()
    {
        const float alpha = 0.1f, seconds = 0.1f;
        isFinish = true;
        isClickable = false;
        sprite.FadeTo(alpha, seconds);
        body.IfAlive()?.FadeTo(alpha, seconds);
    }

    public override void OnFrame()
    {
        if (!tfFollow.Alive())
        {
            Node.Destroy();
            return;
        }

        if (isFinish) return;
        if (tfFollow.Position != _lastPlace) KeepBeside();
        if (Board.GetBottomPosition().Y - Node.Y > GoneDistance) FinishBox();
    }

    private static int OtherHalf(int lane) => (lane + 2) % DororIduduzizuGamePlaySyncOp3.TILE_COLUMN;

    private void KeepBeside()
    {
        _lastPlace = tfFollow!.Position;
        indexColumn = OtherHalf(noteFollow!.indexColumn);
        Node.Position = new Vector2(indexColumn * InGameUIControllerSyncOp3.tileWidth, _lastPlace.Y);
    }
}
