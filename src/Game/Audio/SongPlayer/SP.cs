using Starlume.Engine;

namespace Starlume;

/// <summary>
/// The player of a game's song: one file at a time, opened on another thread, with exact seeking and a speed that keeps the
/// pitch or takes it along. <see cref="StarlumeNativeAudio"/> is how the rest of the game reaches it.
/// </summary>
public static class SP
{
    private static AudioSource? player;
    private static Task? opening;

    /// <summary>The file that is open or being opened. One that was replaced since is another file.</summary>
    private static (string Path, DateTime Written) _openFile;

    /// <summary>Counts opened and closed files: a song that is ready only after another one was asked for is dropped.</summary>
    private static int openings;

    /// <summary>Seconds; 0 until a file is open.</summary>
    public static float duration => Player.Clip.Alive() ? Player.Clip.Length : 0;

    /// <summary>0 to 1.</summary>
    public static float volume
    {
        get => Player.Volume;
        set => Player.Volume = Math.Clamp(value, 0, 1);
    }

    /// <summary>1 to 4.</summary>
    public static float playingSpeed
    {
        get => Player.Pitch;
        set => Player.Pitch = Math.Clamp(value, 1, 4);
    }

    /// <summary>The tones stay as they are at any speed.</summary>
    public static bool preservePitch
    {
        get => Player.KeepPitch;
        set => Player.KeepPitch = value;
    }

    /// <summary>Seconds of the file; moves on evenly from frame to frame.</summary>
    public static float playingPosition
    {
        get => (float)Player.SmoothTime;
        set => Player.Time = Math.Clamp(value, 0, duration);
    }

    public static bool isPlaying => Player.IsPlaying;
    public static bool isOpeningAudio => opening is { IsCompleted: false };
    public static bool isAudioError => opening is { IsFaulted: true };
    public static bool isReadyToPlay => Player.Clip.Alive();

    /// <summary>What plays the song, for those who steer it closely.</summary>
    internal static AudioSource Source => Player;

    private static AudioSource Player
    {
        get
        {
            if (player.Alive()) return player;
            var node = new Node(nameof(SP));
            node.Keep();
            return player = node.Add<AudioSource>();
        }
    }

    /// <summary>Starts opening a file. One that is open already stays as it is, and a path without a file changes nothing.</summary>
    public static void OpenAudio(string path, float? setSpeed = null, bool? setPreservePitch = null)
    {
        if (!File.Exists(path)) return;
        var file = (path, File.GetLastWriteTimeUtc(path));
        if (file == _openFile && !isAudioError) return;
        CloseAudio();
        _openFile = file;
        Player.Pitch = setSpeed ?? Player.Pitch;
        preservePitch = setPreservePitch ?? preservePitch;
        opening = Open(path);
    }

    /// <summary>The same for a file that has been decoded already. The player owns the clip from now on.</summary>
    public static void OpenAudio(string path, AudioClip clip)
    {
        CloseAudio();
        _openFile = (path, File.GetLastWriteTimeUtc(path));
        Player.Pitch = 1;
        Player.Clip = clip;
    }

    public static void CloseAudio()
    {
        var clip = Player.Clip;
        Player.Clip = null;
        clip?.Destroy();
        opening = null;
        _openFile = default;
        openings++;
    }

    public static void SetPlayPause(bool play)
    {
        if (!play) Player.Pause();
        else if (!Player.IsPlaying) Player.Play();
    }

    /// <summary>Tempo and length of a file, or nothing when it is not a sound. It reads the whole file, so use another thread.</summary>
    public static BeatInfo? GetBeatInfo(string path)
    {
        try
        {
            var clip = AudioClip.Decode(File.ReadAllBytes(path));
            return new BeatInfo(BpmAnalyzer.AnalyzeBpm(clip), MathF.Floor(clip.Length), firstBeat: 0);
        }
        catch (Exception exception) when (exception is AudioFormatException or IOException or UnauthorizedAccessException)
        {
            LogV2.LogWarning($"No beat in '{path}': {exception.Message}");
            return null;
        }
    }

    private static async Task Open(string path)
    {
        var own = ++openings;
        var clip = await AudioClip.LoadAsync(path);
        if (own == openings) Player.Clip = clip;
        else clip.Destroy();
    }

    /// <param name="bpm">Beats a minute.</param>
    /// <param name="duration">Whole seconds.</param>
    /// <param name="firstBeat">Seconds.</param>
    public sealed record BeatInfo(int bpm, float duration, float firstBeat);
}
