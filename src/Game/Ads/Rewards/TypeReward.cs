/*
 * Names the purposes of a rewarded video and the ways a request for one can end; VideoSubject
 * carries a TypeReward as its Kind, which is Ruby unless set.
 */
namespace Starlume;

/// <summary>What a rewarded video is watched for.</summary>
public enum TypeReward
{
    /// <summary>
    /// AdsGMRows casts a position in the list of names to this enum, so the numbers have to run
    /// from 0 without gaps.
    /// </summary>
    Life = 0,
    Ruby = 1,
    UnlockSong = 2,
    GachaKey = 3,
    ContinueGame = 4,
    DubbleCoin = 5,
    DoubleExp = 6,
    SpecialGiftRuby = 7,
    DailyReward = 8,
    AbLevelReward = 9,
    AbTrialSong = 10,
    SongPlayCheckPoint = 11,
    UnlockSpecialSong = 12,
    ImportSong = 13,
    WatchRewardAdsToPlayEndless = 14,
    X2GiftBox = 15,
    UnlockSelectionThemeV2 = 16,
    RubyOnceTime = 17,
    VipPassByDay = 18,
    RoomPasswordDay = 19,
    SongChangeDay = 20,
    ShopItem_Tile = 21,
    ShopItem_Background = 22,
    unlock_theme = 23,
    avatar_unlock = 24,
}

/// <summary>How a request for a rewarded video ended.</summary>
public enum RewardVideoResult
{
    FINISH_REWARD_ADS = 1,
    JUST_CLOSE = 2,
    BEGIN_SHOW = 3,
    CANCEL = 4,
    FAILED = -101,
    TIME_OUT = -102,
    ERROR = -103,
}
