using Starlume.Engine;

namespace Starlume;

/// <summary>
/// Shows the picture of an address (see <see cref="PictureRequest"/>) on an image. The latest address wins, so a late picture never
/// lands on a recycled row. Until it is there the image shows the default sprite, or nothing.
/// </summary>
public class PictureView : Component
{
    /// <summary>An image without a sprite would draw a plain shape; one with a destroyed sprite draws nothing.</summary>
    private static Sprite? _blank;

    private PictureRequest? _request;

    /// <summary>The image on the same node when unset.</summary>
    public UiImage? img;

    public Sprite? defaultSprite;

    /// <summary>How sharp a shipped picture has to be, in pixels a side; 0 for its full size.</summary>
    public int pixels;

    /// <summary>A picture that had to be loaded fades in over this time.</summary>
    public float fadeSeconds;

    /// <summary>The picture of <see cref="Address"/> is on the image now.</summary>
    [Authored] public Signal Shown { get; } = new();

    public string Address { get; private set; } = "";

    /// <summary>The picture of the address; null while it is missing.</summary>
    public Sprite? Picture { get; private set; }

    protected virtual bool KeepsBundleAsset => true;

    /// <summary>The view on the image's node, added if there is none.</summary>
    public static PictureView On(UiImage image) => image.Node.GetOrAdd<PictureView>();

    public UiImage? GetImage() => img ??= Get<UiImage>();

    /// <summary>An empty address shows the default sprite.</summary>
    /// <param name="onDone">Called once in every case: also after a failure, and when another address has taken over.</param>
    public void Show(string? address, Action? onDone = null)
    {
        Cancel();
        Address = address ?? "";
        var known = Address.Length > 0 ? PictureRequest.Find(Address, pixels) : null;
        if (known.Alive()) Apply(known, seconds: 0);
        else ShowDefault();
        if (known.Alive() || Address.Length == 0)
        {
            onDone?.Invoke();
            return;
        }

        PictureRequest? request = null;
        _request = request = PictureRequest.Start(Address, picture =>
        {
            if (_request == request && !IsDestroyed && picture.Alive()) Apply(picture, fadeSeconds);
            onDone?.Invoke();
        }, pixels, KeepsBundleAsset);
    }

    /// <summary>Forgets the address: the image stays as it is, whatever is still on its way.</summary>
    public void Cancel()
    {
        _request?.IsWanted = false;
        _request = null;
        Address = "";
        Picture = null;
        Tween.Kill(this, complete: true);
    }

    public override void OnEnable()
    {
        ShippedPictures.Views.Add(this);
        UntilDisabled(() => ShippedPictures.Views.Remove(this));
    }

    /// <summary>The caches may have dropped the picture while the view was hidden.</summary>
    public override void OnLateFrame()
    {
        if (Picture is { IsDestroyed: true }) Show(Address);
    }

    public override void OnDestroy() => _request?.IsWanted = false;

    protected void ShowDefault()
    {
        if (_blank is not { IsDestroyed: true })
        {
            _blank = new Sprite(new Texture(1, 1));
            _blank.Destroy();
        }

        GetImage().IfAlive()?.Sprite = defaultSprite.IfAlive() ?? _blank;
    }

    protected virtual void OnShown(UiImage image) { }

    private void Apply(Sprite picture, float seconds)
    {
        if (GetImage().IfAlive() is not { } image) return;
        Picture = picture;
        image.Sprite = picture;
        OnShown(image);
        if (seconds > 0)
        {
            image.FadeTo(image.Alpha, seconds).RealTime().For(this);
            image.Alpha = 0;
        }

        Shown.Raise();
    }
}
