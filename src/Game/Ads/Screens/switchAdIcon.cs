using Starlume.Engine;

namespace Starlume;

/// <summary>Chooses the icon of a button that plays an ad: with the word "Ad", or without it.</summary>
public sealed class switchAdIcon : Component
{
    public List<UiText> _lbTexts = [];
    public Node oldAd = null!;
    public Node newAd = null!;
    public bool isEnabled = true;

    public override void OnCreate()
    {
        if (!isEnabled) return;
        newAd.Active = ConfigManager.Instance.configsFrb.IconPlayAdsWithoutAdsLabel;
        oldAd.Active = !newAd.Active;
    }

    public void ChangeButtonText(string text)
    {
        foreach (var label in _lbTexts) label.Text = text;
    }
}
