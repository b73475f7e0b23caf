/*
 * Takes movements of diamonds, coins and ads as they happen, adds them to the running counters
 * and, where a movement has an event name, sends it to analytics at once. The Log methods are the
 * way in. For diamonds, CounterOf picks the field and EventOf the event, both by the same type.
 * The counters keep adding up until Reset zeroes them.
 */
namespace Starlume;

/// <summary>Counting: every receipt and spend is also an event of its own.</summary>
public partial class LogActionModel
{
    private static PlayerDataModel? Profile => PlayerDataService.Instance.IsInit() ? PlayerDataService.Instance.GetPlayerData() : null;

    /// <summary>
    /// Falls back to 0 while the player data is not ready, so an event can still be sent without a
    /// profile.
    /// </summary>
    private static int Level => Profile?.Level ?? 0;

    /// <summary>
    /// Ignores amounts of 0 or less, and counts nothing while there is no profile. 30 diamonds of
    /// From_Daily_Reward raise ruby_receive and ruby_from_daily by 30 and send
    /// ruby_receive_firsttime_2 with 30.
    /// </summary>
    public void LogReceiveRuby(int rubyAdd, RubyReceiveType type)
    {
        if (rubyAdd <= 0 || Profile is null)
            return;
        ruby_receive += rubyAdd;
        CounterOf(type) += rubyAdd;
        LogMovement(EventOf(type), rubyAdd);
        if (type == RubyReceiveType.From_Video_Rewarded)
            AnalyticsHelper.LogEventPer2Times("ruby_receive_video_2_2");
        // The fields were written past Change, so the record must be marked here or Save would
        // skip it.
        NeedSave();
    }

    /// <summary>
    /// Unlike receipts, spends are counted without a profile too; their event then carries level 0.
    /// </summary>
    public void LogSpentRuby(int rubySub, RubySpendType type)
    {
        if (rubySub <= 0)
            return;
        spent += rubySub;
        CounterOf(type) += rubySub;
        LogMovement(EventOf(type), rubySub);
        NeedSave();
    }

    /// <summary>
    /// A negative amount becomes 0, which Change sees as no change, so nothing is marked.
    /// </summary>
    public void LogReceiveCoin(int coinAdd) => CoinReceive += Math.Max(0, coinAdd);

    public void LogCoinSpent(int coinSpent)
    {
        if (coinSpent <= 0)
            return;
        // The property marks the record through Change, so no NeedSave follows.
        CoinSpent += coinSpent;
        LogMovement("coin_spent_2", coinSpent);
    }

    public void LogVideoReward() => VideoAds++;

    public void LogUserClickAdsInstead() => ClickAds++;

    public void LogUserShowFullScreenAds() => FullScreen_ads++;

    /// <summary>
    /// First-time and daily diamonds share an event, though each has its own counter. Null means
    /// counted but not sent, as for From_LevelUp.
    /// </summary>
    private static string? EventOf(RubyReceiveType type) => type switch
    {
        RubyReceiveType.From_IAP => "ruby_receive_iap_2",
        RubyReceiveType.From_Quest => "ruby_receive_quest_2",
        RubyReceiveType.From_Online => "ruby_receive_online_2",
        RubyReceiveType.From_Login_Facebook => "ruby_receive_login_2",
        RubyReceiveType.From_First_Time or RubyReceiveType.From_Daily_Reward => "ruby_receive_firsttime_2",
        RubyReceiveType.From_Video_Rewarded => "ruby_receive_video_2",
        RubyReceiveType.From_Challenge => "ruby_receive_challenge_2",
        _ => null,
    };

    private static string? EventOf(RubySpendType type) => type switch
    {
        RubySpendType.To_Purchase_Song => "ruby_spent_purchasesong_2",
        RubySpendType.To_Continue_Game => "ruby_spent_continue_2",
        RubySpendType.To_Add_Life => "ruby_spent_life_2",
        _ => null,
    };

    /// <summary>
    /// The event's name is also the key of its amount.
    /// </summary>
    private static void LogMovement(string? name, int amount)
    {
        if (name is not null)
            AnalyticsHelper.LogIntAnalyticDic(name, new() { [name] = amount, ["level"] = Level });
    }

    /// <summary>
    /// Returns the field itself by ref, so that += at the caller changes the counter and not a
    /// copy.
    /// </summary>
    private ref int CounterOf(RubyReceiveType type)
    {
        switch (type)
        {
            case RubyReceiveType.From_IAP:
                return ref ruby_from_iap;
            case RubyReceiveType.From_LevelUp:
                return ref ruby_from_levelup;
            case RubyReceiveType.From_Quest:
                return ref ruby_from_quest;
            case RubyReceiveType.From_Online:
                return ref ruby_from_online;
            case RubyReceiveType.From_Login_Facebook:
                return ref ruby_from_login_facebook;
            case RubyReceiveType.From_First_Time:
                return ref ruby_from_first_time;
            case RubyReceiveType.From_Daily_Reward:
                return ref ruby_from_daily;
            case RubyReceiveType.From_Video_Rewarded:
                return ref ruby_from_video_rewarded;
            case RubyReceiveType.From_Challenge:
                return ref ruby_from_challenge;
            default:
                return ref ruby_from_other;
        }
    }

    private ref int CounterOf(RubySpendType type)
    {
        switch (type)
        {
            case RubySpendType.To_Purchase_Song:
                return ref spent_for_song;
            case RubySpendType.To_Continue_Game:
                return ref spent_for_continue;
            case RubySpendType.To_Add_Life:
                return ref spent_for_life;
            default:
                return ref spent_for_other;
        }
    }
}
