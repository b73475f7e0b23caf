using Starlume.Engine;

namespace Starlume;

/// <summary>The notes: made from the board's templates or the theme's, used again, and listed in the order of the song.</summary>
public partial class InGameUIControllerSyncOp3
{
    /// <summary>Notes of each kind that are made at the start.</summary>
    private const int maxCacheDefault = 6;

    private const string SimpleName = "simple_buffer", MultiName = "multi_buffer";

    /// <summary>Added to every note's height.</summary>
    private const float fixStartHeight = 1140;

    public NoteSimpleSyncOp3? noteSimple;
    public NoteMultiSyncOp3? noteMulti;

    private readonly Queue<NoteSimpleSyncOp3> poolNoteSimple = [];
    private readonly Queue<NoteMultiSyncOp3> poolNoteMulti = [];
    private int globalIndexNote = -1;
    private NoteTouchEffectManagement? noteTouchEffect;

    /// <summary>The notes on the board, in the order of the song. A pair is two entries.</summary>
    public List<NoteBase> listNoteActive { get; } = new(200);

    /// <summary>The height of a note in its loop, before the player's taps move it.</summary>
    public float NativeHeight(NoteData data, float spawnHeight) =>
        spawnHeight + fixStartHeight + data.timeAppear * DistanceBySecond + (GlobalService.Instance.CurrentSongPlay?.addExtraDistance ?? 0)
        + Config.ANDROID_ADD_DISTANCE;

    public void CreateTilesInStart()
    {
        for (var i = 0; i < maxCacheDefault; i++)
        {
            PushToPool(CreateNoteSimple("simple_" + i));
            PushToPool(CreateNoteMulti("multi_" + i));
        }
    }

    /// <summary>Places the note or the pair of notes for one note of the chart.</summary>
    public void CreateNewNote(NoteData data, System.Numerics.Vector2 spawnPos, int coffLoop, int tileIndex, int column)
    {
        globalIndexNote++;
        var isLong = data.type is NoteDataType.Multi or NoteDataType.Dual_Multi;
        var note = Place(isSilent: false, column);
        if (data.type is not (NoteDataType.Dual_Single or NoteDataType.Dual_Multi))
        {
            if (note.Alive() && isActiveBonusBox) ProgressRandomBonusBox(note, spawnPos);
            return;
        }

        var partner = Place(isSilent: true, StarlumeGameplayData.GetIndexOfCouple(column));
        if (!note.Alive() || !partner.Alive()) return;
        (note.dual_note_referen, partner.dual_note_referen) = (partner, note);
        if (isLong) return;
        note.Node.Name = $"{SimpleName}{tileIndex}1";
        partner.Node.Name = $"{SimpleName}{tileIndex}2";

        NoteBase? Place(bool isSilent, int lane)
        {
            NoteBase? note = isLong ? PopMulti(MultiName) : PopSimple(SimpleName);
            if (!note.Alive()) return null;
            note.GlobalIndex = globalIndexNote;
            note.Setup(data, spawnPos, coffLoop, tileIndex, lane, isSilent);
            listNoteActive.Remove(note);
            listNoteActive.Add(note);
            return note;
        }
    }

    public NoteSimpleSyncOp3? CreateNoteSimple(string name) => CreateNote(noteSimple, name);

    public NoteMultiSyncOp3? CreateNoteMulti(string name)
    {
        var note = CreateNote(noteMulti, name);
        if (note.Alive()) note.touchKeepEffect = noteTouchEffect;
        return note;
    }

    public NoteSimpleSyncOp3? PopSimple(string name) => poolNoteSimple.TryDequeue(out var note) ? Activated(note) : CreateNoteSimple(name);
    public NoteMultiSyncOp3? PopMulti(string name) => poolNoteMulti.TryDequeue(out var note) ? Activated(note) : CreateNoteMulti(name);

    public void PushToPool(NoteBase? objNote)
    {
        if (!objNote.Alive()) return;
        objNote.Reset();
        if (objNote is NoteMultiSyncOp3 multi) poolNoteMulti.Enqueue(multi);
        else if (objNote is NoteSimpleSyncOp3 simple) poolNoteSimple.Enqueue(simple);
    }

    public int GetCountNoteActive() => listNoteActive.Count;
    public NoteBase? GetLastNoteActive() => listNoteActive.Count > 0 ? listNoteActive[^1] : null;

    public NoteBase? GetLastNoteGenerate()
    {
        if (listNoteActive.Count == 0) LogV2.LogWarning("Could return last generated note, returning null");
        return GetLastNoteActive();
    }

    /// <summary>The note that has to be pressed next.</summary>
    public NoteBase? GetLastNoteCanTouch()
    {
        foreach (var note in listNoteActive)
            if (note.Alive() && note.IsClickable) return note;
        return null;
    }

    public void SetEntryInActiveListNoteActive(int n)
    {
        for (var i = 0; i < Math.Min(n, listNoteActive.Count); i++) listNoteActive[i].Node.Active = true;
    }

    /// <summary>Other notes were chosen for the theme: all are made anew.</summary>
    private void OnChangeTilesThems()
    {
        foreach (var note in listNoteActive.Concat(poolNoteSimple).Concat(poolNoteMulti))
            if (note.Alive()) note.Node.Destroy();
        listNoteActive.Clear();
        poolNoteSimple.Clear();
        poolNoteMulti.Clear();
        CreateTilesInStart();
        gameplay.PrepareNewGame();
    }

    /// <summary>A theme that lacks a kind of note has its notes switched off for good.</summary>
    private T? CreateNote<T>(T? template, string name) where T : NoteBase
    {
        if (!template.Alive()) return null;
        var session = GlobalService.Instance;
        if (session.actionPhaseThemes != "DEFAULT" && session.GetStylesTiles() != 0
            && Data.currentThemes is ActionPhaseBGMainGameController theme)
        {
            if (theme.GetNoteStyle<T>() is { } own) template = own;
            else ChooseTiles.ChooseOwnNotes();
        }

        var note = template.Node.Copy(poolRoot).Need<T>();
        note.SetupInPool(poolRoot);
        note.Node.Name = name;
        return note;
    }

    private static T Activated<T>(T note) where T : NoteBase
    {
        note.Node.Active = true;
        return note;
    }
}
