using System.Collections;
using System.Text.Json.Nodes;
using Starlume.Engine;

namespace Starlume;

/// <summary>
/// Counts the player's missions and pays their packs. Its instance starts each new day for the daily quests and the word hunt,
/// and runs down the time of unlimited boosters.
/// </summary>
public sealed class QuestManager : MonoSingleton<QuestManager>
{
    private static readonly List<Quest> Changed = [];

    private int _day;

    /// <summary>The current pack; an empty one while there is none.</summary>
    public static QuestPack listPlayerQuests => Profile.currentQuests ?? new();

    /// <summary>The missions have changed since their notice was last shown. It waits for the end of kid mode.</summary>
    public static bool isChanged { get => field && IsEnabled; set; }

    /// <summary>Missions are on, outside kid mode.</summary>
    public static bool IsEnabled => ABTestManager.Instance is { ABTestNextEvolution.isUsingMission: true, IsInKidMode: false };

    /// <summary>The day number of the game's clock.</summary>
    public static int Today => DateOnly.FromDateTime(TimeManager.Instance.GameTime).DayNumber;

    private static PlayerDataService Player => PlayerDataService.Instance;
    private static PlayerDataModel Profile => Player.GetPlayerData();

    /// <summary>The step of the game's start.</summary>
    public static void Start() => Instance.Renew();

    /// <summary>Adds the amount to every open mission of that type, or raises it to the amount.</summary>
    public static void CountQuest(QuestType type, float amount, bool incremental) => Count(amount, incremental, (quest, kind) =>
        quest.type == type || (kind.Source == type && (kind.Fits == null || kind.UsesUpSongs
            || (GlobalService.Instance.CurrentSongPlay is { } song && kind.Fits(quest, song)))));

    /// <summary>A song of these artists (ids separated by commas) was begun.</summary>
    public static void CheckQuestForArtist(string artistId) => Count(1, incremental: true, (quest, _) =>
        quest.type == QuestType.HaveSongsInArtistAlbum && artistId.Split(',').Contains(quest.subject));

    /// <summary>Returns the missions that have moved since the last call, and clears <see cref="isChanged"/>.</summary>
    public static List<Quest> TakeChanges()
    {
        var changes = listPlayerQuests.quests.FindAll(Changed.Contains);
        Changed.Clear();
        isChanged = false;
        return changes;
    }

    /// <summary>Deals a pack if there is none, and replaces missions that can no longer be done. Not to be called during a game.</summary>
    public static void CheckPack()
    {
        if (!IsEnabled || ConfigManager.Instance.configSongData == null) return;
        if (listPlayerQuests.quests.Count == 0) Profile.currentQuests = MissionDealer.Deal();
        else if (!MissionDealer.ReplaceImpossible(listPlayerQuests)) return;
        Profile.NeedSave();
        MessageBus.Annouce(new Message(MessageBusType.UpdateQuestPack));
    }

    /// <summary>
    /// Pays a completed pack, raises the multiplier and deals the next pack. Returns what was paid; null if it is not complete.
    /// </summary>
    public static List<QuestReward>? Claim()
    {
        var pack = listPlayerQuests;
        if (!IsEnabled || !pack.IsCompleted) return null;
        // Taken away first, so that no save in between holds both the pack and its reward.
        Profile.currentQuests = null;
        Profile.questCycle++;
        var multiplier = MultiplierSystem.Instance;
        if (multiplier.IsUsingMultiplier && multiplier.CurrentMultiplier < multiplier.MaxCap) multiplier.IncreaseMultiplier();
        foreach (var reward in pack.rewards)
        {
            reward.Reward("mission");
            AnalyticsHelper.LogQuestReward(reward.type.ToString(), "mission");
        }

        CheckPack();
        Player.ForceSave(true);
        GlobalService.Instance.SyncLocalData();
        MessageBus.Annouce(new Message(MessageBusType.UpdateQuest));
        return pack.rewards;
    }

