/*
 * Grants a number of hours of membership once the player accepts. OnSet keeps the hours, and the
 * yes button only announces VipPassByDay; Claim hears that message, closes the view, then
 * activates and saves the pass before telling its listeners.
 */
using Starlume.Engine;

namespace Starlume;

/// <summary>The gift of some hours of membership. It is opened with their number.</summary>
public sealed class VipPassByDayActivePopup : StateView
{
    public UiText hours = null!;

    /// <summary>The hours were granted.</summary>
    public static event Action? OnUpdateStatusVipPass;

    public int totalHour { get; private set; }

    public override void OnEnable() => this.Listen(MessageBusType.VipPassByDay, Claim);

    public override void OnSet(object? data)
    {
        if (data is int given)
        {
            totalHour = given;
            AnalyticsHelper.LogEventWithAccummulatedUpdate("free_vip_popup_shown");
        }

        hours.SetKey("pass.hours", totalHour);
    }

    [Bindable]
    public void OnBtnYes()
    {
        AnalyticsHelper.LogNormalAnalytic("free_vip_claim_click");
        MessageBus.Annouce(new Message(MessageBusType.VipPassByDay));
    }

    private void Claim()
    {
        // The message travels over a shared bus, so one that arrives while this view is not open
        // must not grant hours.
        if (!IsOpen) return;
        Close();
        // With zero or negative hours the view has closed, but nothing is activated, saved or
        // announced.
        if (totalHour <= 0) return;
        var player = PlayerDataService.Instance;
        player.GetPlayerData().ActiveVipPassByDay(totalHour);
        player.ForceSave(true);
        OnUpdateStatusVipPass?.Invoke();
        AnalyticsHelper.LogEventWithAccummulatedUpdate("VIP_activate", new() { ["reward"] = "free_vip" });
        AudioEffectManager.Instance.PlaySoundUnlockSong();
        DayPass.ShowBenefits();
    }
}
