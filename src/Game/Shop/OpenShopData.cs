using Starlume.Engine;

namespace Starlume;

/// <summary>What the shop is opened with.</summary>
/// <param name="type">What the player lacks or asked for.</param>
/// <param name="notify">A notice for the top of the shop; may be empty.</param>
public sealed record OpenShopData(ShopItemType type, string notify)
{
    public static OpenShopData Create(ShopItemType type, string notify) => new(type, notify);

    /// <summary>Sends a player with too few diamonds to the shop. A shop that is on top already only shows the notice.</summary>
    public static void OpenForDiamonds() => OpenFor(ShopItemType.Diamond, "609");

    public static void OpenForCoins() => OpenFor(ShopItemType.Coin, "610");

    private static void OpenFor(ShopItemType type, string noticeKey)
    {
        var data = Create(type, Localization.Get(noticeKey));
        if (Overlays.Top?.Node.GetInChildren<StateView>() is { ViewName: nameof(Scenes.ShopPopup) } shop) shop.OnSet(data);
        else SceneManager.Instance.OpenPopup(Scenes.ShopPopup, data);
    }
}
