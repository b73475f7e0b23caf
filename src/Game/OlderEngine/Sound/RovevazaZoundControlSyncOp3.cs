using Starlume.Engine;

namespace Starlume;

/// <summary>
/// Steers the song by the notes that are played. The first note of the song, and the first one after a continue, put the music to
/// their place; every other note lets it run on.
/// </summary>
public sealed class RovevazaZoundControlSyncOp3 : Component
{
    private const float Fastest = 3;

    private NoteData? noteData;
    private SongSound _song = SongSound.None;

    /// <summary>The music is expected to run.</summary>
    public bool isPlay { get; private set; }

    /// <summary>Seconds since the last note was played.</summary>
    public float timePass { get; private set; }

    /// <summary>Seconds from that note on for which the music is expected to run.</summary>
    public float timeEnd { get; private set; }

    /// <summary>How fast the music was last told to play; -1 before the first note.</summary>
    public float speed { get; private set; } = -1;

    /// <summary>How fast the note that put the music to its place was played; -1 before it.</summary>
    public float noteSpeed { get; private set; } = -1;

    /// <summary>Length of the song in seconds.</summary>
    public float timeClip { get; private set; }

    private static GameConfigModel Config => ConfigManager.Instance.configs;
    private static StarlumeNativeAudio Music => StarlumeNativeAudio.Instance;

    public void Setup()
    {
        speed = noteSpeed = -1;
        isPlay = false;
        Music.PlayMuteAtStart();
        _song = new SongSound(clip: null, SP.Source);
        // The view climbs in time with what is heard.
        AudioOutput.Song = SP.Source;
        timeClip = Music.GetClipLength();
    }

    /// <summary>The song ends with its game, even while it fades out.</summary>
    public override void OnDestroy() => _song.Pause();

    public void ResetOnStart() => Music.PlayMuteAtStart();

    /// <param name="fromTime">The place of the note in the song, in the time of its chart.</param>
    /// <param name="timeKeepSong">Until the next note.</param>
    public void PlaySound(NoteData data, float fromTime, float timeKeepSong, float speed)
    {
        noteData = data;
        speed = Math.Min(speed, Fastest);
        var target = GetClipTime(fromTime);
        var rate = data.speedBegin * speed;
        var board = InGameUIControllerSyncOp3.Instance;
        // After the sound's end there is nothing to put in place: the player would begin anew.
        var runsOn = target >= timeClip || (!board.cacheForContinue && Music.IsPlay() && (data.noteOrder != 0 || IsContinuous(target)));
        board.cacheForContinue = false;
        this.speed = speed;
        if (runsOn)
        {
            Music.PlayChangeSpeedAndVolume(1, speed);
            timeEnd = timeKeepSong / rate + (timeEnd - timePass) * noteSpeed / rate;
        }
        else
        {
            noteSpeed = rate;
            timeEnd = timeKeepSong / rate;
            LogV2.Log($"PlayAtPostion: time: {target}\t_speed: {speed}");
            Music.PlayAtPostion(target, 1, speed);
        }

        timePass = 0;
        isPlay = true;
    }

    public void ProcessUpdate(float deltaTime)
    {
        if (!isPlay) return;
        timePass += deltaTime;
        if (timePass >= timeEnd + GetTimeSmoothEnd()) isPlay = false;
    }

    public void ForceStopSound()
    {
        isPlay = false;
        timePass = 0;
        Music.SetPlayOrPause(false);
        Music.SetVolume(0);
    }

    public void FadeOutMusic()
    {
        const float seconds = 10;
        Tween.Between(this, 1, 0, seconds, Music.SetVolume);
    }

    public float GetTimeSmoothBegin() => Smooth(Config.TIME_SMOOTH_BEGIN);
    public float GetTimeSmoothEnd() => noteData is { isLastNote: true } ? 0 : Smooth(Config.TIME_SMOOTH_END);
    public float GetTimeInPlayNow() => Music.GetCurrentTimeInClip();
    public float GetCurrentClipTime() => timeClip;

    /// <summary>The next note puts the music to its place.</summary>
    public void PauseForTutorial()
    {
        Music.PlayMuteAtStart();
        InGameUIControllerSyncOp3.Instance.cacheForContinue = true;
    }

    /// <summary>From the time of the chart to that of the sound, which passes each section at a speed of its own.</summary>
    public static float GetClipTime(float time)
    {
        if (GlobalService.Instance.CurrentSongPlay is not { SongTrackClip: { Count: > 0 } starts, SongTrackSpeed: { Count: > 0 } speeds })
            return time;
        var position = 0f;
        var section = 0;
        for (; section + 1 < starts.Count && time >= starts[section + 1]; section++)
            position += (starts[section + 1] - starts[section]) / SpeedOf(section);
        return position + (time - starts[section]) / SpeedOf(section);

        float SpeedOf(int index) => speeds[Math.Min(index, speeds.Count - 1)] is > 0 and var value ? value : 1;
    }

    private float Smooth(float seconds) => noteSpeed > 0 ? Math.Max(seconds, seconds / noteSpeed) : seconds;

    private bool IsContinuous(float target) =>
        isPlay && Math.Abs(timeEnd - timePass) < GetTimeSmoothBegin()
        && Math.Abs(GetTimeInPlayNow() - target) <= Config.TIME_DELAY_INTERRUPT;
}
