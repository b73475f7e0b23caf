using Starlume.Engine;

namespace Starlume;

/// <summary>Counts down to a time of the game's clock, in hours and minutes.</summary>
public sealed class TimeLeftLabel : Component
{
    private int _shown = -1;

    public DateTime End { get; set; }

    public override void OnLateFrame()
    {
        var minutes = (int)Math.Max(0, Math.Ceiling((End - TimeManager.Instance.GameTime).TotalMinutes));
        if (minutes == _shown) return;
        _shown = minutes;
        var label = Node.Need<UiText>();
        label.Enabled = minutes > 0;
        label.SetKey("quest.time_left", minutes / 60, minutes % 60);
    }
}
