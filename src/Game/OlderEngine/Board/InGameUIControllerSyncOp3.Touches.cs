using System.Numerics;
using Starlume.Engine;
using static Starlume.DororIduduzizuGamePlaySyncOp3;

namespace Starlume;

/// <summary>What fingers, the mouse and the lane keys hit.</summary>
public partial class InGameUIControllerSyncOp3
{
    private const int NoteLayers = 1 << 11, BackgroundLayers = 1 << 12;

    /// <summary>A tap beside one of so many notes loses the game.</summary>
    private const int NotesBeside = 6;

    /// <summary>What a touch hit; several hit areas may overlap.</summary>
    private readonly BoardCollider[] hitNonAllow = new BoardCollider[8];

    /// <summary>What is known of each finger.</summary>
    private readonly Dictionary<int, TouchCover> dicTouchCover = [];

    /// <summary>The long note that each finger holds.</summary>
    private readonly Dictionary<int, NoteMultiSyncOp3> dicTouch = [];

    /// <summary>Units of the world below a touch that count with it.</summary>
    private float overlapValue = 0.2f;

    /// <summary>Every tap counts as perfect, and there is no line.</summary>
    public bool offPerfect { get; private set; }

    /// <summary>The next note played puts the song to its place.</summary>
    public bool cacheForContinue { get; set; }

    /// <summary>Sparks on the line, one for each lane; they wait beside the board until they are first needed.</summary>
    public Particles[] effectPerfect = [];

    /// <summary>Marks the note that resumes a game.</summary>
    public Node? tapHint;

    private Vector2 LineWorldPosition => (perfectImage.IfAlive() ?? perfectRoot.IfAlive() ?? noteCamera.Node).WorldPosition;

    /// <summary>Takes the touches of this frame.</summary>
    public void OnProcessInputControl()
    {
        if (!canTouch) return;
        foreach (var touch in Touches.All)
        {
            if (touch.Phase == TouchPhase.Began && !IsOnBoard(touch)) continue;
            if (!dicTouchCover.TryGetValue(touch.Id, out var record)) dicTouchCover[touch.Id] = record = new TouchCover(touch.Id);
            record.position = touch.Position;
            record.phase = touch.Phase;
            ProcessControlTouch(record);
        }

        // Notes that press themselves need a finger.
        if (Touches.Count == 0 && !dicTouchCover.ContainsKey(0)) dicTouchCover[0] = new TouchCover(0);
    }

    public void ProcessControlTouch(TouchCover touch)
    {
        if (!gameStarted) return;
        if (touch.phase is TouchPhase.Moved or TouchPhase.Stationary) OnHoldTouch(touch);
        else if (touch.phase != TouchPhase.Began) ResetTouch(touch);
        else if (noteCamera.Alive()) BeginTouch(touch);
        else LogV2.LogWarning("noteCamera null ??");
    }

    public void StartButtonHit(TouchCover touch, BoardCollider hit)
    {
        if (gameplay.gameState != GameState.Playing) hit.Get<NoteStartSyncOp3>()?.Press(touch, Other, noteCamera);
    }

    public void SimpleNoteHit(TouchCover touch, BoardCollider hit, Vector2 vecPerfect, Vector2 vecPress) =>
        PressNote(hit.Get<NoteSimpleSyncOp3>(), touch, vecPerfect, vecPress);

    public void MultiNoteHit(TouchCover touch, BoardCollider hit, Vector2 vecPerfect, Vector2 vecPress)
    {
        var note = hit.Get<NoteMultiSyncOp3>();
        if (PressNote(note, touch, vecPerfect, vecPress)) note!.OnShowUIWhenPress(vecPress);
    }

    /// <summary>A touch of the empty board: a wrong press, or the one that resumes the game.</summary>
    public BoardCollider? BackGroundHit(TouchCover touch, Vector2 rayOrigin, Vector2 diagonPoint)
    {
        if (BoardCollider.Overlapping(Between(rayOrigin, diagonPoint), BackgroundLayers, hitNonAllow) == 0) return null;
        if (gameplay.gameState == GameState.Continue) Resume();
        else if (gameplay.IsRunning && CheckGameOver(touch)) GameOverByPressWrong(touch);
        return hitNonAllow[0];
    }

    /// <summary>Whether a touch of the empty board is a wrong press: it is level with a note that waits in another lane.</summary>
    public bool CheckGameOver(TouchCover touch)
    {
        var place = GetRootPositionHit(touch);
        if (startObj.Alive() && place.Y <= startObj.Node.Y + NoteBase.ShortHeight) return false;
        for (var i = 0; i < Math.Min(NotesBeside, listNoteActive.Count); i++)
        {
            var note = listNoteActive[i];
            if (!note.Alive() || !note.IsLevelWith(place.Y)) continue;
            return (place.X < note.Node.X || place.X > note.Node.X + tileWidth) && note.IsClickable;
        }

        return false;
    }

    /// <summary>Notes are played in their order; the second one of a pair at any time.</summary>
    public bool CanTouchNote(NoteBase note) => GetLastNoteCanTouch() is { } next && (next == note || note.isSilentNote);

