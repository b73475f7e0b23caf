using System.Collections;
using Starlume.Engine;

namespace Starlume;

/// <summary>
/// Plays an inaudible copy of the song in step with the game and hands one bin of its spectrum to particle effects. It lives from
/// its owner's enable to its disable.
/// </summary>
public sealed class SpectrumFollower
{
    private const float Volume = 0.001f;
    private const int Bins = 256;

    private readonly Component _owner;
    private readonly float[] _spectrum = new float[Bins];
    private int _currFrame;

    public SpectrumFollower(Component owner)
    {
        _owner = owner;
        au = owner.Node.GetOrAdd<AudioSource>();
        au.Volume = Volume;
        if (!GamePlayCore.IsInstanceValid()) return;
        var game = GamePlayCore.Instance;
        game.OnAudioStart += OnAudioStart;
        game.OnAudioPause += OnAudioPause;
        game.OnAudioResume += OnAudioResume;
        game.OnAudioSeek += OnAudioSeek;
        owner.UntilDisabled(() =>
        {
            game.OnAudioStart -= OnAudioStart;
            game.OnAudioPause -= OnAudioPause;
            game.OnAudioResume -= OnAudioResume;
            game.OnAudioSeek -= OnAudioSeek;
        });
    }

    public AudioSource au { get; }

    /// <summary>The authored effects, or else all that are loaded.</summary>
    public static AudioReact[] EffectsOrAll(AudioReact[] authored) =>
        authored.Length > 0 ? authored : [.. SceneTree.FindAll<AudioReact>(includeInactive: true)];

    /// <summary>Starts getting the current song's sound.</summary>
    public void GetAudioVisual()
    {
        if (GlobalService.Instance?.CurrentSongPlay is { } song && !au.Clip.Alive())
            _owner.StartRoutine(GetAudioClip(song.GetLocalAudioFilePath()));
    }

    /// <summary>Call once a frame.</summary>
    public void Drive(AudioReact[] effects, int frame2Visual, int powerFFT)
    {
        if (++_currFrame < frame2Visual || !au.Alive()) return;
        _currFrame = 0;
        au.GetSpectrum(_spectrum);
        var power = _spectrum[Bins / 2] * 10 * powerFFT;
        foreach (var effect in effects)
            if (effect.Alive() && effect.Node.ActiveInHierarchy) effect.UpdatePower(power);
    }

    private IEnumerator GetAudioClip(string path)
    {
        // The board is set up just after its theme is placed. Its clip is shared, since decoding the file again takes seconds.
        yield return null;
        // A preview in the shop has no song to follow.
        if (!GamePlayCore.IsInstanceValid()) yield break;
        if (GamePlayCore.Instance.Sound is { IsReady: true } sound)
        {
            au.Clip = sound.Source!.Clip;
            yield break;
        }

        var load = AudioClip.LoadAsync(path);
        yield return Wait.Until(() => load.IsCompleted);
        if (load.Exception is { } failure)
        {
            EngineLog.Error(failure.GetBaseException().Message);
            yield break;
        }

        au.Clip = load.Result;
        _owner.UntilDestroyed(load.Result.Destroy);
    }

    private bool FollowSpeed()
    {
        if (!au.Alive() || !au.Clip.Alive()) return false;

        // The board pauses once more while it is taken down.
        if (GamePlayCore.IsInstanceValid()) au.Pitch = GamePlayCore.Instance.CurrentScale;
        return true;
    }

    private void OnAudioStart(float time)
    {
        OnAudioSeek(time);
        OnAudioResume();
    }

    private void OnAudioPause()
    {
        if (FollowSpeed()) au.Pause();
    }

    private void OnAudioResume()
    {
        if (FollowSpeed() && !au.IsPlaying) au.Play();
    }

    private void OnAudioSeek(float time)
    {
        if (FollowSpeed()) au.Time = time;
    }
}
