/*
 * Holds the counters as public fields, with properties over them for game code. A number set
 * through its property goes through Change, which stores only a different value and then calls
 * NeedSave; the flags tell LogActionService that a write is due. Code that writes a field
 * directly, or alters a list or map in place, has to call NeedSave itself. Reset and HasUpdateData
 * walk the public fields by reflection, so a public int added here is zeroed and counted as news
 * without further code.
 */
namespace Starlume;

/// <summary>
/// What moved in the player's purse since it was last reported: diamonds by source and use, coins, ads and purchases.
/// The fields' names and order are those of its file; peers look for most of them under the names of the properties too.
/// </summary>
public partial class LogActionModel
{
    /// <summary>
    /// Total of the diamonds received. LogReceiveRuby raises it together with one ruby_from
    /// counter: 20 from a quest and 5 from a video give 25 here.
    /// </summary>
    public int ruby_receive;
    public int ruby_from_iap;
    public int ruby_from_levelup;
    public int ruby_from_login_facebook;
    public int ruby_from_first_time;
    public int ruby_from_daily;
    public int ruby_from_quest;
    public int ruby_from_video_rewarded;
    public int ruby_from_online;
    public int ruby_from_challenge;
    /// <summary>
    /// Takes the sources without a case of their own in CounterOf, such as From_Rewarded.
    /// </summary>
    public int ruby_from_other;
    public int coin_receive;
    public int coin_spent;
    public int count_song_purchase;
    public List<string> list_iap_spend_today = [];
    public List<string> list_iap_spend = [];
    public List<string> list_song_name_purchased_today = [];
    public List<string> list_song_name_purchased = [];
    /// <summary>
    /// An entry here, in song_download_time or in item_spend_ruby counts as news in HasUpdateData;
    /// entries in the lists above do not.
    /// </summary>
    public Dictionary<string, int> song_play = [];
    public Dictionary<string, float> song_download_time = [];
    /// <summary>
    /// Total of the diamonds spent, raised by LogSpentRuby together with one of the four counters
    /// below.
    /// </summary>
    public int spent;
    public int spent_for_song;
    public int spent_for_continue;
    public int spent_for_life;
    public int spent_for_other;
    public Dictionary<string, int> item_spend_ruby = [];
    public int click_ads;
    public int native_ads;
    public int native_ads_show;
    public int video_ads;
    /// <summary>
    /// HasUpdateData skips this one by name, so a rename has to keep the two in step.
    /// </summary>
    public int fullScreen_ads;
    public int play_time;
    public int total_star;
    public int count_invite;
    /// <summary>
    /// ForceSave clears it before turning the record into text, so the file holds false and a
    /// loaded record starts unmarked.
    /// </summary>
    public bool is_need_save;
    /// <summary>
    /// Outlives a write to the file, which clears only is_need_save; Reset clears both.
    /// </summary>
    public bool is_need_sync;

    public int RubyReceive { get => ruby_receive; set => Change(ref ruby_receive, value); }
    public int RubyFromIAP { get => ruby_from_iap; set => Change(ref ruby_from_iap, value); }
    public int RubyFromLevelUp { get => ruby_from_levelup; set => Change(ref ruby_from_levelup, value); }
    public int RubyFromLoginFacebook { get => ruby_from_login_facebook; set => Change(ref ruby_from_login_facebook, value); }
    public int RubyFromFirstTime { get => ruby_from_first_time; set => Change(ref ruby_from_first_time, value); }
    public int RubyFromDaily { get => ruby_from_daily; set => Change(ref ruby_from_daily, value); }
    public int RubyFromQuest { get => ruby_from_quest; set => Change(ref ruby_from_quest, value); }
    public int RubyFromVideoReward { get => ruby_from_video_rewarded; set => Change(ref ruby_from_video_rewarded, value); }
    public int RubyFromOnline { get => ruby_from_online; set => Change(ref ruby_from_online, value); }
    public int RubyFromChallenge { get => ruby_from_challenge; set => Change(ref ruby_from_challenge, value); }
    public int RubyFromOther { get => ruby_from_other; set => Change(ref ruby_from_other, value); }
    public int CoinReceive { get => coin_receive; set => Change(ref coin_receive, value); }
    public int CoinSpent { get => coin_spent; set => Change(ref coin_spent, value); }
    public int CountSongPurchase { get => count_song_purchase; set => Change(ref count_song_purchase, value); }
    /// <summary>
    /// The setters of lists and maps keep the very instance they are given and mark nothing, so a
    /// caller that swaps one in must call NeedSave to have it written.
    /// </summary>
    public List<string> List_iap_spend_today { get => list_iap_spend_today; set => list_iap_spend_today = value; }
    public List<string> List_iap_spend { get => list_iap_spend; set => list_iap_spend = value; }
    public List<string> List_song_name_purchased_today
    {
        get => list_song_name_purchased_today;
        set => list_song_name_purchased_today = value;
    }
    public List<string> List_song_name_purchased { get => list_song_name_purchased; set => list_song_name_purchased = value; }
    public Dictionary<string, int> SongPlay { get => song_play; set => song_play = value; }
    public Dictionary<string, float> SongDownloadTime { get => song_download_time; set => song_download_time = value; }
    public int RubySpent { get => spent; set => Change(ref spent, value); }
    public int SpendForSong { get => spent_for_song; set => Change(ref spent_for_song, value); }
    public int SpendForContinue { get => spent_for_continue; set => Change(ref spent_for_continue, value); }
    public int SpendForLife { get => spent_for_life; set => Change(ref spent_for_life, value); }
    public int SpendForOther { get => spent_for_other; set => Change(ref spent_for_other, value); }
    public Dictionary<string, int> ItemSpendRuby { get => item_spend_ruby; set => item_spend_ruby = value; }
    public int ClickAds { get => click_ads; set => Change(ref click_ads, value); }
    public int NativeAds { get => native_ads; set => Change(ref native_ads, value); }
    public int NativeAdsShow { get => native_ads_show; set => Change(ref native_ads_show, value); }
    /// <summary>
    /// VideoAds++ reads the field and hands the sum to Change, so each ad also marks the record.
    /// </summary>
    public int VideoAds { get => video_ads; set => Change(ref video_ads, value); }
    public int FullScreen_ads { get => fullScreen_ads; set => Change(ref fullScreen_ads, value); }
    public int PlayTime { get => play_time; set => Change(ref play_time, value); }
    public int TotalStar { get => total_star; set => Change(ref total_star, value); }
    public int CountInvite { get => count_invite; set => Change(ref count_invite, value); }

    public void NeedSave()
    {
        is_need_save = true;
        is_need_sync = true;
    }

    /// <summary>
    /// Setting 5 over 5 returns early and leaves the flags alone, which spares a needless write;
    /// setting 6 over 5 stores it and marks the record.
    /// </summary>
    private void Change(ref int counter, int value)
    {
        if (counter == value)
            return;
        counter = value;
        NeedSave();
    }
}
