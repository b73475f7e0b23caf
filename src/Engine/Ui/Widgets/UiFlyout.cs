namespace Starlume.Engine;

/// <summary>Hides its node, a panel over a page, at a touch outside and with the back key. Until then the keyboard stays inside.</summary>
public sealed class UiFlyout : Component
{
    /// <summary>The button that opens and closes the panel. Its touches are left to it.</summary>
    [Authored] public Node? Opener { get; set; }

    public override void OnEnable()
    {
        UiFocus.Scope = Node;
        Keys.Pressed += CloseOnBack;
    }

    public override void OnDisable() => Keys.Pressed -= CloseOnBack;

    public override void OnFrame()
    {
        foreach (var touch in Touches.All)
        {
            if (touch.Phase != TouchPhase.Began) continue;
            var hit = Pointer.HitTest(touch.Position);
            if (hit?.IsWithin(Node) != true && (!Opener.Alive() || hit?.IsWithin(Opener) != true)) Node.Active = false;
        }
    }

    private void CloseOnBack(string key)
    {
        if (key != Keys.Back) return;
        Node.Active = false;
        Keys.Consume(key);
    }
}
