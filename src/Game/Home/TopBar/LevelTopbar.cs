using Starlume.Engine;

namespace Starlume;

/// <summary>The player's level in the top bar, in a ring that fills with experience.</summary>
public sealed class LevelTopbar : Component
{
    public UiNumber label = null!;
    public UiImage ring = null!;

    public override void OnEnable()
    {
        this.Listen(MessageBusType.UserLevelChanged, Refresh);
        this.Listen(MessageBusType.UserDataChanged, Refresh);
        Refresh();
    }

    private void Refresh()
    {
        var progress = LevelProgress.Now;
        label.Value = progress.Level;
        ring.FillAmount = progress.Share;
    }
}
