/*
 * Leads the player through the practice song with a text, a shade and the colour of the hit line,
 * all driven by events of GamePlayCore. OnStart either hides the node or opens the practice
 * through ShowPhase. OnGameStart turns the counting on while the practice song plays, and OnFrame
 * then turns the time to the lowest tile into a text. OnGameEndRound stops the counting, and a
 * game start outside the practice song runs TextReady and then HidePhase. Whether the mask is
 * active is what the other methods read as "the practice is on".
 */
using System.Numerics;
using Starlume.Engine;

namespace Starlume;

/// <summary>Lies over a first game that begins with a practice song: it calls for each tap, and says how to go on after a miss.</summary>
public sealed class UITutorial2 : Component
{
    public const int TUTORIAL_FINISH_STEP = 2;
    private const float FadeSeconds = 0.175f;

    /// <summary>The band around the first tile. It is active for as long as the practice lasts.</summary>
    public Node mask = null!;

    /// <summary>Darkens all but the band.</summary>
    public UiShade image = null!;
    public UiButton buttonSkip = null!;
    public UiText text = null!;
    public UiText uiSongTitle = null!;
    public UiImage bgTxt = null!;
    public UiText textSafetyNet = null!;

    private GamePlayCore _game = null!;
    private SpriteRenderer? _themeSprite;
    private ClipPlayer? _themeAnimation;
    /// <summary>
    /// The line's colour before any hit has tinted it: ShowPhase reads it and HidePhase puts it
    /// back.
    /// </summary>
    private Color _lineColor;
    private bool _phase1Shown;
    /// <summary>
    /// Limits the call in OnFrame to one time; without it the fade would start over in each frame.
    /// </summary>
    private bool _hasCalled;
    private bool _isCounting;
    /// <summary>
    /// The start value is one that ShowCount never computes, so its first call always writes the
    /// text.
    /// </summary>
    private int _count = int.MinValue;

    public override void OnEnable()
    {
        _game = GamePlayCore.Instance;
        _game.OnGameFirstStart += DisableSkipButton;
        _game.OnContinueGame += TapWhenDie;
        _game.OnGameEndRound += OnGameEndRound;
        _game.OnGameStart += OnGameStart;
        _game.OnAudioResume += OnResume;
    }

    public override void OnDisable()
    {
        _game.OnGameFirstStart -= DisableSkipButton;
        _game.OnContinueGame -= TapWhenDie;
        _game.OnGameEndRound -= OnGameEndRound;
        _game.OnGameStart -= OnGameStart;
        _game.OnAudioResume -= OnResume;
        // ShowPhase adds this handler, not OnEnable. Removing one that is not attached does
        // nothing, so this also holds after a skip or the end of the practice.
        _game.OnTileHit_PointerDown -= OnTileHit;
    }

    public override void OnStart()
    {
        if (!GamePlayCore.HasTutorialPhases || PlayerDataService.Instance.Tutorial2Step == TUTORIAL_FINISH_STEP)
        {
            Node.Active = false;
            return;
        }

        uiSongTitle.Text = GlobalService.Instance.CurrentSongPlay?.songName ?? "";
        uiSongTitle.Node.Active = !FirstRun.Flow.skipTutorial;
        buttonSkip.Node.Active = FirstRun.Flow.skipTutorial;
        ShowPhase(_game.perfectLine.WorldPosition, _game.tileSizeY);
    }

    public override void OnFrame()
    {
        // During play the lowest tile sets the count; with no living tile, the largest float falls
        // into the range that clears the text. Before play begins, only the single "TAP NOW" can
        // come from here.
        if (!_isCounting || _game.isEnded) return;
        if (_game.isPlaying)
        {
            var next = GamePlayLoseLogic.Instance.GetLowestTile();
            ShowCount(next.Alive() ? (float)(_game.TimeOf(next.noteData) - _game.elapsedTime) : float.MaxValue);
        }
        else if (!_hasCalled && _game.IsTutorial2_Step1())
        {
            _hasCalled = true;
            ShowTapNow();
        }
    }

    public bool IsInStepPhase() => mask.Active;

    public void DisableSkipButton() => buttonSkip.Node.Active = false;

    public void ShowPhase(Vector2 center, float tileHeight)
    {
        // A second run would attach OnTileHit twice and could store a tinted colour as the line's
        // own.
        if (_phase1Shown) return;
        _phase1Shown = true;
        var half = new Vector2(0, tileHeight / 2);
        mask.Active = true;
        // The height is the screen distance between the tile's two ends plus a fifth: a tile that
        // is 200 high on the screen gets a band of 240.
        mask.Rect!.Height = (_game.cam.WorldToScreen(center + half) - _game.cam.WorldToScreen(center - half)).Y * 1.2f;
        mask.WorldPosition = new Vector2(Screen.Width / 2, _game.cam.WorldToScreen(center).Y);
        _game.OnTileHit_PointerDown += OnTileHit;
        text.Key = "TAP TILE TO START";
        var line = SceneTree.Find<ThemeController>()?.perfectImg;
        _themeSprite = line?.GetInChildren<SpriteRenderer>();
        _themeAnimation = line?.GetInChildren<ClipPlayer>();
        _lineColor = _themeSprite?.Color ?? Color.White;
        if (_themeAnimation.Alive()) _themeAnimation.Enabled = false;
    }

    public void ShowTapNow() => FadeIn(text, "TAP NOW", FadeSeconds);

