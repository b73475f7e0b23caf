namespace Starlume;

/// <summary>Tells the analytics how the song is heard.</summary>
public sealed partial class GamePlayCore
{
    /// <summary>Seconds of a song after which it counts as heard.</summary>
    private static readonly int[] Thresholds = [15];

    /// <summary>The song of this game as it is heard; none without a song.</summary>
    public Session? session { get; private set; }

    private void CreateSession(ConfigSongDataItem? song)
    {
        AnalyticsContext.Notes = noteDatas;
        AnalyticsContext.ClipLength = Sound.Length;
        AnalyticsContext.HasBoard = true;
        UntilDestroyed(static () => AnalyticsContext.HasBoard = false);
        session = song == null ? null : new Session("", song.urlNoteData, song.songName, Sound.Source, 0, Sound.Length);
        GlobalService.Instance.CurrentSessionSongPlay = session;
    }

    private void CountHeardTime()
    {
        session?.Refresh();
        if (session is not { } heard || heard.ThresholdIndex >= Thresholds.Length
            || elapsedTime * CurrentScale < Thresholds[heard.ThresholdIndex]) return;
        AnalyticsTrackingPlayback.Log_ThresholdHit(heard, Thresholds[heard.ThresholdIndex++] * 1000);
    }
}
