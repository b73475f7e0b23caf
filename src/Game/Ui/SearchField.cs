using Starlume.Engine;

namespace kesso.UI;

/// <summary>A text field with a clear button, blended between an idle and a searching look; "Ui/SearchField" is its template.</summary>
public sealed class SearchField : Component
{
    private const float BlendSeconds = 0.1f;

    private bool _isOpen;

    public UiInput inputField = null!;

    /// <summary>Its first state is the idle look, its second the one for searching.</summary>
    public UiStates state = null!;

    public UiButton buttonClear = null!;

    /// <summary>Cancelling leaves the text, and with it what was found.</summary>
    public bool keepsText;

    [Authored] public Signal<string> onValueChanged { get; } = new();

    public override void OnEnable()
    {
        Listen<string>(inputField.Changed, OnValueChanged);
        buttonClear.Node.Active = inputField.Text.Length > 0;
    }

    /// <summary>The field may also have got the focus by a click or by the keyboard.</summary>
    public override void OnFrame()
    {
        if (inputField.IsFocused && !_isOpen) Blend(open: true);
    }

    [Bindable]
    public void OnSelect() => Blend(open: true).OnDone(inputField.Focus);

    [Bindable]
    public void OnCancel()
    {
        if (!keepsText) inputField.Text = "";
        inputField.Unfocus();
        Blend(open: false);
    }

    [Bindable]
    public void OnClear()
    {
        inputField.Text = "";
        inputField.Focus();
    }

    /// <summary>Shows a text in the searching look without taking the keys.</summary>
    public void Restore(string text)
    {
        inputField.Text = text;
        Blend(open: true);
    }

    public void OnValueChanged(string text)
    {
        onValueChanged.Raise(text);
        buttonClear.Node.Active = text.Length > 0;
    }

    private Tween Blend(bool open)
    {
        _isOpen = open;
        Tween.Kill(this);
        return Tween.To(this, () => state.Blend, blend => state.Blend = blend, open ? 1 : 0, BlendSeconds).RealTime();
    }
}
