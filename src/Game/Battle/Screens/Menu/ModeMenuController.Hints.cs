/*
 * Shows up to three hints on the battle page and keeps track of which are done. The shard bubble
 * comes once, remembered in the preferences, and closing it leads on to the check for the ranking
 * tutorial; a player not due the bubble goes straight to that check. The ranking tutorial runs as
 * a routine that holds lockClick, which the page's entry and leaderboard buttons test. The tip for
 * private rooms is separate and depends on flags of the session.
 */
using System.Collections;
using Starlume.Engine;

namespace Starlume;

// What explains the page to the player: the shards, the ranking, and the way to a private room.
public sealed partial class ModeMenuController
{
    private const string ShardKey = "ShardBattle";
    private const string PrivateRoomText = "new.onboarding.privateroom2";
    private const float BubbleScale = 1;
    private const float BubbleSeconds = 0.2f;
    private const double SecondsBeforeIntro = 0.35;
    private const double LockedSeconds = 1.35;

    /// <summary>Explains the song shards.</summary>
    public Node MusicNoteGuideline = null!;
    public UiText shardHint = null!;

    /// <summary>What the hints point at.</summary>
    public Node rankBtnRect = null!;
    public Node newRankBtn = null!;
    public Node newLeaderboardBtn = null!;

    /// <summary>The button for custom matches of each layout.</summary>
    public List<Node> customMatchBtnRect = [];

    /// <summary>Explains what is new to the player, one thing a visit.</summary>
    public void CheckShowMusicNoteGuideline()
    {
        if (!SocialSdk.HasOthers) return;
        if (!Features.isUsingSongShard || Prefs.GetInt(ShardKey) != 0)
        {
            CheckAndShowRankingTut();
            return;
        }

        // Stored before the bubble opens, so it counts as seen even if the player leaves without
        // closing it.
        Prefs.SetInt(ShardKey, 1);
        OnClickMusicNoteGuideline(true);
    }

    [Bindable]
    public void OpenMusicNoteGuideline() => OnClickMusicNoteGuideline(true);

    [Bindable]
    public void CloseMusicNoteGuideline() => OnClickMusicNoteGuideline(false);

    public void OnClickMusicNoteGuideline(bool isOpening)
    {
        var bubble = MusicNoteGuideline.Children[0];
        // Reopening during the 0.2 seconds of closing must stop the shrinking, whose end would
        // hide the guideline again.
        Tween.Kill(bubble);
        if (isOpening)
        {
            MusicNoteGuideline.Active = true;
            shardHint.SetKey("battle.shards_hint", Features.unlockShard, Features.dailyShard);
            bubble.Scale = System.Numerics.Vector2.Zero;
            bubble.ScaleTo(BubbleScale, BubbleSeconds);
            return;
        }

        bubble.ScaleTo(0, BubbleSeconds).OnDone(() => MusicNoteGuideline.Active = false);
        // Runs on every close, so the ranking tutorial can follow the bubble within the same
        // visit.
        CheckAndShowRankingTut();
    }

    public void CheckAndShowRankingTut()
    {
        if (!BattleRankingTutorial.IsDue) return;
        var knowsSeasons = PlayerDataService.Instance.GetPlayerData().facebook_id.Length > 0
            && APIRankingController.Instance.RankingData.history.Count > 0;
        // Written before the key is read below: a player with a linked account and at least one
        // entry in the ranking history is marked as done first.
        if (knowsSeasons) Prefs.SetInt(BattleRankingTutorial.StepKey, BattleRankingTutorial.Done);
        if (Prefs.GetInt(BattleRankingTutorial.StepKey) == 0) StartRoutine(ShowRankingTut());
    }

    /// <summary>Neither the page's buttons nor the tabs react until the tutorial has come up.</summary>
    private IEnumerator ShowRankingTut()
    {
        // Held for 0.35 seconds before the popup opens and 1.35 after it, 1.7 in all, unless
        // OnDisable unlocks sooner.
        lockClick = true;
        MessageBus.Annouce(new Message(MessageBusType.ShowBattleRankingTut, true));
        yield return Wait.Seconds(SecondsBeforeIntro);
        ViewFramework.OpenPopup(nameof(BattleRankingTutorial),
            abtestNewUI ? new List<Node> { newRankBtn, newLeaderboardBtn } : [rankBtnRect]);
        yield return Wait.Seconds(LockedSeconds);
        Unlock();
    }

    private void Unlock()
    {
        // Both the routine and OnDisable call this; the test keeps the message from going out when
        // nothing was locked.
        if (!lockClick) return;
        lockClick = false;
        MessageBus.Annouce(new Message(MessageBusType.ShowBattleRankingTut, false));
    }

    /// <summary>A member was sent here to try a private room.</summary>
    private void CheckShowOnboardingOnFlow()
    {
        var session = GlobalService.Instance;
        if (!SocialSdk.HasOthers || !session.isPrivateRoomOnboarding || session.CurrentSongPlayType != "battle_mode") return;
        OnboardingManager.Instance.AppendVip(
            customMatchBtnRect[abtestNewUI ? 0 : 1], null,
            Localization.GetOr(PrivateRoomText, "Let's start a Custom Match"),
            (int)OnboardingManager.TOOLTIPPOS.BOTTOM, fontSize: 30, lockBackgroundTouch: true, delay: 0.5f, haveExit: true,
            onShow: static () => AnalyticsHelper.LogTutorialPopupShown(FeatureScreen.custom_match),
            onHighlightClick: static () => AnalyticsHelper.LogTutorialButtonClick(FeatureScreen.custom_match),
            onExit: static () =>
            {
                // Leaving the tip ends the onboarding; until then the flag lets it come up again
                // when the page is enabled.
                GlobalService.Instance.isPrivateRoomOnboarding = false;
                AnalyticsHelper.LogTutorialExitClick(FeatureScreen.custom_match);
            });
    }
}