    /// <summary>Leads to the place where a mission can be done.</summary>
    public static void Go(Quest quest)
    {
        if (MissionKind.Of(quest.type)?.PathOf(quest) is not { } path) return;
        var category = path.Split('/')[0] switch { "ONLINE" => "Onlinemode", "DISCOVERY" => "Discovery", _ => "Mainmenu" };
        AnalyticsHelper.LogQuestClick((int)quest.type, Profile.questCycle + 1, category,
            Math.Min(1, (float)quest.count / quest.requirement));
        Navigate(path);
    }

    public static void Navigate(string path) =>
        ActionSystem.ExecuteAction(new JsonObject
        {
            ["type"] = "NAVIGATE",
            ["param"] = new JsonObject { ["path"] = path },
        }.ToJsonString());

    public override void OnStart()
    {
        this.Listen(MessageBusType.UserDataChanged, CheckPackOutsideGames, Until.Destroyed);
        this.Listen(MessageBusType.SwitchGameMode, CheckPackOutsideGames, Until.Destroyed);
        StartRoutine(WatchDay());
    }

    public override void OnFrame()
    {
        if (Profile.inventory is not { } boosters || boosters.infShield + boosters.infCheckpoint + boosters.infMultiplier <= 0) return;
        boosters.ReduceBuffDuration();
        Profile.NeedSaveOnly();
    }

    private static void CheckPackOutsideGames()
    {
        if (!GlobalService.Instance.isGamePlay) CheckPack();
    }

    private static void Count(float amount, bool incremental, Func<Quest, MissionKind, bool> isMeant)
    {
        if (!IsEnabled || Profile.currentQuests is not { } pack || !Player.isTutorialDone) return;
        foreach (var quest in pack.quests)
        {
            if (quest.IsCompleted || MissionKind.Of(quest.type) is not { } kind || !isMeant(quest, kind)) continue;
            var count = (int)Math.Min(quest.requirement, incremental ? quest.count + amount : amount);
            // Only a later day counts, so setting the clock back gains nothing.
            if (count <= quest.count || (kind.CountsDays && Today <= quest.lastDay)) continue;
            quest.count = count;
            if (kind.CountsDays) quest.lastDay = Today;
            if (!Changed.Contains(quest)) Changed.Add(quest);
            isChanged = true;
            if (quest.IsCompleted) AnalyticsHelper.LogQuestCompleted((int)quest.type);
        }

        Profile.NeedSave();
        Player.Save();
        MessageBus.Annouce(new Message(MessageBusType.UpdateQuest));
    }

    private IEnumerator WatchDay()
    {
        var wait = new ReusableWait();
        while (true)
        {
            yield return wait.RealSeconds(1);
            // A running game keeps its word and its quests.
            if (GlobalService.Instance.isGamePlay) continue;
            ForgetFuture();
            if (Today == _day && !DailyQuestService.Instance.IsNewDayDue) continue;
            Renew();
            MessageBus.Annouce(new Message(MessageBusType.UpdateQuest));
        }
    }

    /// <summary>Dates that were noted while the clock was far ahead. The player waits a day for what is next, not until then.</summary>
    private static void ForgetFuture()
    {
        // A computer with an empty battery starts years in the past, until it learns the time from the network.
        if (Clock.Now.Year < 2026) return;
        var tomorrow = Today + 1;
        var local = Profile.SyncLocalData;
        if (local.dailyQuests is { } daily && daily.day > tomorrow) daily.day = Today;
        if (local.LastDate.Date > Clock.Today.AddDays(1)) local.LastDate = Clock.Now;
        if (Profile.UserFirstPlayDate > Clock.Today.AddDays(1)) Profile.UserFirstPlayDate = Clock.Today;
        var today = TimeManager.Instance.GameTime.Date;
        if (Profile.WordHuntLastCycleTime.Date > today.AddDays(1)) Profile.WordHuntLastCycleTime = today;
        foreach (var quest in Profile.currentQuests?.quests ?? [])
            if (quest.lastDay > tomorrow) quest.lastDay = Today;
    }

    private void Renew()
    {
        _day = Today;
        CheckPack();
        DailyQuestService.Instance.CheckNewDay();
        WordHuntManager.Instance.GenenateNewCycleIfNeeded();
    }
}
