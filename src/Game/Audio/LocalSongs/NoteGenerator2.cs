using System.Collections;
using Starlume.Engine;

namespace Starlume;

/// <summary>Turns an audio file into raw notes: one for each peak that <see cref="AudioInfo"/> finds.</summary>
public static class NoteGenerator2
{
    public const int MinSeconds = 30;

    /// <summary>With fewer notes the three stars would be too close together to be earned.</summary>
    private const int MinNotes = 20;

    /// <summary>Takes at least a second, so that the progress display does not just flash. The receiver owns the clip.</summary>
    /// <param name="onProgress">0 to 1, after each stage.</param>
    public static IEnumerator IGetNoteData(
        string? path, Action<AudioClip, List<AudioNoteGenerator.NoteData>, int>? onComplete, Action<string>? onError,
        Action<float>? onProgress = null)
    {
        if (string.IsNullOrEmpty(path)) yield break;
        var second = Wait.RealSeconds(1);
        AudioClip? clip = null;
        onProgress?.Invoke(0.3f);
        yield return LocalAudio.Load(path, MinSeconds, loaded => clip = loaded, onError);
        if (!clip.Alive()) yield break;

        onProgress?.Invoke(0.6f);
        var info = new AudioInfo();
        yield return info.Create(path, clip);
        onProgress?.Invoke(0.8f);
        var search = Background.Run(() => info.GetPerfectPeakNote(info.Data, info.Channels, findFirstBeat: true, minLevel: 0));
        while (!search.IsCompleted) yield return null;
        var peaks = search.IsCompletedSuccessfully ? search.Result : [];
        if (peaks.Count < MinNotes)
        {
            clip.Destroy();
            onError?.Invoke(LocalAudio.AnalysisError + path);
            yield break;
        }

        onProgress?.Invoke(1);
        yield return second;
        var notes = peaks.ConvertAll(peak => new AudioNoteGenerator.NoteData
        {
            timeAppear = (float)peak.begin.timeAppear,
            duration = (float)peak.GetDuration(),
        });
        if (onComplete == null) clip.Destroy();
        else onComplete(clip, notes, info.BPM);
    }
}
