using System.Collections;
using System.Security.Cryptography;
using System.Text;
using Starlume.Engine;
using ChartNote = Starlume.NoteData;

namespace Starlume;

/// <summary>
/// The chart of an imported song. It is generated once and cached in the data folder, so that the song keeps its lanes.
/// The work goes on when the screen that asked for it closes.
/// </summary>
public static class AudioNoteGenerator
{
    /// <summary>Seconds from which a note is held.</summary>
    private const float LongNote = 0.3f;

    private const int Lanes = 4;

    /// <summary>To be raised when the analysis finds better notes, so that charts made before are made anew.</summary>
    private const int Version = 5;

    /// <summary>The chart of the imported song that was last prepared for play.</summary>
    public static SaveNoteData? CurrentNoteData { get; private set; }

    /// <summary>For the import: makes sure that the cache file exists. Returns true when it did already.</summary>
    public static bool GetNoteData(string path, Action? onComplete, Action<string>? onError, Action? onStart,
        Action<float>? onProgress = null)
    {
        if (FileUtilities.IsFileExist(CacheNameOf(path)))
        {
            onComplete?.Invoke();
            return true;
        }

        onStart?.Invoke();
        Async.Api?.StartRoutine(Generate(path, onError, onProgress, (clip, _, isSaved) =>
        {
            clip.Destroy();
            if (isSaved) onComplete?.Invoke();
            else onError?.Invoke("Cannot save the notes!");
        }));
        return false;
    }

    /// <summary>For play: the clip, which the receiver owns, the notes and the tempo.</summary>
    public static void GetNoteData(string path, Action<AudioClip, List<ChartNote>, int>? onComplete, Action<string>? onError) =>
        Async.Api?.StartRoutine(Prepare(path, onError, (clip, chart) =>
        {
            CurrentNoteData = chart;
            if (onComplete == null) clip.Destroy();
            else onComplete(clip, chart.data, chart.bpm);
        }));

    public static IEnumerator ILoadAudioClip(string? path, Action<AudioClip>? onComplete, Action<string>? onError)
    {
        if (!string.IsNullOrEmpty(path)) yield return LocalAudio.Load(path, float.Epsilon, onComplete, onError);
    }

    /// <summary>Gives the raw notes their lanes and kinds, and writes the cache file on a worker thread.</summary>
    /// <param name="writing">The chart must not be changed before this has completed.</param>
    /// <param name="songDate">The cache file is never dated before it, even if that lies in the future.</param>
    public static SaveNoteData CreateSLNoteData(
        AudioClip clip, List<NoteData> notes, string fileName, int bpm, out Task writing, DateTime songDate = default)
    {
        var chart = new SaveNoteData { bpm = bpm, duration = clip.Length };
        chart.data.AddRange(notes.Select((note, index) => new ChartNote
        {
            nodeID = index,
            noteOrder = index,
            timeAppear = note.timeAppear,
            timeAppearScaleApplied = note.timeAppear,
            duration = note.duration,
            durationScaleApplied = note.duration,
            indexTrack = 1,
            laneIndex = Rand.Range(0, Lanes),
            speedBegin = 1,
            type = note.duration >= LongNote ? NoteDataType.Multi : NoteDataType.Single,
        }));
        var target = FileUtilities.GetWritablePath(fileName);
        writing = Background.Run(() =>
        {
            Files.Write(target, JsonMapper.General.Write(chart));
            if (File.GetLastWriteTimeUtc(target) < songDate) File.SetLastWriteTimeUtc(target, songDate);
        });
        return chart;
    }

    /// <summary>The start of the file's name, a hash of its whole path (many albums have a "Track 01"), and the version.</summary>
    public static string CacheNameOf(string path)
    {
        var name = string.Concat(Path.GetFileNameWithoutExtension(path).Where(char.IsLetterOrDigit).Take(40));
        return $"{name}-{Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(LocalAudio.PathOf(path))), 0, 8)}-{Version}.local";
    }

    private static IEnumerator Prepare(string path, Action<string>? onError, Action<AudioClip, SaveNoteData> onReady)
    {
        var cache = FileUtilities.GetWritablePath(CacheNameOf(path));
        // Notes that are older than the song may be those of an earlier mix.
        var reading = Background.Run(() =>
            File.Exists(cache) && File.GetLastWriteTimeUtc(cache) >= File.GetLastWriteTimeUtc(LocalAudio.PathOf(path))
                ? JsonMapper.General.Read<SaveNoteData>(File.ReadAllText(cache))
                : null);
        while (!reading.IsCompleted) yield return null;
        if (reading.Exception != null) LogV2.LogWarning($"{cache} cannot be read: {reading.Exception.GetBaseException().Message}");
        else if (reading.Result is { data.Count: > 0 } cached)
        {
            AudioClip? clip = null;
            yield return ILoadAudioClip(path, loaded => clip = loaded, onError);
            if (!clip.Alive()) yield break;
            if (Math.Abs(clip.Length - cached.duration) < 0.1f)
            {
                onReady(clip, cached);
                yield break;
            }

            // Another song has taken the file's place.
            clip.Destroy();
        }

        yield return Generate(path, onError, null, (clip, chart, _) => onReady(clip, chart));
    }

    /// <param name="onMade">The last argument tells whether the cache file was written.</param>
    private static IEnumerator Generate(
        string path, Action<string>? onError, Action<float>? onProgress, Action<AudioClip, SaveNoteData, bool> onMade)
    {
        (AudioClip Clip, List<NoteData> Notes, int Bpm)? result = null;
        yield return NoteGenerator2.IGetNoteData(path, (clip, notes, bpm) => result = (clip, notes, bpm), onError, onProgress);
        if (result is not { } raw) yield break;
        var songDate = File.GetLastWriteTimeUtc(LocalAudio.PathOf(path));
        var chart = CreateSLNoteData(raw.Clip, raw.Notes, CacheNameOf(path), raw.Bpm, out var writing, songDate);
        while (!writing.IsCompleted) yield return null;
        if (writing.Exception != null) LogV2.LogWarning($"The notes cannot be saved: {writing.Exception.GetBaseException().Message}");
        onMade(raw.Clip, chart, writing.IsCompletedSuccessfully);
    }

    /// <summary>A note as the analysis finds it, without a lane. Times are in seconds.</summary>
    public class NoteData
    {
        public enum Type { Short, Long, Dual_Short, Dual_Long }

        public int id;
        public float duration;
        public float timeAppear;
        public Type type;
    }

    /// <summary>The content of a cache file.</summary>
    public class SaveNoteData
    {
        public int bpm = 60;
        public float duration;
        public List<ChartNote> data = [];
    }
}
