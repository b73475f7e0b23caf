namespace Starlume.Engine;

/// <summary>Lets layout groups and size fitters do their work once a frame, where something changed.</summary>
public static class Layout
{
    internal static void Run() { }
}
