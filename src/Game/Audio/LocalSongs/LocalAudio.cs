using System.Collections;
using Starlume.Engine;

namespace Starlume;

/// <summary>Reads the player's audio files, which may be anything, and explains what was wrong with one. They are only ever read.</summary>
public static class LocalAudio
{
    /// <summary>A longer song would take gigabytes to analyse.</summary>
    public const int MaxMinutes = 20;

    public const string ReadError = "Get audio clip error!";
    public const string LengthError = "====> Get clip info error!\n";
    public const string AnalysisError = "====> Init audio info error!\n";

    private const string Scheme = "file://";
    private const long MaxBytes = 64 << 20;

    public static string UrlOf(string path) => path.StartsWith(Scheme, StringComparison.Ordinal) ? path : Scheme + path;

    public static string PathOf(string url) => UrlOf(url)[Scheme.Length..];

    /// <summary>The size of a file, or of the one that a link leads to. Throws when there is none.</summary>
    public static long SizeOf(FileInfo file) => ((FileInfo?)file.ResolveLinkTarget(returnFinalTarget: true) ?? file).Length;

    /// <summary>What the player is told for an error text of the note generator.</summary>
    public static string Explain(string url, string error)
    {
        var key = error.StartsWith(LengthError, StringComparison.Ordinal) ? "own.length"
            : error.StartsWith(AnalysisError, StringComparison.Ordinal) ? "own.silent"
            : error != ReadError ? "own.not_saved"
            : File.Exists(PathOf(url)) ? "own.damaged" : "own.missing";
        var reason = Localization.Get(key, NoteGenerator2.MinSeconds, MaxMinutes);
        return Localization.Get("788", Path.GetFileNameWithoutExtension(url)) + "\n" + reason;
    }

    /// <summary>Decodes a file on a worker thread and calls exactly one of the callbacks. The receiver owns the clip.</summary>
    internal static IEnumerator Load(string url, float minSeconds, Action<AudioClip>? onComplete, Action<string>? onError)
    {
        var work = Background.Run(() => Decode(PathOf(url)));
        while (!work.IsCompleted) yield return null;
        if (!work.IsCompletedSuccessfully)
        {
            LogV2.LogWarning($"====> Get audio clip error!\n{url}\n{work.Exception?.GetBaseException().Message}");
            onError?.Invoke(ReadError);
        }
        else if (work.Result is { } clip && clip.Length >= minSeconds && clip.Length <= MaxMinutes * 60)
        {
            if (onComplete == null) clip.Destroy();
            else onComplete(clip);
        }
        else
        {
            work.Result?.Destroy();
            onError?.Invoke(LengthError + url);
        }
    }

    /// <summary>Returns null for a file that is too long to be decoded at all.</summary>
    private static AudioClip? Decode(string path)
    {
        var size = SizeOf(new FileInfo(path));
        // Pipes and devices have no size either, and reading them may never end.
        if (size == 0) throw new IOException("The file is empty.");
        if (size > MaxBytes) return null;
        var bytes = File.ReadAllBytes(path);
        return AudioClip.Mp3Seconds(bytes) > MaxMinutes * 60 ? null : AudioClip.Decode(bytes, Path.GetFileNameWithoutExtension(path));
    }
}
