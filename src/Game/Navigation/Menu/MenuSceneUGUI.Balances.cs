/*
 * Keeps the top bar's counters in step with the player's balances while RegisterEvent is in force.
 * Bus messages lead to a handler for each kind of change, and the stored undo actions let
 * UnRegisterEvent end every subscription together. Two changes are not counted at once: diamonds
 * announced as delayed wait in two fields until ShowDelayedDiamonds, and coins won on the result
 * screen first fly up as a separate number.
 */
using System.Numerics;
using Starlume.Engine;

namespace Starlume;

// The counters of the frame's top bar.
public sealed partial class MenuSceneUGUI
{
    public UiNumber lbDiamond = null!;
    public UiNumber lbCoin = null!;

    /// <summary>Flies up with the coins won, on the result screen.</summary>
    public UiNumber lblcoinAnim = null!;

    public UiText lbLife2 = null!;
    public UiText lbLifeCountdown2 = null!;
    public Node goLifeCountdown2 = null!;

    /// <summary>These bounce when their value changes.</summary>
    public Node diamondAnm = null!;
    public Node coinAnm = null!;
    public Node lifeAnm2 = null!;

    public Node x2Deal = null!;

    private readonly List<Action> _unsubscribe = [];
    private Vector2? _flightStart;
    private int _delayedDiamonds;
    private int _oldDiamonds;

    private static PlayerDataService Player => PlayerDataService.Instance;

    public void RegisterEvent()
    {
        // Without this, a second call would subscribe each handler again, and one message would
        // start the same animation twice.
        UnRegisterEvent();
        Subscribe(MessageBusType.TimeLifeCountDown, OnLifeCountdown);
        Subscribe(MessageBusType.DiamondChanged, OnDiamondsChanged);
        Subscribe(MessageBusType.DiamondChangedDelayForMenuShow, OnDiamondsDelayed);
        Subscribe(MessageBusType.CoinChanged, _ => OnCoinsChanged(Player.GetOldCoin(), Player.GetCoin()));
        Subscribe(MessageBusType.PlaySongAction, _ => lifeAnm2.Bounce());
        Subscribe(MessageBusType.UserDataChanged, _ => OnUserDataChanged());
        Subscribe(MessageBusType.ProductPurchased, OnProductPurchased);
        Subscribe(MessageBusType.ActiveVipPassByDay, _ => UpdateTopBarUI());
        Subscribe(MessageBusType.LogedintoServer, _ => UpdateTopBarUI());
        VipPassController.OnUpdateStatusVipPass += UpdateTopBarUI;
        // This event is static and outlives the menu, so it needs an undo of its own beside those
        // for the bus.
        _unsubscribe.Add(() => VipPassController.OnUpdateStatusVipPass -= UpdateTopBarUI);
    }

    public void UnRegisterEvent()
    {
        foreach (var undo in _unsubscribe) undo();
        _unsubscribe.Clear();
    }

    public void OnUserDataChanged()
    {
        lbDiamond.Value = Player.GetRuby();
        lbCoin.Value = Player.GetCoin();
        x2Deal.Active = false;
    }

    public void AnimChangeCoin(int currCoin, int nextCoin) => lbCoin.CountBalance(currCoin, nextCoin, delay: 0.2f, coinAnm);

    private void Subscribe(MessageBusType type, Action<Message> handler)
    {
        var bus = MessageBus.Instance;
        bus.Subscribe(type, handler);
        _unsubscribe.Add(() => bus.Unsubscribe(type, handler));
    }

    private void CountDiamonds(int from) => lbDiamond.CountBalance(from, Player.GetRuby(), delay: 0.5f, diamondAnm);

    private void OnDiamondsChanged(Message message)
    {
        if (message.data is ChangedData change) CountDiamonds(change.OldData);
    }

    private void OnDiamondsDelayed(Message message)
    {
        if (message.data is not ChangedData change) return;
        // The gains add up, but the old balance is that of the latest message: 10 added to 100 and
        // then 5 added to 110 leave 15 and 110. The sum decides whether anything is shown; the
        // count starts from the old balance.
        _delayedDiamonds += change.AddedData;
        _oldDiamonds = change.OldData;
    }

    private void ShowDelayedDiamonds()
    {
        if (_delayedDiamonds == 0) return;
        // If the diamonds were spent in the meantime there is no rise to animate, so the present
        // balance is set directly.
        if (_oldDiamonds < Player.GetRuby()) CountDiamonds(_oldDiamonds);
        else lbDiamond.Value = Player.GetRuby();
        _delayedDiamonds = 0;
        _oldDiamonds = 0;
    }

    private void OnCoinsChanged(int from, int to)
    {
        if (!IsOnResult) AnimChangeCoin(from, to);
        // On the result, a change that is not a gain has no flight and leaves the counter as it
        // is.
        if (!IsOnResult || to <= from) return;
        var flight = lblcoinAnim.Node;
        Tween.Kill(flight);
        // The first position is kept for good, because each flight ends 40 higher. Reading it anew
        // would make every later flight start further up.
        _flightStart ??= flight.Position;
        flight.Position = _flightStart.Value;
        flight.Active = true;
        lblcoinAnim.Value = to - from;
        // The number stands for a second, rises for half a second, and then the counter starts;
        // from 200 to 250 it shows 50 before the bar counts.
        flight.MoveYTo(flight.Y + 40, 0.5f).Delay(1).OnDone(() =>
        {
            AnimChangeCoin(from, to);
            flight.Active = false;
        });
    }

    private void OnLifeCountdown(Message message)
    {
        if (message.data is not int seconds) return;
        goLifeCountdown2.Active = seconds > 0 && lbLife2.Text != "∞";
        // The seconds are split into minutes and a remainder, with minutes held at 59: 90 gives
        // 01:30, and 3600 gives 59:00.
        if (goLifeCountdown2.Active) lbLifeCountdown2.Text = $"{Math.Min(seconds / 60, 59):00}:{seconds % 60:00}";
    }

    private void OnProductPurchased(Message message)
    {
        if (message.data is StorePackage package && package.ToString().Contains("Diamond")) x2Deal.Active = false;
        UpdateTopBarUI();
    }
}
