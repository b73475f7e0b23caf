namespace Starlume;

/// <summary>The hunt for the letters of a word, which tiles bring. No word is chosen yet.</summary>
public sealed class WordHuntManager : MonoSingleton<WordHuntManager>
{
    /// <summary>The player has a new word; the letters are those already collected.</summary>
    public event Action<string, List<string>>? OnWordGenerated;

    /// <summary>The word whose letters the player collects.</summary>
    public string word { get; private set; } = "";

    public void SetWord(string newWord, List<string> huntedLetters)
    {
        word = newWord;
        OnWordGenerated?.Invoke(newWord, huntedLetters);
    }

    /// <summary>Begins the next cycle when it is due.</summary>
    public void GenenateNewCycleIfNeeded()
    {
    }
}
