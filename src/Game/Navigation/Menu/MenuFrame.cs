/*
 * Keeps the counters of a menu's top bar in step with the player's balances, and opens screens
 * after a wait. RegisterEvent subscribes to the message bus and stores an undo action for each
 * subscription; UnRegisterEvent runs and forgets them. A subclass adds its own subscriptions
 * through Subscribe, or through UntilUnRegistered for other events, so that they end together with
 * these. OpenLater and StartGame run as routines and return before the screen opens.
 */
using System.Collections;
using Starlume.Engine;

namespace Starlume;

/// <summary>
/// What the menu frame and its predecessor share: the counters for diamonds, coins and lives, and the screens that they open.
/// </summary>
public abstract class MenuFrame : SSController
{
    public UiNumber lbDiamond = null!;
    public UiNumber lbCoin = null!;

    public UiText lbLife2 = null!;
    public UiText lbLifeCountdown2 = null!;
    public Node goLifeCountdown2 = null!;

    /// <summary>These bounce when their value changes.</summary>
    public Node diamondAnm = null!;
    public Node coinAnm = null!;
    public Node lifeAnm2 = null!;

    public Node x2Deal = null!;

    public MenuBtnControll? btnSonglistConl;
    public MenuBtnControll? btnSocialConl;

    private readonly List<Action> _unsubscribe = [];

    /// <summary>A frame that has started once stays ready, also for later data.</summary>
    public bool readyStart => IsStarted;

    private static PlayerDataService Player => PlayerDataService.Instance;

    /// <summary>From now on the counters follow the player's balances.</summary>
    public virtual void RegisterEvent()
    {
        // Drops earlier subscriptions, so a repeated call does not make handlers run twice. An
        // override must call this method before it subscribes, or its own handlers are dropped
        // here.
        UnRegisterEvent();
        Subscribe(MessageBusType.TimeLifeCountDown, OnLifeCountdown);
        Subscribe(MessageBusType.DiamondChanged, OnDiamondsChanged);
        Subscribe(MessageBusType.CoinChanged, _ => AnimChangeCoin(Player.GetOldCoin(), Player.GetCoin()));
        Subscribe(MessageBusType.PlaySongAction, _ => lifeAnm2.Bounce());
        Subscribe(MessageBusType.UserDataChanged, _ => OnUserDataChanged());
        Subscribe(MessageBusType.ProductPurchased, OnProductPurchased);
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

    protected virtual void OnProductPurchased(Message message)
    {
        // The package is matched by its enum name, so renaming a package can change whether its
        // purchase hides the deal.
        if (message.data is StorePackage package && package.ToString().Contains("Diamond")) x2Deal.Active = false;
    }

    protected void Subscribe(MessageBusType type, Action<Message> handler)
    {
        var bus = MessageBus.Instance;
        bus.Subscribe(type, handler);
        // The undo holds the same bus and the same delegate that were used to subscribe; a newly
        // written lambda would not match the old one.
        UntilUnRegistered(() => bus.Unsubscribe(type, handler));
    }

    protected void UntilUnRegistered(Action undo) => _unsubscribe.Add(undo);

    /// <summary>
    /// The start comes from the caller, but the end is the balance at this moment, so several quick
    /// changes all count towards the newest value.
    /// </summary>
    protected void CountDiamonds(int from) => lbDiamond.CountBalance(from, Player.GetRuby(), delay: 0.5f, diamondAnm);

    /// <summary>Opens a screen once the frame stands.</summary>
    protected void OpenLater(Scenes scene, object? data = null)
    {
        StartRoutine(Steps());

        IEnumerator Steps()
        {
            // For a frame that has already started, just the configured wait is left.
            yield return Wait.Until(() => readyStart);
            yield return Wait.RealSeconds(ConfigManager.Instance.configsFrb.TIME_WAIT_LOAD_MENU);
            SceneManager.Instance.OpenSceneNormal(scene, data);
        }
    }

    protected void StartGame(Scenes game, object? data = null)
    {
        StartRoutine(Steps());

        IEnumerator Steps()
        {
            SmoothSwichScene.Instance.Show();
            // Gives the transition a quarter of a second on screen before the scene changes.
            yield return Wait.Seconds(0.25);
            SceneManager.Instance.OpenScene(game, data);
        }
    }

    private void OnDiamondsChanged(Message message)
    {
        if (message.data is ChangedData change) CountDiamonds(change.OldData);
    }

    private void OnLifeCountdown(Message message)
    {
        if (message.data is not int seconds) return;
        goLifeCountdown2.Active = seconds > 0 && lbLife2.Text != "∞";
        // Minutes stop at 59 while seconds run on: 125 gives 02:05, and 3725 gives 59:05 rather
        // than 62:05.
        if (goLifeCountdown2.Active) lbLifeCountdown2.Text = $"{Math.Min(seconds / 60, 59):00}:{seconds % 60:00}";
    }
}
