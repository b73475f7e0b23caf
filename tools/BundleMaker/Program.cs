/*
 * Turns each content folder into one bundle, named by its lower-case path, and hands the bytes to
 * Publish, which writes them for the server and, for marked folders, also as a built-in copy. Main
 * gathers each bundle's hash and dependencies on the way, so the manifest can only be published
 * after the loop. The paths that Publish handles go into a shared set, and whatever else lies in
 * the two output folders is deleted at the end.
 */
using System.Text;
using Starlume.Engine;

namespace Starlume.BundleMaker;

/// <summary>Packs the folders of "content/Bundles" for the server (see the README there). Unchanged bundles are not written again.</summary>
internal static class Program
{
    private const string Platform = "Windows";
    private const string BuiltInMark = "built-in";

    private static int Main(string[] arguments)
    {
        if (arguments is not [var content])
        {
            Console.Error.WriteLine("bundlemaker CONTENT_FOLDER");
            return 2;
        }

        content = Path.GetFullPath(content);
        var sources = Path.Combine(content, "Bundles");
        var served = Path.Combine(content, "Server", "bundles", "unc", Platform);
        var builtIn = Path.Combine(content, "Resources", "ab");
        // Two folders whose paths differ only in case would stop the run here with a duplicate
        // key.
        var folders = Directory.GetDirectories(sources).SelectMany(BundleFolders).ToDictionary(
            folder => Relative(sources, folder).ToLowerInvariant());
        var entries = new SortedDictionary<string, AssetBundleManifest.Entry>(StringComparer.Ordinal);
        var written = new HashSet<string>();
        foreach (var (name, folder) in folders)
        {
            var bundle = new BundleFile(name, ReadFiles(folder));
            var file = bundle.Write();
            var hash = BundleFile.HashOf(file).ToString();
            // Sorted, so that the manifest does not depend on the order in which the file system
            // lists the folders.
            entries[name] =
                new(hash, [.. folders.Keys.Where(other => other != name && Mentions(bundle, other)).Order(StringComparer.Ordinal)]);
            Publish(name, file, File.Exists(Path.Combine(folder, BuiltInMark)) ? hash : null);
        }

        Publish(Platform, new AssetBundleManifest(entries).ToBundle(Platform).Write(), Platform);
        foreach (var stale in new[] { served, builtIn }.SelectMany(AllFiles).Except(written)) File.Delete(stale);
        return 0;

        void Publish(string name, byte[] file, string? builtInName)
        {
            var target = Path.GetFullPath(Path.Combine(served, name + ".z"));
            var stamp = Path.ChangeExtension(target, ".hash");
            // Taken before Scramble, so the stamp holds the same hash as the manifest entry.
            var hash = BundleFile.HashOf(file).ToString();
            BundleTransfer.Scramble(file, name);
            if (!File.Exists(target) || !File.Exists(stamp) || File.ReadAllText(stamp) != hash)
            {
                // The stamp goes last: a run that breaks off between the two writes leaves no
                // matching stamp, and the next run writes the bundle again.
                Files.Write(target, BundleTransfer.Compress(file));
                Files.Write(stamp, hash);
            }

            // Needed for unchanged files too, or the clean-up in Main would delete them.
            written.UnionWith([target, stamp]);
            if (builtInName == null) return;
            var copy = Path.Combine(builtIn, builtInName + ".bytes");
            if (!File.Exists(copy) || !File.ReadAllBytes(copy).SequenceEqual(file)) Files.Write(copy, file);
            written.Add(copy);
        }
    }

    /// <summary>
    /// A folder with a content file directly in it is one bundle, subfolders included; one that
    /// holds only a README.md, say, is searched further down.
    /// </summary>
    private static IEnumerable<string> BundleFolders(string folder) =>
        Directory.EnumerateFiles(folder).Any(IsContent) ? [folder] : Directory.GetDirectories(folder).SelectMany(BundleFolders);

    private static Dictionary<string, byte[]> ReadFiles(string folder) =>
        AllFiles(folder).Where(IsContent).ToDictionary(file => Relative(folder, file), File.ReadAllBytes);

    private static bool IsContent(string file) => Path.GetFileName(file) is not (BuiltInMark or "README.md" or ['.', ..]);

    /// <summary>Whether a template of the bundle names an asset of the other one.</summary>
    private static bool Mentions(BundleFile bundle, string other) => bundle.Entries
        .Where(entry => entry.Key.EndsWith(".xml", StringComparison.Ordinal))
        .SelectMany(entry => Encoding.UTF8.GetString(entry.Value).Split('"', '\'', ' ', ';', ':', '>', '\n'))
        .Any(word => word.StartsWith(other + "/", StringComparison.Ordinal));

    private static string[] AllFiles(string folder) => Directory.GetFiles(folder, "*", SearchOption.AllDirectories);

    private static string Relative(string folder, string path) => Path.GetRelativePath(folder, path).Replace('\\', '/');
}
