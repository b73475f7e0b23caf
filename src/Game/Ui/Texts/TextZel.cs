using Starlume.Engine;

namespace Starlume;

/// <summary>
/// A label with a character limit. Like every <see cref="UiText"/> it takes the characters that the main font lacks from the font
/// of the current language.
/// </summary>
public sealed class TextZel : UiText
{
    private const string Dots = "...";

    /// <summary>Longer texts set through <see cref="text"/> end in three dots; up to 3 means no limit.</summary>
    public int limitChar;

    /// <summary>The languages, in lower case, in which a bold label stays bold after a change of language.</summary>
    public static HashSet<string> LocalizeSetToNormal { get; } = ["japanese", "korean", "chinese (simplified)", "chinese (traditional)"];

    /// <summary>The script of the current language.</summary>
    public static GameFont currentFont { get; set; }

    /// <summary>The weight that the label was created with.</summary>
    public FontWeight savedStyle { get; private set; }

    public bool isSetToFontBold => Weight >= FontWeight.Bold && KeepsWeight;

    public string text
    {
        get => Text;
        set
        {
            if (!IsDestroyed) Text = Limited(value ?? "");
        }
    }

    private static bool KeepsWeight => LocalizeSetToNormal.Contains(Localization.Language.ToLowerInvariant());

    public override void OnCreate() => savedStyle = Weight;

    public override void OnEnable()
    {
        base.OnEnable();
        OnLanguageChanged();
        this.Listen(MessageBusType.LanguageChanged, OnLanguageChanged);
        GameSettingInitial.OnChangeFont += OnChangeFont;
        UntilDisabled(() => GameSettingInitial.OnChangeFont -= OnChangeFont);
    }

    /// <summary>Lays the text out again with the font of the current language.</summary>
    public void OnChangeFont(GameFont font) => Reset();

    public void LimitCharTest() => text = "Limit CharLimit CharLimit CharLimit Char";

    private void OnLanguageChanged()
    {
        if (isSetToFontBold) OnChangeFont(currentFont);
        else if (!KeepsWeight) Weight = savedStyle;
    }

    private string Limited(string value)
    {
        if (limitChar <= Dots.Length || value.Length <= limitChar) return value;
        var kept = limitChar - Dots.Length;
        if (char.IsHighSurrogate(value[kept - 1])) kept--;
        return value[..kept] + Dots;
    }
}
