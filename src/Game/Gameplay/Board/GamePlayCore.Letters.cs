using System.Numerics;
using Starlume.Engine;

namespace Starlume;

/// <summary>The word hunt's letters in this game: which are wanted, when the next one is due, and how many were collected.</summary>
public sealed partial class GamePlayCore
{
    // Seconds of a loop
    public float timeToSpawn1stLetter = 15;
    public float timeToSpawnLetterCheckPoint = 5;
    public float intervalUntilNextLetter = 30;
    public float intervalUntilRespawn = 10;

    /// <summary>Thrown, on a canvas, where a letter was collected.</summary>
    public Particles? collectWordVFX;

    public List<string> letters { get; private set; } = [];

    /// <summary>Where each of <see cref="letters"/> stands in the word.</summary>
    public List<int> lettersIndexInWord { get; private set; } = [];
    public string FullWord { get; private set; } = "";
    public int letterCollected { get; private set; }
    public int letterShown { get; internal set; }
    public List<LetterShownInfo> letterShownInfos { get; private set; } = [];

    /// <summary>The first short tile from this second of the loop on carries a letter.</summary>
    public float timeToSpawnLetter { get; set; }

    /// <summary>Seconds of the loop that have been played.</summary>
    public float wordHuntTime => (float)Math.Max(0, elapsedTime);

    public bool isWordHuntGame =>
        ABTestManager.Instance.ABTestWordHunt.enabled && GlobalService.Instance.PlayMode == GAME_PLAY_MODE.NORMAL
        && GlobalService.Instance.GetSongStartTotal(addOne: false) > 2;

    public void SetLettersToCollect()
    {
        letterCollected = 0;
        letterShown = 0;
        letterShownInfos = [];
        (lettersIndexInWord, letters) = ([], []);
        if (!isWordHuntGame || ABTestManager.Instance.IsInKidMode) return;
        (lettersIndexInWord, letters) = WordHuntManager.Instance.GetLettersToCollect();
        FullWord = WordHuntManager.Instance.word;
    }

    public LetterShownInfo? GetLetterShownInfo(string letter) => letterShownInfos.FindLast(info => info.letter == letter);

    /// <summary>Celebrates the letter of a tile that was hit.</summary>
    public void TileWord_OnHit(TileBase tile)
    {
        if (collectWordVFX.Alive())
        {
            collectWordVFX.Node.WorldPosition = cam.WorldToScreen(new Vector2(tile.Node.WorldPosition.X, tile.MiddleY));
            collectWordVFX.Play();
        }

        WordHuntManager.Instance.ShowNotification();
    }

    private void ListenToWordHunt()
    {
        var hunt = WordHuntManager.Instance;
        hunt.OnCollected += WordHuntManager_OnCollected;
        UntilDisabled(() => hunt.OnCollected -= WordHuntManager_OnCollected);
    }

    private void WordHuntManager_OnCollected(List<string> huntedLetters, string lastLetter)
    {
        var profile = PlayerDataService.Instance.GetPlayerData();
        profile.huntedLetters = [.. huntedLetters];
        letterCollected++;
        timeToSpawnLetter += intervalUntilNextLetter - intervalUntilRespawn;
        if (GetLetterShownInfo(lastLetter) is not { } shown) return;
        var place = shown.position == LetterPosition.CENTER ? "in" : "out";
        WordHuntEventTracking.LogLetterCollected(lettersIndexInWord[shown.index] + 1, FullWord, profile.countCycleWordHunt, place,
            shown.timeAppear);
    }
}
