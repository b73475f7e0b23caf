using Starlume.Engine;

namespace Starlume;

/// <summary>When the coin bonus follows the song.</summary>
public sealed partial class GamePlayCore
{
    /// <summary>Null on a screen without the bonus.</summary>
    public EndLoopBonusControl? _endLoopBonusControl;

    /// <summary>The bonus may follow: the player has not finished this song before.</summary>
    public bool checkConditionCoinExtend { get; private set; }

    /// <summary>It has begun; a game has only one.</summary>
    public bool isExtendCoinEndGame { get; private set; }

    /// <summary>The loop goes on for as long.</summary>
    private bool IsBonusRunning => _endLoopBonusControl is { IsActiveBonusTime: true };

    private void CheckCoinExtend(ConfigSongDataItem? song)
    {
        const int allStars = 3;
        // A tutorial that is played again pays nothing.
        checkConditionCoinExtend = _endLoopBonusControl.Alive() && EndLoopBonusControl.IsCoinProgression && song != null
            && !PlayerDataService.Instance.IsInForceTutorial()
            && !(PlayerDataService.Instance.GetPlayerData().GetPlayerSongData(song.GetCorrectSongId(), out var record)
            && record.star >= allStars);
    }

    /// <summary>Begins as the last note ends, so that the first rows are not over before a song's long tail is.</summary>
    private void StartBonusIfDue()
    {
        if (!checkConditionCoinExtend || isExtendCoinEndGame || elapsedTime < EndOfLastNote || IsInFirstLesson) return;
        isExtendCoinEndGame = true;
        _endLoopBonusControl!.StartBonusTime();
    }

    private void EndBonus()
    {
        if (!checkConditionCoinExtend || !isExtendCoinEndGame) return;
        checkConditionCoinExtend = false;
        _endLoopBonusControl!.SaveTotalCoin();
        _endLoopBonusControl.HideUiCoinEndGame();
    }

    /// <summary>On the clock of <see cref="elapsedTime"/>.</summary>
    internal double EndOfLastNote => TimeOf(noteDatas[^1]) + noteDatas[^1].durationScaleApplied / CurrentScale;
}
