using System.Runtime.InteropServices;

namespace Starlume.Engine;

/// <summary>The C library's heap, which holds songs and pictures. The program configures it once, at its start.</summary>
public static partial class NativeHeap
{
    private const int MapThreshold = -3; // M_MMAP_THRESHOLD
    private const int LargeBlock = 1 << 18;

    /// <summary>
    /// Lets large blocks go back to the system as soon as they are freed. On Linux the library otherwise takes each freed song as a
    /// sign to keep blocks of that size, and the program grows from song to song.
    /// </summary>
    public static void ReturnLargeBlocks()
    {
        if (!OperatingSystem.IsLinux()) return;
        try
        {
            _ = mallopt(MapThreshold, LargeBlock);
        }
        catch (TypeLoadException)
        {
            // Another C library, which has no such habit.
        }
    }

    /// <summary>Returns the free pages between small blocks to the system.</summary>
    internal static void Trim()
    {
        if (!OperatingSystem.IsLinux()) return;
        try
        {
            _ = malloc_trim(0);
        }
        catch (TypeLoadException)
        {
            // Another C library.
        }
    }

    [LibraryImport("libc.so.6")]
    private static partial int malloc_trim(nuint pad);

    [LibraryImport("libc.so.6")]
    private static partial int mallopt(int parameter, int value);
}
