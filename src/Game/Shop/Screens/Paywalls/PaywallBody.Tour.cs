/*
 * Runs the paywall's benefit carousel and takes the player from a page to the feature itself.
 * StartCarousel picks the pages and reports the first; onPageChanged then follows the swipes and
 * calls OnBenefitShown for each new page. A try button logs its click, starts that feature's
 * onboarding and closes the paywall through UncoverHome. The tour shares _isOver with the rest of
 * the class, so a finished showing starts no onboarding through EndTry.
 */
using System.Collections;
using Starlume.Engine;

namespace Starlume;

// The tour of a member's benefits: a carousel whose pages lead to the features.
public abstract partial class PaywallBody
{
    private const int StarsForCheckpoint = 3;

    public SnapScrollView? snapScrollBenefit;
    public UiStates? dotVS;
    public List<Node> dots = [];
    public Node? songList_TryNow;
    public Node? battleMode_TryNow;
    public Node? download_TryNow;
    public Node? checkPoint_TryNow;

    /// <summary>The name of the page last shown.</summary>
    public string currentBenefit { get; private set; } = "";

    public bool canShowSkipToCheckPoint { get; private set; }

    public void onPageChanged(int index)
    {
        dotVS.IfAlive()?.Set(index);
        // The carousel reports a page before it has moved there.
        if (snapScrollBenefit.IfAlive()?.GetPageName(index) is not { } name || name == currentBenefit) return;
        // Set before the hook so that an override of OnBenefitShown reads the new page's name.
        currentBenefit = name;
        OnBenefitShown();
    }

    public void ActiveTryNowButton()
    {
        // Skipping to a checkpoint can be tried only if at least one song has 3 stars or more;
        // with no songs it stays off.
        canShowSkipToCheckPoint = Player.GetPlayerData().SongData.Values.Any(static song => song.star >= StarsForCheckpoint);
        var isOn = Remote.interactiveOnboarding.enableVIPInteractiveOnboarding;
        songList_TryNow.IfAlive()?.Active = isOn;
        battleMode_TryNow.IfAlive()?.Active = isOn && SocialSdk.HasOthers;
        download_TryNow.IfAlive()?.Active = isOn;
        checkPoint_TryNow.IfAlive()?.Active = isOn && canShowSkipToCheckPoint;
    }

    [Bindable]
    public void TryNowPlaylist_OnClick()
    {
        AnalyticsHelper.LogVipTutorialBenefitClick(BenefitScreen.playlist);
        OnboardingManager.Instance.StartTryNowPlaylist();
        UncoverHome();
    }

    [Bindable]
    public void OnboardPrivateRoomBenefit()
    {
        BeginTry(BenefitScreen.battle_mode);
        GlobalService.Instance.isPrivateRoomOnboarding = true;
        EndTry(new Message(MessageBusType.PrivateRoomOnboarding));
    }

    [Bindable]
    public void OnboardSkipToCheckpoint()
    {
        BeginTry(BenefitScreen.check_point);
        // The flag is raised before EndTry announces the message, so listeners already find it
        // set.
        GlobalService.Instance.isSkipCheckPointOnboarding = true;
        EndTry(new Message(MessageBusType.SkipCheckPointOnboarding));
    }

    [Bindable]
    public void OnClickDownloadTryNow()
    {
        AnalyticsHelper.LogVipTutorialBenefitClick(BenefitScreen.download);
        StartRoutine(TryDownload());
    }

    protected virtual void OnBenefitShown() { }

    protected void StartCarousel()
    {
        if (!snapScrollBenefit.Alive()) return;
        List<string> pages = ["playlist", "battle_mode", "download", "check_point", "ad", "free_revive"];
        if (!ABTestManager.Instance.IsPlaylistEnabled) pages.Remove("playlist");
        // Battle mode is dropped only when a home is found that lacks the online page; with no
        // home in the tree it stays.
        if (SceneTree.Find<ContentSceneController>() is { } home && !home.PageOf(MergeSceneType.ONLINE).Alive())
            pages.Remove("battle_mode");
        snapScrollBenefit.Init(pages);
        // Hides the dots left over: with four pages, dots 0 to 3 show and the others do not.
        foreach (var (index, dot) in dots.Index()) dot.Active = index < pages.Count;
        // Reports the first page by hand, so its dot and name are set before any swipe. If the
        // carousel reports it too, the name check ignores the repeat.
        onPageChanged(0);
    }

    private static void BeginTry(BenefitScreen benefit)
    {
        AnalyticsHelper.LogVipTutorialBenefitClick(benefit);
        OnboardingManager.Instance.ClearAll();
    }

    private void EndTry(Message message)
    {
        // The download path gets here after a wait, during which the paywall may have been closed.
        // Without this check it would still start the onboarding and close popups opened since.
        if (_isOver) return;
        MessageBus.Annouce(message);
        UncoverHome();
    }

    /// <summary>The features are shown on the home, so what the paywall was opened from, such as the settings, closes with it.</summary>
    private void UncoverHome()
    {
        // Ends this showing first, with its logging and close action, and only then clears the
        // popups that remain.
        OnClose();
        ViewFramework.CloseAllPopups();
    }

    private IEnumerator TryDownload()
    {
        // Switches to the home tab first; the onboarding message follows a quarter of a second
        // later.
        MessageBus.Annouce(new Message(MessageBusType.SetSceneType, MergeSceneType.HOME));
        yield return Wait.Seconds(0.25);
        EndTry(new Message(MessageBusType.DownloadOnboarding, true));
    }
}
