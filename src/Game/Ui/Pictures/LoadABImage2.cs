using Starlume.Engine;

namespace Starlume;

/// <summary>A <see cref="PictureView"/> for a sprite in a bundle, loaded whenever it is enabled and the device is online.</summary>
public sealed class LoadABImage2 : PictureView
{
    public string link = "";
    public bool cacheInMemory;

    /// <summary>The loaded sprite keeps its aspect ratio.</summary>
    public bool isForcePreventAspect;

    public bool isLoadSuccess => Picture.Alive();

    protected override bool KeepsBundleAsset => cacheInMemory;

    public override void OnEnable()
    {
        base.OnEnable();
        Load();
    }

    public void Load()
    {
        if (Device.IsOnline && link.Length > 0) Show(PictureRequest.InBundle(link));
    }

    public void UpdateABLink(string? newLink)
    {
        if (string.IsNullOrEmpty(newLink))
        {
            ClearLink(setDefault: defaultSprite.Alive());
        }
        else if (newLink != link)
        {
            Cancel();
            link = newLink;
            Load();
        }
    }

    public void ClearLink(bool setDefault)
    {
        link = "";
        Cancel();
        if (setDefault) ShowDefault();
    }

    protected override void OnShown(UiImage image)
    {
        if (isForcePreventAspect) image.Fit = ImageFit.Inside;
    }
}
