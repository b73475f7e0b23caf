/*
 * Shows the time left on a pass as a banner and makes room for it in the layout. Refresh decides
 * the state on enabling and on ActiveVipPassByDay; OnFrame then rewrites the time about once a
 * second and hides the banner when the pass ends or a subscription takes over. The static members
 * only forward to DayPass.
 */
using Starlume.Engine;

namespace Starlume;

/// <summary>The banner that counts a <see cref="DayPass"/> down.</summary>
public sealed class VipPassController : Component
{
    private const int Running = 0;
    private const int Hidden = 2;

    public UiStates stateVipPass = null!;
    public UiText infoTxt = null!;

    /// <summary>Gives way to the banner: its top edge moves down by the banner's height.</summary>
    public Node? below;

    private float _elapsed;
    private bool _isRunning;
    private float _roomTaken;

    public static event Action? OnUpdateStatusVipPass
    {
        add => DayPass.Ended += value;
        remove => DayPass.Ended -= value;
    }

    public static VipPassByDayConfig GetVipPassByDayConfig => DayPass.GetVipPassByDayConfig;
    public static bool isDayDiff => DayPass.isDayDiff;
    public static bool isSongStart => DayPass.isSongStart;
    public static bool isNextDay => DayPass.isNextDay;
    public static bool CheckShowVipPass => DayPass.CheckShowVipPass;
    public static bool isShowBenefitsPopup => DayPass.isShowBenefitsPopup;

    private static PlayerDataService Player => PlayerDataService.Instance;
    private static PlayerDataModel Profile => Player.GetPlayerData();

    public static string GetFormatTime(int hours, int minutes, int seconds) => $"{hours:D2}:{minutes:D2}:{seconds:D2}";

    public override void OnEnable()
    {
        this.Listen(MessageBusType.ActiveVipPassByDay, Refresh);
        Refresh();
    }

    public void Refresh()
    {
        var isShown = !Player.IsVipSubcriptionPurchase && Profile.CheckVipPassByDay();
        // With option 1 the banner's state is left as it is, yet the countdown below still runs.
        if (DayPass.Option != 1) SetState(isShown ? Running : Hidden);
        if (isShown) Tick();
    }

    public override void OnFrame()
    {
        if (!Profile.CheckVipPassByDay() || Player.IsVipSubcriptionPurchase)
        {
            // Tick sets this flag, so the hiding happens once per run and later frames leave the
            // layout alone.
            if (!_isRunning) return;
            _isRunning = false;
            SetState(Hidden);
            return;
        }

        _elapsed += Clock.RealDelta;
        if (_elapsed >= 1) Tick();
    }

    [Bindable]
    public void OnVipPassClick() => VipSubcriptionCtrl.ShowBenefits();

    [Bindable]
    public void OpenActivePopup() => DayPass.OfferOneDay();

    private void Tick()
    {
        _isRunning = true;
        // Keeps the fraction so that the ticks do not drift: 1.25 seconds leaves 0.25 towards the
        // next one.
        _elapsed %= 1;
        var left = Profile.VipPassByDayData.expiryDay - Clock.Now;
        // TotalHours counts whole days in: 1 day, 2 hours, 3 minutes and 4 seconds reads 26:03:04.
        infoTxt.SetKey("759", GetFormatTime((int)left.TotalHours, left.Minutes, left.Seconds));
    }

    private void SetState(int state)
    {
        stateVipPass.Set(state);
        if (below.IfAlive()?.Rect is not { } rect) return;
        var room = state == Running ? Node.Rect!.Height : 0;
        // Gives back the room taken before, then takes the new one, so repeated calls do not add
        // up. With a height of 80, an edge at -10 goes to -90, stays there on a second Running,
        // and returns to -10 on Hidden.
        rect.OffsetMax = rect.OffsetMax with { Y = rect.OffsetMax.Y + _roomTaken - room };
        _roomTaken = room;
    }
}
