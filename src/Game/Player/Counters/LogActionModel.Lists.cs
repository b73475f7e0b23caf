using System.Globalization;

namespace Starlume;

/// <summary>The lists of purchases and the counts by key.</summary>
public partial class LogActionModel
{
    private readonly Dictionary<string, string> _segmentation = [];

    public void AddIapSpend(string iap_name)
    {
        list_iap_spend_today.Add(iap_name);
        NeedSave();
    }

    public void AddPremiumSongPurchased(string songName)
    {
        if (!list_song_name_purchased_today.Contains(songName))
            list_song_name_purchased_today.Add(songName);
        NeedSave();
    }

    /// <summary>Shares the profile's own list of purchases; it is not copied.</summary>
    public void SetIapPend()
    {
        list_iap_spend = Profile?.iap_spend ?? [];
        NeedSave();
    }

    /// <summary>Lists the names of all catalogue songs that the player owns.</summary>
    public void SetPremiumSongPurchased()
    {
        list_song_name_purchased.Clear();
        var table = ConfigManager.Instance.configSongData;
        foreach (var key in Profile?.song_buy.Keys.AsEnumerable() ?? [])
            if (int.TryParse(key, CultureInfo.InvariantCulture, out var id) && table?.GetSongDataItemById(id) is { } song)
                list_song_name_purchased.Add(song.songName);
        NeedSave();
    }

    public void AddSongPlay(string key) => CountOne(song_play, key);

    public void AddItemSpendRuby(string key) => CountOne(item_spend_ruby, key);

    public void AddSongDownloadTime(string key, float timeDownload)
    {
        song_download_time[key] = timeDownload;
        NeedSave();
    }

    /// <summary>Returns the player's level and country, always in the same map.</summary>
    public Dictionary<string, string> makeSegmentationData()
    {
        _segmentation.Clear();
        _segmentation["level"] = Profile?.Level.ToString(CultureInfo.InvariantCulture) ?? "";
        _segmentation["country"] = GeoLocationManager.Instance.GetCountryCode();
        return _segmentation;
    }

    private void CountOne(Dictionary<string, int> counts, string key)
    {
        counts[key] = counts.GetValueOrDefault(key) + 1;
        NeedSave();
    }
}
