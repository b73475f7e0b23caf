// What the board asks of others; see Interim.cs.
using Starlume.Engine;

namespace Starlume.Interim;

/// <summary>The sounds of the board, until the manager of all sound effects exists.</summary>
internal static class GameSounds
{
    /// <summary>
    /// One source serves all three sounds, so each call replaces the clip and volume of the one
    /// before.
    /// </summary>
    private static AudioSource? source;

    public static void PlayEndLess() => Play("effectEndless", 1);
    public static void PlayMissNote() => Play("missNote", 0.4f);
    public static void PlayBreakNote() => Play("breakNote", 0.4f);

    private static void Play(string name, float volume)
    {
        // Made on the first sound, and again if its node has been destroyed since.
        if (!source.Alive()) source = new Node(nameof(GameSounds)).Add<AudioSource>();
        source.Clip = BuiltIn.Need<AudioClip>("sounds/" + name);
        source.Volume = volume;
        source.Play();
    }
}

internal static class GameplayAnswers
{
    /// <summary>
    /// Adds static methods to AnalyticsHelper, so that callers write AnalyticsHelper.LogSongStart.
    /// </summary>
    extension(AnalyticsHelper)
    {
        public static void LogSongStart(ConfigSongDataItem song, string mode)
        {
            var session = GlobalService.Instance;
            // Each start goes into the total, but into the unique count only when the profile does
            // not have the song as played, so this must run before the song is marked as played.
            session.GetSongStartTotal(addOne: true);
            session.isPlayingANewSong = !PlayerDataService.Instance.GetPlayerData().SongPlayed(song.GetCorrectSongId());
            if (session.isPlayingANewSong) session.GetSongStartUnique(addOne: true);
            Log("song_start", song, mode);
        }

        public static void LogSongTapStartUnique(ConfigSongDataItem song, string mode) => Log("unique_song_start", song, mode);
        public static void Log_Me_Start(ConfigSongDataItem song, string mode) => Log("me_start", song, mode);
        // The start is rounded to one decimal.
        public static void LogFeverEvent(float start) => EngineLog.Info($"[event] fever_mode {start:0.0}");
    }

    private static void Log(string name, ConfigSongDataItem song, string mode) => EngineLog.Info($"[event] {name} {song.songName} {mode}");
}
