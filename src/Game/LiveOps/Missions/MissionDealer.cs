/*
 * Builds the packs that QuestManager stores and saves. Deal and ReplaceImpossible both fill a
 * place through Draw, which reads the template for that place, shuffles its rows and takes the
 * first mission from Make that the player can do now. Rewards are drawn once, with the pack, and
 * stay when missions are replaced.
 */
using Starlume.Engine;

namespace Starlume;

/// <summary>Draws missions and rewards from the configuration's templates: one long mission and two short ones make a pack.</summary>
public static class MissionDealer
{
    private const int PackSize = 3;

    private static GameConfigFirebase Config => ConfigManager.Instance.configsFrb;

    public static QuestPack Deal()
    {
        var pack = new QuestPack { rewards = DrawRewards() };
        for (var place = 0; place < PackSize; place++)
            if (Draw(pack, place) is { } quest) pack.quests.Add(quest);
        return pack;
    }

    /// <summary>
    /// Replaces the open missions that can no longer be done, as when a pass has run out. Returns whether there were any.
    /// </summary>
    public static bool ReplaceImpossible(QuestPack pack)
    {
        var found = false;
        // Backwards, because RemoveAt shifts the later missions, which are already checked by
        // then.
        for (var place = pack.quests.Count - 1; place >= 0; place--)
        {
            var quest = pack.quests[place];
            if (MissionKind.Of(quest.type) is { } kind && (quest.IsCompleted || kind.CanBeDone(quest))) continue;
            found = true;
            if (Draw(pack, place) is { } other) pack.quests[place] = other;
            else pack.quests.RemoveAt(place);
        }

        return found;
    }

    /// <summary>
    /// Null if no row yields a mission that can be done; the pack is then shorter.
    /// </summary>
    private static Quest? Draw(QuestPack pack, int place)
    {
        var rows = Read<MissionRow>(place == 0 ? Config.missionTemplate1 : Config.missionTemplate2);
        // A mission being replaced is still in the pack, so its own type is ruled out too. Make
        // needs a positive value to pick from.
        rows.RemoveAll(row => !row.values.Exists(value => value > 0) || pack.quests.Exists(quest => quest.type == row.mission));
        Rand.Shuffle(rows);
        return rows.Select(Make).FirstOrDefault(quest => MissionKind.Of(quest.type)?.CanBeDone(quest) == true);
    }

    private static Quest Make(MissionRow row)
    {
        var quest = new Quest { type = row.mission, requirement = Rand.Pick(row.values.FindAll(value => value > 0)) };
        switch (quest.type)
        {
            case QuestType.AchieveScore:
                quest.requirement *= MultiplierSystem.Instance.CurrentMultiplier;
                break;
            case QuestType.Login:
                // Today's login was counted before this mission existed.
                quest.count = 1;
                // Keeps today from counting twice: a requirement of 3 now needs two later days.
                quest.lastDay = QuestManager.Today;
                break;
            case QuestType.HaveSongsInArtistAlbum:
                var withSongs = MissionKind.OpenSongs.SelectMany(song => song.artistId.Split(','));
                // Intersect lists an artist once, however many open songs it has.
                quest.subject = PickOf(withSongs.Intersect(DiscoveryCatalogue.OfferedArtists().Select(artist => artist.id)));
                break;
            case QuestType.Reach3Stars or QuestType.Reach3Crowns:
                quest.subject = PickOf(MissionKind.OpenSongs.Select(song => song.GetCorrectSongId()));
                break;
        }

        return quest;

        // Without candidates the subject is "none"; unless an id reads so, no song fits and
        // CanBeDone rejects the mission.
        static string PickOf(IEnumerable<string> ids) => ids.ToList() is { Count: > 0 } list ? Rand.Pick(list) : "none";
    }

    private static List<QuestReward> DrawRewards()
    {
        // Zip pairs by position and ignores any surplus. A row keeps its full weight while at
        // least one of its rewards is available.
        var rows = Read<RewardRow>(Config.rewardTemplate)
            .Select(
                row => (Weight: row.percent,
                    Rewards: row.rewards.Zip(row.values, QuestReward.Of).Where(reward => reward.IsAvailable).ToList()))
            .Where(row => row.Weight > 0 && row.Rewards.Count > 0).ToList();
        // With weights 50, 30 and 20, a lot of 60 drops to 10, then to -20, so the second row
        // wins.
        var lot = Rand.Range(0, rows.Sum(row => row.Weight));
        foreach (var (weight, rewards) in rows)
        {
            lot -= weight;
            if (lot < 0) return rewards;
        }

        return [];
    }

    /// <summary>
    /// An unreadable template is logged and treated as empty, so nothing is drawn from it.
    /// </summary>
    private static List<T> Read<T>(string template)
    {
        if (JsonMapper.General.TryRead<List<T>>(template, out var rows, out var error)) return rows;
        LogV2.LogWarning("A mission template cannot be read: " + error);
        return [];
    }

    private sealed class MissionRow
    {
        public QuestType mission = QuestType.INVALID;

        /// <summary>The requirement is one of these.</summary>
        public List<int> values = [];
    }

    private sealed class RewardRow
    {
        public List<QuestRewardType> rewards = [];
        public List<int> values = [];

        /// <summary>A weight; the sum need not be 100.</summary>
        public int percent = 1;
    }
}
