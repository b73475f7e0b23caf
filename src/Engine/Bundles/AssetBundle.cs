namespace Starlume.Engine;

/// <summary>
/// Templates, pictures, sounds, fonts and texts that arrive together from outside. Opening checks and decodes all of it, so that nothing
/// is left to fail or to take time later. While a bundle is open, templates reach its assets as "bundle name/asset name".
/// </summary>
public sealed class AssetBundle : IDestroyable
{
    /// <summary>Pixels and sound samples together: small files must not unpack into all of the memory.</summary>
    private const long MaxDecodedValues = 100_000_000;

    private static readonly List<AssetBundle> Open = [];
    private readonly List<(string Name, object Asset)> _assets = [];

    private AssetBundle(string name, Hash128 hash)
    {
        Name = name;
        Hash = hash;
    }

    public string Name { get; }
    public Hash128 Hash { get; }

    /// <summary>It has been unloaded.</summary>
    public bool IsDestroyed { get; private set; }

    /// <summary>Opens a container without blocking. The error of a refused one names <paramref name="source"/>.</summary>
    /// <param name="expected">The version that it must have, if one is known.</param>
    public static AssetLoad<AssetBundle> LoadFromMemoryAsync(byte[] file, string source, Hash128? expected = null) => new(
        () => Read(file, source) is var bundle && (expected ?? bundle.Hash) == bundle.Hash
            ? bundle
            : throw Refusal(source, "it is not the version that the manifest lists"),
        static bundle => bundle.Mount(), unpacks: true);

    /// <summary>The asset of that name (its path in the bundle, without extension, in any case) and type; null if there is none.</summary>
    public object? LoadAsset(string name, Type type) =>
        _assets.Find(entry => type.IsInstanceOfType(entry.Asset) && entry.Name.Equals(name, StringComparison.OrdinalIgnoreCase)).Asset;

    public T? LoadAsset<T>(string name) where T : class => (T?)LoadAsset(name, typeof(T));

    /// <summary>A picture counts both as a sprite and as a texture, any other plain file both as text and as bytes.</summary>
    public List<(string Name, object Asset)> LoadAllAssets(Type type) => _assets.FindAll(entry => type.IsInstanceOfType(entry.Asset));

    /// <summary>Closes the bundle; what was taken from it stays usable unless <paramref name="unloadAllLoadedObjects"/> is set.</summary>
    public void Unload(bool unloadAllLoadedObjects)
    {
        IsDestroyed = true;
        Open.Remove(this);
        foreach (var (_, asset) in unloadAllLoadedObjects ? _assets : [])
        {
            (asset as Texture)?.Destroy();
            (asset as AudioClip)?.Destroy();
        }

        _assets.Clear();
    }

    /// <summary>An asset of an open bundle by its full path. The bundle with the longest matching name answers. Main thread only.</summary>
    internal static object? Find(string path, Type type) =>
        Open.Where(bundle => bundle.Holds(path)).MaxBy(bundle => bundle.Name.Length)?.AssetAt(path, type);

    /// <summary>The worker thread's half of opening.</summary>
    internal static AssetBundle Read(byte[] file, string source)
    {
        try
        {
            var container = BundleFile.Read(file);
            var bundle = new AssetBundle(container.Name, BundleFile.HashOf(file));
            long size = 0;
            foreach (var path in container.Entries.Keys)
            {
                size += bundle.Decode(path, container.Entries);
                if (size > MaxDecodedValues) throw new InvalidDataException("its pictures and sounds are too large");
            }

            return bundle;
        }
        catch (Exception exception)
        {
            throw Refusal(source, exception.Message);
        }
    }

    /// <summary>The main thread's half: makes the assets reachable, unless a template does what bundles may not.</summary>
    internal void Mount()
    {
        try
        {
            var rules = new BundleRules(
                path => Template.TryFindBuiltIn(path) ?? (Holds(path) ? AssetAt(path, typeof(Template)) as Template : null));
            foreach (var (_, template) in LoadAllAssets(typeof(Template))) rules.Check((Template)template);
        }
        catch (TemplateException exception)
        {
            Unload(unloadAllLoadedObjects: true);
            throw Refusal(Name, exception.Message);
        }

        Open.Insert(0, this);
    }

    private static InvalidDataException Refusal(string name, string reason) => new($"The bundle '{name}' is refused: {reason}");

    private bool Holds(string path) => path.StartsWith(Name + "/", StringComparison.Ordinal);

    private object? AssetAt(string path, Type type) => LoadAsset(path[(Name.Length + 1)..], type);

    /// <summary>Returns the number of pixels or samples.</summary>
    private long Decode(string path, IReadOnlyDictionary<string, byte[]> entries)
    {
        var bytes = entries[path];
        var extension = Path.GetExtension(path).ToLowerInvariant();
        var name = path[..^extension.Length];
        var folder = path[..(path.LastIndexOf('/') + 1)];
        if (BuiltIn.Extensions[typeof(Texture)].Contains(extension))
        {
            var texture = Texture.FromBytes(bytes, name[folder.Length..]);
            var sprite = SpriteFile.FromBundle(texture, entries.GetValueOrDefault(folder + SpriteFile.NotesFile));
            _assets.AddRange((folder + sprite.Name, sprite), (folder + sprite.Name, texture));
            return (long)texture.Width * texture.Height;
        }

        if (BuiltIn.Extensions[typeof(AudioClip)].Contains(extension))
        {
            var clip = AudioClip.Decode(bytes, name);
            _assets.Add((name, clip));
            return (long)clip.Samples * clip.Channels;
        }

        if (extension == ".xml") _assets.Add((name, Template.Parse($"{Name}/{name}", AssetDecoder.Text(bytes))));
        else if (BuiltIn.Extensions[typeof(Font)].Contains(extension)) _assets.Add((name, Font.Decode(bytes, name)));
        else if (name == AssetBundleManifest.AssetName) _assets.Add((name, AssetBundleManifest.Parse(bytes)));
        else if (path != folder + SpriteFile.NotesFile) _assets.AddRange((name, AssetDecoder.Text(bytes)), (name, bytes));
        return 0;
    }
}
