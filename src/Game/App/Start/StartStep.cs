using System.Collections;

namespace Starlume;

/// <summary>One line of <see cref="StartSteps"/>. It returns what the chain must wait for, or null.</summary>
public sealed record StartStep(Func<GameInitializer, IEnumerator?> Start)
{
    /// <summary>The event or the method, by which a retry can resume here.</summary>
    public string Name { get; init; } = "";

    /// <summary>A retry does not repeat it.</summary>
    public bool IsOnce { get; init; }

    /// <summary>The bar moves after it, and the next line runs in the next frame.</summary>
    public bool IsCounted { get; init; }

    /// <summary>Opens a numbered step: logs its event and starts its timer.</summary>
    public static StartStep Event(string name) => Run(chain => chain.BeginStep(name)) with { Name = name };

    public static StartStep Run(Func<GameInitializer, IEnumerator> routine) => new(routine) { Name = routine.Method.Name };

    public static StartStep Run(Action<GameInitializer> work) => new(chain =>
    {
        work(chain);
        return null;
    })
    { Name = work.Method.Name };

    public static StartStep Run(Action work) => Run(_ => work()) with { Name = work.Method.Name };

    public static StartStep Once(Action work) => Run(work) with { IsOnce = true };

    /// <summary>Moves the bar and waits a frame.</summary>
    public static StartStep Tick => new(static _ => null) { IsCounted = true };
}
