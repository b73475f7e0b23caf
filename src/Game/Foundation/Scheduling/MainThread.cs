using Starlume.Engine;

namespace gc;

/// <summary>Hands work from any thread to the main thread, where it runs in order in the next frame.</summary>
public static class MainThread
{
    public static void Do(Action? action)
    {
        if (action == null) return;
        MainQueue.Post(() =>
        {
            try
            {
                action();
            }
            catch (Exception exception)
            {
                EngineLog.Warning("MainThread.Process() - Execute error: " + exception);
            }
        });
    }
}
