using Starlume.Engine;

namespace Starlume;

/// <summary>What other screens do to a game from outside.</summary>
public sealed partial class GamePlayCore : IReviveTileSource
{
    private const float FadeSeconds = 10;

    /// <summary>An advertisement may lie at the screen's edge from the start on.</summary>
    public bool ShowBannerWhenStart { get; set; }

    /// <summary>The theme trial is over.</summary>
    public event Action? OnEndTrialTheme;

    public bool CanShowBanner() => PlayerDataService.Instance.isTutorialDone && (IsReviveTileShowing() || ShowBannerWhenStart);

    public bool IsReviveTileShowing() => screen is { IsReviveTileShowing: true };

    /// <summary>Ends play where it is; the tiles stay on the board.</summary>
    public void ForcePause()
    {
        isEnded = true;
        Pause();
    }

    /// <summary>The same, with the song fading away.</summary>
    public void FadeOutMusicAndForcePause()
    {
        isEnded = true;
        isPlaying = false;
        Tween.Between(this, 1, 0, FadeSeconds, SetAudioVolume).RealTime().OnDone(ForcePause);
    }

    public void EndTrialTheme()
    {
        if (GlobalService.Instance.CurrentSongPlay is { } song)
            PlayerDataService.Instance.GetPlayerData().LastSongPlayNewID = (song.id, song.qvnID);
        OnEndTrialTheme?.Invoke();
    }

    /// <summary>Gives the flash of every lane another picture, which stands on the perfect line.</summary>
    public void ChangeSprLineEffect(Sprite sprite) => Node.GetInChildren<TapEffects>().IfAlive()?.SetBeamSprite(sprite);
}
