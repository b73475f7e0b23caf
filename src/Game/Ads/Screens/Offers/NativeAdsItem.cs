using Starlume.Engine;

namespace Starlume;

/// <summary>The slot of a native ad, filled from the game's own <see cref="NativeAdConfig"/> or else with a promotion row.</summary>
public sealed class NativeAdsItem : Component
{
    public UiText title = null!;
    public UiText subtitle = null!;
    public UiText callToAction = null!;
    public UiText socialContext = null!;
    public UiImage iconImage = null!;
    public ItemCrossPromotionSongList crossObj = null!;
    public Node nativeadsObj = null!;

    /// <summary>A network's ad fills the slot.</summary>
    [NotAuthored] public bool isAdsLoaded;

    private string? _url;

    private static NativeAdConfig? Config => ConfigManager.Instance.configs.crosspromotion;

    public override void OnStart()
    {
        if (Config is { currentcross: null }) Config.ResetAndRandomNewCross();
        nativeadsObj.Active = Config?.currentcross != null;
        crossObj.Node.Active = !nativeadsObj.Active && crossObj.RanCross();
        if (nativeadsObj.Active) LoadCrossPromotion();
    }

    public void LoadCrossPromotion()
    {
        if (isAdsLoaded || Config == null) return;
        if (Config.currentcross is not { } record)
        {
            LogV2.LogError("null");
            return;
        }

        title.Text = record.title ?? "";
        subtitle.Text = Localized(record.subtitle);
        callToAction.Text = Localized(record.textbtn);
        socialContext.Text = Localized(record.socialcontext);
        _url = record.googleplayURL;
        PictureView.On(iconImage).Show(record.iconURL);
    }

    [Bindable]
    public void OnInhouseNativeAdClicked()
    {
        Device.OpenUrl(string.IsNullOrEmpty(_url) ? Deployment.FanPage : _url);
        Config?.ResetAndRandomNewCross();
        LoadCrossPromotion();
    }

    private static string Localized(string? key) => string.IsNullOrEmpty(key) ? "" : Localization.Get(key);
}

/// <summary>Shows the native ad slot to testers; no screen of the players has one.</summary>
public sealed class NativeAdPreview : StateView;
