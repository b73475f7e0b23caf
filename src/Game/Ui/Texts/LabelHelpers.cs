using Starlume.Engine;

namespace Starlume;

/// <summary>Sets the visual state that is named like the current language, or else "DEFAULT".</summary>
public sealed class UpdateStateForLanguage : Component
{
    public UiStates? state;

    public override void OnEnable()
    {
        UpdateState();
        Localization.Changed += UpdateState;
        UntilDisabled(() => Localization.Changed -= UpdateState);
    }

    public void UpdateState()
    {
        if (state.Alive()) state.Set(state.States.Exists(one => one.Name == Localization.Language) ? Localization.Language : "DEFAULT");
    }
}

/// <summary>Splits a text over two labels, so that a picture can stand where the text has a marker.</summary>
public sealed class SplitTextPic : Component
{
    public UiText text1 = null!;
    public UiText text2 = null!;
    public string key = "670";

    /// <summary>The marker; a hyphen splits the text too.</summary>
    public string keySplit = "";

    public override void OnEnable() => UpdateText();

    public void UpdateText()
    {
        var parts = Localization.Get(key).Split([keySplit, "-"], StringSplitOptions.None);
        text1.Text = parts[0];
        text2.Text = parts.Length > 1 ? parts[1] : "";
    }
}

/// <summary>Shrinks a label by the number of its characters.</summary>
public sealed class BestFitTextMesh : Component
{
    public UiText textMesh = null!;

    /// <summary>The characters that fit at full size; 0 for any number.</summary>
    public int defineLength;

    public float ratio = 0.95f;

    public int cacheFontSize { get; private set; }

    public override void OnCreate() => cacheFontSize = (int)textMesh.Size;
    public override void OnEnable() => Refresh();

    public void Refresh()
    {
        var length = textMesh.Text.Length;
        textMesh.Size = defineLength > 0 && length > defineLength ? (int)(ratio * cacheFontSize * defineLength / length) : cacheFontSize;
    }
}

/// <summary>Makes an image as wide as a label's text, shortly after it is enabled.</summary>
public sealed class PreferredImageToText : Component
{
    private const float Delay = 0.2f;
    private const float Margin = 10;

    public UiText? textFolow;

    /// <summary>This node when unset.</summary>
    public Node? rectImg;

    /// <summary>The size given to a label that would otherwise shrink to fit.</summary>
    public int preferredFont = 12;

    public override void OnEnable() => Tween.Call(this, Delay, PreferredImage);

    public void PreferredImage()
    {
        if (!textFolow.Alive()) return;
        if (textFolow.MinSize > 0) textFolow.Size = preferredFont;
        (rectImg ?? Node).MakeRect().SetWidth(textFolow.PreferredSize.X + Margin);
    }
}

/// <summary>A diagnostic aid: logs how many characters a label draws whenever it is enabled.</summary>
public sealed class UITextHelper : Component
{
    public UiText? uiText;

    public override void OnEnable()
    {
        if ((uiText ??= Get<UiText>()) is { } label) LogV2.LogError($"{label.ShownText.Length}");
    }
}

/// <summary>A label that is hidden until it has something to say, and again when its animation has ended.</summary>
public sealed class TextArea : Component
{
    public UiText lable = null!;

    public ClipPlayer? animator { get; private set; }

    public override void OnStart()
    {
        animator = Get<ClipPlayer>();
        Hide();
    }

    public void Show(string text)
    {
        lable.Text = text;
        lable.Node.Active = true;
    }

    [Bindable]
    public void Hide() => lable.Node.Active = false;

    [Bindable]
    public void OnShowCompelete() => Hide();
}
