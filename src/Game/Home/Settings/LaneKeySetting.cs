using Starlume.Engine;

namespace Starlume;

/// <summary>The four keys of the lanes. After a tap on one, the next key that is pressed takes its place.</summary>
public sealed class LaneKeySetting : Component
{
    /// <summary>The key caps, from left to right.</summary>
    public List<UiButton> caps = [];

    private int _asked = -1;

    public override void OnCreate()
    {
        for (var i = 0; i < caps.Count; i++)
        {
            var lane = i;
            caps[i].Click.Add(() => Ask(_asked == lane ? -1 : lane));
        }
    }

    public override void OnEnable()
    {
        Keys.Pressed += Take;
        UntilDisabled(() => Keys.Pressed -= Take);
        Ask(-1);
    }

    /// <summary>Waits for the new key of a lane; -1 for none.</summary>
    private void Ask(int lane)
    {
        _asked = lane;
        var keys = LaneKeys.Chosen;
        for (var i = 0; i < caps.Count; i++)
        {
            var label = caps[i].Node.GetInChildren<UiText>()!;
            // A cap is narrow: two short words take a line each, a single word shrinks.
            label.Text = i == lane ? "…" : keys[i].Replace("Keypad", "Num");
            label.Wraps = label.Text.Contains(' ');
            caps[i].Node.Need<UiImage>().BorderColor = i == lane ? Look.Pink : Look.Line;
        }
    }

    private void Take(string key)
    {
        if (_asked < 0) return;
        // The key is an answer, so it neither moves the focus nor closes the popup.
        Keys.Consume(key);
        if (key == Keys.Back) Ask(-1);
        if (_asked < 0 || key.Length == 0) return;
        var keys = LaneKeys.Chosen;
        // A key that another lane had changes places with the old one.
        var other = Array.IndexOf(keys, key);
        if (other >= 0) keys[other] = keys[_asked];
        keys[_asked] = key;
        LaneKeys.Chosen = keys;
        Ask(-1);
    }
}
