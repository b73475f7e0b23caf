/*
 * Translates a delivered package into changes of the player's profile. GrantGoods matches the name
 * against the known packages and, separately, against the table of song packs, then calls the
 * method that grants and logs those goods. The amounts of diamonds and keys come from the
 * configuration, with built-in lists to fall back on. Counters and one-time marks live in the
 * preferences, apart from the profile, so the methods that write them save both stores.
 */
using Starlume.Engine;

namespace Starlume;

// What the packages give.
public sealed partial class IAPManager
{
    private const string FurtherPlanKey = "cache_vip_sub_more_than_one_times";

    /// <summary>The diamonds of a diamond package; 0 for any other.</summary>
    public static int DiamondsIn(StorePackage pack) => pack is StorePackage.tier1DiamondPackage or StorePackage.tier2DiamondPackage
        ? Amount(ConfigManager.Instance.configsFrb.iap_values, (int)pack, [50, 120])
        : 0;

    /// <summary>The keys of a key package; 0 for any other.</summary>
    public static int KeysIn(StorePackage pack) => pack is >= StorePackage.GACHA_KEY_SMALL and <= StorePackage.GACHA_KEY_BIG
        ? Amount(ConfigManager.Instance.configs.gachaKeyQuality, pack - StorePackage.GACHA_KEY_SMALL + 1, [1, 3, 8, 15])
        : 0;

    /// <summary>The popular pack that was on offer is bought, so the next one's turn comes.</summary>
    public static void CheckPopular(ConfigSongPackItem dataSongPackItem)
    {
        // Tables spell the group with and without a trailing blank.
        if (dataSongPackItem.group_pack.Trim() != GROUP_PACK.POPULAR.Trim()) return;
        var active = ConfigManager.Instance.configSongPack?.GetPacksByGroupActive(dataSongPackItem.group_pack) ?? [];
        // Only the first active pack is the one on offer; buying another leaves the turn as it is.
        if (active.FirstOrDefault() != dataSongPackItem) return;
        var now = (int)(Clock.UtcNow - DateTime.UnixEpoch).TotalSeconds;
        // Moves the start back until the countdown has just run out: for 3 days, that is 259200
        // seconds, the start becomes now minus 259201.
        Prefs.SetInt(GameConsts.PopularPackStartKey, now - (int)TimeSpan.FromDays(dataSongPackItem.countDownTime).TotalSeconds - 1);
        Prefs.SetInt(GameConsts.PackBeingBoughtKey, active.Count > 1 ? dataSongPackItem.id : -1);
        Prefs.Save();
    }

    public void ApplyRemoveAds(bool isSandBox) => Player.UpdatePlayerData([new ItemBaseData(ItemType.REMOVE_ADS)], isFirstBuy: true);
    public void ApplyUnlockAllFreeSong(bool isSandBox) => Player.SetUnlockAllFreeSong(1);
    public void ApplyFreeRevive(bool isSandBox) => Player.SetUnlimitedlife(1);

    /// <summary>Grants a plan, unless the player holds a higher one; that of kid mode is the highest.</summary>
    public void ApplyVipSubcription(int sub, bool fromPuschars, string from)
    {
        if (from.Length > 0) Player.GetPlayerData().SubscriptionFrom = from;
        Player.SetVipSubcription(sub);
        // The first plan sets the first key, whatever its source. Of the later ones, just the
        // first with fromPuschars sets the second key; further grants write nothing here.
        var key = !Prefs.Has(GameConsts.FirstPlanKey) ? GameConsts.FirstPlanKey
            : fromPuschars && !Prefs.Has(FurtherPlanKey) ? FurtherPlanKey : null;
        if (key == null) return;
        Prefs.SetInt(key, 1);
        Prefs.Save();
    }

    public void ProcessPurchasedDiamondPack(StorePackage pack, bool isSale)
    {
        var diamonds = DiamondsIn(pack);
        var isLarge = pack == StorePackage.tier2DiamondPackage;
        var (countKey, stem, size) = isLarge
            ? ("INC_BUY_LARGE_RUBY", "Largeruby_Purchase", "large")
            : ("INC_BUY_SMALL_RUBY", "Smallruby_Purchase", "small");
        // Stays 0 for a package that is neither of the two, and then no counter is written.
        var count = isLarge || pack == StorePackage.tier1DiamondPackage ? Prefs.GetInt(countKey) + 1 : 0;
        if (count > 0) Prefs.SetInt(countKey, count);

        LogActionService.Instance.logRubyReceive(diamonds, fromScene);
        Player.AddRuby(diamonds, false);
        var profile = Player.GetPlayerData();
        // These profile totals count diamonds, not money.
        profile.TotalIAP += diamonds;
        if (isLarge) profile.IAPPack2 += diamonds;
        else profile.IAPPack1 += diamonds;
        Player.ForceSave(true);

        var suffix = isSale ? "_" + SALE : "";
        // The first three purchases of a size have their own events: Smallruby_Purchase,
        // Smallruby_Purchase_2 and Smallruby_Purchase_3 without a sale. From the fourth on, just
        // the general event below is logged.
        if (count <= 3) AnalyticsHelper.LogNormalAnalytic((count == 1 ? stem : $"{stem}_{count}") + suffix);
        AnalyticsHelper.LogNormalAnalytic($"buy_{size}_diamond_package{suffix}");
        Prefs.Save();
    }

    public void ProcessPurchasedSongPack(string productPurchased, bool isSale)
    {
        if (ConfigManager.Instance.configSongPack?.GetPackByPrice(productPurchased) is { } pack)
        {
            // Comes before the unlocking, so the active packs are read as they stood when this one
            // was bought.
            CheckPopular(pack);
            Announce(MessageBusType.SongPackPurchased, productPurchased);
            // PackPurchase.Log reads this flag to add "_sale" to the event of a pack sold for
            // cash.
            pack.isSale = isSale;
            Player.UpdatePlayerData([new ItemSongPackData(ItemType.UNLOCK_SONGPACK) { Value = pack.id, SongList = pack.SongIDs }],
                isFirstBuy: true);
            PackPurchase.Tell(pack);
        }

        GlobalService.Instance.ReadyForSync(true);
        Player.Save();
    }

    /// <summary>
    /// A configured list that is too short falls back for the missing places alone: with two
    /// entries, index 1 is read from it and index 2 from the fallback, which must reach that far.
    /// </summary>
    private static int Amount(List<int>? configured, int index, int[] fallback) =>
        configured?.Count > index ? configured[index] : fallback[index];

    private void GrantGoods(string name, bool isSale)
    {
        var package = StorePackages.ToEnum(name);
        switch (package)
        {
            case StorePackage.tier1DiamondPackage or StorePackage.tier2DiamondPackage:
                ProcessPurchasedDiamondPack(package, isSale);
                break;
            case >= StorePackage.GACHA_KEY_SMALL and <= StorePackage.GACHA_KEY_BIG:
                Player.AddGachaKey(KeysIn(package));
                break;
            case >= StorePackage.AB_VIP_5 and <= StorePackage.AB_VIP_15:
                Player.SetVipPass(1);
                break;
            case StorePackage.STARTER_PACK:
                Player.SetStarerPack(1);
                break;
            case StorePackage.pack_christmas or StorePackage.pack_halloween:
                Player.GetPlayerData().IsPurchaseHalloween2018 = 1;
                break;
        }

        // Kept outside the switch because a song pack is recognised by its row in the pack table,
        // not by an enum member.
        if (ConfigManager.Instance.configSongPack?.GetPackByPrice(name) != null) ProcessPurchasedSongPack(name, isSale);
    }
}
