/*
 * Makes the invariant culture current for this thread and the default for others, before the
 * assembly's other code runs.
 */
using System.Globalization;
using System.Runtime.CompilerServices;

namespace Starlume.SongMaker.Tests;

internal static class AssemblySettings
{
    /// <summary>Scores have a decimal point everywhere.</summary>
    [ModuleInitializer]
    internal static void SetCulture() =>
        CultureInfo.DefaultThreadCurrentCulture = CultureInfo.CurrentCulture = CultureInfo.InvariantCulture;
}
