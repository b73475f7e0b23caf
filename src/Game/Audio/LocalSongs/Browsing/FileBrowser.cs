using System.Collections;
using System.Collections.Concurrent;
using Starlume.Engine;

namespace Starlume;

/// <summary>
/// Finds the player's audio files, folder by folder or by a search of all drives. Both fill one list and announce each change of it.
/// </summary>
public sealed partial class FileBrowser : Component
{
    /// <summary>The files offered, in whole mebibytes.</summary>
    public const float MIN_FILE_SIZE = 1, MAX_FILE_SIZE = 10;

    /// <summary>
    /// Entries that appear one a frame. The rest is out of sight and comes at once, or a large folder would take minutes.
    /// </summary>
    private const int Screenful = 10;

    private static readonly string[] GeneralPaths = ["Music", "Musics", "Download", "Downloads"];
    private static readonly HashSet<string> Filters = [".mp3"];
    private static HashSet<string> _excludedExtensions = [".app"];
    private static FileBrowser? _api;
    private static string _currentPath = "";

    private CancellationTokenSource? _work;
    private bool _isListing;

    public static event Action<List<FileData>>? OnListFileDataChanged;
    public static event Action? OnSearchDone;
    public static event Action? OnRefreshDone;

    /// <summary>The one instance; created on first use and kept across scenes.</summary>
    public static FileBrowser Api => _api.Alive() ? _api : new Node(nameof(FileBrowser)).Add<FileBrowser>();

    public static List<FileData> ListFileData { get; } = [];

    /// <summary>What the last listing or search had to leave out.</summary>
    public static BrowseProblems Problems { get; private set; }

    /// <summary>The folder last listed. Setting it starts a listing, unless one runs.</summary>
    public static string CurrentPath
    {
        get => _currentPath;
        set
        {
            // The end is not trimmed: a folder's name may end in a space.
            if (Api._isListing || GetPathWithoutTrailingDirectorySeparator(value?.TrimStart()) is not { } path) return;
            Api.StartRoutine(Api.List(path, Api.Restart()));
        }
    }

    /// <summary>The list shows the drives.</summary>
    public static bool IsRoot => _currentPath.Length == 0 || (ListFileData.Count > 0 && Drives.Contains(ListFileData[0]));

    public bool IsSearching { get; private set; }

    public override void OnCreate()
    {
        if (_api.Alive())
        {
            LogV2.LogWarning("FileBrowser instance already existed!");
            Destroy();
            return;
        }

        _api = this;
        Node.Keep();
    }

    public override void OnDestroy() => _work?.Cancel();

    public static void GoToRoot()
    {
        // Read each time: a stick may have been plugged in.
        Init();
        Api.Restart();
        OnFilesChanged(Drives);
    }

    public static void OnUpButtonPressed()
    {
        if (_currentPath.Length == 0) return;
        if (Drives.Exists(drive => drive.path == _currentPath)) GoToRoot();
        else if (Path.GetDirectoryName(_currentPath) is { } parent) CurrentPath = parent;
    }

    /// <summary>The callback runs when this search has walked everything, not when it is stopped.</summary>
    public static void StartSearch(Action? onDone)
    {
        if (Drives.Count == 0) Init();
        Api.StartRoutine(Api.Search(onDone, Api.Restart()));
    }

    public void StopSearchFiles()
    {
        if (IsSearching) Restart();
    }

    public void Clear()
    {
        ListFileData.Clear();
        OnListFileDataChanged?.Invoke(ListFileData);
    }

    /// <summary>Shows a copy of the entries, unless there are none.</summary>
    public static void OnFilesChanged(List<FileData>? entries)
    {
        if (entries is not { Count: > 0 }) return;
        var copy = entries.ToArray();
        ListFileData.Clear();
        Append(copy);
    }

    public static void SetExcludedExtensions(IEnumerable<string>? extensions) =>
        _excludedExtensions = [.. (extensions ?? []).Select(extension => extension.ToLowerInvariant())];

    private static void Append(IEnumerable<FileData> entries)
    {
        ListFileData.AddRange(entries);
        OnListFileDataChanged?.Invoke(ListFileData);
    }

    /// <summary>Ends the listing or search that runs, and returns a reader for the next.</summary>
    private FolderReader Restart()
    {
        StopAllRoutines();
        _work?.Cancel();
        _work = new CancellationTokenSource();
        _isListing = false;
        IsSearching = false;
        Problems = BrowseProblems.None;
        return new FolderReader(Filters, _excludedExtensions, _work.Token);
    }

    private IEnumerator List(string path, FolderReader reader)
    {
        _isListing = true;
        _currentPath = path;
        var reading = Background.Run(() => reader.List(path));
        Clear();
        while (!reading.IsCompleted) yield return null;
        var entries = reading.IsCompletedSuccessfully ? reading.Result : [];
        Problems = reading.IsCompletedSuccessfully ? reader.Problems : BrowseProblems.Unreadable;
        foreach (var entry in entries.Take(Screenful))
        {
            Append([entry]);
            yield return null;
        }

        _isListing = false;
        Append(entries.Skip(Screenful));
        OnRefreshDone?.Invoke();
    }

    private IEnumerator Search(Action? onDone, FolderReader reader)
    {
        IsSearching = true;
        Clear();
        var drives = Drives.ConvertAll(drive => drive.path);
        var folders = drives.SelectMany(drive => GeneralPaths.Select(name => Path.Combine(drive, name))).Concat(drives).ToList();
        var found = new ConcurrentQueue<FileData>();
        var walk = Background.Run(() => folders.ForEach(folder => reader.Search(folder, found.Enqueue)));
        while (!walk.IsCompleted || !found.IsEmpty)
        {
            yield return null;
            var batch = new List<FileData>();
            while (found.TryDequeue(out var file)) batch.Add(file);
            if (batch.Count > 0) Append(batch);
        }

        if (walk.Exception != null) LogV2.LogWarning(walk.Exception.GetBaseException());
        Problems = reader.Problems;
        IsSearching = false;
        onDone?.Invoke();
        OnSearchDone?.Invoke();
    }

    /// <summary>An entry of the list: a drive, a folder or an audio file.</summary>
    public sealed class FileData(string name, string path, FileData.Type fileType)
    {
        public enum Type { FILE, FOLDER }

        public string name = name;
        public string path = path;
        public Type fileType = fileType;
    }
}
