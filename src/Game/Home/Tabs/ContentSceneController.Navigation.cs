/*
 * Carries out requests to open a tab, optionally with a path inside it, and runs what is due when
 * a tab is entered. Navigate keeps the request in navigateData until the pages are ready;
 * CheckNavigateData takes it out and starts Follow, which changes the tab, waits for the slide and
 * passes paths to the page through HandOver. JumpToDiscovery has a shorter route of its own.
 * OnVisit is called from Switch, so it runs on a change between tabs but not for the first page.
 */
using System.Collections;
using Starlume.Engine;
using Zelltone.Playlist.UI;

namespace Starlume;

// Navigation requests, and what happens on entering a tab.
public sealed partial class ContentSceneController
{
    private const double SlideSeconds = 0.25;
    private const double CategorySeconds = 0.35;

    /// <summary>The latest request that waits for the pages.</summary>
    public NavigateData? navigateData { get; private set; }

    /// <summary>
    /// A newer request replaces one that still waits, and null drops it; the replaced one gets
    /// neither callback.
    /// </summary>
    public void Navigate(NavigateData? request)
    {
        navigateData = request;
        if (IsWorking && isInit) CheckNavigateData();
    }

    public void CheckNavigateData()
    {
        if (navigateData is not { } request || !IsWorking) return;
        // Cleared before the routine starts, so that a second check cannot follow the same
        // request.
        navigateData = null;
        StartRoutine(Follow(request));
    }

    private IEnumerator Follow(NavigateData request)
    {
        // The page's own tab counts from here on, not the requested one: ONLINE without a slot of
        // its own becomes BATTLE_MODE if that is offered.
        if (PageOf(request.mergeScene) is not { mySceneType: var tab })
        {
            WarnNoPage(request.mergeScene);
            Fail(request);
            yield break;
        }

        if (tab == MergeSceneType.DISCOVERY)
            MessageBus.Instance.SendMessage(new Message(MessageBusType.ClearStateDiscovery), immidiately: true);
        StackViewController.Instance.IfAlive()?.PopToRoot(backup: false);
        var hasPath = request.paths is { Length: > 0 };
        if (hasPath) ScenePopupTracking.StoreCurrentScene(tab.ToString());
        if (_currentSceneType != tab)
        {
            CurrentSceneType = tab;
            yield return Wait.Seconds(SlideSeconds);
        }

        // Without paths, arriving is the success; with them, the page must accept the request.
        if (!hasPath) Helpers.Callback(request.onSuccess);
        else if (!HandOver(tab, request)) Fail(request);
    }

    /// <summary>Returns false when the page has nothing that follows paths.</summary>
    private bool HandOver(MergeSceneType tab, NavigateData request)
    {
        // True means only that the page took the request, not that the path was found. Home must
        // also be working, or the request fails.
        switch (tab)
        {
            case MergeSceneType.HOME when FindOnPage<UGUI_Home>(tab) is { IsWorking: true } songs:
                songs.Navigate(request);
                return true;
            case MergeSceneType.DISCOVERY when FindOnPage<DiscoveryScrollview>(tab) is { } discovery:
                // The animation is skipped if another tab became current during the wait.
                // Discovery returns its result at once, so the callback is chosen here; the other
                // pages receive the whole request.
                Helpers.Callback(
                    discovery.Navigate(request.paths, skipAnim: _currentSceneType != tab) ? request.onSuccess : request.onFail);
                return true;
            case MergeSceneType.LEADERBOARD or MergeSceneType.ONLINE or MergeSceneType.PROFILE or MergeSceneType.BATTLE_MODE
                when FindOnPage<ModeMenuController>(tab) is { } battle:
                battle.Navigate(request);
                return true;
            default:
                return false;
        }
    }

    private static void Fail(NavigateData request)
    {
        Helpers.Callback(request.onFail);
        PopupSessionController.RemoveSplash();
    }

