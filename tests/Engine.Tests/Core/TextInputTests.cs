/*
 * Checks where keys and typed text go before, during and after TextInput has the focus.
 */
using System.Numerics;

namespace Starlume.Engine.Tests.Core;

public sealed class TextInputTests
{
    [Fact]
    public void The_field_with_the_focus_takes_all_keys_but_the_back_key()
    {
        using var world = new Headless();
        var text = "";
        var edits = new List<string>();
        TextInput.Typed += typed => text += typed;
        TextInput.Edited += edits.Add;

        // Nothing has the focus yet, so this text is dropped.
        TextInput.Type("lost");
        TextInput.Start(new Vector2(100, 200));
        TextInput.Type("ode");
        // With the focus, keys go to Edited and do not count as held. The back key is the
        // exception: it stays out of the edits and is held as usual.
        world.PressKey("D");
        Assert.False(Keys.IsHeld("D"));
        Keys.Press("Backspace");
        Keys.Press("Backspace");
        Keys.Press(Keys.Back);
        Assert.True(Keys.IsHeld(Keys.Back));
        TextInput.Stop();
        Keys.Press("F");

        Assert.Equal("ode", text);
        Assert.Equal(["D", "Backspace", "Backspace"], edits);
        Assert.True(Keys.IsHeld("F"));
    }
}
