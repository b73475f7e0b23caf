using Starlume.Engine;

namespace Starlume;

/// <summary>Shows the text that it is opened with.</summary>
public sealed class MessageOnline : StateView
{
    public UiText lbCommand = null!;

    public override void OnSet(object? data) => lbCommand.Text = data as string ?? "";
}
