using Starlume.Engine;
using Zelltone.Playlist.UI;

namespace Starlume;

/// <summary>What the shop is opened with.</summary>
/// <param name="type">What the player lacks or asked for.</param>
/// <param name="notify">A notice for the top of the shop; may be empty.</param>
public sealed record OpenShopData(ShopItemType type, string notify)
{
    public static OpenShopData Create(ShopItemType type, string notify) => new(type, notify);

    /// <summary>Sends a player with too few diamonds to the shop. Without a shop only the notice is shown.</summary>
    public static void OpenForDiamonds() => OpenFor(ShopItemType.Diamond, "609");

    public static void OpenForCoins() => OpenFor(ShopItemType.Coin, "610");

    private static void OpenFor(ShopItemType type, string noticeKey)
    {
        var data = Create(type, Localization.Get(noticeKey));
        if (!SceneManager.Instance.TryOpenPopup(Scenes.ShopPopup, data)) ToastMessage.Instance.ShowText(data.notify);
    }
}
