using System.Text;

namespace Starlume.Engine;

/// <summary>Turns the bytes of a file or a download into an asset, on a worker thread.</summary>
public static class AssetDecoder
{
    private static readonly Dictionary<Type, Func<byte[], string, object>> Decoders = new()
    {
        [typeof(byte[])] = static (bytes, _) => bytes,
        [typeof(string)] = static (bytes, _) => Text(bytes),
        [typeof(Texture)] = Texture.FromBytes,
        [typeof(AudioClip)] = AudioClip.Decode,
        [typeof(AssetBundle)] = AssetBundle.Read,
    };

    public static bool Supports(Type type) => Decoders.ContainsKey(type);

    /// <param name="read">Supplies the bytes; runs on the worker thread too.</param>
    /// <param name="name">Names the asset, and the file in an error.</param>
    public static AssetLoad<object> Decode(Type type, Func<byte[]> read, string name)
    {
        var decode = Decoders[type];
        return new(() => decode(read(), name), static asset => (asset as AssetBundle)?.Mount());
    }

    internal static string Text(byte[] bytes) => Encoding.UTF8.GetString(bytes).TrimStart('\uFEFF');
}
