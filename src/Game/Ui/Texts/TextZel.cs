using Starlume.Engine;

namespace Starlume;

/// <summary>
/// A label with a character limit. Like every <see cref="UiText"/> it takes the characters that the main font lacks from the font
/// of the current language.
/// </summary>
public sealed class TextZel : UiText
{
    private const string Dots = "...";

    /// <summary>The font and the weight that a label was created with.</summary>
    public readonly record struct SavedStyle(Font? original, FontWeight style);

    /// <summary>Longer texts set through <see cref="text"/> end in three dots; up to 3 means no limit.</summary>
    public int limitChar;

    /// <summary>The languages, in lower case, in which a bold label stays bold after a change of language.</summary>
    public static HashSet<string> LocalizeSetToNormal { get; } = ["japanese", "korean", "chinese (simplified)", "chinese (traditional)"];

    /// <summary>The script of the current language.</summary>
    public static GameFont currentFont { get; set; }

    public SavedStyle savedStyle { get; private set; }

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

    public override void OnCreate()
    {
        savedStyle = new SavedStyle(Font, Weight);
        OnChangeFont(currentFont);
    }

    public override void OnEnable()
    {
        base.OnEnable();
        OnLanguageChanged();
        this.Listen(MessageBusType.LanguageChanged, OnLanguageChanged);
        GameSettingInitial.OnChangeFont += OnChangeFont;
        UntilDisabled(() => GameSettingInitial.OnChangeFont -= OnChangeFont);
    }

    /// <summary>Gives up a font of its own, and lays the text out again with that of the current language.</summary>
    public void OnChangeFont(GameFont font)
    {
        Font = null;
        Reset();
    }

    public void LimitCharTest() => text = "Limit CharLimit CharLimit CharLimit Char";

    private void OnLanguageChanged()
    {
        if (isSetToFontBold) OnChangeFont(currentFont);
        else if (!KeepsWeight) Weight = savedStyle.style;
    }

    private string Limited(string value) =>
        limitChar <= Dots.Length || value.Length <= limitChar ? value : value.Start(limitChar - Dots.Length) + Dots;
}
