using System.Collections;
using Starlume.Engine;

namespace Starlume;

/// <summary>
/// A player who has lost a battle may watch the others: the board plays on by itself, and score and judgement are those of the
/// player who is watched. When that player loses, the board loses too and goes on with the next one.
/// </summary>
public sealed partial class GamePlayCore
{
    /// <summary>How long the change to another player takes.</summary>
    public const float SwitchSeconds = 2;

    // When the game was lost or left, and where it was then
    private double timeDie;
    private double _lostAt;
    private double _heightOfLoss;
    private Routine? _switching;

    /// <summary>The board shows another player's game.</summary>
    public bool isInSpectatorMode { get; private set; }

    /// <summary>The player to be watched has been chosen, and the board has come to that game.</summary>
    public bool spectatorReady { get; private set; }

    public ServerPlayerView? inspectedPlayer { get; set; }
    public int lastInspectedPlayerScore { get; set; }

    public void Watch(ServerPlayerView player) => (inspectedPlayer, lastInspectedPlayerScore) = (player, player.score);

    /// <summary>
    /// Goes on where the song is by now. Does nothing while watching is switched off, or once the board has been stopped.
    /// </summary>
    public void StartSpectatorMode()
    {
        if (!_isLoopUnderWay || !ABTestManager.Instance.ABTestNextEvolution.isUsingSpectator) return;
        CatchUp();
        if (isInSpectatorMode)
        {
            StartFakeLoading(SwitchSeconds, withSound: true);
            return;
        }

        isInSpectatorMode = true;
        SetAudioVolume(0);
    }

    /// <summary>Covers the change to another game. Without sound the board stays silent and shows nobody's score.</summary>
    public void StartFakeLoading(float seconds, bool withSound)
    {
        spectatorReady = false;
        SetAudioVolume(0);
        StopRoutine(_switching);
        _switching = StartRoutine(SwitchPlayer(seconds, withSound));
    }

    /// <summary>What the watched player has gained since the last call.</summary>
    public int GetLastSpectatorScore()
    {
        var score = inspectedPlayer?.score ?? 0;
        var gain = score - lastInspectedPlayerScore;
        lastInspectedPlayerScore = score;
        return gain;
    }

    /// <summary>The watched player is out: the board misses its next tile, and another player is chosen.</summary>
    public void FakeDieOnline(PLAYER_VIEW_STATUS status)
    {
        isAutoplay = false;
        MessageBus.Annouce(new Message(MessageBusType.FakeDieOnline));
    }

    private IEnumerator SwitchPlayer(float seconds, bool withSound)
    {
        if (withSound)
        {
            isAutoplay = true;
            ClearView();
            MessageBus.Annouce(new Message(MessageBusType.FakeLoadingSpectator, inspectedPlayer?.user_name ?? ""));
        }

        yield return Wait.Seconds(seconds);
        if (!withSound) yield break;
        SetAudioVolume(1);
        spectatorReady = true;
        MessageBus.Annouce(new Message(MessageBusType.FakeLoadingSpectator, ""));
    }

    /// <summary>The others' games do not wait while this one is minimised.</summary>
    private void PauseWatching(bool paused)
    {
        if (!_isLoopUnderWay) return;
        if (paused)
        {
            RememberLoss();
            Pause();
        }
        else if (spectatorReady)
        {
            StartSpectatorMode();
        }
        else
        {
            CatchUp();
        }
    }

    private void RememberLoss()
    {
        timeDie = Clock.RealTime;
        (_lostAt, _heightOfLoss) = (elapsedTime, viewHeight);
    }

    /// <summary>Brings the board to where the others are, playing by itself.</summary>
    private void CatchUp()
    {
        elapsedTime = _lostAt + Clock.RealTime - timeDie;
        viewHeight = _heightOfLoss + Speeds.Distance(_lostAt, elapsedTime);
        cam.Node.Y = (float)viewHeight;
        ClearView();
        isAutoplay = lockTap = isPlaying = true;
        isEnded = false;
        SetSoundToView();
    }

    /// <summary>Takes away what is in view or about to be; the next tiles come from above.</summary>
    private void ClearView()
    {
        var (above, below) = (top.WorldPosition.Y, bottom.WorldPosition.Y);
        var limit = above + (above - below) + 2 * tileSizeY;
        for (var i = activeTiles.Count - 1; i >= 0; i--)
            if (activeTiles[i].Node.WorldPosition.Y < limit) ReuseTile(activeTiles[i]);
    }
}
