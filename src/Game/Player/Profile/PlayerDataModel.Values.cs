/*
 * Gives game code access to the stored profile fields and settles for each value whether writing
 * it marks the profile. Setters that pass through Change mark it only when the value differs,
 * those that pass through Store mark it on each assignment, and the rest write their field
 * directly. A mark is NeedSave, which asks for both a local save and an upload. Some getters also
 * repair or create the stored value while reading, and they do so without a mark. Dates are stored
 * as text and converted by ToText and ToDate.
 */
using Starlume.Engine;

namespace Starlume;

/// <summary>The saved values as game code uses them: what changes one marks the profile.</summary>
public partial class PlayerDataModel
{
    public string DeviceId { get => device_id; set => Change(ref device_id, value); }
    public string FacebookId { get => facebook_id; set => Change(ref facebook_id, value); }
    public string FacebookName { get => facebook_name; set => Change(ref facebook_name, value); }
    public string Username { get => username; set => Change(ref username, value); }
    public string AvatarId { get => avatarId; set => Change(ref avatarId, value); }
    public bool IsCreated { get => isCreated; set => Change(ref isCreated, value); }
    public string Country { get => country; set => Change(ref country, value); }
    /// <summary>
    /// Ruby's setter raises this field too, so adding the same gain here would count it twice.
    /// </summary>
    public int TotalRuby { get => total_ruby; set => Change(ref total_ruby, value); }
    public int TotalIAP { get => total_iap; set => Change(ref total_iap, value); }
    public int IAPPack1 { get => iap_pack1; set => Change(ref iap_pack1, value); }
    public int IAPPack2 { get => iap_pack2; set => Change(ref iap_pack2, value); }
    public string FacebookFirstName { get => facebook_firstName; set => Change(ref facebook_firstName, value); }
    public string FacebookMiddleName { get => facebook_middleName; set => Change(ref facebook_middleName, value); }
    public string FacebookLastName { get => facebook_lastName; set => Change(ref facebook_lastName, value); }
    public string FacebookLocation { get => facebook_location; set => Change(ref facebook_location, value); }
    public string Birthday { get => birth_day; set => Change(ref birth_day, value); }
    public string Email { get => email; set => Change(ref email, value); }
    /// <summary>
    /// LastSongPlayNewID falls back to this catalogue id while its own text is blank.
    /// </summary>
    public string? LastSongPlayId { get => last_song_played_id; set => Change(ref last_song_played_id, value); }
    public int Coin { get => coin; set => Change(ref coin, value); }
    public int CoinAchive { get => coin_achive; set => Change(ref coin_achive, value); }
    public int Status { get => status; set => Change(ref status, value); }
    public int Level { get => level; set => Change(ref level, value); }
    public int ExpNextLevel { get => exp_next_level; set => Change(ref exp_next_level, value); }
    public long LastLogin { get => last_login; set => Change(ref last_login, value); }
    public int RubiesAchive { get => rubies_achive; set => Change(ref rubies_achive, value); }
    public int RubiesSpend { get => rubies_spend; set => Change(ref rubies_spend, value); }
    public int TotalFriend { get => total_friend; set => Change(ref total_friend, value); }
    public string OneSignal { get => one_signal; set => Change(ref one_signal, value); }
    public string? OneSignalUserID { get => one_signal_user_id; set => Change(ref one_signal_user_id, value); }
    public string? Push_id { get => push_id; set => Change(ref push_id, value); }
    public int UserSubscriptionType { get => user_subscription_type; set => Change(ref user_subscription_type, value); }

    // These count as changed whenever they are set, since their contents may have changed with them.
    public int IsVip { get => isVip; set => Store(ref isVip, value); }
    public int UnlimitedLife { get => unlimitedLife; set => Store(ref unlimitedLife, value); }
    public int Remove_ads { get => remove_ads; set => Store(ref remove_ads, value); }
    public int UnlockAllFreeSong { get => unlock_all_free_song; set => Store(ref unlock_all_free_song, value); }
    public int IsPurchaseHalloween2018 { get => isPurchaseHalloween2018; set => Store(ref isPurchaseHalloween2018, value); }
    public int Starter_pack { get => starter_pack; set => Store(ref starter_pack, value); }
    /// <summary>
    /// Adding to the dictionary that the getter returns marks nothing; assign it back or call
    /// NeedSave afterwards.
    /// </summary>
    public Dictionary<string, long> SongBuy { get => song_buy; set => Store(ref song_buy, value); }
    public Dictionary<string, long> SongPackBuy { get => songpack_buy; set => Store(ref songpack_buy, value); }
    public List<string> Iap_spend { get => iap_spend; set => Store(ref iap_spend, value); }
    public DailyRewardWithAds? DailyRewardAds { get => dailyRewardAds; set => Store(ref dailyRewardAds, value); }
    public DailyRewardNormalUserClaimed? DailyRewardNormal { get => dailyRewardNormal; set => Store(ref dailyRewardNormal, value); }
    public int Gacha_key { get => gacha_key; set => Store(ref gacha_key, value); }
    /// <summary>
    /// Null until ClaimedLevelReward creates the list with the first claim, so readers must allow
    /// for null.
    /// </summary>
    public List<int>? Level_reward_claimed { get => level_reward_claimed; set => Store(ref level_reward_claimed, value); }
    public int SubscriptionStatus { get => subscription_status; set => Store(ref subscription_status, value); }
    public string? SubscriptionFrom { get => subscription_from; set => Store(ref subscription_from, value); }

