using Starlume.Engine;

namespace Starlume;

/// <summary>The saved state of the discount. Times are ticks of the device's clock.</summary>
public sealed class VippassDiscountModel
{
    public bool actived;
    public bool completed;
    public long longTimeLimmitDiscount;

    /// <summary>On how many days the game was opened.</summary>
    public int rollingOpenGame;

    public long lastTimeOpenGame;
}

/// <summary>
/// The one-time discount on the VIP pass package: a window that opens on the third day of play and counts down on the bus. The store
/// does not use it (<see cref="DiscountSongsService.IsSafeVippass"/>), so only the testers' panel starts it.
/// </summary>
public sealed class VippassDiscount : Component
{
    private const string FileName = "vi_pemsa_@zelltone";
    private const int OpeningDay = 3;
    private const double TickSeconds = 0.8;

    private double _lastTick;
    private bool _isInit;

    public VippassDiscountModel? VippassModel { get; private set; }

    /// <summary>The window has opened in this run, and its popup was not shown yet.</summary>
    public bool CanShow { get; set; }

    public bool ActivePopUp
    {
        get;
        set
        {
            if (VippassModel != null) field = value && IsOpen && CanShow;
        }
    }

    private static bool IsMember => PlayerDataService.Instance.GetVipPass();
    private bool IsOpen => VippassModel is { actived: true, completed: false };

    /// <summary>A message of <see cref="MessageBusType.ProductPurchased"/> is the delivery of a pass or a plan.</summary>
    public static bool IsVipDelivery(Message message) =>
        message.data?.ToString() is { } name && (name.Contains("AB_VIP") || name.Contains("VIP_subscription"));

    /// <summary>The seconds of a countdown message as "05:04:03", or "1.05:04:03" from a day on, behind "Offer ends in".</summary>
    public static string TimerText(int seconds) => Localization.Get("350") + TimeSpan.FromSeconds(seconds).ToString("c");

    public void InitVippassDiscount()
    {
        if (IsMember)
        {
            LogV2.Log("is vippass no need discount");
            _isInit = true;
            return;
        }

        var model = LoadVippasInLocal();
        if (model.completed) return;
        if (!model.actived)
        {
            CountOpening(model);
        }
        else if (model.longTimeLimmitDiscount <= Clock.Now.Ticks)
        {
            Complete();
            return;
        }

        if (!_isInit) this.Listen(MessageBusType.ProductPurchased, OnProductPurchased, Until.Destroyed);
        _isInit = true;
    }

    /// <summary>The discount runs.</summary>
    public bool IsSafe() => _isInit && IsOpen && !IsMember;

    public VippassDiscountModel LoadVippasInLocal() =>
        VippassModel = FileUtilities.DeserializeObjectFromFile<VippassDiscountModel>(FileName, GameConsts.VipDiscountKey) ?? new();

    public void SaveVippasInLocal() => FileUtilities.SerializeObjectToFile(VippassModel, FileName, GameConsts.VipDiscountKey);

    public override void OnFrame()
    {
        if (!_isInit || !IsOpen || Clock.RealTime - _lastTick <= TickSeconds) return;
        _lastTick = Clock.RealTime;
        var left = IsMember
            ? 0 : VippassModel!.longTimeLimmitDiscount / TimeSpan.TicksPerSecond - Clock.Now.Ticks / TimeSpan.TicksPerSecond;
        if (left <= 0) VippassModel!.completed = true;
        MessageBus.Annouce(new Message(MessageBusType.TimeDiscountVippassCountDown, (int)Math.Clamp(left, 0, int.MaxValue)));
    }

    private void CountOpening(VippassDiscountModel model)
    {
        if (model.lastTimeOpenGame <= Clock.Now.Ticks - TimeSpan.TicksPerDay)
        {
            model.rollingOpenGame++;
            model.lastTimeOpenGame = Clock.Now.Ticks;
            LogV2.Log("need discount " + model.rollingOpenGame);
        }

        if (model.rollingOpenGame >= OpeningDay)
        {
            model.actived = true;
            model.longTimeLimmitDiscount = Clock.Now.AddSeconds(ConfigManager.Instance.configs.secondsDiscountVippass).Ticks;
            CanShow = true;
            LogV2.Log("Active discount popup");
        }

        SaveVippasInLocal();
    }

    private void OnProductPurchased(Message message)
    {
        if (IsVipDelivery(message)) Complete();
    }

    private void Complete()
    {
        VippassModel!.completed = true;
        SaveVippasInLocal();
    }
}
