/*
 * Runs the countdown as an animation clip and hands control back through a callback given at the
 * start. StartCountDown turns the node on, keeps the callback and plays the clip, whose end calls
 * AnimationComplete to invoke it. Cancel drops the callback, so a clip that ends late starts
 * nothing.
 */
using Starlume.Engine;

namespace Starlume;

/// <summary>Counts down to the start that all players share, and names the song.</summary>
public sealed class CountDownController : Component
{
    private const string Clip = "CountDown";

    public ClipPlayer animation = null!;
    public UiText lbSong = null!;
    public UiText lbAuthor = null!;
    public UiText lbDifficulty = null!;

    private Action? countDownCompleted;

    /// <param name="showSongNameAndAuthor">Otherwise the labels are cleared and nothing counts.</param>
    public void StartCountDown(Action countDownCompleted, bool showSongNameAndAuthor)
    {
        Node.Active = true;
        this.countDownCompleted = countDownCompleted;
        lbSong.Text = lbAuthor.Text = lbDifficulty.Text = "";
        if (!showSongNameAndAuthor) return;
        lbDifficulty.Node.Active = AbtestController.Instance.GetOptionAb(ABName.AB_SHOW_DIFFICULTY) >= 0;
        // Without a current song the labels stay empty, but the clip still plays and its end still
        // invokes the callback.
        if (GlobalService.Instance.CurrentSongPlay is { } song) ShowSong(song);
        animation.Play(Clip);
    }

    /// <summary>Called by the animation's end.</summary>
    [Bindable]
    public void AnimationComplete() => countDownCompleted?.Invoke();

    /// <summary>The game will not start.</summary>
    public void Cancel()
    {
        countDownCompleted = null;
        Node.Active = false;
    }

    private void ShowSong(ConfigSongDataItem song)
    {
        lbSong.Text = Localization.Has("657") ? Localization.Get("657").Replace("[song]", song.songName) : song.songName.ToUpperInvariant();
        // An empty singer name leaves the label as cleared in StartCountDown, rather than showing
        // a bare prefix.
        if (song.singerName.Length > 0)
            lbAuthor.Text = Localization.Has("658") ? Localization.Get("658").Replace("[author]", song.singerName)
                : "Author: " + song.singerName;
        lbDifficulty.Text = $"{Localization.Get("957")} {song.GetDifficultText()}";
    }
}
