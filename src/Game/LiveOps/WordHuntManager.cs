namespace Starlume;

/// <summary>The hunt for the letters of a word, which tiles bring. No word is chosen yet.</summary>
public sealed class WordHuntManager : MonoSingleton<WordHuntManager>
{
    /// <summary>The player has a new word; the letters are those already collected.</summary>
    public event Action<string, List<string>>? OnWordGenerated;

    /// <summary>A letter was collected: all that the player has now, and the new one.</summary>
    public event Action<List<string>, string>? OnCollected;

    /// <summary>The word so far is to be shown.</summary>
    public event Action? OnNotification;

    private List<string> _hunted = [];

    /// <summary>The word whose letters the player collects.</summary>
    public string word { get; private set; } = "";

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
        OnCollected?.Invoke(_hunted, letter);
    }

    public void ShowNotification() => OnNotification?.Invoke();

    /// <summary>Begins the next cycle when it is due.</summary>
    public void GenenateNewCycleIfNeeded()
    {
    }

    /// <summary>The word is complete and its reward not yet claimed.</summary>
    public bool IsRewardClaimable => false;

    public void ShowRewardPopup(WordHuntLocation location, bool forceSong) { }
}

/// <summary>Where the word hunt's reward was opened from.</summary>
public enum WordHuntLocation { result, wordhunt, trigger }
