using System.Globalization;
using Starlume.Engine;

namespace Starlume;

/// <summary>Owned songs and song packs. Songs are kept by their song key, which content-service songs have too.</summary>
public partial class PlayerDataService
{
    private static long ServerTicks => GlobalService.Instance.GetCurrentTimeServer().Ticks;

    public bool IsSongPurchased(ConfigSongDataItem? song) => song is not null && IsSongPurchased(song.GetCorrectSongId());

    public bool IsSongPurchased(string key) => GetPlayerData().song_buy.ContainsKey(key);

    /// <summary>The song is not owned, and there is enough of the currency that it is sold for.</summary>
    public bool CanBuySong(ConfigSongDataItem song) =>
        !IsSongPurchased(song) && (song.IsSoldForCoins ? GetCoin() >= song.priceCoin : GetRuby() >= song.priceRuby);

    public bool BuySong(ConfigSongDataItem song)
    {
        if (!CanBuySong(song))
            return false;
        Own(song.GetCorrectSongId(), ServerTicks);
        if (song.IsSoldForCoins)
        {
            AddCoin(-song.priceCoin);
            return true;
        }
        AddRuby(-song.priceRuby, false);
        LogActionService.Instance.logRubySpent(song.priceRuby, RubySpendType.To_Purchase_Song);
        return true;
    }

    /// <summary>Records a song as owned; who calls this has taken the price.</summary>
    public bool BuySong(string key)
    {
        if (key.Length == 0 || IsSongPurchased(key))
            return false;
        Own(key, ServerTicks);
        return true;
    }

    public bool UnlockWithShard(ConfigSongDataItem song)
    {
        UnlockSong(song);
        return true;
    }

    public void UnlockSong(ConfigSongDataItem song)
    {
        Own(song.GetCorrectSongId(), ServerTicks);
        ForceSave(true);
    }

    public bool IsBoughtPack(int packId) => GetPlayerData().songpack_buy.ContainsKey(packId.ToString(CultureInfo.InvariantCulture));

    public bool BuySongPack(ConfigSongPackItem pack)
    {
        if (GetRuby() < pack.priceDiamond || !BuySongPackByET(pack))
            return false;
        AddRuby(-pack.priceDiamond, false);
        return true;
    }

    /// <summary>Gives a pack that is not paid for with diamonds.</summary>
    public bool BuySongPackByET(ConfigSongPackItem pack)
    {
        if (IsBoughtPack(pack.id))
            return false;
        OwnPack(pack.id.ToString(CultureInfo.InvariantCulture), ServerTicks);
        foreach (var song in pack.SongIDs)
            Own(song, Clock.Now.Ticks);
        return true;
    }

    public void UnLockSongs(ItemSongData item)
    {
        foreach (var song in item.SongList.Where(song => !IsSongPurchased(song)))
            Own(song, ServerTicks);
    }

    public void UnLockSongPack(ItemSongPackData item)
    {
        OwnPack(item.Value.ToString(CultureInfo.InvariantCulture), Clock.Now.Ticks);
        UnLockSongs(item);
    }

    /// <summary>Gives back a pack that the store says was bought.</summary>
    public void SetSongPackRestore(string packId, ConfigSongPackItem pack)
    {
        OwnPack(packId, Clock.Now.Ticks);
        foreach (var song in pack.SongIDs)
            Own(song, Clock.Now.Ticks);
        Announce(MessageBusType.ProductPurchased, pack.priceIAP switch
        {
            "songpack2_purchased" => StorePackage.songpack2_purchased,
            "songpack3_purchased" => StorePackage.songpack3_purchased,
            "songpack4_purchased" => StorePackage.songpack4_purchased,
            _ => StorePackage.songpack1_purchased,
        });
    }

    /// <summary>Whether the player owns a package of the store.</summary>
    public bool CheckBuyPackage(StorePackage package) => package switch
    {
        StorePackage.removeAds or StorePackage.removeAds_sale => GetRemoveAds(),
        StorePackage.AB_VIP_15 or StorePackage.AB_VIP_15_sale => GetVipPass(),
        StorePackage.pack_christmas => GetPlayerData().IsPurchaseHalloween2018 == 1,
        _ => package.ToString().Contains("songpack") && CheckSongPackBought(package),
    };

    public bool CheckSongPackBought(StorePackage package)
    {
        var name = package.ToString();
        var pack =
            ConfigManager.Instance.configSongPack?.records.Find(pack => name.Contains(pack.priceIAP.Length > 0 ? pack.priceIAP : "null"));
        return pack is not null && IsBoughtPack(pack.id);
    }

    /// <summary>True when every song of the pack is owned.</summary>
    public bool CheckSongPackBought(ConfigSongPackItem pack) => pack.SongIDs.TrueForAll(IsSongPurchased);

    /// <summary>True when the player owns any song that costs diamonds.</summary>
    public bool IsSongBought() =>
        ConfigManager.Instance.configSongData is { } songs && songs.records.Exists(song => song.priceRuby > 0 && IsSongPurchased(song));

    /// <summary>One of the owned songs that the player has not played yet.</summary>
    public ConfigSongDataItem? GetRandomSongUserCollected()
    {
        var songs = ConfigManager.Instance.configSongData?.GetAllSongNewCollected() ?? [];
        var song = songs.Count > 0 ? Rand.Pick(songs) : null;
        LogV2.Log("song forword" + (song is null ? " null" : ": " + song.songName));
        return song;
    }

    /// <summary>The pack may hold only songs that the player owns already.</summary>
    private void OwnPack(string id, long ticks)
    {
        GetPlayerData().songpack_buy[id] = ticks;
        GetPlayerData().NeedSave();
    }

    private void Own(string key, long ticks)
    {
        GetPlayerData().song_buy[key] = ticks;
        GetPlayerData().NeedSave();
    }
}
