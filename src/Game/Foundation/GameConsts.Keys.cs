/*
 * Gives the preferences that several subjects share one spelling each, so that a value written in
 * one place is found again in another. The text, not the constant's name, identifies a stored
 * value: with a changed text, what is already saved is no longer found.
 */
namespace Starlume;

// Keys of preferences that several subjects use.
public static partial class GameConsts
{
    public const string DoubleExpKey = "CACHE_DOUBLE_EXP_MAR1";
    public const string LanguageChosenKey = "CHECK_LANGUAGE";
    public const string OpenCountKey = "GAME_OPEN_SESSION_COUNT";
    public const string TimeInGameKey = "INC_TIME_IN_GAME";
    public const string ForcedTutorialKey = "PREF_FORCE_TUTORIAL_STATE";
    public const string RefererKey = "SL_REFERER_SOURCE";
    /// <summary>
    /// The spelling belongs to the key; correcting it would lose sight of the stored value.
    /// </summary>
    public const string PackBeingBoughtKey = "SONGIN_BUY_COMMING";
    public const string PopularPackStartKey = "TIME_LEFT_FOR_QUEST";
    public const string WelcomeShownKey = "TEMP_SHOWN_WELCOME";
    public const string LeaderboardKey = "VIEW_LEADERBOARD";
    public const string ZelIdKey = "ZEL_ID_GENERATE_MAPPING";
    public const string ZelDeviceIdKey = "zel_device_id";
    public const string FirstPlanKey = "cache_vip_sub";

    /// <summary>The kinds of tiles that the player has been taught, as bits.</summary>
    public const string LessonsKey = "music_tut";
    public const string RatingKey = "rating";
    /// <summary>
    /// A separate entry from LessonsKey, so writing one leaves the other unchanged.
    /// </summary>
    public const string SecondLessonKey = "tutorial2";
}
