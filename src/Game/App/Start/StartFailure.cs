using System.Collections;
using Starlume.Engine;

namespace Starlume;

/// <summary>Ends the program when its start throws, instead of leaving the splash up. The host then shows <see cref="Message"/>.</summary>
public static class StartFailure
{
    /// <summary>What to tell the player; null while the start has not failed.</summary>
    public static string? Message { get; private set; }

    /// <summary>Reports the exception of a routine that the start cannot do without.</summary>
    public static void Watch(Routine steps) => CoroutineHandler.GetStaticCoroutineRunner().StartRoutine(Follow(steps));

    public static void Report(Exception exception)
    {
        Message ??= $"Starlume could not start: {exception.Message}\n\n"
            + $"If this happens again, a file in the data folder may be damaged:\n{Files.DataFolder}";
        // If the cached remote configuration is the cause, it would stop every later start too.
        Prefs.Delete(FireBaseConfigManager.CONFIG_FIREBASE_LOCAL);
        Prefs.Save();
        World.Quit();
    }

    private static IEnumerator Follow(Routine steps)
    {
        yield return steps;
        if (steps.Error != null) Report(steps.Error);
    }
}