    // These never mark the profile.
    public string DeviceModel { get => device_model; set => device_model = value; }
    public string DeviceName { get => device_name; set => device_name = value; }
    public string DeviceOS { get => device_os; set => device_os = value; }
    /// <summary>
    /// UpdateWinLose raises the field behind this and marks the profile itself; a direct assignment
    /// here does not.
    /// </summary>
    public int Online_win { get => online_win; set => online_win = value; }
    public int Online_lose { get => online_lose; set => online_lose = value; }
    /// <summary>
    /// The first read stores the new list in the field, so songs added to the returned list stay in
    /// the profile.
    /// </summary>
    public List<int> DailyMix_ListSongPlayed { get => dailyMix_ListSongPlayed ??= []; set => dailyMix_ListSongPlayed = value; }
    public List<int> DailyMix_ListSong { get => dailyMix_ListSong ??= []; set => dailyMix_ListSong = value; }
    public ItemInventory Inventory => inventory ??= new();

    /// <summary>Diamonds. What comes in also counts towards the total of the profile's life.</summary>
    public int Ruby
    {
        get => ruby;
        set
        {
            // Must run before Change overwrites the old balance. Going from 50 to 80 adds 30 to
            // the total, while going from 80 to 60 leaves it alone. A gain always differs from the
            // old balance, so the mark set by Change covers both fields.
            if (value > ruby)
                total_ruby += value - ruby;
            Change(ref ruby, value);
        }
    }

    /// <summary>Battle rating.</summary>
    public int Elo_system
    {
        // The floor of 100 is written back on reading: a stored 40 becomes 100, with no mark.
        get => elo_system = Math.Max(100, elo_system);
        set => Store(ref elo_system, Math.Max(100, value));
    }

    public long LastTimeDisconnect
    {
        // A negative stored time is replaced by 0 on reading, so callers never get one.
        get => last_time_disconnect = Math.Max(0, last_time_disconnect);
        set => Change(ref last_time_disconnect, value);
    }

    public SyncLocalData SyncLocalData
    {
        get => sync_local_data;
        // SyncLocalData defines no equality of its own, so Change compares references. Assigning
        // the same object after editing it marks nothing; code that edits it in place has to call
        // NeedSave.
        set => Change(ref sync_local_data, value);
    }

    public string DeviceSyncName
    {
        get
        {
            // CreateNew already fills the name; this covers a profile whose stored name is empty.
            if (device_sync_name.Length == 0)
                device_sync_name = SystemHelper.deviceUniqueID;
            return device_sync_name;
        }
    }

    /// <summary>The day of the first play; today, from the first question on.</summary>
    public DateTime UserFirstPlayDate
    {
        get
        {
            // The first read fixes the date, so later reads return that day and not the current
            // one.
            if (string.IsNullOrEmpty(userFirstPlayDate))
                userFirstPlayDate = ToText(Clock.Today);
            // Text that can't be parsed yields today without being replaced, so the result then
            // moves on with the calendar.
            return ToDate(userFirstPlayDate) ?? Clock.Today;
        }
        set => userFirstPlayDate = ToText(value);
    }

    public DateTime WordHuntLastCycleTime
    {
        // A missing or unreadable date becomes the earliest possible one, so callers can compare
        // without a null check.
        get => ToDate(wordHuntLastCycleTime) ?? DateTime.MinValue;
        set => wordHuntLastCycleTime = ToText(value);
    }

    public DateTime? FirstDateSOTD
    {
        get => ToDate(firstDateSOTD);
        set => firstDateSOTD = value is { } date ? ToText(date) : null;
    }

    /// <summary>The song played last, by catalogue id and content id.</summary>
    public (int Id, string QvnId)? LastSongPlayNewID
    {
        get
        {
            if (!string.IsNullOrWhiteSpace(last_song_played_id_new))
            {
                // Splits at the first bar only, so a content id may contain bars itself: "12|a|b"
                // gives 12 and "a|b".
                var parts = last_song_played_id_new.Split('|', 2);
                // Without a bar the content id is empty. If the first part is no number the result
                // is null, and the older field is not tried.
                return int.TryParse(parts[0], out var newId) ? (newId, parts.ElementAtOrDefault(1) ?? "") : null;
            }
            if (!int.TryParse(last_song_played_id, out var id))
                return null;
            // The older field holds no content id, so the catalogue supplies it; without a
            // catalogue or a matching song it is empty.
            return (id, ConfigManager.Instance.configSongData?.GetSongDataItemById(id)?.qvnID ?? "");
        }
        // Null is stored as empty text, after which the getter answers from last_song_played_id
        // again.
        set => last_song_played_id_new = value is { } song ? $"{song.Id}|{song.QvnId}" : "";
    }

    public void SetVipPass(int value) => IsVip = value;

    public void SetUnlimitedLife(int value) => UnlimitedLife = value;

    public void SetRemoveAds(int value) => Remove_ads = value;

    public void SetUnlockAllFreeSong(int value) => UnlockAllFreeSong = value;

    public void SetStarerPack(int value) => Starter_pack = value;

    /// <summary>
    /// The default comparer accepts null and compares strings by content, but lists and
    /// dictionaries by reference. Values edited in place therefore need Store.
    /// </summary>
    private void Change<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        Store(ref field, value);
    }

    /// <summary>
    /// Assigns and marks without comparing, so storing an equal value still asks for a save and an
    /// upload.
    /// </summary>
    private void Store<T>(ref T field, T value)
    {
        field = value;
        NeedSave();
    }
}
