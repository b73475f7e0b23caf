/*
 * Maps scene ids to the names of the view templates that stand for them, and back. The table is
 * built once, at the first lookup: the listed ids take the name that GetName gives them, then the
 * static constructor adds an entry whose name is spelled out. Neither lookup throws for something
 * unknown, so a null from NameOf tells the caller that the id has no view here.
 */
namespace Starlume;

/// <summary>The screens and popups that are views, and the names of their templates.</summary>
public static class StateViewRegistry
{
    /// <summary>
    /// ViewLayer.Open puts this before the view name to find the template, so the names in the
    /// table carry no folder.
    /// </summary>
    public const string Folder = "StateView/Popups/";

    /// <summary>
    /// Must stand above Names, because static fields are initialized in textual order. An id listed
    /// twice makes ToDictionary throw, and then no lookup works.
    /// </summary>
    private static readonly Scenes[] Named =
    [
        Scenes.Loading, Scenes.FeedbackPopup, Scenes.MessageBoxPopup, Scenes.ChooseLanguagePopUp, Scenes.DailyLeaderBoard,
        Scenes.LoginMessagePopup, Scenes.DailyAchivement, Scenes.CrossPromotionPopup, Scenes.GiftPopUp, Scenes.MessageBoxPopupNew,
        Scenes.MessageOnlinePopup, Scenes.ProfileOnlinePopup, Scenes.BoxEventCollecting, Scenes.DailyRewardPopUp, Scenes.VipSubPopup4,
        Scenes.ShopPopup, Scenes.ProfilePopup, Scenes.MessagePopup, Scenes.OnlineSelectSongPopup, Scenes.PasswordPopup,
        Scenes.PromoteVIPVideoPopup, Scenes.VIPAlbumPromotePopup, Scenes.SurveyPaymentPopup, Scenes.UserProfilerPopup,
        Scenes.SpecialThankPopup, Scenes.BattleRankingPromotePopup, Scenes.RankingLeaderboardScreen, Scenes.NewConflictDataPopup,
        Scenes.WaitingAdsPopup, Scenes.VipPassByDayActivePopup, Scenes.BattleRankingRewardPopup, Scenes.BattleRankingSeasonAvatarPopup,
        Scenes.BattleRankingSeasonEndedPopup, Scenes.BattleRankingSeasonRulePopup, Scenes.BattleRankingTutorial, Scenes.MergeSceneUI_2,
        Scenes.VipBarPopup, Scenes.LeaderboardPopup, Scenes.InterstitialBreakPopup, Scenes.TournamentPopup, Scenes.TournamentRewardPopup,
        Scenes.TournamentInfoPopup, Scenes.QuestNoti, Scenes.QuestInfo, Scenes.OpenMissionGiftBox, Scenes.RewardTutorialSong,
        Scenes.NotificationsSettingPopup, Scenes.RewardSongPopup, Scenes.WordHuntInfoPopup, Scenes.WordHuntRewardPopup,
        Scenes.TutorialPopup, Scenes.RequireUpdatePopup, Scenes.SwitchModePopup, Scenes.KidModeProfilePopup, Scenes.RewardSongPopup2,
        Scenes.KidModeSettingPopup, Scenes.ATTConsentPromptPopup, Scenes.KidModeSubscriptionPopup, Scenes.PerfectAreaSettingPopup,
        Scenes.PerfectAreaOnboardingPopup, Scenes.SyncMusicPopup, Scenes.ApprovalProcessPopup, Scenes.RewardCosmeticShop,
        Scenes.VipSubPopup5, Scenes.UserProfilePopUp, Scenes.EditUserProfilePopUp, Scenes.EditAvatarPopUp,
        Scenes.LeaderboardSortSelectionPopup, Scenes.RewardSongList, Scenes.ThanksPopUp, Scenes.ProgressAdsPopup,
    ];

    /// <summary>
    /// NameOf looks up by key, while IdOf scans the values with a case-sensitive comparison.
    /// </summary>
    private static readonly Dictionary<Scenes, string> Names = Named.ToDictionary(id => id, id => id.GetName());

    /// <summary>
    /// Runs after the field initializers, so Names is already filled.
    /// </summary>
    static StateViewRegistry() => Names[Scenes.TimeBaseReward] = "TimeBasedRewardPopup";

    public static string? NameOf(Scenes id) => Names.GetValueOrDefault(id);

    /// <summary>The id behind a view's name; the intro scene when there is none.</summary>
    public static Scenes IdOf(string name) => Names.FirstOrDefault(entry => entry.Value == name).Key;
}
