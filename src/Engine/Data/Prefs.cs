using System.Globalization;
using System.Text.Json;
using System.Text.Json.Nodes;

namespace Starlume.Engine;

/// <summary>Preferences: integers, floats and strings stored by key.</summary>
public static partial class Prefs
{
    private const double SaveDelay = 2;
    private static readonly Dictionary<string, object> Values = [];
    private static bool _loaded;
    private static double? _due;

    /// <summary>The file could not be read in this run, so all values began at their defaults.</summary>
    public static bool WereLost { get; private set; }

    /// <summary>Why the last write failed; null when it succeeded.</summary>
    public static string? SaveError { get; private set; }

    private static string FilePath => Path.Combine(Files.DataFolder, "preferences.json");

    /// <summary>The file before the last write. The preferences also hold what proves to servers who the player is.</summary>
    private static string PreviousPath => FilePath + ".previous";

    public static int GetInt(string key, int fallback = 0) => Get(key) is long number ? (int)number : fallback;
    public static float GetFloat(string key, float fallback = 0) => Get(key) switch
    {
        double number => (float)number,
        long number => number,
        _ => fallback,
    };

    public static string GetString(string key, string fallback = "") => Get(key) as string ?? fallback;
    public static bool Has(string key) => Get(key) != null;

    public static void SetInt(string key, int value) => Set(key, (long)value);
    public static void SetString(string key, string? value) => Set(key, value ?? "");

    /// <summary>JSON has no NaN or infinity, so such a value deletes the key.</summary>
    public static void SetFloat(string key, float value)
    {
        if (float.IsFinite(value)) Set(key, double.Parse(value.ToString(CultureInfo.InvariantCulture), CultureInfo.InvariantCulture));
        else Delete(key);
    }

    public static void Delete(string key)
    {
        Load();
        bool isRemoved;
        lock (Values) isRemoved = Values.Remove(key);
        if (isRemoved) _due ??= Clock.RealTime + SaveDelay;
    }

    public static void DeleteAll()
    {
        Load();
        lock (Values) Values.Clear();
        _due ??= Clock.RealTime + SaveDelay;
    }

    /// <summary>Writes changes at once; without a call they are written two seconds later.</summary>
    public static void Save()
    {
        if (!FinishWriting()) _due ??= Clock.RealTime;
        if (_due == null) return;
        _due = null;
        try
        {
            Files.Write(FilePath, stream => JsonSerializer.Serialize(stream, Values), PreviousPath);
            SaveError = null;
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            _due = Clock.RealTime + SaveDelay;
            if (SaveError == null) EngineLog.Error($"The preferences cannot be written: {exception.Message}");
            SaveError = exception.Message;
        }
    }

    private static object? Get(string key)
    {
        Load();
        // Analytics events read their ids on any thread.
        lock (Values) return Values.GetValueOrDefault(key);
    }

    private static void Set(string key, object value)
    {
        Load();
        if (Values.TryGetValue(key, out var old) && old.Equals(value)) return;
        lock (Values) Values[key] = value;
        _due ??= Clock.RealTime + SaveDelay;
    }

    private static void Load()
    {
        if (_loaded) return;
        _loaded = true;
        foreach (var path in (string[])[FilePath, PreviousPath])
        {
            if (!File.Exists(path)) continue;
            try
            {
                foreach (var (key, node) in JsonTree.ParseObject(File.ReadAllText(path)))
                    if (ValueOf(node as JsonValue) is { } value) Values[key] = value;
                WereLost = false;
                return;
            }
            catch (Exception exception) when (exception is JsonException or IOException or UnauthorizedAccessException)
            {
                WereLost = true;
                EngineLog.Error($"The preferences are unreadable and {SetAside(path)}: {exception.Message}");
            }
        }
    }

    /// <summary>Null for anything but a text or a finite number.</summary>
    private static object? ValueOf(JsonValue? value) =>
        value == null ? null
        : value.TryGetValue(out string? text) ? text
        : value.TryGetValue(out long whole) ? whole
        : value.TryGetValue(out double number) && double.IsFinite(number) ? (object)number : null;

    private static string SetAside(string path)
    {
        var aside = path + ".unreadable";
        try
        {
            File.Move(path, aside, overwrite: true);
            return $"were set aside as '{aside}'";
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            return "cannot be set aside";
        }
    }
}
