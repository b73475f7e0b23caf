using System.Collections;
using Starlume.Engine;

namespace Starlume;

/// <summary>Comes between the videos of a song that takes more than one.</summary>
public sealed class ProgressAdsPopup : StateView
{
    private const float FillDelay = 0.3f;
    private const float FillSeconds = 0.4f;

    public UiImage slider = null!;

    /// <summary>The check mark of the first step.</summary>
    public Node toggle = null!;
    public SongCover songCover = null!;
    public UiText songInfoText = null!;

    /// <summary>The player has asked for the next video.</summary>
    public static bool progressAdsFinished { get; private set; }
    public ConfigSongDataItem? songData { get; private set; }

    /// <summary>Ends when the popup has closed; <see cref="progressAdsFinished"/> tells whether by Continue.</summary>
    public static IEnumerator Show(ConfigSongDataItem song)
    {
        progressAdsFinished = false;
        var popup = ViewFramework.OpenPopup(nameof(ProgressAdsPopup), song);
        while (popup.Alive() && popup.IsOpen) yield return null;
    }

    public override void OnSet(object? data)
    {
        slider.FillAmount = 0;
        toggle.Active = false;
        Tween.Between(this, 0, 0.5f, FillSeconds, share => slider.FillAmount = share).Delay(FillDelay);
        Tween.Call(this, FillDelay, () => toggle.Active = true);
        if (data is not ConfigSongDataItem song) return;
        songData = song;
        songCover.Fill(song);
        songInfoText.Text = $"{song.songName} ({song.singerName})";
        AnalyticsHelper.LogMultiAdsProgress(song);
    }

    [Bindable]
    public void OnContinueButtonClick()
    {
        Close();
        progressAdsFinished = true;
        if (songData != null) AnalyticsHelper.LogMultiAdsContinue(songData);
    }
}
