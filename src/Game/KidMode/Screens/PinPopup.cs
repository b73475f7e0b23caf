/*
 * Builds a keypad from one template key and collects digits until there is one for each dot.
 * Clicks and key presses both end in Enter, which compares the full entry with the saved PIN or,
 * for a new PIN, with the first entry. Show is the one place that changes the typed text, so dots
 * and prompt stay in step with it. Close reports the result to DevicePasscode.
 */
using Starlume.Engine;

namespace Starlume;

/// <summary>
/// The keypad of <see cref="DevicePasscode"/>. It checks the PIN, or asks twice for a new one when there is none or it is opened with true.
/// </summary>
public sealed class PinPopup : StateView
{
    public UiText prompt = null!;
    public UiText error = null!;

    /// <summary>One for each digit of the PIN.</summary>
    public List<Node> dots = [];

    /// <summary>Copied for each digit.</summary>
    public Node key = null!;

    private string _typed = "";
    private string? _firstEntry;
    private bool _isNew;
    /// <summary>
    /// Closing before a PIN is accepted reports this value; Enter replaces it just before it calls
    /// Close.
    /// </summary>
    private string _result = DevicePasscode.CANCELED;

    public override void OnSet(object? data)
    {
        _isNew = data is true || !DevicePasscode.HasPin;
        foreach (var digit in "123456789 0")
        {
            var copy = key.Copy(key.Parent);
            copy.Name = "Key" + digit;
            copy.SiblingIndex = key.SiblingIndex;
            copy.Active = true;
            copy.GetInChildren<UiText>()!.Text = digit.ToString();
            copy.Need<UiButton>().Click.Add(() => Enter(digit));
            if (digit == '1') UiFocus.Select(copy);
            // The gap left of the zero.
            if (digit == ' ') copy.Need<UiButton>().Enabled = copy.Need<UiImage>().Enabled = false;
        }

        Keys.Pressed += OnKey;
        UntilDisabled(() => Keys.Pressed -= OnKey);
        Show("");
    }

    [Bindable]
    public void OnErase() => Show(_typed.Length > 0 ? _typed[..^1] : "");

    public override void Close()
    {
        if (!IsOpen) return;
        base.Close();
        DevicePasscode.OnEvaluatePolicyFinished(_result);
    }

    private void OnKey(string name)
    {
        // "Keypad 7" becomes "7"; names longer than one character are ignored, and Enter drops a
        // character that is not a digit.
        if (name == "Backspace") OnErase();
        else if (name.Replace("Keypad ", "") is [var digit]) Enter(digit);
    }

    private void Enter(char digit)
    {
        if (!IsOpen || !char.IsAsciiDigit(digit)) return;
        error.Text = "";
        Show(_typed + digit);
        if (_typed.Length < dots.Count) return;
        if (_isNew && _firstEntry == null)
        {
            // Set before Show, which picks the "repeat" prompt by it. With four dots, 1234 is kept
            // here and must be typed again; 1243 would start the choice over.
            _firstEntry = _typed;
            Show("");
        }
        else if (_isNew ? _typed == _firstEntry : DevicePasscode.IsPin(_typed))
        {
            if (_isNew) DevicePasscode.SetPin(_typed);
            _result = DevicePasscode.SUCCESS;
            Close();
        }
        else
        {
            _firstEntry = null;
            error.SetKey("kid.pin_wrong");
            Show("");
        }
    }

    private void Show(string typed)
    {
        _typed = typed;
        foreach (var (index, dot) in dots.Index()) dot.Active = index < typed.Length;
        prompt.SetKey(!_isNew ? "kid.pin_enter" : _firstEntry == null ? "kid.pin_choose" : "kid.pin_repeat");
    }
}
