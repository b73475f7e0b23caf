/*
 * Works out the addresses and file names of bundles and manifests from the current
 * R2_AssetBundle.mode, and runs the two steps that both of their loaders share. Unpack turns a
 * download into a cache file; Open reads a cached or built-in file and hands over the bundle in
 * it. A cache file stays scrambled: Unpack undoes only the packing for the transfer, and Open
 * unscrambles in memory.
 */
using System.Collections;
using Starlume.Engine;

namespace Starlume;

/// <summary>Where bundles and manifests lie (on the server, in the cache, built in), and how their files get there and are read.</summary>
internal static class BundleStore
{
    public const string EmptyFile = "LoadFromBytes error - bytes is null or empty!";
    private const string BuiltInFolder = "ab/";

    /// <summary>
    /// Creating a folder that exists changes nothing, so each use finds the folder in place.
    /// </summary>
    public static string CacheFolder => Directory.CreateDirectory(Files.DataFolder).FullName + "/";
    public static string CacheExtension => IsScrambled ? ".c" : "";

    private static bool IsScrambled => ((int)R2_AssetBundle.mode & R2_AssetBundle.MODE_ENCRYPT) != 0;
    private static bool IsRecompressed => ((int)R2_AssetBundle.mode & R2_AssetBundle.MODE_RECOMPRESS) != 0;
    /// <summary>
    /// The default mode 25 is 1 + 8 + 16, so its downloads end in ".z", while the cache files end
    /// in ".c" because the packing is gone by then.
    /// </summary>
    private static string TransferExtension => IsScrambled ? (IsRecompressed ? ".z" : ".c") : IsRecompressed ? ".r" : "";

    private static string Subfolder
    {
        get
        {
            // The low three bits hold the compression: 27 & 7 is 3, which gives "lzma". 0 and 4 to
            // 7 fall through to the warning.
            if (((int)R2_AssetBundle.mode & 7) is >= 1 and <= 3 and var compression) return new[] { "unc", "lz4", "lzma" }[compression - 1];
            LogV2.LogWarning("Invalid mode : " + R2_AssetBundle.mode);
            return "m";
        }
    }

    public static string Url(string basePath, string name, string suffix) =>
        $"{basePath}{Subfolder}/{R2_Platform.PlatformName}/{name}{TransferExtension}{suffix}";

    /// <summary>A manifest's name comes from a link, so it is escaped to stay one file name.</summary>
    public static string CacheFile(string hashOrName) => CacheFolder + Uri.EscapeDataString(hashOrName) + CacheExtension;

    public static string? BuiltInFile(string hashOrName) => BuiltIn.FileOf(BuiltInFolder + hashOrName);

    /// <summary>Unpacks a download into its cache file, on a worker thread and no more than one a frame.</summary>
    public static IEnumerator Unpack(byte[] download, string cacheFile, Action<string> onError)
    {
        // Read once, so that the wait, the worker and the load's flag agree even if the mode
        // changes meanwhile.
        var isPacked = IsRecompressed;
        while (isPacked && !Resources2.TakeDecompressTurn()) yield return new R2_WaitNFrame();
        if (isPacked) AnalyticsHelper.SetCrashlyticsKey("DecompressFile_fileLength", EventText.Of(download.Length));
        var work = new AssetLoad<string>(() =>
        {
            if (isPacked) Decompress(download, cacheFile);
            else Files.Write(cacheFile, download);
            return cacheFile;
        }, unpacks: isPacked);
        yield return work;
        if (work.Error != null) onError(work.Error);
    }

    /// <summary>Reads, unscrambles and opens a file; exactly one of the callbacks runs.</summary>
    public static IEnumerator Open(
        string file, string name, Hash128? hash, Action<float>? onProgress, Action<AssetBundle> onOpened, Action<string> onError)
    {
        byte[] bytes = [];
        var read = new R2_ReadAllBytesAsync(file, content => bytes = content).SetOnProgress(onProgress);
        yield return read;
        if (read.isError || bytes.Length == 0)
        {
            if (!read.isError) LogV2.LogWarning(EmptyFile);
            onError(read.isError ? read.error : EmptyFile);
            yield break;
        }

        // Has to come before the load, which takes the same array.
        if (IsScrambled) Resources2.Crypt(bytes, name);
        var open = AssetBundle.LoadFromMemoryAsync(bytes, name, hash);
        yield return new R2_AsyncOperation<AssetLoad<AssetBundle>>(open);
        if (open.Asset.Alive()) onOpened(open.Asset);
        else onError($"{open.Error} - bytes: {bytes.Length}");
    }

    private static void Decompress(byte[] download, string cacheFile)
    {
        var temporary = cacheFile + ".temp";
        try
        {
            Files.Write(temporary, download);
            Resources2.DecompressFile(temporary, cacheFile);
        }
        finally
        {
            // Runs after a failure too, so a download that cannot be unpacked leaves no temporary
            // file behind.
            Files.Delete(temporary);
        }
    }
}
