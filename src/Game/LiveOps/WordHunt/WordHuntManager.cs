namespace Starlume;

/// <summary>The hunt for the letters of a word, which tiles bring. Each day has a word, and seven days make a round of rewards.</summary>
public sealed class WordHuntManager : MonoSingleton<WordHuntManager>
{
    public const int Days = 7;

    /// <summary>The player has a new word; the letters are those already collected.</summary>
    public event Action<string, List<string>>? OnWordGenerated;

    /// <summary>A letter was collected: all that the player has now, and the new one.</summary>
    public event Action<List<string>, string>? OnCollected;

    /// <summary>The word so far is to be shown.</summary>
    public event Action? OnNotification;

    private List<string> _hunted = [];

    /// <summary>The word whose letters the player collects.</summary>
    public string word { get; private set; } = "";

    /// <summary>Today's place in the round, from 0.</summary>
    public static int Cycle => Math.Max(0, Profile.countCycleWordHunt);

    /// <summary>When the next word is due.</summary>
    public static DateTime End => Profile.WordHuntLastCycleTime.Date.AddDays(1);

    public bool IsComplete => word.Length > 0 && GetLettersToCollect().Letters.Count == 0;

    /// <summary>The word is complete and its reward not yet claimed.</summary>
    public bool IsRewardClaimable => IsComplete && !IsClaimed(Cycle);

    private static PlayerDataModel Profile => PlayerDataService.Instance.GetPlayerData();

    public static bool IsClaimed(int cycle) => Profile.claimedWordHunts?.Contains(cycle) == true;

    /// <summary>The table counts its days from 1. A day whose rewards are of no more use to the player brings a song.</summary>
    public static List<QuestReward> RewardsOf(int cycle) =>
    [
        .. (from row in ConfigManager.Instance.configWordHunt?.GetRewardsByDay(cycle + 1) ?? []
            where Enum.IsDefined(typeof(QuestRewardType), row.reward_type) && row.Reward.IsAvailable
            select row.Reward).DefaultIfEmpty(QuestReward.Of(QuestRewardType.SONGS, 1)),
    ];

    public void SetWord(string newWord, List<string> huntedLetters)
    {
        word = newWord;
        _hunted = [.. huntedLetters];
        OnWordGenerated?.Invoke(newWord, huntedLetters);
    }

    /// <summary>The letters that are still missing, from left to right, and where they stand in the word.</summary>
    public (List<int> Positions, List<string> Letters) GetLettersToCollect()
    {
        List<string> owned = [.. _hunted];
        var missing = Enumerable.Range(0, word.Length).Where(i => !owned.Remove(word[i].ToString())).ToList();
        return (missing, missing.ConvertAll(i => word[i].ToString()));
    }

    public void Collect(string letter)
    {
        _hunted.Add(letter);
        Profile.huntedLetters = [.. _hunted];
        OnCollected?.Invoke(_hunted, letter);
        Profile.NeedSave();
        PlayerDataService.Instance.Save();
    }

    public void ShowNotification() => OnNotification?.Invoke();

    /// <summary>
    /// Takes the word from the profile, and begins the next cycle when it is due. A completed word stays until it is claimed, and
    /// an earlier date changes nothing.
    /// </summary>
    public void GenenateNewCycleIfNeeded()
    {
        var option = ABTestManager.Instance.ABTestWordHunt;
        if (!option.enabled) return;
        word = Profile.huntingWord ?? "";
        _hunted = [.. Profile.huntedLetters ?? []];
        var words = Array.FindAll(option.words ?? [], text => !string.IsNullOrWhiteSpace(text));
        if (words.Length == 0 || IsRewardClaimable || (word.Length > 0 && TimeManager.Instance.GameTime < End)) return;
        PlayerDataService.Instance.IncreaseWordHuntCycle();
        SetWord(words[Math.Abs(Profile.SyncLocalData.wordHuntCycle++ % words.Length)].Trim().ToUpperInvariant(), []);
        PlayerDataService.Instance.Save();
    }

    /// <summary>Pays the completed word, once.</summary>
    public void Claim(WordHuntLocation location)
    {
        if (!IsRewardClaimable) return;
        var rewards = RewardsOf(Cycle);
        PlayerDataService.Instance.ClaimWordHuntReward(Cycle, [.. rewards]);
        foreach (var reward in rewards) AnalyticsHelper.LogQuestReward(reward.type.ToString(), location.ToString());
        GenenateNewCycleIfNeeded();
        GlobalService.Instance.SyncLocalData();
    }

    /// <summary>Opens the word's reward or, with <paramref name="forceSong"/>, gives the song that the profile says is waiting.</summary>
    public void ShowRewardPopup(WordHuntLocation location, bool forceSong)
    {
        if (ABTestManager.Instance.IsInKidMode) return;
        if (forceSong && Profile.SyncLocalData.wordHuntReward)
        {
            Profile.SyncLocalData.wordHuntReward = false;
            QuestReward.Of(QuestRewardType.SONGS, 1).Reward("word_hunt");
        }
        else if (IsRewardClaimable && ViewFramework.CurrentPopup != Scenes.WordHuntRewardPopup.GetName())
        {
            SceneManager.Instance.OpenPopup(Scenes.WordHuntRewardPopup, location);
        }
    }
}

/// <summary>Where the word hunt's reward was opened from.</summary>
public enum WordHuntLocation { result, wordhunt, trigger }
