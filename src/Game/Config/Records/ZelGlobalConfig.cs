/*
 * Carries app-wide switches, addresses and lists that JSON can override, keeping the initialisers
 * for absent keys. Two lists have a matching hash set for quick lookup, and the two are kept up to
 * date differently. The disabled-purchase set is built once, in the hook System.Text.Json calls
 * after reading. The event set is built on first use and rebuilt when its size no longer equals
 * that of the list.
 */
using System.Text.Json.Serialization;

namespace Starlume;

/// <summary>Global switches and debug access, the key `globalConfig`.</summary>
public sealed class ZelGlobalConfig : IJsonOnDeserialized
{
    public bool OnPermissionPopup = true;
    public float waittingShowAds = 3f;
    public float limit_time_show_ad_tutorial = 30f;
    public float ContinueCloseBtnShowAfterTime = 2f;
    public int freediamondvip = 150;
    public bool useSuperpowered_iOS = true;
    public bool useFacebookLogin_iOS = true;
    public int abPriceInButtonVipSub_iOS = -1;
    public bool turnOnGoogleFeature;
    public int ab_unlock_endless_mode_win = -1;
    public float beginDistanceBySecond_endless = 2500f;
    public float speed_ab_unlock_endless_mode_win = 1f;
    public bool turnOnUnlockAllSongForVip = true;
    public bool turnOnPromotionSongList;
    public bool enableMoreGameBtn = true;
    /// <summary>
    /// The defaults are three-letter currency codes, not two-letter country codes, so a lookup has
    /// to use the same kind of code.
    /// </summary>
    public List<string> ListDisableIAPCountryCode = ["HKD", "RUB", "VND"];
    public List<int> ListAlbumIcon = [9, 10, 11, 12, 13, 14, 15, 16, 17];
    /// <summary>
    /// A copy of the list above, made after deserialisation. Later changes to the list do not reach
    /// it, and a value given for this set in JSON is overwritten.
    /// </summary>
    public HashSet<string> HashDisableIapCountryCode = [];
    public bool enableFlowOpenGM;
    public string passwordGM = "";
    public float timeoutLogin = 30f;
    public bool SLa_rewardvideo_VIP = true;
    public bool SLi_rewardvideo_VIP = true;
    public string special_song_url = Deployment.ContentHost + "ConfigGenenal/Starlume_SongData_2019_Specialsong.txt";
    public bool genre_4tabs;
    public bool enable_genre_tab;
    public bool insert_genre_vip_song;
    public string vip_group_url = Deployment.VipGroup;
    public string passwordAmazon = "";
    public OfferResultConfig offerResultConfig = new();
    public int dailyquest_session;
    public List<int> dailyquest_timeeachsession = [];
    public bool enable_questsongs;
    public List<string> lstEventSendToAF =
    [
        "ruby_from_video_rewarded_new_2", "ruby_receive_video_2_2", "EventBox_Claim", "Dailyreward_show"
    ];
    public List<string> lstNewEventAFV2 = [];
    public SelectionThemeV2Config configSelectionThemeV2 = new();

    /// <summary>
    /// Reused while its count equals the list's: with four events it is kept, and a fifth makes 4
    /// differ from 5 and forces a rebuild. A duplicate in the list keeps the counts apart, so the
    /// set is then rebuilt at each read.
    /// </summary>
    private HashSet<string>? _hashAFEvent;

    /// <summary>The events of `lstEventSendToAF`.</summary>
    public HashSet<string> hashAFEvent =>
        _hashAFEvent?.Count == lstEventSendToAF.Count ? _hashAFEvent : _hashAFEvent = [.. lstEventSendToAF];

    /// <summary>
    /// Needed after swapping one event for another, because the count stays equal and the cached
    /// set would still hold the old name.
    /// </summary>
    internal void ForgetEvents() => _hashAFEvent = null;

    /// <summary>
    /// Replaces the set instead of adding to it, so nothing from before the read survives.
    /// Duplicates in the list collapse.
    /// </summary>
    void IJsonOnDeserialized.OnDeserialized() => HashDisableIapCountryCode = [.. ListDisableIAPCountryCode];
}

public sealed class OfferResultConfig
{
    public int vipresult_session;
    public List<int> vipresult_timeeachsession = [];
}
