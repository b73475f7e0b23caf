using Starlume.Engine;

namespace Starlume;

/// <summary>Plays short clips on a pool of sources, so that they do not cut each other off until all are busy.</summary>
public sealed class MultipleAudioSource : Component
{
    public int maxSFXStream = 32;

    private readonly List<AudioSource> _sfxPlayers = [];
    private int _idxPlaying = -1;

    public IReadOnlyList<AudioSource> sfxPlayers => _sfxPlayers;

    public float Volume
    {
        get;
        set
        {
            field = value;
            foreach (var source in _sfxPlayers) source.Volume = value;
        }
    } = 0.7f;

    public float Pitch
    {
        get;
        set
        {
            field = value;
            foreach (var source in _sfxPlayers) source.Pitch = value;
        }
    } = 1;

    /// <summary>Kept for the owner; playing does not look at it.</summary>
    public bool MuteSFX { get; set; }

    /// <summary>Fills the pool.</summary>
    public void MakeAudioSource()
    {
        while (_sfxPlayers.Count < Math.Max(1, maxSFXStream))
        {
            var source = Node.Add<AudioSource>();
            source.Volume = Volume;
            source.Pitch = Pitch;
            _sfxPlayers.Add(source);
        }
    }

    public void PlayClip(AudioClip clip) => PlayClipWitdDelay(clip, 0);

    /// <param name="delay">In seconds.</param>
    public void PlayClipWitdDelay(AudioClip clip, float delay)
    {
        MakeAudioSource();
        var count = _sfxPlayers.Count;
        var step = 1;
        // One step beyond a full turn is the next source again, which then is cut off.
        while (step <= count && _sfxPlayers[(_idxPlaying + step) % count].IsPlaying) step++;
        _idxPlaying = (_idxPlaying + step) % count;
        var source = _sfxPlayers[_idxPlaying];
        source.Stop();
        source.Clip = clip;
        source.PlayDelayed(delay);
    }

    public void ReleaseClips()
    {
        foreach (var source in _sfxPlayers)
        {
            source.Stop();
            source.Clip = null;
        }
    }
}