    private void OnJumpToDiscovery(Message message)
    {
        ViewFramework.CloseAllPopups();
        CurrentSceneType = MergeSceneType.DISCOVERY;
        // Needs at least three values and passes on the first three; with two or none, only the
        // tab opens.
        if (message.data is object[] { Length: >= 3 } category) StartRoutine(ShowCategory(category[..3]));
    }

    private static IEnumerator ShowCategory(object[] category)
    {
        MessageBus.Annouce(new Message(MessageBusType.ClearStateDiscovery));
        yield return Wait.Seconds(CategorySeconds);
        MessageBus.Annouce(new Message(MessageBusType.ShowCategory, category));
    }

    private void OnVisit(LayoutSceneType page)
    {
        var tab = page.mySceneType;
        var isOnboardingOn = ABTestManager.Instance.IsOnboardingEnabled;
        switch (tab)
        {
            case MergeSceneType.HOME:
                MessageBus.Annouce(new Message(MessageBusType.SwitchBackToHome));
                break;
            case MergeSceneType.LEADERBOARD:
                Prefs.SetInt(GameConsts.LeaderboardKey, 0);
                NotificationsManager.CheckNotifi(NotificationType.G2_leaderBoard);
                break;
            case MergeSceneType.QUEST:
                OnVisitQuests();
                break;
            case MergeSceneType.DISCOVERY when isOnboardingOn && OnboardingManager.Instance.CanShowOnboarding:
                if (FindOnPage<LayoutDiscovery>(tab) is { } discovery) StartRoutine(discovery.CheckShowOnboarding());
                break;
            case MergeSceneType.ONLINE or MergeSceneType.BATTLE_MODE
                when !GlobalService.Instance.isPrivateRoomOnboarding && OnboardingManager.Instance.CanShowOnboarding:
                FindOnPage<ModeMenuController>(tab)?.CheckShowMusicNoteGuideline();
                break;
        }
    }

    /// <summary>
    /// Shows at most one popup a visit, in a fixed order. With missions and word hunt both on and
    /// nothing seen yet, the first visit shows the mission info, the second the word hunt info, and
    /// later ones a reward if there is one.
    /// </summary>
    private static void OnVisitQuests()
    {
        const string firstShown = "mission_info_first_shown";
        var profile = PlayerDataService.Instance.GetPlayerData();
        if (ABTestManager.Instance.ABTestNextEvolution.isUsingMission && !profile.isQuestTutDone)
        {
            // The event carries the count before it is raised: a 3 read here is logged as 3 and
            // stored as 4.
            var count = AnalyticsHelper.GetAccumulatedCount(firstShown, 1);
            AnalyticsHelper.LogNormalAnalyticMultipleKeyValue(firstShown, ["accumulated_count", count]);
            AnalyticsHelper.SetAccummulatedCount(firstShown, count + 1);
            // Saved before the popup opens, so that quitting on it does not show it again.
            profile.isQuestTutDone = true;
            PlayerDataService.Instance.ForceSave(true);
            QuestInfoPopup.Show();
            MessageBus.Annouce(new Message(MessageBusType.UpdateQuest));
        }
        else if (ABTestManager.Instance.ABTestWordHunt.enabled)
        {
            if (Prefs.GetInt(MergeSceneUI_3.WordHuntInfoKey) == 0)
            {
                Prefs.SetInt(MergeSceneUI_3.WordHuntInfoKey, 1);
                MessageBus.Annouce(new Message(MessageBusType.UpdateQuest));
                SceneManager.Instance.OpenPopup(Scenes.WordHuntInfoPopup);
            }
            else if (WordHuntManager.Instance.IsRewardClaimable)
            {
                WordHuntManager.Instance.ShowRewardPopup(WordHuntLocation.trigger, forceSong: false);
            }
            else if (profile.SyncLocalData.wordHuntReward)
            {
                WordHuntManager.Instance.ShowRewardPopup(WordHuntLocation.wordhunt, forceSong: true);
                Prefs.SetString(MergeSceneUI_3.WordHuntLocationKey, "wordhunt");
            }
        }
    }
}
