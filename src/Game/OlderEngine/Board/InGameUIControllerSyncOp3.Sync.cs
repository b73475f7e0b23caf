using System.Numerics;
using Starlume.Engine;
using static Starlume.DororIduduzizuGamePlaySyncOp3;

namespace Starlume;

/// <summary>
/// The notes come to where the player taps. The first tap of the song is the reference; when later ones land often enough in a row
/// above or below it, all notes that are not yet in view move by the distance.
/// </summary>
public partial class InGameUIControllerSyncOp3
{
    private const int SmoothWithLine = 2;

    /// <summary>A long note is never cut below this height.</summary>
    private const float ShortestCut = 750;

    /// <summary>Shown at the reference in the smooth play that has no line of its own.</summary>
    public SpriteRenderer? pointStartLine;

    /// <summary>Levels of the distance, ascending, and how many taps of each must have come before the notes move.</summary>
    private int[] listDistanSyncConfig = [], listlimitTouchFalseUp = [], listlimitTouchFalseDown = [];

    /// <summary>Taps in a row, for each level.</summary>
    private readonly int[] listUp = new int[4], listDown = new int[4];

    private readonly List<NoteBase> _waiting = new(20);

    /// <summary>Heights on the screen, from the view's middle: of the reference and of the latest tap.</summary>
    private float pointStart, pointTouchhandlocal;
    private int _smoothPlay;

    /// <summary>The order of the latest note that counted.</summary>
    public int tileOderSync { get; private set; }

    /// <summary>How far new notes are moved, as those before them are.</summary>
    public float distanTouchFalse { get; private set; }

    /// <summary>New notes stand above this height.</summary>
    public float cacheLastPosLimit { get; private set; }

    /// <summary>How often in a row the highest level was reached.</summary>
    public int cacheSyncFalseMaxCount { get; private set; }

    /// <summary>A note was pressed.</summary>
    /// <param name="touchPos">In the world.</param>
    public void IncreasePressSuccessSync(NoteData ndata, Vector2 touchPos)
    {
        tileOderSync = ndata.noteOrder;
        pointTouchhandlocal = lineRoot.ToLocal(touchPos).Y - lineRoot.ToLocal(noteCamera.Node.WorldPosition).Y;
        if (ndata.noteOrder == 0 || cacheForContinue)
        {
            MoveReference();
            return;
        }

        var delta = pointTouchhandlocal - pointStart;
        var level = GetIndexSync(Math.Abs(delta));
        ProgressSyncLoanxangau(level);
        if (level >= 0)
        {
            ProgressSync1(delta, level);
            return;
        }

        ResetListUp();
        ResetListDown();
    }

    /// <summary>The highest level that a distance reaches, or -1.</summary>
    public int GetIndexSync(float disfalse)
    {
        var index = listDistanSyncConfig.Length - 1;
        while (index >= 0 && disfalse < listDistanSyncConfig[index]) index--;
        return index;
    }

    /// <summary>The highest level reacts at once, until it is reached twice in a row.</summary>
    public void ProgressSyncLoanxangau(int indexFalse)
    {
        if (listDistanSyncConfig.Length == 0) return;
        cacheSyncFalseMaxCount = indexFalse == listDistanSyncConfig.Length - 1
            ? cacheSyncFalseMaxCount + 1
            : Math.Max(Math.Min(cacheSyncFalseMaxCount, 3) - 1, 0);
        if (listlimitTouchFalseUp[^1] > 1 || cacheSyncFalseMaxCount == 1) return;
        listlimitTouchFalseUp[^1] = listlimitTouchFalseDown[^1] = cacheSyncFalseMaxCount >= 2 ? 1 : 0;
    }

    /// <param name="_delta">Above 0 when the tap landed above the reference.</param>
    public void ProgressSync1(float _delta, int indexFalse)
    {
        var isUp = _delta > 0;
        if (isUp) ResetListDown();
        else ResetListUp();
        var (counts, limits) = isUp ? (listUp, listlimitTouchFalseUp) : (listDown, listlimitTouchFalseDown);
        if (counts[indexFalse] < limits[indexFalse])
        {
            for (var i = 0; i <= indexFalse; i++) counts[i]++;
            return;
        }

        Array.Clear(counts);
        MoveReference();
        distanTouchFalse += _delta;
        if (isUp) MoveUp(_delta);
        else MoveDown(_delta);
    }

    public void ResetListUp() => Array.Clear(listUp);
    public void ResetListDown() => Array.Clear(listDown);

