using ICSharpCode.SharpZipLib.Zip;
using Starlume.Engine;

namespace Starlume;

public enum ResExtractType { Error, File, Directory }

/// <summary>What an archive was unpacked to.</summary>
public sealed class ExtractInfo
{
    public ResExtractType resultType;
    public List<string>? Directorys;
    public List<string>? Files;

    public string? GetFileExtractPath() => Files?.FirstOrDefault();
}

#pragma warning disable CS8981 // The name is all lower case.

/// <summary>Reads and writes zip archives. An archive can neither write outside its target folder nor unpack without bounds.</summary>
public static class zipit
{
    private const long MaxUnpacked = 128 * 1024 * 1024;
    private const int FolderCompression = 3;

    /// <summary>The content of the first entry. Throws when the archive is cut off, damaged or none at all.</summary>
    public static byte[] UnZip(byte[] archive) => ReadFirst(new MemoryStream(archive)).Content;

    /// <summary>Writes the first entry of an archive into a folder of the data folder.</summary>
    public static void UnZip(string sourcePath, string folderName)
    {
        var folder = Path.Combine(Files.DataFolder, folderName);
        EngineLog.Info(folder);
        var (name, content) = ReadFirst(File.OpenRead(sourcePath));
        Files.Write(Target(folder, name), content);
    }

    /// <summary>Unpacks every file below the folder. A bad archive is logged, gives false and writes nothing.</summary>
    public static bool ExtractZipFileAndSave(byte[] archive, string? password, string outputFolder)
    {
        try
        {
            using var zip = new ZipFile(new MemoryStream(archive)) { Password = password };
            var files = new List<(string Path, byte[] Content)>();
            var room = MaxUnpacked;
            foreach (var entry in zip.Cast<ZipEntry>().Where(entry => entry.IsFile))
            {
                using var stream = zip.GetInputStream(entry);
                files.Add((Target(outputFolder, entry.Name), stream.ReadAtMost(room)));
                room -= files[^1].Content.Length;
            }

            if (!zip.TestArchive(testData: true)) throw new InvalidDataException("The archive is damaged.");
            foreach (var (path, content) in files) Files.Write(path, content);
            return true;
        }
        catch (Exception exception)
        {
            EngineLog.Error($"The archive for '{outputFolder}' is refused: {exception.Message}");
            return false;
        }
    }

    /// <summary>Writes an archive that holds one file.</summary>
    public static void Zip(string sourcePath, string destinationPath) =>
        Pack(destinationPath, zip => Add(zip, sourcePath, Path.GetFileName(sourcePath)));

    /// <summary>Writes an archive of a folder tree, enciphered when there is a password.</summary>
    public static void CreateSample(string outputPath, string? password, string folderPath)
    {
        var files = FilesBelow(folderPath).ToList();
        Pack(outputPath, zip =>
        {
            zip.SetLevel(FolderCompression);
            zip.Password = password;
            foreach (var file in files) Add(zip, file, Path.GetRelativePath(folderPath, file));
        });
    }

    private static (string Name, byte[] Content) ReadFirst(Stream archive)
    {
        using var zip = new ZipInputStream(archive);
        var entry = zip.GetNextEntry() ?? throw new InvalidDataException("The archive has no entry.");
        var content = zip.ReadAtMost(MaxUnpacked);
        // The library does not notice when an uncompressed entry ends early.
        return content.Length >= entry.Size ? (entry.Name, content)
            : throw new InvalidDataException($"The entry '{entry.Name}' is cut off.");
    }

    private static string Target(string folder, string entryName) =>
        Files.Inside(Path.TrimEndingDirectorySeparator(folder), entryName.Replace('\\', '/'))
        ?? throw new InvalidDataException($"The entry '{entryName}' leads out of its folder.");

    private static IEnumerable<string> FilesBelow(string folder) =>
        Directory.GetFiles(folder).Order().Concat(Directory.GetDirectories(folder).Order().SelectMany(FilesBelow));

    private static void Pack(string path, Action<ZipOutputStream> fill) => Files.Write(path, stream =>
    {
        using var zip = new ZipOutputStream(stream) { IsStreamOwner = false };
        fill(zip);
    });

    private static void Add(ZipOutputStream zip, string file, string name)
    {
        using var content = File.OpenRead(file);
        zip.PutNextEntry(new ZipEntry(ZipEntry.CleanName(name)) { DateTime = File.GetLastWriteTime(file), Size = content.Length });
        content.CopyTo(zip);
        zip.CloseEntry();
    }
}
