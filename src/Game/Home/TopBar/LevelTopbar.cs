using Starlume.Engine;

namespace Starlume;

/// <summary>The player's level in the top bar, in a ring that fills with experience, with a mark while a level's reward waits.</summary>
public sealed class LevelTopbar : Component
{
    public UiNumber label = null!;
    public UiImage ring = null!;
    public Node mark = null!;

    public override void OnEnable()
    {
        this.Listen(MessageBusType.UserLevelChanged, Refresh);
        this.Listen(MessageBusType.UserDataChanged, Refresh);
        Refresh();
    }

    [Bindable]
    public void OpenRewards() => ViewFramework.OpenPopup(nameof(LevelRewardPopup));

    private void Refresh()
    {
        var progress = LevelProgress.Now;
        label.Value = progress.Level;
        ring.FillAmount = progress.Share;
        mark.Active = ConfigManager.Instance.Config_Level_Reward?.GetTotalRewardUnlocked(progress.Level) > 0;
    }
}
