using System.Collections;
using Starlume.Engine;

namespace Starlume;

/// <summary>Plays the previews of a list one after the other: those of the next few songs from where it began, again and again.</summary>
public sealed class AutoSongPlayer : MonoSingleton<AutoSongPlayer>
{
    private const float SecondsAfterAllFailed = 2;

    public int autoNextSongsCount = 5;
    private List<ConfigSongDataItem> songs = [];
    private int currentIndex;
    private int startIndex;
    private int requestCounter;

    /// <summary>Songs in a row that could not be had.</summary>
    private int failures;
    private bool wasDisabled;
    private bool wasEnabled;
    private Routine? playNextSongRoutine;

    public void updateSongListAndPlay(List<ConfigSongDataItem> newSongs)
    {
        requestCounter++;
        songs = newSongs;
        if (songs.Count > 0) playSongPreviewClipAtIndex(0);
    }

    public void playSongPreviewClipAtIndex(int index)
    {
        AudioEffectManager.Instance.StopPreviewSong();
        CancelPreviousRoutine();
        currentIndex = startIndex = index;
        Play(requestCounter);
    }

    public void CancelPreviousRoutine() => playNextSongRoutine?.Stop();

    public override void OnEnable()
    {
        if (!wasEnabled) AudioEffectManager.Instance.StopBG(isStop: true, fade: false);
        wasEnabled = true;
        this.Listen(MessageBusType.OnButtonPausePreviewDidTap, StopByMessage);
        this.Listen(MessageBusType.OnButtonPlayPreviewDidTap, StopByMessage);
        if (wasDisabled && songs.Count > 0) playSongPreviewClipAtIndex(0);
        wasDisabled = false;
    }

    public override void OnDisable()
    {
        wasDisabled = true;
        CancelPreviousRoutine();
    }

    /// <summary>The song after the current one within the window that began at the start.</summary>
    public static int NextIndex(int current, int start, int window, int count)
    {
        var end = (start + window) % count;
        var next = (current + 1) % count;
        var isInside = start < end ? next >= start && next < end : next >= start || next < end;
        return isInside || window >= count ? next : start;
    }

    private void StopByMessage() => CancelPreviousRoutine();

    private void Play(int request)
    {
        if (currentIndex >= songs.Count) return;
        PlaySongPreviewManager.Instance.PlayPreview(
            songs[currentIndex],
            (model, clip) =>
            {
                if (request != requestCounter) return;
                failures = 0;
                PlaySongPreviewManager.Instance.defaultLoadComplete(model, clip);
                Schedule(clip.Length);
            },
            _ =>
            {
                // A list of which nothing can be had is not asked for in every frame.
                if (request == requestCounter) Schedule(++failures % songs.Count == 0 ? SecondsAfterAllFailed : 0);
            });
    }

    private void Schedule(float delay)
    {
        CancelPreviousRoutine();
        playNextSongRoutine = StartRoutine(PlayNext(delay));
    }

    private IEnumerator PlayNext(float delay)
    {
        currentIndex = NextIndex(currentIndex, startIndex, autoNextSongsCount, songs.Count);
        // One frame at least: a list whose songs all fail must not call itself without end.
        yield return Wait.Seconds(delay);
        // The player has left the screens with previews.
        if (PlaySongPreviewManager.IsValidForPreviewPlaying()) yield break;
        AudioEffectManager.Instance.StopPreviewSong();
        Play(requestCounter);
    }
}
