using System.Globalization;
using Starlume.Engine;

namespace Starlume;

/// <summary>Small helpers that many screens and services share.</summary>
public static class Helpers
{
    public static void Callback(Action? completion) => completion?.Invoke();

    public static void CallbackWithValue<T>(Action<T>? completion, T value) => completion?.Invoke(value);
    public static void CallbackWithValue<T1, T2>(Action<T1, T2>? completion, T1 a, T2 b) => completion?.Invoke(a, b);
    public static void CallbackWithValue<T1, T2, T3>(Action<T1, T2, T3>? completion, T1 a, T2 b, T3 c) => completion?.Invoke(a, b, c);

    public static void CallbackWithValue<T1, T2, T3, T4>(Action<T1, T2, T3, T4>? completion, T1 a, T2 b, T3 c, T4 d) =>
        completion?.Invoke(a, b, c, d);

    /// <summary>The value of exactly this name; otherwise the default.</summary>
    public static T StringToEnum<T>(string? text, T defaultValue) where T : struct, Enum
    {
        if (string.IsNullOrEmpty(text)) return defaultValue;
        if (Enum.GetNames<T>().Contains(text)) return Enum.Parse<T>(text);
        LogV2.Log(text + " undefined");
        return defaultValue;
    }

    public static HashSet<T> ToHashSet<T>(IEnumerable<T>? list) => list == null ? [] : [.. list];

    public static void Shuffle<T>(IList<T> list) => Rand.Shuffle(list);

    /// <summary>A whole number from the query of a URL, or -1.</summary>
    public static int GetParamValueInUrl(string url, string name)
    {
        try
        {
            return int.Parse(new Uri(url).ParseQueryString()[name], CultureInfo.InvariantCulture);
        }
        catch (Exception exception) when (exception is FormatException or KeyNotFoundException or OverflowException or ArgumentException)
        {
            LogV2.LogWarning(exception.Message);
            return -1;
        }
    }

    /// <summary>The name under which the file behind a URL is kept: "songs.txt?v=3" of version 12 gives "songs_v_3_12".</summary>
    public static string GetFileNameInUrl(string url, string version)
    {
        var name = url[(url.LastIndexOf('/') + 1)..].Replace(".txt", "").Replace('?', '_').Replace('=', '_').Replace('&', '_');
        return string.IsNullOrEmpty(version) ? name : $"{name}_{version}";
    }

    public static string ValidatePath(string? text) =>
        string.IsNullOrEmpty(text) ? "" : text.Replace("\"", "").Replace(",", "").Replace("%", "").Trim();

    /// <summary>Where a compressed form is asked for by "type", the address of that form and its kind.</summary>
    public static string ProcessURL(string url, out string compressionType)
    {
        compressionType = new Uri(url).ParseQueryString().GetValueOrDefault("type", "");
        return compressionType.Length == 0 ? url : $"{url[..url.LastIndexOf('.')]}.{compressionType}";
    }

    /// <summary>Names every song whose times cannot be read; for those who make song tables.</summary>
    public static void ValidateSongConfig(IEnumerable<(string songName, string str_SongClip)> songs, string fileName)
    {
        foreach (var song in songs)
            foreach (var time in song.str_SongClip.Split(';'))
                if (!float.TryParse(time, NumberStyles.Float, CultureInfo.InvariantCulture, out _))
                    LogV2.LogError($"[Editor] Error parse str_SongClip: {song.songName}\n{fileName}", verbose: true);
    }

    /// <summary>Pairs of hexadecimal digits as the bytes of a number, the first pair the lowest.</summary>
    public static int ColorFromHex(string text)
    {
        var value = 0u;
        for (var i = 0; i + 1 < text.Length && i < 8; i += 2)
            value |= uint.Parse(text.AsSpan(i, 2), NumberStyles.HexNumber, CultureInfo.InvariantCulture) << (i * 4);
        return (int)value;
    }
}
