using System.Diagnostics;
using System.Globalization;

namespace Starlume.Engine;

public enum Reach { Offline, Carrier, Local }

/// <summary>What the game may know of the machine it runs on.</summary>
public static partial class Device
{
    private const string IdKey = "device_id";

    /// <summary>Set by testers and tests: the game then behaves as without a connection.</summary>
    public static bool IsForcedOffline { get; set; }

    /// <summary>Whether the machine has a network; a test sets its own.</summary>
    public static Func<bool> HasNetwork { get; set; } = System.Net.NetworkInformation.NetworkInterface.GetIsNetworkAvailable;

    /// <summary>Whether the machine itself has a network. Unlike <see cref="HasNetwork"/> it ignores the game's own server.</summary>
    public static Func<bool> IsInNetwork { get; set; } = System.Net.NetworkInformation.NetworkInterface.GetIsNetworkAvailable;

    public static Reach Reach => !IsForcedOffline && HasNetwork() ? Reach.Local : Reach.Offline;

    public static bool IsOnline => Reach != Reach.Offline;

    /// <summary>The English name of the system's language, the two kinds of Chinese told apart.</summary>
    public static string Language { get; set; } = SystemLanguage();

    public static string Region { get; set; } = SystemRegion();

    public static int MemoryMegabytes => (int)(GC.GetGCMemoryInfo().TotalAvailableMemoryBytes / (1024 * 1024));

    /// <summary>Free space on the disk of the data folder; a test sets its own.</summary>
    public static Func<long> FreeMegabytes { get; set; } = SystemFreeMegabytes;

    /// <summary>An id of this installation, made at its first start.</summary>
    public static string Id => Prefs.GetString(IdKey) is { Length: > 0 } id ? id : MakeId();

    /// <summary>Brings the program's window to the front, as far as the system allows.</summary>
    public static Action ShowWindow { get; set; } = static () => { };

    /// <summary>Raised with the link when no browser opened it.</summary>
    public static event Action<Uri>? LinkFailed;

    /// <summary>Opens a page in the browser. Only absolute http and https links are opened; returns false for anything else.</summary>
    public static bool OpenUrl(string? link)
    {
        if (!Uri.TryCreate(link, UriKind.Absolute, out var uri) || uri.Scheme is not ("http" or "https")) return false;
        if (Opener(uri)) return true;
        LinkFailed?.Invoke(uri);
        return false;
    }

    /// <summary>How a checked link is opened.</summary>
    public static Func<Uri, bool> Opener { get; set; } = static uri =>
    {
        try
        {
            using var process = Process.Start(new ProcessStartInfo(uri.AbsoluteUri) { UseShellExecute = true });
            return true;
        }
        catch (Exception exception)
        {
            EngineLog.Warning($"No browser opens: {exception.Message}");
            return false;
        }
    };

    private static string MakeId()
    {
        var id = Guid.NewGuid().ToString("N");
        Prefs.SetString(IdKey, id);
        return id;
    }

    /// <summary>Where the system does not tell, as for a network share on Windows, there is room enough.</summary>
    private static long SystemFreeMegabytes()
    {
        var folder = Files.DataFolder;
        try
        {
            // On Windows a volume is named by its root; elsewhere one can be mounted at any folder.
            return new DriveInfo(
                System.OperatingSystem.IsWindows() ? Path.GetPathRoot(folder)! : folder).AvailableFreeSpace / (1024 * 1024);
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException or ArgumentException)
        {
            return int.MaxValue;
        }
    }

    private static string SystemLanguage()
    {
        var culture = CultureInfo.InstalledUICulture;
        if (culture.TwoLetterISOLanguageName == "zh")
            return culture.Name.Contains("Hant") || culture.Name is "zh-TW" or "zh-HK" or "zh-MO" ? "Chinese (Traditional)"
                : "Chinese (Simplified)";
        while (!culture.IsNeutralCulture && culture.Parent.Name.Length > 0) culture = culture.Parent;
        return culture.Name.Length == 0 ? "English" : culture.EnglishName;
    }

    private static string SystemRegion()
    {
        var name = CultureInfo.InstalledUICulture.Name;
        return name.Contains('-') ? name[(name.LastIndexOf('-') + 1)..] : "US";
    }
}
