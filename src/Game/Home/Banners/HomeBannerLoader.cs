/*
 * Switches between two images, of which EnableBanner turns one on and the other off. SetupUI
 * starts with the built-in one, and Show changes over once LoadCoverManual has a sprite; a blank
 * address changes nothing.
 */
using Starlume.Engine;

namespace Starlume;

/// <summary>Shows a built-in banner until a picture from the web has arrived.</summary>
public sealed class HomeBannerLoader : Component
{
    public UiImage bannerImg = null!;
    public UiImage bannerDefaultImg = null!;
    public Sprite bannerTabletDefault = null!;
    public Sprite bannerPhoneDefault = null!;

    public override void OnCreate() => SetupUI();

    public void SetupUI()
    {
        bannerDefaultImg.Sprite = GlobalService.Instance.isPhone ? bannerPhoneDefault : bannerTabletDefault;
        EnableBanner(false);
    }

    public void EnableBanner(bool isEnabled)
    {
        bannerImg.Node.Active = isEnabled;
        bannerDefaultImg.Node.Active = !isEnabled;
    }

    public void LoadImageUrl(string? url) => LoadCoverManual(url);

    public void LoadCoverManual(string? url)
    {
        if (string.IsNullOrWhiteSpace(url)) return;
        // A sprite that ImageFactory already holds is shown within this call; otherwise Show waits
        // for the load's callback.
        if (ImageFactory.Contains(url)) Show(ImageFactory.GetWithoutCheck(url));
        else Resources2.Load_WebCache<Texture>(url, texture => Show(ImageFactory.TryGetSprite(url, texture)))?.globalId = url;
    }

    private void Show(Sprite sprite)
    {
        // The load can end after the image has been destroyed.
        if (!bannerImg.Alive()) return;
        bannerImg.Sprite = sprite;
        EnableBanner(true);
    }
}
