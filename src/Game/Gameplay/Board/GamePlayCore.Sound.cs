using System.Numerics;
using Starlume.Engine;

namespace Starlume;

/// <summary>
/// The view runs by its own clock; the sound is placed by it when it starts and when play goes on, and from then on the frames
/// keep pace with the sound device.
/// </summary>
public sealed partial class GamePlayCore
{
    /// <summary>The start is ordered this many seconds before it is due, so that it falls between two frames.</summary>
    private const double OrderedAhead = 0.1;

    /// <summary>The song sounds a moment before its first note, whose strike would else be cut.</summary>
    private const float BeforeFirstNote = 0.02f;

    /// <summary>The sound runs ahead of the view by this many seconds, because it takes as long to be heard.</summary>
    private float delaySync;

    /// <summary>When the sound starts by itself; never, once it has.</summary>
    private double playAudioPoint = double.MaxValue;

    /// <summary>The frame in which play went on last.</summary>
    private int resumedIn = -1;

    /// <summary>The game was minimised amid play, or the player was asked whether to leave it.</summary>
    private bool isPausedByInterupt;

    /// <summary>Shown when the player comes back to a paused game.</summary>
    public Node? noteResume;

    internal SongSound Sound { get; private set; } = SongSound.None;

    public bool IsPausedByInterupt() => !isPlaying && isPausedByInterupt;

    /// <summary>How long the song's sound is, 0 without one.</summary>
    public float GetAudioLength() => Sound.Length;

    /// <summary>Where the sound is, on the view's clock.</summary>
    public double GetAudioTime() => Sound.Time / CurrentScale;

    public void SetAudioVolume(float volume) => Sound.Volume = volume;

    /// <summary>Stops view and sound where they are.</summary>
    public void Pause()
    {
        Sound.Pause();
        isPlaying = false;
        OnAudioPause?.Invoke();
    }

    /// <summary>Stops view and sound for good; the board stays in view.</summary>
    public void Freeze()
    {
        Pause();
        _isLoopUnderWay = false;
    }

    /// <summary>
    /// Goes on where the view stands, if a loop is under way. The sound is set to the view, unless its start is still to come.
    /// </summary>
    public void Resume()
    {
        if (isPlaying || isEnded || !_isLoopUnderWay) return;
        LogV2.Log("Resume");
        isPlaying = true;
        resumedIn = Clock.Frame;
        isPausedByInterupt = false;
        HideResumeNote();
        OnAudioResume?.Invoke();
        SetSoundToView();
    }

    private void SetSoundToView()
    {
        if (playAudioPoint < double.MaxValue)
        {
            ActivateAudioIfDue();
            return;
        }

        var time = SoundTime;
        Sound.Play(time);
        OnAudioSeek?.Invoke((float)time);
    }

    /// <summary>Goes on after the game was minimised.</summary>
    public void UnPauseInterup() => Resume();

    public override void OnAppPause(bool paused)
    {
        if (isInSpectatorMode)
        {
            PauseWatching(paused);
            return;
        }

        if (paused) session?.Pause("app_lost_focus");
        else session?.Resume("app_focus");
        if (paused && isPlaying && !isEnded)
        {
            isPausedByInterupt = true;
            Pause();
        }
        else if (!paused && IsPausedByInterupt() && screen is not { IsEndLessPopupShowing: true })
        {
            ShowResumeNote();
        }
    }

    /// <summary>Lets a game that was stopped go on by a tap, as one that was minimised.</summary>
    public void WaitForTap()
    {
        isPausedByInterupt = true;
        ShowResumeNote();
    }

    /// <summary>Where the sound has to be now, in seconds of its clip.</summary>
    private double SoundTime => (Now + delaySync) * CurrentScale;

    /// <summary>The present on the view's clock, which itself stands at the moment when this frame will be seen.</summary>
    private double Now => elapsedTime - Clock.DisplayDelay;

    private void ActivateAudioIfDue()
    {
        if (Now < playAudioPoint - OrderedAhead) return;
        var wait = Math.Max(0, playAudioPoint - Now);
        playAudioPoint = double.MaxValue;
        var time = SoundTime + wait * CurrentScale;
        Sound.Volume = !isInSpectatorMode || spectatorReady ? 1 : 0;
        Sound.Play(time, wait);
        LogV2.Log($"Set time:{time}");
        OnAudioStart?.Invoke((float)Math.Max(0, time));
    }

    private void ShowResumeNote()
    {
        if (!noteResume.Alive()) return;
        noteResume.Active = true;
        noteResume.WorldPosition = new Vector2(LaneX(LaneForResumeNote()), perfectLine.WorldPosition.Y - tileSizeY / 2);
    }

    /// <summary>
    /// One where it covers no waiting tile, which would have to be hit as soon as it is seen; else the one with the most room.
    /// </summary>
    private int LaneForResumeNote()
    {
        var first = Rand.Range(0, MAX_LANE);
        return Enumerable.Range(first, MAX_LANE).Select(static lane => lane % MAX_LANE).MaxBy(lane =>
        {
            var next = activeTiles.Find(
                tile => !tile.isHit && !tile.isShieldHit && (tile.lane == lane || (tile is BigTile && tile.lane + 1 == lane)));
            return Math.Min(next?.Node.WorldPosition.Y ?? float.MaxValue, perfectLine.WorldPosition.Y + tileSizeY / 2);
        });
    }

    private void HideResumeNote()
    {
        if (noteResume.Alive()) noteResume.Active = false;
    }
}