    public void OnHoldTouch(TouchCover touch)
    {
        if (!dicTouch.TryGetValue(touch.fingerId, out var note)) return;
        if (note.isMoveComplete)
        {
            ResetTouch(touch);
            return;
        }

        note.OnKeepTouch();
        note.ActiveNotes();
    }

    public void ResetTouch(TouchCover touch)
    {
        if (dicTouch.Remove(touch.fingerId, out var note)) note.OnKeepTouchEnd();
        dicTouchCover.Remove(touch.fingerId);
    }

    public void CacheTouchForNote(TouchCover touch, NoteMultiSyncOp3 multi) => dicTouch[touch.fingerId] = multi;

    public void ClearCacheTouchForNote(TouchCover touch, NoteMultiSyncOp3 multi)
    {
        if (dicTouch.GetValueOrDefault(touch.fingerId) == multi) dicTouch.Remove(touch.fingerId);
    }

    /// <summary>Where taps are judged, on the board.</summary>
    public Vector2 GetPerfectLocation() => lineRoot.ToLocal(LineWorldPosition);

    /// <summary>The touch on the board.</summary>
    public Vector2 GetRootPositionHit(TouchCover touch) => lineRoot.ToLocal(noteCamera.ScreenToWorld(touch.position));

    public Vector2 DiagonPointYWithSpeedNote(Vector2 vec) => new(vec.X + 0.001f, vec.Y - overlapValue);

    public void ShowWhereToTap(bool isOn)
    {
        if (!tapHint.Alive()) return;
        var next = GetLastNoteCanTouch();
        tapHint.Active = isOn && next.Alive();
        if (!next.Alive()) return;
        tapHint.Position = next.Node.Position + new Vector2(tileWidth, NoteBase.ShortHeight) / 2;
        // Where the next note is still to come, any tap goes on.
        if (next.Node.Y > GetTopPositionY()) tapHint.Y = GetPerfectLocation().Y;
    }

    /// <summary>Lets sparks fly where a note was tapped perfectly.</summary>
    public void SetEffectPerfect(NoteSimpleSyncOp3 parent, int mode)
    {
        const float beside = 1200, lane = 270, firstLane = -405;
        if (mode != Perfect || effectPerfect.Length < TILE_COLUMN) return;
        var sparks = effectPerfect[parent.indexColumn];
        sparks.Clear();
        if (sparks.Node.X > beside) sparks.Node.X = parent.indexColumn * lane + firstLane;
        sparks.Play();
    }

    /// <summary>Screens and buttons over the board keep their touches; lane keys reach only the board.</summary>
    private static bool IsOnBoard(Touch touch) => touch.Id >= Touch.FirstKeyId || Pointer.HitTest(touch.Position) is not { Rect: not null };

    /// <summary>All fingers let go of their notes.</summary>
    private void EndHolds()
    {
        foreach (var note in dicTouch.Values)
            if (note.Alive()) note.OnKeepTouchEnd();
        dicTouch.Clear();
    }

    private static Bounds Between(Vector2 a, Vector2 b) => new(Vector2.Min(a, b), Vector2.Max(a, b));

    private void BeginTouch(TouchCover touch)
    {
        var place = noteCamera.ScreenToWorld(touch.position);
        var end = DiagonPointYWithSpeedNote(place);
        if (FindNote(BoardCollider.Overlapping(Between(place, end), NoteLayers, hitNonAllow)) is not { } hit)
        {
            BackGroundHit(touch, place, end);
            return;
        }

        if (!gameplay.Alive())
        {
            LogV2.LogError("gameplay null??");
            return;
        }

        StartButtonHit(touch, hit);

        var (line, press) = (GetPerfectLocation(), GetRootPositionHit(touch));
        if (gameplay.gameState == GameState.Continue) Resume();
        if (!gameplay.IsRunning) return;
        if (hit.Get<NoteSimpleSyncOp3>().Alive()) SimpleNoteHit(touch, hit, line, press);
        else if (hit.Get<NoteMultiSyncOp3>().Alive()) MultiNoteHit(touch, hit, line, press);
        else hit.Get<NoteBonus>()?.Press(null, Other, null);
    }

    /// <summary>Of several, the first note of the song that can be played. A box never takes a note's tap.</summary>
    private BoardCollider? FindNote(int count)
    {
        var found = count > 0 ? hitNonAllow[0] : null;
        var first = int.MaxValue;
        for (var i = 0; i < count; i++)
        {
            if (hitNonAllow[i].Get<NoteBase>() is not { IsClickable: true } note) continue;
            var place = note is NoteStartSyncOp3 or NoteBonus ? int.MaxValue - 1 : CanTouchNote(note) ? note.GlobalIndex : int.MaxValue;
            if (place < first) (found, first) = (hitNonAllow[i], place);
        }

        return found;
    }

    private bool PressNote(NoteBase? note, TouchCover touch, Vector2 vecPerfect, Vector2 vecPress)
    {
        if (!note.Alive() || !note.IsClickable || !Config.PERPECT_MODE || !CanTouchNote(note)) return false;
        note.Press(touch, offPerfect ? Perfect : note.GetModePerfect(vecPerfect, vecPress), noteCamera);
        return true;
    }

    private void Resume()
    {
        cacheForContinue = true;
        gameplay.OnStartGame(isOnline: false);
    }
}
