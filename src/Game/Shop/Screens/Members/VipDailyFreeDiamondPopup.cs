using Starlume.Engine;

namespace Starlume;

/// <summary>Hands a member the day's diamonds, however it is closed. Its data is the time of the last claim.</summary>
public sealed class VipDailyFreeDiamondPopup : StateView
{
    public UiText diamondText = null!;

    /// <summary>The largest date while it is unknown.</summary>
    public DateTime lastTimeClaim { get; private set; } = DateTime.MaxValue;

    public bool hasClaimed { get; private set; }

    public override void OnSet(object? data)
    {
        if (data is DateTime time) lastTimeClaim = time;
        diamondText.Text = $"+{VipDailyDiamonds.Amount:N0}";
        hasClaimed = false;
    }

    [Bindable] public void OnClaimClicked() => Close();
    [Bindable] public void OnCloseClicked() => Close();

    public override void Close()
    {
        if (!hasClaimed && TimeHelper.IsNextDay(lastTimeClaim, VipDailyDiamonds.Now)) hasClaimed = VipDailyDiamonds.Claim();
        base.Close();
    }
}
