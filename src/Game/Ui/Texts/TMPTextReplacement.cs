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
    public Font? customFontAfterReplaced;
    public bool shouldBoldAfterReplaced;

    public static bool ShouldReplace() => TMPFontAssetDownloader.IsSpecialFontLanguage();

    public override void OnStart() => Tween.Call(this, Delay, Adapt);

    private void Adapt()
    {
        tmpText ??= Get<UiText>();
        if (!tmpText.Alive() || !ShouldReplace()) return;
        if (TMPFontAssetDownloader.fontAsset is { } font) tmpText.Font = font;
        else tmpText = Replace(tmpText);
        if (!shouldBoldAfterReplaced) return;
        tmpText.IsItalic = false;
        if (tmpText.Weight < FontWeight.Bold) tmpText.Weight = FontWeight.Bold;
    }

    private TextZel Replace(UiText old)
    {
        var label = new TextZel
        {
            Key = old.Key ?? old.Text,
            Weight = old.Weight,
            IsItalic = old.IsItalic && old.Weight < FontWeight.Bold,
            Size = (int)old.Size,
            MinSize = old.MinSize,
            Wraps = old.Wraps,
            Align = old.Align,
            Place = old.Place,
            HasMarkup = old.HasMarkup,
            TakesTouches = old.TakesTouches,
            Color = old.Color == Color.White && old.Gradient is [var top, ..] ? top : old.Color,
        };
        // A key with arguments would lose them.
        if (!Localization.Has(label.Key) || (old.Key != null && old.Text != label.Text)) label.SetFrom(old, static text => text);
        old.DestroyNow();
        old.Node.Add(label);
        label.Font = customFontAfterReplaced;
        return label;
    }
}
