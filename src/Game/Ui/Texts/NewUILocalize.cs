using Starlume.Engine;

namespace Starlume;

/// <summary>
/// Shows the text of a key on its node's label, with a fallback text. For a plain key, <see cref="UiText.Key"/> is enough.
/// </summary>
public sealed class NewUILocalize : Component
{
    private bool _isStarted;

    /// <summary>When empty, what the label shows is taken as the key.</summary>
    public string key = "";

    /// <summary>Shown when the key has no text.</summary>
    public string defaultText = "";

    public bool isBold;
    public bool toUpper;

    /// <summary>Shows a text as it is; an empty one is ignored.</summary>
    public string? value
    {
        set
        {
            if (!string.IsNullOrEmpty(value)) Get<UiText>()?.Text = value;
        }
    }

    public override void OnStart()
    {
        _isStarted = true;
        OnLocalize();
    }

    public override void OnEnable()
    {
        if (_isStarted) OnLocalize();
    }

    [Bindable]
    public void OnLocalize()
    {
        if (Get<UiText>() is not { } label) return;
        if (key.Length == 0) key = label.Key ?? label.Text;
        if (key.Length == 0) return;
        if (defaultText.Length > 0 && !Localization.Has(key)) value = defaultText;
        else label.Key = key;
        if (defaultText.Length > 0) return;
        if (isBold && label.Weight < FontWeight.Bold) label.Weight = FontWeight.Bold;
        if (toUpper) label.UpperCase = true;
    }

    [Bindable]
    public void OnVSChange() => OnLocalize();
}

/// <summary>Text keys that several features share.</summary>
public static class LocalizationConstant
{
    /// <summary>The names offered for custom battle rooms, separated by "|".</summary>
    public const string CUSTOM_MATCH_ROOM_NAME = "1078";
}
