using System.Globalization;
using System.Text.Json;

namespace Starlume.Engine;

/// <summary>Preferences: integers, floats and strings stored by key.</summary>
public static class Prefs
{
    private const double SaveDelay = 2;
    private static readonly Dictionary<string, object> Values = [];
    private static bool _loaded;
    private static double? _due;

    private static string FilePath => Path.Combine(Files.DataFolder, "preferences.json");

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
    public static void SetFloat(string key, float value) => Set(key, double.Parse(value.ToString(CultureInfo.InvariantCulture), CultureInfo.InvariantCulture));
    public static void SetString(string key, string? value) => Set(key, value ?? "");

    public static void Delete(string key)
    {
        Load();
        if (Values.Remove(key)) _due ??= Clock.RealTime + SaveDelay;
    }

    public static void DeleteAll()
    {
        Load();
        Values.Clear();
        _due ??= Clock.RealTime + SaveDelay;
    }

    /// <summary>Writes changes at once; without a call they are written two seconds later.</summary>
    public static void Save()
    {
        if (_due == null) return;
        _due = null;
        try
        {
            Files.Write(FilePath, stream => JsonSerializer.Serialize(stream, Values));
        }
        catch (IOException exception)
        {
            _due = Clock.RealTime + SaveDelay;
            EngineLog.Error($"The preferences cannot be written: {exception.Message}");
        }
    }

    internal static void SaveIfDue()
    {
        if (_due <= Clock.RealTime) Save();
    }

    private static object? Get(string key)
    {
        Load();
        return Values.GetValueOrDefault(key);
    }

    private static void Set(string key, object value)
    {
        Load();
        if (Values.TryGetValue(key, out var old) && old.Equals(value)) return;
        Values[key] = value;
        _due ??= Clock.RealTime + SaveDelay;
    }

    private static void Load()
    {
        if (_loaded) return;
        _loaded = true;
        if (!File.Exists(FilePath)) return;
        try
        {
            using var document = JsonDocument.Parse(File.ReadAllBytes(FilePath));
            foreach (var entry in document.RootElement.EnumerateObject())
            {
                Values[entry.Name] = entry.Value.ValueKind switch
                {
                    JsonValueKind.String => entry.Value.GetString()!,
                    _ when entry.Value.TryGetInt64(out var whole) => whole,
                    _ => entry.Value.GetDouble(),
                };
            }
        }
        catch (JsonException exception)
        {
            var aside = FilePath + ".unreadable";
            File.Copy(FilePath, aside, overwrite: true);
            EngineLog.Error($"The preferences are unreadable and were set aside as '{aside}': {exception.Message}");
        }
    }
}
