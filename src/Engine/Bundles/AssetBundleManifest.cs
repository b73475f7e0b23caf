using System.Text.Json;

namespace Starlume.Engine;

/// <summary>
/// Lists the bundles of a group with their versions and dependencies. It travels as the only asset of a bundle of its own.
/// </summary>
public sealed class AssetBundleManifest(IReadOnlyDictionary<string, AssetBundleManifest.Entry> bundles)
{
    public const string AssetName = "assetbundlemanifest";

    public sealed record Entry(string Hash, string[]? Dependencies);

    public IEnumerable<string> GetAllAssetBundles() => bundles.Keys;

    /// <summary>Null for a bundle that is not listed.</summary>
    public Hash128? GetAssetBundleHash(string name) => Hash128.TryParse(bundles.GetValueOrDefault(name)?.Hash, out var hash) ? hash : null;

    /// <summary>Direct and indirect dependencies, each once and without the bundle itself.</summary>
    public List<string> GetAllDependencies(string name)
    {
        var found = new List<string> { name };
        var seen = new HashSet<string> { name };
        for (var i = 0; i < found.Count; i++)
        {
            foreach (var dependency in bundles.GetValueOrDefault(found[i])?.Dependencies ?? [])
                if (!string.IsNullOrEmpty(dependency) && seen.Add(dependency)) found.Add(dependency);
        }

        return found[1..];
    }

    /// <summary>The container that carries this manifest under the given manifest name.</summary>
    public BundleFile ToBundle(string name) =>
        new(name, new Dictionary<string, byte[]> { [AssetName + ".json"] = JsonSerializer.SerializeToUtf8Bytes(bundles) });

    internal static AssetBundleManifest Parse(byte[] json) =>
        new(JsonSerializer.Deserialize<Dictionary<string, Entry>>(json) ?? throw new InvalidDataException("the manifest is empty"));
}
