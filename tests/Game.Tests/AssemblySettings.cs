/*
 * Prepares the test assembly once, before its other code runs. The culture and the decoded files
 * are installed first, and only then are the assemblies with static state handed to
 * Statics.Remember.
 */
using System.Reflection;
using System.Runtime.CompilerServices;
using Starlume.Engine;

// Tests share the process-wide world and therefore take turns.
[assembly: CollectionBehavior(DisableTestParallelization = true)]
[assembly: TestCaseOrderer("Starlume.Game.Tests.Shard", "Starlume.Game.Tests")]

internal static class AssemblySettings
{
    [ModuleInitializer]
    internal static void RememberFreshState()
    {
        ProgramCulture.Install();
        Starlume.Game.Tests.DecodedFiles.Install();
        // Loaded by name, since no type of it is used here.
        var game = Assembly.Load("Starlume.Game");
        Statics.Remember(typeof(World).Assembly, typeof(Music.QVN.QVNSDK).Assembly, typeof(Zelltone.Tindra.REradiv).Assembly, game,
            typeof(AssemblySettings).Assembly);
    }
}
