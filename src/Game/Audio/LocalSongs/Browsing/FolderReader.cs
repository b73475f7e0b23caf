using System.Text.RegularExpressions;

namespace Starlume;

/// <summary>Why a listing or a search shows less than is on the disk.</summary>
[Flags]
public enum BrowseProblems
{
    None = 0,
    Unreadable = 1,
    WrongSize = 2,
    BadLink = 4,
}

/// <summary>One listing or search of the disk. It runs on a worker thread, since a disk may take any time to answer.</summary>
internal sealed partial class FolderReader(IReadOnlySet<string> filters, IReadOnlySet<string> excluded, CancellationToken cancel)
{
    private const int Mebibyte = 1 << 20;
    private static readonly EnumerationOptions Everything = new() { AttributesToSkip = FileAttributes.System, IgnoreInaccessible = false };

    /// <summary>A search begins at "Music", and meets the same folder again under its own name, which may be "music".</summary>
    private readonly HashSet<string> _searchedPaths =
        new(OperatingSystem.IsLinux() ? StringComparer.Ordinal : StringComparer.OrdinalIgnoreCase);

    public BrowseProblems Problems { get; private set; }

    /// <summary>The folders and the audio files of one folder.</summary>
    public List<FileBrowser.FileData> List(string path) => [.. Entries(path).Select(Offer).OfType<FileBrowser.FileData>()];

    /// <summary>Reports each audio file below a folder, once. Links to folders are not followed, so the walk always ends.</summary>
    public void Search(string path, Action<FileBrowser.FileData> onFound)
    {
        if (!Directory.Exists(path) || !_searchedPaths.Add(path)) return;
        foreach (var entry in Entries(path))
        {
            if (cancel.IsCancellationRequested) return;
            if (Offer(entry) is not { } offered) continue;
            if (offered.fileType == FileBrowser.FileData.Type.FILE) onFound(offered);
            else if (entry.LinkTarget == null && !entry.FullName.Contains(".app", StringComparison.Ordinal))
                Search(entry.FullName, onFound);
        }
    }

    /// <summary>Folders before files, each by name. What starts with a dot is for programs, on every system.</summary>
    private List<FileSystemInfo> Entries(string path)
    {
        var entries = new List<FileSystemInfo>();
        try
        {
            entries.AddRange(new DirectoryInfo(path).EnumerateFileSystemInfos("*", Everything));
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            Problems |= BrowseProblems.Unreadable;
            Engine.MainQueue.Post(() => LogV2.Log(LocalSong.LogTag, exception.Message));
        }

        return [.. entries.Where(entry => !entry.Name.StartsWith('.')).OrderBy(entry => entry is FileInfo)
            .ThenBy(entry => entry.Name, StringComparer.OrdinalIgnoreCase)];
    }

    private FileBrowser.FileData? Offer(FileSystemInfo entry)
    {
        try
        {
            if (IsBadLink(entry))
            {
                Problems |= BrowseProblems.BadLink;
                return null;
            }

            if (entry is not FileInfo file)
                return PackageName().IsMatch(entry.Name) ? null : new(entry.Name, entry.FullName, FileBrowser.FileData.Type.FOLDER);
            var extension = file.Extension.ToLowerInvariant();
            if (excluded.Contains(extension) || (filters.Count > 0 && !filters.Contains(extension))) return null;
            var size = LocalAudio.SizeOf(file) / Mebibyte;
            if (size >= FileBrowser.MIN_FILE_SIZE && size <= FileBrowser.MAX_FILE_SIZE)
                return new(file.Name, file.FullName, FileBrowser.FileData.Type.FILE);
            Problems |= BrowseProblems.WrongSize;
            return null;
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            Problems |= entry.LinkTarget == null ? BrowseProblems.Unreadable : BrowseProblems.BadLink;
            return null;
        }
    }

    /// <summary>A link to a folder that holds the link. One that only leads to other links throws.</summary>
    private static bool IsBadLink(FileSystemInfo entry)
    {
        if (entry.LinkTarget == null || entry.ResolveLinkTarget(returnFinalTarget: true) is not { } target) return false;
        var folder = target.FullName.TrimEnd(Path.DirectorySeparatorChar) + Path.DirectorySeparatorChar;
        return entry.FullName.StartsWith(folder, StringComparison.Ordinal);
    }

    /// <summary>Folders of programs, such as "com.example.app".</summary>
    [GeneratedRegex(@"\.\w*\.")]
    private static partial Regex PackageName();
}
