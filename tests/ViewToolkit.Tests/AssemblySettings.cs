using System.Runtime.CompilerServices;
using Starlume.Engine;

// Tests share the process-wide world and therefore take turns.
[assembly: CollectionBehavior(DisableTestParallelization = true)]

internal static class AssemblySettings
{
    [ModuleInitializer]
    internal static void RememberFreshState() =>
        Statics.Remember(typeof(World).Assembly, typeof(REradiv).Assembly, typeof(AssemblySettings).Assembly);
}
