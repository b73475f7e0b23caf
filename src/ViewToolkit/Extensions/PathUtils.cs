/*
 * Builds a file path that does not exist yet by adding random suffixes to the name until one is
 * free.
 */
using Starlume.Engine;

namespace Zelltone.Tindra;

/// <summary>File names that are not taken yet.</summary>
internal static class PathUtils
{
    private const string Alphabet = "ABCDEFGHIJKLMNOPQRSTUVWXYZ0123456789";

    public static string RandomString(int length) =>
        string.Concat(Enumerable.Range(0, length).Select(static _ => Alphabet[Rand.Range(0, Alphabet.Length)]));

    /// <summary>
    /// Creates no file, so the path stays free only until somebody writes there; the plain name is
    /// tried first.
    /// </summary>
    public static string GetUniqueFilePath(string folder, string name, string extension)
    {
        var path = Path.Combine(folder, $"{name}.{extension}");
        while (File.Exists(path)) path = Path.Combine(folder, $"{name}-{RandomString(4)}.{extension}");
        return path;
    }
}
