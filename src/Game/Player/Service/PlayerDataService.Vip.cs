/*
 * Records one-time purchases and memberships, and answers what they entitle the player to. The
 * setters store a value in the profile, announce it where listeners must react, and most then call
 * Save, which delays the write so that neighbouring changes share it. The getters combine those
 * stored flags with the membership level held only for this run, and some also with tester
 * preferences. Bought items enter through UpdatePlayerData, which filters them and lets Grant pass
 * each to the matching setter, currency or song method.
 */
using Starlume.Engine;

namespace Starlume;

/// <summary>Membership, removed ads and what else is bought once; and the grants of bought items.</summary>
public partial class PlayerDataService
{
    /// <summary>Preference that keeps on this device that ads were removed.</summary>
    internal const string RemovedAdsKey = "LOCAL_VIP_REMOVEADS";
    internal const string TesterVipKey = "gm_tool_set_vip";

    /// <summary>The testers' wish to see ads whatever the player owns.</summary>
    public static bool HARDCODE_SHOW_ADS;

    /// <summary>The highest membership reported in this run, as a <see cref="StorePackage"/> value.</summary>
    public int currentVipSubscription { get; private set; }

    public bool IsVipSubcriptionPurchase => currentVipSubscription > 0;

    /// <summary>
    /// Needs an exact match, so any other membership gives false, even one with a higher value.
    /// </summary>
    public bool IsBoughtKidMode => currentVipSubscription == (int)StorePackage.VIP_subscription_kidmode;

    public int GetVipSubcriptionPurchase() => currentVipSubscription;

    public void SetVipSubcription(int type)
    {
        LogV2.Log("SetVipSubcription " + type);
        // The level only rises within a run: after 5 was reported, a later 3 changes neither the
        // profile nor the field, while another 5 is stored again.
        if (type < currentVipSubscription)
            return;
        GetPlayerData().UserSubscriptionType = type;
        currentVipSubscription = type;
    }

    public void SetVipPass(int value)
    {
        GetPlayerData().SetVipPass(value);
        if (value == 1)
            Announce(MessageBusType.ProductPurchased, StorePackage.AB_VIP_15);
        Save();
    }

    public void SetRemoveAds(int value)
    {
        GetPlayerData().SetRemoveAds(value);
        if (value == 1)
            Announce(MessageBusType.ProductPurchased, StorePackage.removeAds);
        Save();
    }

    public void SetUnlimitedlife(int value)
    {
        GetPlayerData().SetUnlimitedLife(value);
        // Announced for every value, not only for 1 as the other purchases are.
        Announce(MessageBusType.LifeChanged);
        Save();
    }

    public void SetUnlockAllFreeSong(int value)
    {
        GetPlayerData().SetUnlockAllFreeSong(value);
        if (value == 1)
            Announce(MessageBusType.UnlockAllFreeSong);
        Save();
    }

    public void SetStarerPack(int value)
    {
        GetPlayerData().SetStarerPack(value);
        Save();
    }

    /// <summary>Member, or holder of a pass that still runs.</summary>
    public bool GetVipPass()
    {
        var profile = GetPlayerData();
        // Any one source is enough. The pass by day counts only here; the NoLimmit checks leave it
        // out, so a player with nothing else gets true here and false there.
        return GMTool.isCheatVip || currentVipSubscription > 0 || profile.CheckVipPassByDay() || profile.IsVip != 0;
    }

    /// <summary>What boards are told of it: 0 or 1.</summary>
    public int VipMark => GetVipPass() ? 1 : 0;

    public bool GetVipPassNoLimmit() => currentVipSubscription >= 1 || GetOldVippass();

    public bool GetOldVippass() => GetPlayerData().IsVip != 0;

    /// <summary>No ads for this player; testers overrule it either way.</summary>
    public bool GetRemoveAds()
    {
        if (HARDCODE_SHOW_ADS)
            return false;
        var forced = Prefs.GetInt("gm_tool_remove_ads", -1);
        // -1, also the default, means that no tester has chosen. Otherwise 1 removes the ads and
        // any other value, such as 0, shows them even to a member.
        if (forced != -1)
            return forced == 1;
        return Prefs.GetInt(TesterVipKey) == 1 || GetRemoveAdsNoLimmit();
    }

    public bool GetRemoveAdsNoLimmit() => GetVipPassNoLimmit() || GetPlayerData().Remove_ads == 1 || GetPlayerData().Starter_pack == 1;

    public bool GetUnlimitlifeNoLimmit() => GetVipPassNoLimmit() || GetPlayerData().UnlimitedLife != 0;

    public bool GetUnLockAllFreeSongs() => GetVipPassNoLimmit() || GetPlayerData().UnlockAllFreeSong == 1;

    /// <summary>Hands over bought items. A restored purchase gives only what is not used up.</summary>
    public void UpdatePlayerData(List<ItemBaseData?>? items, bool isFirstBuy)
    {
        foreach (var item in items ?? [])
        {
            // Restoring twice therefore adds no second helping of consumable items. Empty entries
            // are skipped, and a null list counts as empty.
            if (item is not null && (isFirstBuy || !item.Consumable))
                Grant(item);
        }
    }

    private void RemoveAds()
    {
        AdHelper.Instance.SetVip(true);
        SetRemoveAds(1);
    }

    private void Grant(ItemBaseData item)
    {
        // An item that matches no case, or whose condition fails, such as a pack id absent from
        // the configuration, is passed over silently.
        switch (item.ItemType)
        {
            case ItemType.COIN:
                AddCoin(item.Value);
                break;
            case ItemType.DIAMOND:
                AddRuby(item.Value, false);
                break;
            case ItemType.GACHA_KEY:
                AddGachaKey(item.Value);
                break;
            case ItemType.REMOVE_ADS:
                RemoveAds();
                // Kept beside the profile's own flag, which waits for the delayed save.
                Prefs.SetInt(RemovedAdsKey, 1);
                Prefs.Save();
                break;
            case ItemType.UNLOCK_SONG when item is ItemSongData songs:
                UnLockSongs(songs);
                break;
            case ItemType.UNLOCK_SONGPACK when ConfigManager.Instance.configSongPack?.GetPackById(item.Value) is { } pack:
                // The songs come from the configured pack, not from the item. Those already owned
                // keep their recorded time.
                UnLockSongPack(new ItemSongPackData(item.ItemType) { Value = item.Value, SongList = pack.SongIDs });
                break;
            case ItemType.LIFE_UNLIMIT:
                SetUnlimitedlife(1);
                break;
            case ItemType.EXP when item is ItemExpData exp:
                // The outcome travels back to the caller in the item itself.
                exp.result = GetPlayerData().AddExpLevel(exp.Value, exp.NeedForce, exp.IsX2);
                break;
            case ItemType.VIP_PASS:
                SetVipPass(item.Value);
                break;
        }
    }
}
