using Starlume.Engine;

namespace Starlume;

/// <summary>
/// One request for a picture by its address: a URL, a bundle link made by <see cref="InBundle"/>, or the path of a shipped picture.
/// All who ask for an address share one load and one sprite. Screens use it through <see cref="PictureView"/>.
/// </summary>
public sealed class PictureRequest
{
    private const string BundlePrefix = "bundle:";

    private readonly Action<Sprite?> _done;
    private volatile bool _isWanted = true;

    private PictureRequest(Action<Sprite?> done) => _done = done;

    /// <summary>False once the caller has moved on. A shipped picture is then not read; a download still fills the cache.</summary>
    public bool IsWanted { get => _isWanted; set => _isWanted = value; }

    public static string InBundle(string link) => BundlePrefix + link;

    /// <summary>The picture if it is in memory.</summary>
    public static Sprite? Find(string address, int pixels = 0) =>
        ImageFactory.Contains(address) ? ImageFactory.GetWithoutCheck(address) : ShippedPictures.Instance.Find(address, pixels);

    /// <summary>Calls back once, in a later frame; with null if the picture cannot be had.</summary>
    /// <param name="pixels">The side length needed of a shipped picture; 0 for its full size.</param>
    /// <param name="keepsBundleAsset">The asset loader serves later requests for a bundle's sprite from memory.</param>
    public static PictureRequest Start(string address, Action<Sprite?> done, int pixels = 0, bool keepsBundleAsset = true)
    {
        var request = new PictureRequest(done);
        if (Resources2.IsAbsoluteURL(address))
        {
            Resources2.Load_WebCache<Texture>(address, texture => done(ImageFactory.TryGetSprite(address, texture)), _ => done(null))
                ?.globalId = address;
        }
        else if (address.StartsWith(BundlePrefix, StringComparison.Ordinal))
        {
            BundleAssets.Load(address[BundlePrefix.Length..], keepsBundleAsset, (Sprite sprite) => done(sprite), _ => done(null));
        }
        else
        {
            ShippedPictures.Instance.Read(address, pixels, request);
        }

        return request;
    }

    internal void Answer(Sprite? picture) => Callbacks.Run(_done, picture);
}
