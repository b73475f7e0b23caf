namespace Starlume;

/// <summary>The song player as the game steers it; see <see cref="SP"/>.</summary>
public class StarlumeNativeAudio : MonoSingleton<StarlumeNativeAudio>
{
    /// <summary>What <see cref="GetClipLength"/> returns without a song: nearly nothing, but fit to divide by.</summary>
    private const float NoLength = 1e-15f;

    /// <summary>Opens a file at speed 1. It is ready when <see cref="SP.isReadyToPlay"/> says so.</summary>
    public void OpenAudio(string filePath) => SP.OpenAudio(filePath, setSpeed: 1);

    public void CloseAudio() => SP.CloseAudio();

    /// <summary>In seconds.</summary>
    public float GetClipLength() => SP.duration > 0 ? SP.duration
        : GlobalService.Instance.CurrentSongPlay?.Types_S == SongTypes.AUTO_GENERATED
            ? AudioNoteGenerator.CurrentNoteData?.duration ?? NoLength
        : NoLength;

    public float GetCurrentVolume() => SP.volume;

    /// <summary>Seconds of the clip.</summary>
    public float GetCurrentTimeInClip() => SP.playingPosition;

    public bool IsPlay() => SP.isPlaying;

    public void SetPlayOrPause(bool isPlay) => SP.SetPlayPause(isPlay);

    public void PlayMuteAtStart()
    {
        SP.playingPosition = 0;
        SP.SetPlayPause(false);
    }

    public void PlayAtPostion(float second, float volume, float speed)
    {
        PlayChangeSpeedAndVolume(volume, speed);
        SP.playingPosition = second;
        SP.SetPlayPause(true);
    }

    public void PlayChangeSpeedAndVolume(float volume, float speed)
    {
        SP.playingSpeed = speed;
        SP.volume = volume;
    }

    public void SetPlayingSpeed(float speed) => SP.playingSpeed = speed;

    /// <summary>True lets the pitch follow the speed.</summary>
    public void SetChangePitch(bool value) => SP.preservePitch = !value;

    public void SetVolume(float volume) => SP.volume = volume;

    public void Seek(float second) => SP.playingPosition = second;
}
