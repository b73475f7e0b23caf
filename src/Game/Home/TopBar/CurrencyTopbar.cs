/*
 * Keeps a number in the top bar in step with a balance; the coin and diamond classes supply the
 * messages, the delay and the balance. OnEnable shows the balance without counting, and later
 * changes go through Count.
 */
using Starlume.Engine;

namespace Starlume;

/// <summary>A counter in the top bar: it counts up or down to the player's balance when that changes.</summary>
public abstract class CurrencyTopbar : Component
{
    public UiNumber label = null!;

    /// <summary>
    /// The balance being counted to, so it can be ahead of the label; -1 until first enabled.
    /// </summary>
    public int CurrentValue { get; private set; } = -1;

    protected abstract MessageBusType[] Changes { get; }
    protected abstract float Delay { get; }
    protected abstract int Balance { get; }

    public override void OnEnable()
    {
        CurrentValue = Balance;
        label.Value = CurrentValue;
        foreach (var type in Changes) this.Listen(type, OnChanged);
        this.Listen(MessageBusType.UserDataChanged, () => Count(CurrentValue, Balance));
    }

    /// <summary>
    /// Stops a running count; OnEnable sets the full balance again.
    /// </summary>
    public override void OnDisable() => Tween.Kill(label);

    protected static void OpenShop(ShopItemType item)
    {
        SearchLayout.LogSongSearch(SearchFinishAction.close_search_bar_or_navigate_away);
        SceneManager.Instance.OpenPopup(Scenes.ShopPopup, item);
        AnalyticsHelper.LogOpenShopPopup("home");
    }

    private void OnChanged(Message message)
    {
        // Without ChangedData the count restarts from the number on screen: at 40 on the way to
        // 100, it runs from 40 to 100, without reading Balance.
        if (message.data is ChangedData change) Count(change.OldData, change.NewData);
        else Count((int)label.Value, CurrentValue);
    }

    private void Count(int from, int to)
    {
        if (from == to) return;
        CurrentValue = to;
        label.CountBalance(from, to, Delay, Node);
    }
}

public sealed class CoinTopbar : CurrencyTopbar
{
    protected override MessageBusType[] Changes => [MessageBusType.CoinChanged];
    protected override float Delay => 0.2f;
    protected override int Balance => PlayerDataService.Instance.GetCoin();

    [Bindable]
    public void OnClickCoinIcon() => OpenShop(ShopItemType.Coin);
}

public sealed class DiamondTopbar : CurrencyTopbar
{
    protected override MessageBusType[] Changes => [MessageBusType.DiamondChanged, MessageBusType.DiamondChangedDelayForMenuShow];
    protected override float Delay => 0.5f;
    protected override int Balance => PlayerDataService.Instance.GetRuby();

    [Bindable]
    public void OnClickDiamondIcon() => OpenShop(ShopItemType.Diamond);
}
