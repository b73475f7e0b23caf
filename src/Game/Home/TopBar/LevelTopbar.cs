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
        Refresh(null);
    }

    private void Refresh(Message? message)
    {
        var progress = LevelProgress.Now;
        (label.Value, ring.FillAmount) = (progress.Level, progress.Share);
    }
}
