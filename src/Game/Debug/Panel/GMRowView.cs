/*
 * Serves as one reusable row: Fill binds it to a GMRow, and Show picks the control that fits its
 * kind. The control's handler writes through the row's own delegates, and Apply then saves the
 * preferences and reads the value back. The display therefore follows what was stored, not what
 * was typed or pressed.
 */
using Starlume.Engine;

namespace Starlume;

/// <summary>Shows any kind of <see cref="GMRow"/> and applies what the tester does with it.</summary>
public sealed class GMRowView : Component
{
    public UiText label = null!;
    public UiToggle toggle = null!;
    public UiInput input = null!;
    public UiButton button = null!;
    public UiText caption = null!;

    private GMRow? _row;
    private GMPanel? _panel;

    public void Fill(GMRow row, GMPanel panel)
    {
        // An edit that is under way belongs to the previous row.
        input.Unfocus();
        _row = row;
        _panel = panel;
        Show();
    }

    [Bindable]
    public void OnSwitched() => Apply(() => (_row as GMSwitch)?.Set(toggle.IsOn));

    [Bindable]
    public void OnEdited()
    {
        // Leaving a field unchanged writes nothing. A text the row rejects, such as "abc" in a
        // number field, is replaced by the current value when Apply shows the row again.
        if (_row is GMField field && input.Text != field.Get()) Apply(() => field.Set(input.Text));
    }

    [Bindable]
    public void OnPressed()
    {
        switch (_row)
        {
            case GMChoice choice:
                // Wraps around: with three options, index 2 leads to (2 + 1) % 3 = 0.
                Apply(() => choice.Set((IndexOf(choice) + 1) % choice.Options.Length));
                break;
            case GMText text:
                _panel!.Read(text.Get());
                break;
            case GMCall call:
                _panel!.Close();
                call.Run();
                break;
        }
    }

    /// <summary>
    /// A stored value outside the options counts as the nearest one, so -1 is shown as option 0 and
    /// the next press selects option 1.
    /// </summary>
    private static int IndexOf(GMChoice choice) => Math.Clamp(choice.Get(), 0, choice.Options.Length - 1);

    private void Apply(Action change)
    {
        change();
        Prefs.Save();
        Show();
    }

    private void Show()
    {
        label.Text = _row!.Label;
        toggle.Node.Active = _row is GMSwitch;
        input.Node.Active = _row is GMField;
        button.Node.Active = _row is not (GMSwitch or GMField);
        // Set without notifying, so that showing a value does not count as an edit and call Apply
        // again.
        if (_row is GMSwitch option) toggle.SetWithoutNotify(option.Get());
        if (_row is GMField field) input.SetWithoutNotify(field.Get());
        caption.Text = _row switch
        {
            GMChoice choice => choice.Options[IndexOf(choice)],
            GMText => "Show",
            { Group: GMGroup.Screens } => "Open",
            _ => "Run",
        };
    }
}
