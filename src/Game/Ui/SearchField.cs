using Starlume.Engine;

namespace kesso.UI;

/// <summary>A text field with a clear button, blended between an idle and a searching look; "Ui/SearchField" is its template.</summary>
public sealed class SearchField : Component
{
    private const float BlendSeconds = 0.1f;

    /// <summary>The field has had the keys since it took its present look.</summary>
    private bool _hadKeys;

    public UiInput inputField = null!;

    /// <summary>Its first state is the idle look, its second the one for searching.</summary>
    public UiStates state = null!;

    public UiButton buttonClear = null!;

    /// <summary>Cancelling leaves the text, and with it what was found.</summary>
    public bool keepsText;

    /// <summary>It has the searching look.</summary>
    public bool IsOpen { get; private set; }

    [Authored] public Signal<string> onValueChanged { get; } = new();

    public override void OnEnable()
    {
        Listen<string>(inputField.Changed, OnValueChanged);
        buttonClear.Node.Active = inputField.Text.Length > 0;
    }

    /// <summary>
    /// Clicks and keys may also give the field the focus, and take it on to something else. With nothing typed, that ends the search.
    /// </summary>
    public override void OnFrame()
    {
        if (inputField.IsFocused)
        {
            if (!IsOpen) Blend(open: true);
            _hadKeys = true;
        }
        else if (IsOpen && _hadKeys && (keepsText || string.IsNullOrWhiteSpace(inputField.Text)) && !IsInUse())
        {
            OnCancel();
        }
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

    /// <summary>A press may be on its way to one of the buttons.</summary>
    private bool IsInUse() => Touches.Count > 0 || UiFocus.Current?.IsWithin(Node) == true;

    private Tween Blend(bool open)
    {
        IsOpen = open;
        _hadKeys = false;
        Tween.Kill(this);
        return Tween.To(this, () => state.Blend, blend => state.Blend = blend, open ? 1 : 0, BlendSeconds).RealTime();
    }
}
