using System.Globalization;

namespace Starlume.Engine;

/// <summary>The culture of the program, whatever the system's: dates and numbers in files and messages rely on it.</summary>
public static class ProgramCulture
{
    /// <summary>Sets it for this thread and for all that start later.</summary>
    public static void Install() =>
        CultureInfo.DefaultThreadCurrentCulture = CultureInfo.DefaultThreadCurrentUICulture =
            CultureInfo.CurrentCulture = CultureInfo.CurrentUICulture = CultureInfo.GetCultureInfo("en-US");
}
