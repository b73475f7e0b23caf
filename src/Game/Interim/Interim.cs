// Stands in for services that other parts of the game are about to bring. A type of the same name in the namespace
// Starlume takes its place by itself; this file goes when the last one has come.
global using Starlume.Interim;

using Starlume.Engine;

namespace Starlume.Interim;

public abstract class SingletonMono<T> : Component
    where T : Component, new()
{
    private static readonly PerWorld<T> Singleton = new();

    public static T Instance
    {
        get
        {
            if (!Singleton.Value.Alive())
                Singleton.Value = Scenes.Find<T>() ?? new Node($"[@{typeof(T).Name}]").Add<T>();
            return Singleton.Value!;
        }
    }
}

public abstract class SingletonMonoDontDestroy<T> : Component
    where T : Component, new()
{
    private static readonly PerWorld<T> Singleton = new();

    public static T Instance
    {
        get
        {
            if (Singleton.Value.Alive())
                return Singleton.Value;
            if (Scenes.Find<T>() is { } found)
                return Singleton.Value = found;
            Singleton.Value = new Node($"[@{typeof(T).Name}]").Add<T>();
            Singleton.Value.Node.Keep();
            return Singleton.Value;
        }
    }
}

internal static class LogV2
{
    public static void Log(string text) => EngineLog.Info(text);

    public static void Log(string tag, string text) => EngineLog.Info($"[{tag}] {text}");

    public static void LogWarning(string text) => EngineLog.Warning(text);

    public static void LogError(string text) => EngineLog.Error(text);
}

public static class FileUtilities
{
    public static string GetWritablePath(string name) => Path.Combine(Files.DataFolder, name);

    public static string EncodeData(string text) => Convert.ToBase64String(System.Text.Encoding.UTF8.GetBytes(text));

    public static string DecodeData(string text)
    {
        var bytes = new byte[text.Length];
        return Convert.TryFromBase64String(text, bytes, out var length) ? System.Text.Encoding.UTF8.GetString(bytes, 0, length) : text;
    }
}

internal sealed class GlobalKey
{
    public static GlobalKey Instance { get; } = new();

    public string GetMidiKey() => "a pass phrase for charts";
}

internal sealed class GeoLocationManager
{
    public static GeoLocationManager Instance { get; } = new();

    public string GetCountryCode() => "";
}
