using Starlume.Engine;

namespace Starlume;

/// <summary>The song as the board steers it, whether its clip was handed over or the song player has it open.</summary>
internal sealed class SongSound
{
    /// <summary>Before a song is there.</summary>
    public static SongSound None => new();

    private readonly AudioSource? source;

    /// <param name="clip">None when the song player has the song.</param>
    /// <param name="own">Plays the clip.</param>
    public SongSound(AudioClip? clip, AudioSource own)
    {
        source = clip.Alive() ? own : SP.Source;
        if (clip.Alive()) source.Clip = clip;
    }

    private SongSound() { }

    /// <summary>Faster loops sound higher.</summary>
    public bool ChangesPitch { get; init; }

    /// <summary>Null before a song is there.</summary>
    public AudioSource? Source => source;

    public bool IsReady => source.Alive() && source.Clip.Alive();

    /// <summary>In seconds, 0 without a song.</summary>
    public float Length => IsReady ? source!.Clip!.Length : 0;

    /// <summary>Seconds of the clip.</summary>
    public double Time => source.Alive() ? source.SmoothTime : 0;

    public float Volume
    {
        set
        {
            if (source.Alive()) source.Volume = value;
        }
    }

    /// <summary>Silent at a place of the clip, ready to play at a speed.</summary>
    public void Prepare(double time, float speed)
    {
        source!.Stop();
        source.Pitch = speed;
        source.KeepPitch = !ChangesPitch;
        source.Volume = 0;
        source.Time = time;
        AudioOutput.Song = source;
    }

    /// <summary>From a place of the clip on, at once or after some seconds. A place before the clip's start is waited for.</summary>
    public void Play(double time, double wait = 0)
    {
        if (time < 0) (time, wait) = (0, wait - time / source!.Pitch);
        // A source that has come to its end would begin anew.
        source!.Stop();
        source.Time = time;
        source.PlayDelayed(wait);
    }

    public void Pause() => source.IfAlive()?.Pause();
}
