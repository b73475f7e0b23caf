using System.Collections;
using Starlume.Engine;

namespace Starlume;

/// <summary>For testers: whether the song stands where its notes do.</summary>
public partial class InGameUIControllerSyncOp3
{
    /// <summary>Logs for each note, one in a frame, where the song is and where the note stands in it.</summary>
    public IEnumerator WaitForPressSilentTiles2(List<NoteData> _Lndata)
    {
        if (_Lndata.Count == 0) yield break;
        LogV2.Log($"_Lndata {_Lndata.Count} {_Lndata[0].noteOrder}");
        foreach (var note in _Lndata)
        {
            if (note.noteOrder < tileOderSync - TooOld)
            {
                LogV2.Log("_Lndata[i].noteOrder " + note.noteOrder);
                continue;
            }

            LogV2.LogWarning(
                $"{note.noteOrder} WaitForPressSilentTiles {StarlumeNativeAudio.Instance.GetCurrentTimeInClip()} -- {GetFormTime(note)}");
            yield return null;
        }
    }

    /// <summary>Logs ten of the song's first notes.</summary>
    public void test()
    {
        const int times = 10, notes = 10;
        if (Data.notesData is not { Count: > 0 } all) return;
        for (var i = 0; i < times; i++)
        {
            var index = Rand.Range(0, Math.Min(notes, all.Count));
            LogV2.Log(index.ToString(System.Globalization.CultureInfo.InvariantCulture));
            StartRoutine(WaitForPressSilentTiles2([all[index]]));
        }
    }
}
