using System.Numerics;

namespace Starlume.Engine;

/// <summary>Something that knows which size it would like to have.</summary>
public interface IMeasured
{
    /// <param name="width">The width it will get, where it matters to its height; infinite when nothing limits it.</param>
    Vector2 Measure(float width);
}

/// <summary>Lets layout groups and size fitters do their work once a frame, where something changed.</summary>
public static class Layout
{
    /// <summary>The wanted size of a component may have changed.</summary>
    internal static void Changed(Component component) { }

    internal static void Run() { }
}
