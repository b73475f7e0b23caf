/*
 * Lights the red dots of the bottom bar and answers the bus messages that bring a reward, gift or
 * survey over the home. ListenForMarks, called from OnEnable, ties each message to its handler.
 * The mission and shop dots are worked out afresh by their Check methods, which OnSet and a change
 * of game mode call too. The discovery dot has its own path: CheckSongShards sets it and
 * OnSongShardNoti puts it out. Prefs keys record what was already shown or opened.
 */
using Starlume.Engine;

namespace Starlume;

// The red dots of the bottom bar, and the rewards that other features ask the home to show.
public sealed partial class MergeSceneUI_3
{
    internal const string WordHuntInfoKey = "INFO_WORDHUNT";
    internal const string WordHuntLocationKey = "WordHunt_RewardPopupLocation";
    private const string ShardScrollKey = "ShardScroll";
    private const string FreeVipKey = "ShowFreeVIPPass";
    private const int FreeVipHours = 24;

    public Node missionRedDot = null!;
    public Node shopRedDot = null!;
    public Node DiscoveryRedDot = null!;

    public void CheckRedDotMission()
    {
        // With missions in use, both a completed list and an unfinished quest tutorial count as
        // waiting.
        var missionsWait = Tests.ABTestNextEvolution.isUsingMission
            && (QuestManager.listPlayerQuests.IsCompleted || !Profile.isQuestTutDone);
        // The word hunt's part is read only while its test is enabled; a WordHuntInfoKey still at
        // 0 then lights the dot even with no reward to claim.
        missionRedDot.Active = missionsWait || DailyQuestService.Instance.IsAnyClaimable || (Tests.ABTestWordHunt.enabled
            && (Prefs.GetInt(WordHuntInfoKey) == 0 || Profile.SyncLocalData.wordHuntReward || WordHuntManager.Instance.IsRewardClaimable));
    }

    public void CheckRedDotShop()
    {
        // A progress of int.MaxValue marks the tile as collected. A tile with no progress entry
        // gives null, which differs from it, so the dot is lit.
        const int collected = int.MaxValue;
        var shop = Tests.CosmeticShop;
        shopRedDot.Active = Tests.EnableCosmeticShop && shop.idRewardTile != 0 && Prefs.GetInt("me_start") >= shop.requiredME
            && Profile.ShopData.GetItemProgress(shop.idRewardTile)?.progressAmount != collected;
    }

    /// <summary>Opens the gift of a day's membership, once; returns whether it did.</summary>
    public static bool CheckShowFreeVIP()
    {
        // The key's presence counts, not its value. A second call returns false, and
        // CheckForSurvey then goes on to the survey.
        if (!Tests.AbSubSegment_IsUserValid || Prefs.Has(FreeVipKey)) return false;
        SceneManager.Instance.OpenPopup(Scenes.VipPassByDayActivePopup, FreeVipHours);
        Prefs.SetInt(FreeVipKey, 1);
        Prefs.Save();
        return true;
    }

    /// <summary>After a popup. What the popup leads to has the first turn: another popup, a highlight or a song.</summary>
    public void CheckForSurvey() => Tween.Call(this, 0.25f, WhileEnabled(static () =>
    {
        // Read when the delay ends, not when the popup closes, so that anything opened in between
        // is seen.
        var scenes = SceneManager.Instance;
        if (Overlays.Any || scenes.IsGameComing || scenes.CurrentScene != Scenes.MergeSceneUI_3
            || OnboardingManager.Instance.IsTaskRunning()) return;
        if (!CheckShowFreeVIP()) SurveyController.Instance.CheckShowSurvey();
    })).RealTime();

    private void ListenForMarks()
    {
        this.Listen(MessageBusType.OnPopupClose, OnPopupClose);
        this.Listen(MessageBusType.UpdateQuest, OnUpdateQuest);
        this.Listen(MessageBusType.SongShardNotiEnable, OnSongShardNoti);
        this.Listen(MessageBusType.ClaimWordHunt, OnClaimWordHunt);
        this.Listen(MessageBusType.EquipRewardCosmetic, CheckRedDotShop);
        this.Listen(MessageBusType.PlayerDataSyncFinished, CheckRedDotShop);
        this.Listen<int>(MessageBusType.OpenPopupRewardSong, static target => ProgressionSongReward.ShowPopup(target, "home"));
        this.Listen(MessageBusType.ShowProgressionFS, static () => ProgressionFSReward.ShowProgressionFS(
            isProgressionFlow: true, static () => MessageBus.Annouce(new Message(MessageBusType.RefreshSongList)),
            isRewardable: true, "fs_progression_result", "fs_app_resume"));
    }

    private static void ShowQuestNotice()
    {
        if (QuestManager.isChanged) ViewFramework.OpenOverlay(Scenes.QuestNoti.GetName());
    }

    private void OnPopupClose()
    {
        ShowQuestNotice();
        if (IsSurveyDone) CheckForSurvey();
    }

    private void OnUpdateQuest()
    {
        ShowQuestNotice();
        CheckRedDotMission();
    }

    private void OnClaimWordHunt()
    {
        CheckRedDotMission();
        // With nothing claimable but wordHuntReward set, forceSong is true; with neither, only the
        // dot is refreshed.
        var isClaimable = WordHuntManager.Instance.IsRewardClaimable;
        if (!isClaimable && !Profile.SyncLocalData.wordHuntReward) return;
        WordHuntManager.Instance.ShowRewardPopup(WordHuntLocation.trigger, forceSong: !isClaimable);
        Prefs.SetString(WordHuntLocationKey, "trigger");
    }

    private void CheckSongShards()
    {
        var session = GlobalService.Instance;
        if (session is { SongShardPlayCache: { } song, isPlayNewSongShard: true })
        {
            // The flag is cleared before the song starts, or the next OnEnable would start it
            // again.
            session.CurrentSongPlayType = "discovery";
            session.isPlayNewSongShard = false;
            new SongStart(song) { From = "search" }.ReportClick().Go();
        }

        // With maxSongResult at 3, a count of 2 leaves the dot dark and 3 lights it, as long as
        // ShardScrollKey is 0.
        DiscoveryRedDot.Active = Prefs.GetInt(ShardScrollKey) == 0
            && AnalyticsHelper.GetAccumulatedCount("song_result", 1) >= Tests.ABTestNextEvolution.maxSongResult;
    }

    private void OnSongShardNoti(Message message)
    {
        // The lit dot is the gate, so a repeated message does nothing. Data other than true leaves
        // ShardScrollKey at 0, and CheckSongShards can light the dot again.
        if (!DiscoveryRedDot.Active) return;
        DiscoveryRedDot.Active = false;
        if (message.data is not true) return;
        Prefs.SetInt(ShardScrollKey, 1);
        layoutDiscovery?.ScrollShard();
    }
}
