namespace Starlume;

/// <summary>The item on which the shop popup opens.</summary>
public enum ShopItemType { Lives = 1, Coin = 3, Diamond = 4, NoAds = 6, VipPass = 7 }
