using Starlume.Engine;

namespace Starlume;

/// <summary>
/// The loader's way with its callers' callbacks: none is added twice, and one that throws stops neither the rest nor the loader.
/// </summary>
internal static class Callbacks
{
    public static void Add<T>(ref T? list, T? callback) where T : Delegate =>
        list = (T?)Delegate.Combine(Delegate.Remove(list, callback), callback);

    public static void Run(Action? list)
    {
        foreach (var callback in Delegate.EnumerateInvocationList(list)) Guard(static action => action(), callback);
    }

    public static void Run<T>(Action<T>? list, T value)
    {
        foreach (var callback in Delegate.EnumerateInvocationList(list)) Guard(callback, value);
    }

    private static void Guard<T>(Action<T> callback, T value)
    {
        try
        {
            callback(value);
        }
        catch (Exception exception)
        {
            EngineLog.Exception(exception);
        }
    }
}
