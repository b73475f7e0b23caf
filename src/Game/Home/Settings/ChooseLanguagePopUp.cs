/*
 * Builds one toggle for each of Localization.Languages by copying a hidden template, and applies a
 * language as soon as its toggle is switched on. Choose stores the language, sets up the font and
 * then announces LanguageChanged. The settings rows use NameOf as well, to show the current
 * language.
 */
using Starlume.Engine;

namespace Starlume;

/// <summary>Lets the player choose among the languages of the table of texts, each by its own name.</summary>
public sealed class ChooseLanguagePopUp : StateView
{
    private static readonly Dictionary<string, string> OwnNames = new()
    {
        ["French"] = "Français",
        ["German"] = "Deutsch",
        ["Spanish"] = "Español",
        ["Portuguese"] = "Português",
        ["Japanese"] = "日本語",
        ["Russian"] = "Русский",
        ["Korean"] = "한국어",
        ["Italian"] = "Italiano",
        ["Chinese (Simplified)"] = "简体中文",
        ["Chinese (Traditional)"] = "繁體中文",
        ["Indonesian"] = "Indonesia",
        ["Turkish"] = "Türkçe",
        ["Vietnamese"] = "Tiếng Việt",
    };

    /// <summary>The button of one language, copied for each.</summary>
    public UiToggle choice = null!;

    /// <summary>
    /// A language without an entry is shown by its key, so "English" stays "English".
    /// </summary>
    public static string NameOf(string language) => OwnNames.GetValueOrDefault(language, language);

    public override void OnCreate()
    {
        choice.Node.Active = false;
        foreach (var language in Localization.Languages)
        {
            var button = choice.Node.Copy(choice.Node.Parent);
            button.Name = language;
            button.GetInChildren<UiText>(includeInactive: true)!.Text = NameOf(language);
            button.Find("Flag")!.Need<UiImage>().Sprite = BuiltIn.Load<Sprite>("languages/" + language);
            var toggle = button.Need<UiToggle>();
            // Marked silently and before the handler is added, so opening the popup does not
            // choose the language again.
            toggle.SetWithoutNotify(language == Localization.Language);
            toggle.Changed.Add(isOn =>
            {
                // A toggle that is switched off reports too, and must not choose its language.
                if (isOn) Choose(language);
            });
            button.Active = true;
        }
    }

    private static void Choose(string language)
    {
        Localization.Language = language;
        // The font depends on the stored language, and listeners to the message below should find
        // both in place.
        GameSettingInitial.Instance.SetupGameFont(Localization.Language);
        MessageBus.Annouce(new Message(MessageBusType.LanguageChanged));
    }
}
