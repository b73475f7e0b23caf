namespace Starlume.Engine;

/// <summary>The system's audio outputs by name, as the window reports them on the main thread.</summary>
public static class AudioDevices
{
    /// <summary>Returns the name of the output in use; empty without one.</summary>
    public static Func<string> CurrentName { get; set; } = static () => "";

    /// <summary>An output was connected (true) or disconnected (false).</summary>
    public static event Action<string, bool>? Changed;

    public static void Report(string name, bool isConnected) => Changed?.Invoke(name, isConnected);
}
