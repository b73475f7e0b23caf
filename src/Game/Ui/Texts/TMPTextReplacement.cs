using Starlume.Engine;

namespace Starlume;

/// <summary>
/// Adapts its node's label to a language with a script of its own, shortly after it starts. If that font is not loaded yet, the label
/// is replaced by a <see cref="TextZel"/>, so do not keep a reference to it.
/// </summary>
public sealed class TMPTextReplacement : Component
{
    private const float Delay = 0.1f;

    public UiText? tmpText;
    public bool shouldBoldAfterReplaced;

    public static bool ShouldReplace() => TMPFontAssetDownloader.IsSpecialFontLanguage();

    public override void OnStart() => Tween.Call(this, Delay, Adapt);

    private void Adapt()
    {
        tmpText ??= Get<UiText>();
        if (!tmpText.Alive() || !ShouldReplace()) return;
        if (shouldBoldAfterReplaced && tmpText.Weight < FontWeight.Bold) tmpText.Weight = FontWeight.Bold;
        if (TMPFontAssetDownloader.fontAsset != null) return;

        var old = tmpText;
        var label = new TextZel
        {
            Key = old.Key ?? old.Text,
            Weight = old.Weight,
            Size = (int)old.Size,
            MinSize = old.MinSize,
            Wraps = old.Wraps,
            Align = old.Align,
            Place = old.Place,
            HasMarkup = old.HasMarkup,
            TakesTouches = old.TakesTouches,
            Color = old.Color == Color.White && old.Gradient is [var top, ..] ? top : old.Color,
        };
        if (!Localization.Has(label.Key)) label.Text = old.Text;
        old.DestroyNow();
        tmpText = (UiText)old.Node.Add(label);
    }
}
