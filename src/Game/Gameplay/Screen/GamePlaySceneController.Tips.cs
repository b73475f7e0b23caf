using System.Numerics;
using Starlume.Engine;

namespace Starlume;

/// <summary>What a player who knows the basics is told before a game: the song's title, crowns, checkpoints and the perfect line.</summary>
public sealed partial class GamePlaySceneController
{
    private const string CrownTipKey = "PREF_TUTORIAL_CROWN";

    /// <summary>Up to here the lane keys are shown.</summary>
    private const float KeysTop = 88;

    /// <summary>What can be chosen before the start: tile sets usually below the start tile, themes above it.</summary>
    public Node[] choices = [];
    public SongTitleManager songTitle = null!;
    public OnboardingSkipToCheckpoint skipToCheckpoint = null!;
    public Node onboardingCrownObject = null!;

    private float[]? _usualHeights;

    /// <summary>Moves the line and the start tiles after the player has changed the setting over this screen.</summary>
    public void ApplyPerfectLineSetting()
    {
        ChangeSyncLineBaseOnTouch.SetPerfectAreaPosition();
        if (coreGamePlay.HasBegun || !isSetUp) return;
        setLaneDefault();
        KeepStartTileClear();
    }

    /// <summary>The start tiles stand on the player's perfect line; the choices and the song's card make room for them.</summary>
    private void KeepStartTileClear()
    {
        const float gap = 8;
        var line = coreGamePlay.perfectLine.WorldPosition;
        var tileBottom = cam.WorldToScreen(line with { Y = line.Y - coreGamePlay.tileSizeY / 2 }).Y;
        var tileTop = cam.WorldToScreen(line with { Y = line.Y + coreGamePlay.tileSizeY / 2 }).Y;
        skipToCheckpoint.PointAt(tileTop);
        _usualHeights ??= Array.ConvertAll(choices, Bottom);
        var (lowest, next) = (KeysTop + gap, tileTop + gap);
        foreach (var (choice, usual) in choices.Zip(_usualHeights))
        {
            if (!choice.ActiveInHierarchy) continue;
            var rect = choice.Rect!;
            var reach = rect.Height + gap;
            var place = usual;
            if (usual + reach <= tileBottom && usual < lowest) lowest = usual + reach;
            else if (lowest + reach <= tileBottom) place = tileBottom - reach;
            else next = (place = Math.Max(usual, next)) + reach;
            rect.AnchoredPosition += new Vector2(0, place - Bottom(choice));
        }

        uiBoost.EndAbove(next);
        SceneTree.Find<LaneKeyHints>()?.IsCovered = Array.Exists(choices, choice => choice.ActiveInHierarchy && Bottom(choice) < KeysTop);

        static float Bottom(Node node) => node.WorldPosition.Y + node.Rect!.Min.Y;
    }

    private void ShowTitleAndTips()
    {
        songTitle.SetCurrentTheme(GetCurTheme());
        songTitle.ApplySongTitle();
        CheckOnboardingCrown();
    }

    /// <summary>Once, at the first song in which only crowns are left to win.</summary>
    private void CheckOnboardingCrown()
    {
        var session = GlobalService.Instance;
        if (Prefs.GetInt(CrownTipKey) == 1 || RecordOfSong is not { star: >= 3, crown: 0 } || !PlayerDataService.Instance.isTutorialDone)
            return;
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
