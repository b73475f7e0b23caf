/*
 * Two things keep the banner open: its slide and its sound. OnSet starts both, OnFrame counts the
 * times down, and DoClose starts the slide out; CheckClose then closes the view once _isHidden is
 * set and _isDucking is not. While the clip plays, MenuMusic is ducked and its effects muted, and
 * EndDucking undoes that, whether the clip ran out or StopClip cut it short. An ad takes a path of
 * its own, where shouldFadeInBGMusic stops EndDucking from restoring the music a second time.
 */
using System.Collections;
using Starlume.Engine;

namespace Starlume;

/// <summary>A membership banner: it slides in with a short sound, stays for its time or until the sound ends, and slides out.</summary>
public sealed class VipBarPopup : StateView
{
    private const float FadeSeconds = 0.5f;

    public CloseCountdown countdown = null!;

    /// <summary>0 hidden, 1 shown; it slides between them.</summary>
    public UiStates contentVS = null!;

    /// <summary>One state for each banner, named by its id.</summary>
    public UiStates bannerVS = null!;

    public AudioSource audioSource = null!;
    public List<LoadWebImage> bannerBackground = [];

    public static bool shouldFadeInBGMusic
    {
        get => VipBarHelper.shouldFadeInBGMusic;
        set => VipBarHelper.shouldFadeInBGMusic = value;
    }

    private VipBarData _data = new();
    private float _untilCloseButton;
    private float _untilHiding;
    private Routine? _clip;
    private bool _isDucking;
    private bool _isHiding;
    private bool _isHidden;

    public override void OnEnable()
    {
        AdsV2.eventHook += OnAdEvent;
        UntilDisabled(() => AdsV2.eventHook -= OnAdEvent);
        // Views outlast their screen, and a banner must not follow the player into a game.
        this.Listen(MessageBusType.OnChangeScene, Close);
        this.Listen(MessageBusType.OnMergeSceneShowLoading, Close);
    }

    public override void OnSet(object? data)
    {
        _data = data as VipBarData ?? new();
        _untilCloseButton = _data.closeBtnTime;
        _untilHiding = _data.showTime;
        // An unknown banner id gives -1 from FindIndex, which becomes 0, the first banner.
        var index = Math.Max(bannerVS.States.FindIndex(state => state.Name == _data.banner), 0);
        bannerVS.Set(index, animated: false);
        if (VipBarHelper.BannerBGUrl.Length > 0 && index < bannerBackground.Count)
        {
            bannerBackground[index].Node.Active = true;
            bannerBackground[index].UpdateImageURL(VipBarHelper.BannerBGUrl);
        }

        // Shared static state that an ad clears, so each showing sets it again.
        shouldFadeInBGMusic = true;
        if (VipBarHelper.IsEnableAudio && _data.audioName.Length > 0) _clip = StartRoutine(PlayClip());
        countdown.Show(_untilCloseButton);
        // Jumps to hidden first, so that the next line has a slide to play.
        contentVS.Set(0, animated: false);
        contentVS.Set(1);
        Log("vip_banner_show");
    }

    public override void OnFrame()
    {
        _untilCloseButton -= Clock.RealDelta;
        _untilHiding -= Clock.RealDelta;
        countdown.Show(_untilCloseButton);
        // A playing clip holds the banner past its time; the first frame after the clip ends hides
        // it.
        if (_untilHiding <= 0 && !_isDucking) DoClose();
        CheckClose();
    }

    public override void OnKeyBack() => CloseBtnClicked();

    [Bindable]
    public void TryButtonClick()
    {
        if (_isHiding) return;
        DoClose();
        Log("vip_banner_click");
        var benefit =
            _data.banner switch { VipBarData.BANNER_2 => "noads_highlight", VipBarData.BANNER_3 => "free_revive", _ => "unlock_all_songs" };
        VipSubcriptionCtrl.OpenVipSubPopup(_data.banner, _data.placement, benefit);
    }

    [Bindable]
    public void CloseBtnClicked()
    {
        // Stopping the clip comes first, even while sliding out, since CheckClose waits for it.
        StopClip();
        // Must precede DoClose, which sets _isHiding and would silence the log.
        if (!_isHiding) Log("vip_banner_close");
        DoClose();
    }

    /// <summary>Slides out; the view closes when that and the sound have ended.</summary>
    public void DoClose()
    {
        if (_isHiding) return;
        _isHiding = true;
        // Brings the close button out at once, as zero seconds is the button's state.
        _untilCloseButton = 0;
        contentVS.Set(0);
        Tween.Call(this, contentVS.Seconds, OnContentStateChanged).RealTime();
    }

    public void OnContentStateChanged() => _isHidden = contentVS.Index == 0;

    public void CheckClose()
    {
        if (_isHidden && !_isDucking) Close();
    }

    public override void Close()
    {
        if (!IsOpen) return;
        StopClip();
        base.Close();
    }

    private IEnumerator PlayClip()
    {
        var loading = BuiltIn.LoadAsync("sounds/" + _data.audioName, typeof(AudioClip));
        yield return loading;
        // The banner may have begun to hide while the sound loaded; then it must not start.
        if (loading.Asset is not AudioClip clip || _isHiding) yield break;
        audioSource.Clip = clip;
        audioSource.Play();
        _isDucking = true;
        MenuMusic.Duck(FadeSeconds);
        MenuMusic.MuteEffects(true);
        yield return Wait.RealSeconds(clip.Length);
        EndDucking();
    }

    private void StopClip()
    {
        // Ends the routine first, or its wait would run out later and call EndDucking again.
        StopRoutine(_clip);
        if (!_isDucking) return;
        Tween.Between(audioSource, audioSource.Volume, 0, FadeSeconds, volume => audioSource.Volume = volume).RealTime().OnDone(
            audioSource.Stop);
        EndDucking();
    }

    private void EndDucking()
    {
        _isDucking = false;
        MenuMusic.MuteEffects(false);
        if (shouldFadeInBGMusic) MenuMusic.Restore(FadeSeconds);
    }

    private void OnAdEvent(AdsEvent ad)
    {
        if (!IsOpen || ad.type is not (AdsEventType.INTER_BEFORE_SHOW or AdsEventType.REWARD_ADS_BEFORE_SHOW)) return;
        // Cleared before the overlays close, so that the EndDucking reached through StopClip does
        // not also call Restore.
        shouldFadeInBGMusic = false;
        if (_isDucking) MenuMusic.RestoreAfterAd(FadeSeconds);
        audioSource.Stop();
        ViewFramework.CloseAllOverlays();
    }

    private void Log(string name) => AnalyticsHelper.LogNormalAnalytic(name, "id", _data.banner);
}
