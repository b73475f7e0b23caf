using System.Text.RegularExpressions;
using Starlume.Engine;

namespace Starlume.Game.Tests.Testers;

public sealed partial class ScreenTableTests
{
    /// <summary>Ids of features that are still to come. One that has got its template is tested like the others and can go from here.</summary>
    private const string Later = """
        LevelRanking DailyLeaderBoard LoginMessagePopup DailyAchivement ComfimPermission GotoPermissionSetting CrossPromotionPopup
        DefeatFriendPopup MessageBuyNewSongPopup SongPurchasedPopup GiftPopUp MergeSceneUI_1 MergeSceneUI_2 JoinAndCreateRoomPopUp
        MessageOnlinePopup ProfileOnlinePopup RoomPlayer OnboardingOnline ConflictDataPopUp DailyRewardPopUp IAPsale PopularPopup
        GamePlayOnline VipSubPopup4 ShopPopup ProfilePopup OnlineSelectSongPopup PromoteVIPVideoPopup VIPAlbumPromotePopup
        SurveyPaymentPopup Lobby BattleRankingPromotePopup RankingLeaderboardScreen NewConflictDataPopup WaitingAdsPopup
        VipPassByDayActivePopup BattleRankingRewardPopup BattleRankingSeasonAvatarPopup BattleRankingSeasonEndedPopup
        BattleRankingSeasonRulePopup BattleRankingTutorial VipBarPopup LeaderboardPopup InterstitialBreakPopup TournamentPopup
        TournamentRewardPopup TournamentInfoPopup QuestNoti QuestInfo WordHuntInfoPopup WordHuntRewardPopup RewardSongPopup2
        ATTConsentPromptPopup RewardCosmeticShop BecomeVipPopup
        VipSubPopup5 EditUserProfilePopUp EditAvatarPopUp LeaderboardSortSelectionPopup ProgressAdsPopup RewardSongList
        """;

    [Fact]
    public void Every_id_that_the_code_opens_has_a_template()
    {
        using var host = new Headless();
        var sources = Directory.EnumerateFiles(Path.Combine(Files.ContentFolder, "..", "src", "Game"), "*.cs", SearchOption.AllDirectories);
        var opened = sources.SelectMany(file => Opening().Matches(File.ReadAllText(file))).Select(match => match.Groups[1].Value).ToHashSet();
        Assert.Contains(nameof(Scenes.ChooseLanguagePopUp), opened);
        Assert.DoesNotContain(opened.Except(Later.Split()), name => !Enum.Parse<Scenes>(name).HasTemplate());
    }

    [Fact]
    public void Every_listed_screen_opens_and_closes_again()
    {
        using var game = new GameDriver();
        var screens = GMScreens.Complete(GMRow.All()).OfType<GMScreen>().ToList();
        Assert.Contains(screens, screen => screen.Id == Scenes.OverloadHardDisk);
        foreach (var screen in screens)
        {
            screen.Run();
            game.Until(() => Overlays.Any, what: $"{screen.Id} (see src/Game/Debug/README.md)");
            game.Settle();
            for (var i = 0; i < 3 && Overlays.Any; i++) game.Press(Keys.Back);
            Assert.False(Overlays.Any, $"Escape does not close {screen.Id}.");
        }
    }

    [GeneratedRegex(@"(?:Open(?:Popup|Scene|Screen)\w*|RegisterPopupFlowShow)\(Scenes\.(\w+)")]
    private static partial Regex Opening();
}
