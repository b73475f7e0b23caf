using Starlume.Engine;

namespace Starlume;

internal static class SurveyTexts
{
    /// <summary>Shows the key's text, or the definition's own when this version of the game does not know the key.</summary>
    public static void ShowKey(this UiText label, string? key, string? fallback = null)
    {
        if (!string.IsNullOrEmpty(key) && Localization.Has(key)) label.SetKey(key);
        else label.Text = fallback ?? key ?? "";
    }
}
