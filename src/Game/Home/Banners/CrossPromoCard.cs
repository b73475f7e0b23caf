/*
 * Fills the promo card from AlbumPromoFeature.Current and runs the configured action on a tap.
 * Refresh copies the texts, colours, pictures and action, while OnEnable lets the background
 * follow the feature's changes until the card is disabled. Without a current feature both leave
 * the card as it is.
 */
using Starlume.Engine;

namespace Starlume;

/// <summary>The song list's card for the album that a live event promotes.</summary>
public sealed class CrossPromoCard : Component
{
    public LoadWebImage logo = null!;
    public UiText textLogo = null!;
    public UiText textDescription = null!;
    public LoadWebImage buttonImage = null!;
    public UiText textButton = null!;
    public LoadWebImage bg = null!;

    /// <summary>The action that the button runs.</summary>
    public string? jsonAction;

    public override void OnEnable()
    {
        if (AlbumPromoFeature.Current is not { } feature) return;
        feature.OnBgChanged += ChangeBg;
        // Unsubscribes from the feature captured here, even if Current is another one by then.
        UntilDisabled(() => feature.OnBgChanged -= ChangeBg);
    }

    public void Refresh()
    {
        if (AlbumPromoFeature.Current is not { } feature) return;
        // Load turns the logo on again only when there is an address, so an old logo does not stay
        // beside the name.
        logo.Node.Active = false;
        // The name also stands in for a logo that cannot be loaded.
        textLogo.Node.Active = !Load(logo, feature.logoUrl, () => textLogo.IfAlive()?.Node.Active = !logo.Picture.Alive());
        textLogo.SetKey(feature.featureName);
        textDescription.SetKey(feature.description);
        textDescription.Color = PartyListener.HextoColor(feature.descriptionColor);
        Load(buttonImage, feature.buttonImgUrl);
        textButton.SetKey(feature.buttonContent);
        textButton.Color = PartyListener.HextoColor(feature.textButtonColor);
        ChangeBg(feature.currentBgUrl);
        jsonAction = feature.buttonAction;
    }

    public void ChangeBg(string? url) => Load(bg, url);

    [Bindable]
    public void Button_OnClick()
    {
        if (string.IsNullOrWhiteSpace(jsonAction)) return;
        ActionSystem.ExecuteAction(jsonAction);
        AnalyticsHelper.CrossPromo_Click(AlbumPromoFeature.Current?.PartyId ?? "");
    }

    /// <summary>
    /// Tells whether a load was begun, not whether it succeeded. A blank address leaves the image
    /// untouched, and onDone is not called.
    /// </summary>
    private static bool Load(LoadWebImage image, string? url, Action? onDone = null)
    {
        if (string.IsNullOrWhiteSpace(url)) return false;
        image.Node.Active = true;
        image.ForceUpdateImgUrl(url, onDone);
        return true;
    }
}
