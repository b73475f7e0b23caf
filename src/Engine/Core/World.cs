namespace Starlume.Engine;

/// <summary>
/// All mutable state, and the one order in which a frame updates it. The window calls <see cref="Frame"/> for every
/// picture; a test does so by hand. Static state of all our assemblies belongs to the world: see <see cref="Statics"/>.
/// </summary>
public static class World
{
    private const double FixedStep = 0.02;
    private static readonly List<IDestroyable> PendingDestroy = [];
    private static double _fixedRest;

    /// <summary>False from the moment of quitting on, so that late callers create nothing.</summary>
    public static bool IsRunning { get; private set; } = true;
    public static bool IsPaused { get; private set; }
    public static bool IsFocused { get; private set; } = true;
    public static bool QuitRequested { get; private set; }

    /// <summary>Incremented whenever nodes are added, removed or reordered; renderers then sort again.</summary>
    public static int OrderVersion { get; private set; }

    /// <summary>Asks the window to close after this frame.</summary>
    public static void Quit() => QuitRequested = true;

    /// <summary>
    /// One frame: input, queued work, fixed steps, starts, frames, routines, tweens, late frames, layout, end of frame, destruction.
    /// </summary>
    public static void Frame(double seconds)
    {
        AudioOutput.Advance(seconds);
        Clock.Advance(seconds);
        Keys.Advance();
        Touches.Advance();
        Pointer.Route();
        UiFocus.Update();
        UiHover.Update();
        MainQueue.Run();
        for (_fixedRest = Math.Min(_fixedRest + Clock.Delta, 0.1); _fixedRest >= FixedStep; _fixedRest -= FixedStep)
        {
            FrameLists.RunStarts();
            FrameLists.RunFixed();
        }

        FrameLists.RunStarts();
        FrameLists.RunFrames();
        Routines.Run(RoutinePhase.Frame);
        Tween.RunAll();
        FrameLists.RunLate();
        Layout.Run();
        Routines.Run(RoutinePhase.EndOfFrame);
        DestroyPending();
        Prefs.SaveIfDue();
    }

    /// <summary>The window was minimised or shown again. Losing the focus is not a pause.</summary>
    public static void SetPaused(bool paused)
    {
        if (IsPaused == paused) return;
        IsPaused = paused;
        AudioOutput.Mixer.IsPaused = paused;
        if (paused) Touches.CancelAll();
        Notify(c => c.OnAppPause(paused));
        Prefs.Save();
    }

    public static void SetFocused(bool focused)
    {
        if (IsFocused == focused) return;
        IsFocused = focused;
        Notify(c => c.OnAppFocus(focused));
    }

    /// <summary>Ends the world: a pause, so that all is saved, then the quit callback.</summary>
    public static void Shutdown()
    {
        if (!IsRunning) return;
        SetPaused(true);
        Notify(static c => c.OnAppQuit());
        IsRunning = false;
        foreach (var root in SceneTree.AllRoots().ToArray()) root.DestroyNow();
        Prefs.Save();
    }

    internal static void OrderChanged() => OrderVersion++;
    internal static void DestroyLater(IDestroyable destroyable) => PendingDestroy.Add(destroyable);

    private static void DestroyPending()
    {
        // A destroyed object may destroy others.
        for (var i = 0; i < PendingDestroy.Count; i++)
        {
            if (PendingDestroy[i] is Node node) node.DestroyNow();
            else if (PendingDestroy[i] is Component component) component.DestroyNow();
        }

        PendingDestroy.Clear();
    }

    private static void Notify(Action<Component> callback)
    {
        foreach (var component in SceneTree.FindAll<Component>())
            if (component.IsCreated) component.Guard(callback);
    }
}
