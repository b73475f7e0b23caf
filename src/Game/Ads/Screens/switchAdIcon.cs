using Starlume.Engine;

namespace Starlume;

/// <summary>Chooses between two icons of a button that plays an ad. The icon "video" follows the same setting by itself.</summary>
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
