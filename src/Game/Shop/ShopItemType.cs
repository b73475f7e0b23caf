namespace Starlume;

/// <summary>The item on which the shop popup opens.</summary>
public enum ShopItemType
{
    Lives = 1, Key = 2, Coin = 3, Diamond = 4, UnlimitLife = 5, NoAds = 6, VipPass = 7, StarterPack = 8, SongPack = 9,
}