    private void ReadSmoothPlay()
    {
        var config = Config;
        _smoothPlay = ABTestManager.Instance.GetABGamePlaySmooth();
        offPerfect = _smoothPlay is 1 or SmoothWithLine;
        if (offPerfect && perfectRoot.Alive()) perfectRoot.Active = false;
        if (!offPerfect && pointStartLine.Alive()) pointStartLine.Node.Active = false;
        var (up, down, levels) = _smoothPlay switch
        {
            1 => (config.listlimitTouchFalseUp1, config.listlimitTouchFalseDown1, config.listDistanSyncConfig1),
            SmoothWithLine => (config.listlimitTouchFalseUp2, config.listlimitTouchFalseDown2, config.listDistanSyncConfig2),
            _ => (config.listlimitTouchFalseUp, config.listlimitTouchFalseDown, config.listDistanSyncConfig),
        };
        // Lists of other lengths than the counts would end the game in a crash.
        var count = new[] { up.Count, down.Count, levels.Count, listUp.Length }.Min();
        (listlimitTouchFalseUp, listlimitTouchFalseDown, listDistanSyncConfig) =
            ([.. up.Take(count)], [.. down.Take(count)], [.. levels.Take(count)]);
    }

    private void ResetSync()
    {
        distanTouchFalse = 0;
        cacheLastPosLimit = 0;
        tileOderSync = 0;
        ResetListUp();
        ResetListDown();
    }

    private void MoveReference()
    {
        const float shown = 0.4f, seconds = 0.3f;
        pointStart = pointTouchhandlocal;
        if (_smoothPlay != SmoothWithLine || !pointStartLine.Alive()) return;
        pointStartLine.Node.Active = true;
        pointStartLine.Node.Y = pointStart * scale;
        pointStartLine.Alpha = 0;
        pointStartLine.FadeTo(shown, seconds);
    }

    /// <summary>Notes in view stay, and count no more.</summary>
    private void MoveUp(float delta)
    {
        var top = GetTopPositionY();
        foreach (var note in listNoteActive)
        {
            if (note.Node.Y < top) note.isNotSyncNote = true;
            else if (note.IsClickable) note.Node.Y += delta;
        }
    }

    /// <summary>Those that would come down onto the notes in view are dropped, and others made for them.</summary>
    private void MoveDown(float delta)
    {
        var top = GetTopPositionY();
        _waiting.Clear();
        _waiting.AddRange(listNoteActive);
        listNoteActive.Clear();
        foreach (var note in _waiting)
        {
            if (note.Node.Y >= top) continue;
            note.isNotSyncNote = true;
            listNoteActive.Add(note);
        }

        var previous = GetLastNoteActive();
        cacheLastPosLimit = previous.Alive() ? UpperEdge(previous, top, -delta) : top;
        var dropped = 0;
        foreach (var note in _waiting)
        {
            const float overlap = 50;
            if (note.Node.Y < top) continue;
            if (!note.IsClickable)
            {
                PushToPool(note);
            }
            else if (note.Node.Y + delta >= cacheLastPosLimit - overlap)
            {
                if (previous.Alive()) KeepApart(note, previous);
                note.Node.Position = new Vector2(note.indexColumn * tileWidth, note.Node.Y + delta);
                listNoteActive.Add(note);
                previous = note;
            }
            else if (note.data.noteEvent >= EndOfSong)
            {
                note.isNotSyncNote = true;
                listNoteActive.Add(note);
            }
            else
            {
                if (!note.isSilentNote) dropped++;
                PushToPool(note);
            }
        }

        _waiting.Clear();
        for (; dropped > 0; dropped--) gameplay.GenerateNextTile2();
    }

    /// <summary>Cuts a long note that reaches out of the view.</summary>
    private static float UpperEdge(NoteBase note, float top, float distance)
    {
        const float tolerance = 10;
        var edge = note.Node.Y + note.height;
        if (edge - top <= tolerance || note.height <= ShortestCut || note is not NoteMultiSyncOp3 multi) return edge;
        var height = Math.Max(note.height - Math.Min(edge - top, distance), ShortestCut);
        multi.ForceCut(height);
        (note.dual_note_referen.IfAlive() as NoteMultiSyncOp3)?.ForceCut(height);
        return note.Node.Y + height;
    }

    private static void KeepApart(NoteBase note, NoteBase previous)
    {
        var partner = note.dual_note_referen;
        if (partner == previous) return;
        var other = previous.dual_note_referen;
        var isTaken = other.Alive()
            ? note.indexColumn == previous.indexColumn || note.indexColumn == other.indexColumn
            : note.indexColumn == previous.indexColumn || partner.IfAlive()?.indexColumn == previous.indexColumn;
        if (!isTaken) return;
        note.indexColumn = TILE_COLUMN - 1 - note.indexColumn;
        if (partner.Alive()) partner.indexColumn = TILE_COLUMN - 1 - partner.indexColumn;
    }
}
