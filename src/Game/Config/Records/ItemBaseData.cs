namespace Starlume;

/// <summary>One item of a pack: its kind, and an amount, a pack id or hours.</summary>
public class ItemBaseData(string itemType)
{
    public string ItemType = itemType;
    public int Value;
    public bool Consumable;
}

public class ItemSongData(string itemType) : ItemBaseData(itemType)
{
    public List<string> SongList = [];
}

public sealed class ItemSongPackData(string itemType) : ItemSongData(itemType);

public sealed class ItemIap(string itemType) : ItemBaseData(itemType)
{
    public string iapName = "";
}

/// <summary>The kinds of items, as tables spell them.</summary>
public static class ItemType
{
    public const string DIAMOND = "Diamond";
    public const string COIN = "Coin";
    public const string LIFE = "Life";
    public const string LIFE_UNLIMIT = "Life_Unlimit";
    public const string GACHA_KEY = "Gacha_Key";
    public const string EXP = "Exp";
    public const string EXP_MULTI = "Exp_Multi";
    public const string VIP_PASS = "Vip_Pass";
    public const string REMOVE_ADS = "Remove_Ads";
    public const string UNLOCK_SONG = "Unlock_Song";
    public const string UNLOCK_SONGPACK = "Unlock_SongPack";
    public const string IAP = "Iap";
}
