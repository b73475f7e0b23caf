using Starlume.Engine;

namespace Starlume;

/// <summary>Whether a lost game may go on, for how much, and how it does.</summary>
public partial class DororIduduzizuGamePlaySyncOp3
{
    /// <summary>
    /// For each continue of a game, the part of the best score that must have been reached. Without it only their number counts.
    /// </summary>
    protected virtual List<float>? ContinueFractions => ConfigManager.Instance.configsFrb.valueContinue;

    /// <summary>Of the current song; 0 without a record.</summary>
    private static int BestScore =>
        GlobalService.Instance.CurrentSongPlay is { } song
        && PlayerDataService.Instance.GetPlayerData().GetPlayerSongData(song.GetCorrectSongId(), out var record) ? record.score : 0;

    private static GameConfigFirebase Config => ConfigManager.Instance.configsFrb;

    public bool CanContinue()
    {
        if (gameState == GameState.AutoPlay) return false;
        if (ContinueFractions is not { } fractions) return numContinue < Config.maxContinuePerGame;
        LogV2.Log("_score " + Counter.score);
        return numContinue < fractions.Count && BestScore * fractions[numContinue] <= Counter.score;
    }

    /// <summary>In diamonds.</summary>
    public int GetPriceForContinuePlaying() => Config.startingPriceToContinue * (numContinue + 1);

    public int GetNumContinue() => numContinue;

    /// <summary>Puts the board back to the note that comes next. The player's next tap resumes the game.</summary>
    /// <param name="afterPausing">It was only paused, so that no continue is used.</param>
    public virtual void ContinueGame(bool afterPausing)
    {
        if (!afterPausing) numContinue++;
        Board.ResetPosContinue();
        AwaitTap();
    }

    protected void AwaitTap()
    {
        _continuing?.Kill();
        _continuing = Tween.Call(this, ContinueDelay, () =>
        {
            CurrentState = GameState.Continue;
            Board.cacheForContinue = true;
        });
    }
}
