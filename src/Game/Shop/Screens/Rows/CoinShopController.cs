/*
 * Fills the coin exchange's rows with configured rates and carries out the exchange. OnEnable
 * loads the diamond prices and coin amounts as two lists matched by index, and each bound click
 * passes its index to OnBuyCoin. That method checks the index, repeated clicks and the balance
 * before it changes the player's data and saves it.
 */
using Starlume.Engine;

namespace Starlume;

/// <summary>One offer of the coin exchange.</summary>
public sealed class CoinShopItem : Component
{
    public UiText txtCoin = null!;
    public UiText txtRubyBuy = null!;
    public UiImage imgCoin = null!;

    public override void OnEnable()
    {
        if (float.IsNaN(imgCoin.Node.X)) imgCoin.Node.Rect!.AnchoredPosition = new(0, -0.4f);
    }
}

/// <summary>Exchanges diamonds for coins at three configured rates.</summary>
public sealed class CoinShopController : Component
{
    private static readonly string[] Sizes = ["small", "medium", "large"];

    public List<CoinShopItem> items = [];

    /// <summary>
    /// Offer -1 matches no index, so the first click is never taken for a repeat.
    /// </summary>
    private (int Offer, double Time) _last = (-1, 0);

    public List<int> opRuby { get; private set; } = [];
    public List<int> opCoin { get; private set; } = [];

    public override void OnEnable()
    {
        opRuby = ConfigManager.Instance.configsFrb.coins_exchange_prices;
        opCoin = ConfigManager.Instance.configs.coins_exchange_values;
        // Both lists must match the rows in length; otherwise the labels keep their authored
        // texts.
        if (opRuby.Count != items.Count || opCoin.Count != items.Count) return;
        for (var i = 0; i < items.Count; i++)
        {
            items[i].txtCoin.Text = "x" + opCoin[i];
            items[i].txtRubyBuy.Text = "x" + opRuby[i];
        }
    }

    [Bindable] public void Op1Click() => OnBuyCoin(0);
    [Bindable] public void Op2Click() => OnBuyCoin(1);
    [Bindable] public void Op3Click() => OnBuyCoin(2);

    public void OnBuyCoin(int i)
    {
        if (i >= opRuby.Count || i >= opCoin.Count)
        {
            LogV2.LogError("OnBuyCoin err");
            return;
        }

        // Only the same offer is held back, so a quick click on another one goes through.
        if (i == _last.Offer && Clock.RealTime - _last.Time < DoubleClick.Seconds) return;
        var player = PlayerDataService.Instance;
        if (player.GetRuby() < opRuby[i])
        {
            OpenShopData.OpenForDiamonds();
            return;
        }

        // Recorded only once the balance suffices, so being sent to the shop does not block the
        // next try.
        _last = (i, Clock.RealTime);
        player.AddCoin(opCoin[i]);
        player.AddRuby(-opRuby[i], false);
        player.ForceSave(true);
        AudioEffectManager.Instance.PlayRubyEffect();
        if (i < Sizes.Length) AnalyticsHelper.LogNormalAnalytic("Coin_exchange_Diamond", "Package", Sizes[i]);
    }
}
