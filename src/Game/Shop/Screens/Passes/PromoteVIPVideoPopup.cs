/*
 * Runs on one timer: OnSet loads it from the data, OnFrame takes real time off it, and Close
 * reports success if it has reached zero. The clip drives the picture's zoom and the caption, both
 * worked out from the player's time. The data also decides whether the end of the timer is enough
 * to close or the video must have ended as well.
 */
using Starlume.Engine;

namespace Starlume;

/// <summary>Plays the membership video under a countdown, and reports whether the player sat through that.</summary>
public sealed class PromoteVIPVideoPopup : StateView
{
    private const float Zoom = 0.08f;

    public CloseCountdown countdown = null!;
    public UiVideo videoPlayer = null!;
    public UiText caption = null!;

    private PromoteVIPVideoData _data = new();
    private float _timer;
    private bool _hasVideoEnded;

    public override void OnCreate()
    {
        videoPlayer.Started.Add(LogStart);
        videoPlayer.Ended.Add(() => _hasVideoEnded = true);
    }

    public override void OnSet(object? data)
    {
        _data = data as PromoteVIPVideoData ?? _data;
        _timer = _data.time;
        countdown.Show(_timer);
        videoPlayer.Clip = SlideshowClip.Load(_data.videoName);
        videoPlayer.Play();
        ShowSlide();
    }

    public override void OnFrame()
    {
        _timer -= Clock.RealDelta;
        countdown.Show(_timer);
        ShowSlide();
        if (_timer <= 0 && (_data.closeWhenComplete || _hasVideoEnded)) Close();
    }

    /// <summary>
    /// Back does nothing, so the player cannot skip the countdown with it.
    /// </summary>
    public override void OnKeyBack() { }

    public override void Close()
    {
        if (!IsOpen) return;
        base.Close();
        _data.OnPromoteClosed?.Invoke(_timer <= 0);
    }

    private void ShowSlide()
    {
        if (videoPlayer is not { IsPlaying: true, Clip: SlideshowClip clip }) return;
        // Grows from 1 to nearly 1.08 within each slide, then starts again: at 3.75 s, 3.75 / 2.5
        // % 1 = 0.5 gives 1.04.
        videoPlayer.Node.Scale = new(1 + Zoom * (videoPlayer.Time / SlideshowClip.SlideSeconds % 1));
        var key = clip.CaptionAt(videoPlayer.Time);
        // Pops in only when the key changes; without this it would restart on each frame.
        if (key == caption.Key) return;
        caption.Key = key;
        caption.Node.PopIn();
    }

    private void LogStart()
    {
        var isReward = _data.type == PromoteVIPVideoHelper.REWARD;
        var placement = (isReward && ConfigABThemeSelection.EventFromTheme.Length > 0 ? "theme_" : "") + _data.placement;
        var stem = isReward ? "VideoAds_Show_" : "FullAds_Show_";
        AnalyticsHelper.LogNormalAnalytic(stem + "promote01", "placement", placement);
        AnalyticsHelper.LogNormalAnalytic(stem + "total", "placement", placement);
    }
}
