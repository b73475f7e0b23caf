using System.Collections.Concurrent;

namespace Starlume.Engine;

/// <summary>What the game ships in "content/Resources", found by path without extension: "fonts/Baloo2-Bold".</summary>
public static class BuiltIn
{
    private static readonly ConcurrentDictionary<(Type, string), object> Loaded = new();
    private static readonly Dictionary<Type, Func<string, object>> Readers = new()
    {
        [typeof(string)] = static file => File.ReadAllText(file),
        [typeof(byte[])] = static file => File.ReadAllBytes(file),
        [typeof(AudioClip)] = static file => AudioClip.Decode(File.ReadAllBytes(file), Path.GetFileNameWithoutExtension(file)),
        [typeof(Font)] = static file => Font.Decode(File.ReadAllBytes(file), Path.GetFileNameWithoutExtension(file)),
        [typeof(Texture)] = Texture.FromFile,
        [typeof(Sprite)] = SpriteFile.Read,
    };

    private static Dictionary<string, List<string>>? _index;

    /// <summary>The asset, loaded once and cached; null if there is none of that name, or if it is broken, which is logged.</summary>
    public static T? Load<T>(string path) where T : class => (T?)Load(path, typeof(T));

    /// <summary>Like <see cref="Load{T}"/>, but a file that is not cached yet is read on a worker thread. Also loads templates.</summary>
    public static AssetLoad<object> LoadAsync(string path, Type type)
    {
        if (type == typeof(Template)) return AssetLoad<object>.Done(Template.TryFindBuiltIn(path));
        return Has(path) && !Loaded.ContainsKey((type, path)) ? new(() => Load(path, type)) : AssetLoad<object>.Done(Load(path, type));
    }

    private static object? Load(string path, Type type)
    {
        if (Loaded.TryGetValue((type, path), out var known) && known is not IDestroyable { IsDestroyed: true }) return known;
        if (FileOf(path, type) is not { } file) return null;
        try
        {
            var asset = Readers.TryGetValue(type, out var read)
                ? read(file)
                : throw new NotSupportedException($"No reader for {type.Name}.");
            Loaded[(type, path)] = asset;
            return asset;
        }
        catch (Exception exception)
        {
            EngineLog.Error($"'{path}' cannot be read as {type.Name}: {exception.Message}");
            return null;
        }
    }

    public static T Need<T>(string path) where T : class =>
        Load<T>(path) ?? throw new FileNotFoundException($"The game ships no {typeof(T).Name} '{path}'.");

    public static bool Has(string path) => Index.ContainsKey(path);

    /// <summary>All paths below a folder, or all there are for an empty one.</summary>
    public static IEnumerable<string> PathsBelow(string folder) =>
        Index.Keys.Where(path => folder.Length == 0 || path.StartsWith(folder.TrimEnd('/') + "/", StringComparison.Ordinal)).Order(
            StringComparer.Ordinal);

    /// <summary>The file behind a path; null when there is none.</summary>
    public static string? FileOf(string path, Type? kind = null)
    {
        if (!Index.TryGetValue(path, out var files)) return null;
        // A text beside a picture of the same name, for instance.
        if (files.Count > 1 && kind != null && Extensions.TryGetValue(kind, out var extensions))
            return files.Find(file => extensions.Contains(Path.GetExtension(file))) ?? files[0];
        return files[0];
    }

    /// <summary>The file extensions that a type of asset prefers.</summary>
    public static Dictionary<Type, string[]> Extensions { get; } = new()
    {
        [typeof(string)] = [".txt", ".json", ".csv", ".xml", ""],
        [typeof(AudioClip)] = [".ogg", ".mp3", ".wav"],
        [typeof(Font)] = [".ttf", ".otf"],
        [typeof(Texture)] = [".png", ".jpg", ".webp"],
        [typeof(Sprite)] = [".png", ".jpg", ".webp"],
    };

    private static Dictionary<string, List<string>> Index => _index ??= BuildIndex();

    private static Dictionary<string, List<string>> BuildIndex()
    {
        var root = Path.Combine(Files.ContentFolder, "Resources");
        var index = new Dictionary<string, List<string>>(StringComparer.Ordinal);
        foreach (var file in Directory.EnumerateFiles(root, "*", SearchOption.AllDirectories).Order(StringComparer.Ordinal))
        {
            var full = Path.GetRelativePath(root, file).Replace('\\', '/');
            Add(SpriteFile.PlainName(full[..^Path.GetExtension(full).Length], out _), file);
            // Some names are asked for with their ending.
            if (Path.HasExtension(full)) Add(full, file);
        }

        return index;

        void Add(string path, string file)
        {
            if (!index.TryGetValue(path, out var files)) index[path] = files = [];
            files.Add(file);
        }
    }
}
