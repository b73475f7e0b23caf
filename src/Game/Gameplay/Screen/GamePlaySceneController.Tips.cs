using Starlume.Engine;

namespace Starlume;

/// <summary>What a player who knows the basics is told before a game: the song's title, crowns, checkpoints and the perfect line.</summary>
public sealed partial class GamePlaySceneController
{
    private const string CrownTipKey = "PREF_TUTORIAL_CROWN";

    /// <summary>From this share of the screen's height on, the line would lie under the theme strip, and there is room for it below.</summary>
    private const float HighLine = 0.375f;

    /// <summary>Usually stands just above the start tile.</summary>
    public Node themeStrip = null!;
    public SongTitleManager songTitle = null!;
    public OnboardingSkipToCheckpoint skipToCheckpoint = null!;
    public Node onboardingCrownObject = null!;

    private float? _usualStripY;

    /// <summary>Moves the line and the start tiles after the player has changed the setting over this screen.</summary>
    public void ApplyPerfectLineSetting()
    {
        ChangeSyncLineBaseOnTouch.SetPerfectAreaPosition();
        if (_hasStarted || !isSetUp) return;
        var isHiddenByLesson = !_usesCheckpointBooster && startTile is { Node.Active: false };
        setLaneDefault();
        if (isHiddenByLesson) SetVisibleStartTile(false);
        KeepStartTileClear();
    }

    private void KeepStartTileClear()
    {
        var line = coreGamePlay.perfectLine.WorldPosition;
        var tileBottom = cam.WorldToScreen(line with { Y = line.Y - coreGamePlay.tileSizeY / 2 }).Y;
        skipToCheckpoint.PointAt(cam.WorldToScreen(line with { Y = line.Y + coreGamePlay.tileSizeY / 2 }).Y);
        var rect = themeStrip.Rect!;
        _usualStripY ??= rect.AnchoredPosition.Y;
        var y = cam.WorldToViewport(line).Y >= HighLine ? tileBottom - 8 - Screen.Height - rect.Max.Y : _usualStripY.Value;
        rect.AnchoredPosition = rect.AnchoredPosition with { Y = y };
    }

    private void ShowTitleAndTips()
    {
        songTitle.SetCurrentTheme(GetCurTheme());
        songTitle.ApplySongTitle();
        KeepStartTileClear();
        CheckOnboardingCrown();
    }

    /// <summary>Once, at the first song in which only crowns are left to win.</summary>
    private void CheckOnboardingCrown()
    {
        var session = GlobalService.Instance;
        if (Prefs.GetInt(CrownTipKey) == 1 || RecordOfSong is not { star: >= 3, crown: 0 } || !PlayerDataService.Instance.isTutorialDone) return;
        if (session.PlayMode != GAME_PLAY_MODE.NORMAL || session.isSkipCheckPointOnboarding) return;
        // Crowns are won in the endless mode, which opens after a few songs.
        if (StarCrownBar.Instance is not { bDisableEndlessMode: false }) return;
        Prefs.SetInt(CrownTipKey, 1);
        Prefs.Save();
        onboardingCrownObject.Active = true;
        AnalyticsHelper.LogWithAccumulatedCount("event_tutorial_crown_popup_shown");
        AnalyticsHelper.LogTutorialPopupShown(FeatureScreen.crown);
    }
}
