using Starlume.Engine;

namespace Starlume;

/// <summary>Shows the lane keys while the start tile waits. They fade before the first tile reaches the line.</summary>
public class LaneKeyHints : Component
{
    private const float StaySeconds = 1.2f;
    private const float FadeSeconds = 0.5f;

    /// <summary>Holds the key caps.</summary>
    public UiGroup group = null!;

    /// <summary>From left to right.</summary>
    public UiText[] labels = [];

    /// <summary>Something lies over them until the start.</summary>
    public bool IsCovered
    {
        set => group.Alpha = value ? 0 : 1;
    }

    public override void OnCreate()
    {
        group.Node.Active = false;
        GamePlayCore.Instance.OnGameSetUp += Show;
        // They stay through the first game.
        if (PlayerDataService.Instance.isTutorialDone) GamePlayCore.Instance.OnGameFirstStart += FadeOut;
    }

    protected void Show()
    {
        const float margin = 28, narrowest = 60, widest = 132;
        group.Node.Active = true;
        group.Alpha = 1;
        foreach (var (label, key) in labels.Zip(LaneKeys.Chosen))
        {
            label.Text = key;
            label.Node.Parent!.MakeRect().Width = Math.Clamp(label.PreferredSize.X + margin, narrowest, widest);
        }
    }

    private void FadeOut()
    {
        IsCovered = false;
        Tween.Between(group, 1, 0, FadeSeconds, alpha => group.Alpha = alpha).Delay(StaySeconds).OnDone(() => group.Node.Active = false);
    }
}
