using System.Globalization;

namespace Starlume;

/// <summary>Coins, diamonds ("ruby") and keys. Callers compare prices before they spend: coins and diamonds may go below 0.</summary>
public partial class PlayerDataService
{
    private int oldCoin;

    public int GetCoin() => GetPlayerData().Coin;

    /// <summary>Coins before the last change.</summary>
    public int GetOldCoin() => oldCoin;

    public int GetRuby() => GetPlayerData().Ruby;

    public int GetGachaKey() => GetPlayerData().Gacha_key;

    /// <summary>Adds coins, or, with a negative value, spends them.</summary>
    public void AddCoin(int value)
    {
        if (value == 0)
            return;
        var profile = GetPlayerData();
        oldCoin = profile.Coin;
        profile.Coin += value;
        if (value > 0)
            profile.CoinAchive += value;
        Save();
        var counters = LogActionService.Instance.GetLogAction();
        counters.LogReceiveCoin(value);
        counters.LogCoinSpent(-value);
        Announce(MessageBusType.CoinChanged, new ChangedData(oldCoin, profile.Coin));
        SetUserProperty("Cown", profile.Coin);
        SetUserProperty("Ccol", profile.CoinAchive);
    }

    /// <summary>Adds or spends diamonds. A delayed change is shown when the menu is back.</summary>
    public void AddRuby(int value, bool isDelay)
    {
        var profile = GetPlayerData();
        if (value < 0)
            profile.RubiesSpend += value;
        else
            profile.RubiesAchive += value;
        var old = profile.Ruby;
        profile.Ruby += value;
        Save();
        Announce(isDelay ? MessageBusType.DiamondChangedDelayForMenuShow : MessageBusType.DiamondChanged,
            new ChangedData(old, profile.Ruby));
        SetUserProperty("Rown", profile.Ruby);
        SetUserProperty("Rcol", profile.RubiesAchive);
    }

    public void AddGachaKey(int value)
    {
        var profile = GetPlayerData();
        profile.Gacha_key = Math.Max(0, profile.Gacha_key + value);
        Save();
        Announce(MessageBusType.GachaKeyChange);
    }

    private static void Announce(MessageBusType type, object? data = null) => MessageBus.Annouce(new Message(type, data));

    private static void SetUserProperty(string name, int value) =>
        AnalyticsHelper.AddFirebaseUserProperties(name, value.ToString(CultureInfo.InvariantCulture));
}
