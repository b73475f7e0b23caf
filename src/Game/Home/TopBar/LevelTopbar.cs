using Starlume.Engine;

namespace Starlume;

/// <summary>The player's level in the top bar, in a ring that fills with experience.</summary>
public sealed class LevelTopbar : Component
{
    public UiNumber label = null!;
    public UiImage ring = null!;

    public override void OnEnable()
    {
        MessageBus.Instance.Subscribe(MessageBusType.UserLevelChanged, Refresh);
        Refresh(null);
    }

    public override void OnDisable() => MessageBus.Instance?.Unsubscribe(MessageBusType.UserLevelChanged, Refresh);

    private void Refresh(Message? message)
    {
        var progress = LevelProgress.Now;
        (label.Value, ring.FillAmount) = (progress.Level, progress.Share);
    }
}