    /// <param name="time">Seconds until the next tile is due.</param>
    public void ShowCount(float time)
    {
        // Above 2 s or below -0.2 s the text is cleared, from -0.2 to 0.2 it says to tap now, and
        // between them the time is rounded up: 1.4 gives "TAP IN 2", 0.9 gives "TAP IN 1".
        var count = time is > 2 or < -0.2f ? -1 : time > 0.2f ? (int)MathF.Ceiling(time) : 0;
        if (count == _count) return;
        _count = count;
        if (count > 0) text.SetKey("TAP IN {0}", count);
        else if (count == 0) text.Key = "TAP NOW";
        else Clear();
    }

    public void HidePhase()
    {
        text.FadeTo(0, 1);
        // The mask stays active until the fade is over, so IsInStepPhase remains true for that
        // second.
        image.FadeTo(0, 1).OnDone(() => mask.Active = false);
        if (_themeAnimation.Alive()) _themeAnimation.Enabled = true;
        if (!_themeSprite.Alive()) return;
        // A tint that is still running would overwrite the colour set next.
        Tween.Kill(_themeSprite);
        _themeSprite.Color = _lineColor;
    }

    /// <summary>
    /// The text and its scale change between the two fades, while nothing can be seen. The sequence
    /// is returned so that the caller can hang the next step on its end.
    /// </summary>
    public Tween TextReady()
    {
        Clear();
        return new TweenSequence(text).Append(text.FadeTo(0, 0.2f))
            .Then(() =>
            {
                text.Node.Scale = new Vector2(1.5f);
                text.Key = "GET READY";
            })
            .Append(text.FadeTo(1, 0.1f))
            .Append(text.Node.ScaleTo(1, 0.35f));
    }

    /// <summary>
    /// During the practice the band's own text speaks. Later the safety-net text does, on a
    /// darkened ground and worded by the type of the tile that was missed; with no such tile the
    /// general wording is used.
    /// </summary>
    public void TapWhenDie()
    {
        // Its hands say the same.
        if (TutorialImprov.IsInTest) return;
        if (IsInStepPhase())
        {
            FadeIn(text, "TAP TO CONTINUE", FadeSeconds);
            return;
        }

        bgTxt.Node.Active = true;
        bgTxt.Alpha = 0;
        bgTxt.FadeTo(0.65f, FadeSeconds);
        FadeIn(textSafetyNet, _game.lastDieTile?.noteData.type switch
        {
            NoteDataType.Multi => "TAP & HOLD",
            NoteDataType.Dual_Multi => "TAP & HOLD WITH BOTH THUMPS",
            NoteDataType.Dual_Single => "TAP WITH BOTH THUMPS",
            _ => "TAP TO CONTINUE",
        }, FadeSeconds);
    }

    public void OnGameEndRound(int loop)
    {
        if (!IsInStepPhase()) return;
        // Otherwise OnFrame would soon replace the message below with a count.
        _isCounting = false;
        FadeIn(text, "EXCELLENT!\nTIME FOR REAL ACTION!", 1).OnDone(LogSongStart);
        _game.OnTileHit_PointerDown -= OnTileHit;
        SceneTree.Find<IncreaseScoreInGame>()?.ResetScore();
    }

    public void OnTileHit(TileBase tile, Vector2 position)
    {
        if (!_themeSprite.Alive()) return;
        // Hits may follow each other faster than the tint's 0.95 s, so the newest one starts it
        // afresh.
        Tween.Kill(_themeSprite);
        new TweenSequence(_themeSprite).Append(_themeSprite.ColorTo(new Color(0, 1, 0, 0.8f), 0.15f))
            .Interval(0.5f)
            .Append(_themeSprite.ColorTo(new Color(1, 1, 1, 0.8f), 0.3f));
    }

    [Bindable]
    public void SkipButton_OnClick()
    {
        DisableSkipButton();
        // The mask goes off at once, without HidePhase's fade, so the practice already counts as
        // over when SkipTutorial runs.
        mask.Active = false;
        image.Node.Active = false;
        _game.SkipTutorial();
        _game.OnTileHit_PointerDown -= OnTileHit;
        AnalyticsHelper.LogNormalAnalytic("skip_tutorial_click");
        LogSongStart();
    }

    private static Tween FadeIn(UiText label, string key, float seconds)
    {
        label.Key = key;
        // Starting from zero makes a label that is already visible fade in again.
        label.Alpha = 0;
        return label.FadeTo(1, seconds);
    }

    private static void LogSongStart()
    {
        if (!GlobalService.Instance.IsNewUser) return;
        AnalyticsHelper.LogNormalAnalytic("FN Song Start Tutorial", "From", "Origin");
        AnalyticsHelper.LogNormalAnalytic("FN Song Start All", "From", "Tutorial");
    }

    private void OnGameStart(int loop)
    {
        uiSongTitle.Node.Active = false;
        // The practice song gets the count; any other start gets "GET READY", after which the band
        // fades away.
        _isCounting = _game.IsPlayingTutorialSong;
        if (!_isCounting) TextReady().OnDone(HidePhase);
    }

    private void OnResume()
    {
        bgTxt.Node.Active = false;
        // TapWhenDie may have replaced the text without touching the count, so an unchanged count
        // must be written again.
        _count = int.MinValue;
    }

    private void Clear()
    {
        bgTxt.Node.Active = false;
        text.Key = null;
        text.Text = "";
    }
}
