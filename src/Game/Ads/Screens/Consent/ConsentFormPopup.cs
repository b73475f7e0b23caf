using Starlume.Engine;

namespace Starlume;

/// <summary>Shows a <see cref="ConsentForm"/>. Closing it in any other way than by its two buttons gives no answer.</summary>
public sealed class ConsentFormPopup : StateView
{
    private ConsentForm? _form;

    public override void OnSet(object? data) => _form = data as ConsentForm;

    [Bindable]
    public void OnAllow() => Answer(true);

    [Bindable]
    public void OnRefuse() => Answer(false);

    public override void Close() => Answer(null);

    private void Answer(bool? isAllowed)
    {
        if (!IsOpen) return;
        base.Close();
        _form?.Dismiss(isAllowed);
    }
}
