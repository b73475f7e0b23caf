using System.Collections;
using Starlume.Engine;
using static Starlume.DororIduduzizuGamePlaySyncOp3;

namespace Starlume;

/// <summary>
/// Notes may begin or end a section of the song (odd and even events). Beginnings change the speed; ends bring stars and crowns.
/// </summary>
public partial class InGameUIControllerSyncOp3
{
    /// <summary>Notes so far before the latest one are no longer waited for.</summary>
    private const int TooOld = 5;

    /// <summary>The orders of the notes in this loop whose events were seen.</summary>
    private readonly List<int> LProgressNoteEvent = new(1000);

    /// <summary>A note was played. Those that were skipped before it count with it.</summary>
    public void IncreasePressSuccess(NoteData noteData)
    {
        var order = noteData.noteOrder;
        var last = LProgressNoteEvent.Count > 0 ? LProgressNoteEvent[^1] : order;
        if (Data.notesData is { } notes)
            for (var skipped = last + 1; skipped < Math.Min(order, notes.Count); skipped++) Process(notes[skipped]);
        Process(noteData);
    }

    private void Process(NoteData note)
    {
        if (!LProgressNoteEvent.Contains(note.noteOrder)) LProgressNoteEvent.Add(note.noteOrder);
        Data.InGamePointPress++;
        if (note.noteEvent < 1) return;
        if (note.noteEvent % 2 == 1) BeginSection(note);
        else EndSection(note);
    }

    private void BeginSection(NoteData note)
    {
        if (note.noteEvent == 1)
        {
            if (Data.InGameTrack < 1) return;
            Data.Speed = GlobalService.Instance.CurrentSongPlay?.GetSpeedinGameTrack(Data.InGameTrack) ?? 1;
        }

        Data.SetCameraSpeed();
    }

    private void EndSection(NoteData note)
    {
        if (note.noteEvent >= EndOfSong)
        {
            LProgressNoteEvent.Clear();
            StartRoutine(StopAudioSong(note));
        }

        var track = ++Data.InGameTrack;
        if (Data.Star >= Counter.maxSegenment || StarlumeGameplayData.IsChallengeMode()) return;
        var star = track switch { <= 4 => track, 6 => 5, 9 => 6, _ => 0 };
        if (star == 0) return;
        Data.Star = star;
        gameplay.EffectStar();
    }

    /// <summary>Mutes the song when its last note ends.</summary>
    public IEnumerator StopAudioSong(NoteData? ntdata)
    {
        const float shortNote = 0.5f, early = 0.1f;
        var seconds = ntdata is { duration: > 0 } ? ntdata.duration : shortNote;
        yield return Wait.Seconds(seconds / Data.Speed - early);
        StarlumeNativeAudio.Instance.PlayChangeSpeedAndVolume(0, 1);
    }

    /// <summary>Lets the events of notes happen when the song comes to them, for notes that nobody presses.</summary>
    public IEnumerator WaitForPressSilentTiles(List<NoteData> _Lndata)
    {
        foreach (var note in _Lndata)
        {
            if (note.noteOrder < tileOderSync - TooOld) continue;
            while (StarlumeNativeAudio.Instance.GetCurrentTimeInClip() < GetFormTime(note)) yield return null;
            IncreasePressSuccess(note);
        }
    }

    /// <summary>Where the note stands in the song's sound, in seconds.</summary>
    public float GetFormTime(NoteData data) => RovevazaZoundControlSyncOp3.GetClipTime(data.timeAppear);
}
