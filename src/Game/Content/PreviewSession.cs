using System.Collections;
using Music.QVN;
using Starlume.Engine;
using ListeningSession = Music.QVN.Playback.Session;

namespace Starlume;

/// <summary>
/// Tells the content SDK how long the preview of a catalogue song is heard. Games have a <see cref="Session"/> of their own.
/// </summary>
internal static class PreviewSession
{
    /// <summary>Call when the source has begun to play the song.</summary>
    public static void Start(ConfigSongDataItem song, AudioSource source)
    {
        if (song.qvnID.Length == 0 || !QVNSDK.IsInitialized) return;
        var manager = QVNSDK.Instance.SessionManager;
        var session = manager.NewSession(song.qvnID, FileUtilities.WithoutQuery(song.urlAudioFile), song.songName, source, 0);
        manager.StartRoutine(Follow(manager, session, source));
    }

    private static IEnumerator Follow(Music.QVN.Playback.SessionManager manager, ListeningSession session, AudioSource source)
    {
        var clip = source.Clip;
        session.StartSession("preview");
        while (session.IsPlaying && source.Clip == clip) yield return null;
        manager.Release(session);
        session.EndSession("preview_stop");
    }
}
