/*
 * Lets a new player practise one tap before the song. Enabling the panel subscribes to the
 * practice note and starts Intro, which waits for the song and then plays the introduction. A tap
 * on the note comes back through onClickNote, where it is graded against the line; the first
 * perfect one schedules OkStartGame, which starts the board's game and hides the panel. Bound
 * actions offer another way on: OkayFinish swaps the panel for the start tile, and TutorialAb1
 * calls OkStartGame directly.
 */
using System.Collections;
using System.Numerics;
using Starlume.Engine;
using Zelltone.Rovevazaz;

namespace Starlume;

/// <summary>
/// The first-play tutorial of the older engine: a single note lies on the line until it is tapped perfectly; then the song starts.
/// </summary>
public sealed class TutorialJun2 : Component
{
    private const float CheckSeconds = 0.1f;
    private const int MostChecks = 80;

    public LevelLoader? levelLoader;

    /// <summary>The engine's start tile.</summary>
    public NoteStartSyncOp3? noteStart;

    /// <summary>Has the clip "okay".</summary>
    public ClipPlayer? anim1;

    /// <summary>Has the clips "intro", "toofa", "almostthere" and "perfect".</summary>
    public ClipPlayer anim2 = null!;

    /// <summary>The practice note's own animation.</summary>
    public ClipPlayer notesimple = null!;
    public noteTutorialJun2 noteTutorial = null!;

    /// <summary>The frame around the note.</summary>
    public Node khungnote = null!;
    public Node? lineCenter;

    /// <summary>Invites the player to start.</summary>
    public Node? letplay;
    public Node araw = null!;

    /// <summary>The first one is heard at every judged tap.</summary>
    public AudioClip[] clip = [];
    public AudioSource audioSource = null!;
    public Node parentPanel = null!;

    /// <summary>
    /// Set by the first perfect tap. It keeps later taps from scheduling another start and lets the
    /// next reset put the note away.
    /// </summary>
    private bool okdisablenoteTutorial;
    /// <summary>
    /// True once the panel has been moved to the height of the line.
    /// </summary>
    private bool lam1lanthoi;

    private static bool IsNewUser => GlobalService.Instance.IsNewUser;

    public override void OnStart()
    {
        // Written as soon as the tutorial starts, whether or not a perfect tap follows.
        Prefs.SetInt(GameConsts.SecondLessonKey, 1);
        // Only a stored 2 hides the invitation; without a stored value the default of -1 leaves it
        // on.
        if (letplay.Alive() && Prefs.GetInt("CACHE_AB_TEST_TUTORIAL", -1) == 2) letplay.Active = false;
        if (IsNewUser) AnalyticsHelper.LogNormalAnalytic("FN Tutorial Start");
    }

    public override void OnEnable()
    {
        noteTutorial.onClickNote += OnNoteTutorialClick;
        noteTutorial.onReset += OnNoteTutorialReset;
        UntilDisabled(() =>
        {
            noteTutorial.onClickNote -= OnNoteTutorialClick;
            noteTutorial.onReset -= OnNoteTutorialReset;
        });
        StartRoutine(Intro());
    }

    public override void OnFrame()
    {
        // A key has no place on the screen that could hit the note, so its press is handed on
        // here.
        if (NewTouch() is { Id: >= Touch.FirstKeyId }) noteTutorial.Tap();
        // Tried again in later frames until the line exists, then done once; only the height
        // changes.
        if (lam1lanthoi || !lineCenter.Alive()) return;
        Node.WorldPosition = Node.WorldPosition with { Y = lineCenter.WorldPosition.Y };
        lam1lanthoi = true;
    }

    [Bindable]
    public void Otions2() => anim1.IfAlive()?.Play("okay");

    /// <summary>The start tile takes the place of the practice.</summary>
    [Bindable]
    public void OkayFinish()
    {
        // Without a start tile the panel stays, so the player is not left with neither of them.
        if (!noteStart.Alive()) return;
        noteStart.Node.Position = new Vector2(0, -240);
        noteStart.Node.Active = true;
        parentPanel.Active = false;
    }

    [Bindable]
    public void OkStartGame()
    {
        const float hideDelay = 0.1f;
        anim2.Node.Active = khungnote.Active = araw.Active = false;
        // The game screen's EndGame reads this and logs the end of the song as that of a tutorial.
        if (IsNewUser) GlobalService.Instance.IsInTutorialForNewUser = true;
        var board = InGameUIControllerSyncOp3.Instance;
        board.gameplay.OnStartGame(isOnline: false);
        board.PlaySoundStart();
        Tween.Call(this, hideDelay, () => parentPanel.Active = false);
    }

    private void OnNoteTutorialClick()
    {
        const float startDelay = 1.5f;
        // Tap calls this at once, so the touch that caused it is still in its first phase and can
        // be found again. If none is, the tap goes without a grade.
        if (NewTouch() is not { } touch) return;
        var board = InGameUIControllerSyncOp3.Instance;
        var record = new TouchCover(touch.Id) { phase = TouchPhase.Began, position = touch.Position };
        var line = board.GetPerfectLocation();
        // A lane key taps on the line.
        var grade = noteTutorial.GetModePerfect(InPanel(line),
            InPanel(touch.Id >= Touch.FirstKeyId ? line : board.GetRootPositionHit(record)));
        if (clip.Length > 0)
        {
            audioSource.Clip = clip[0];
            audioSource.Play();
        }

        anim2.Play(grade switch
        {
            DororIduduzizuGamePlaySyncOp3.Perfect => "perfect",
            DororIduduzizuGamePlaySyncOp3.Good => "almostthere",
            _ => "toofa",
        });
        // Other grades end here and the player may try again after the note's reset. A second
        // perfect tap within the 1.5 seconds before the start is also stopped.
        if (grade != DororIduduzizuGamePlaySyncOp3.Perfect || okdisablenoteTutorial) return;
        okdisablenoteTutorial = true;
        Tween.Call(this, startDelay, OkStartGame);
        if (IsNewUser) AnalyticsHelper.LogNormalAnalytic("FN Tutorial_tap_successfully");
    }

    private static Touch? NewTouch()
    {
        foreach (var touch in Touches.All)
            if (touch.Phase == TouchPhase.Began) return touch;
        return null;
    }

    /// <summary>A place on the board, as the note sees it.</summary>
    private Vector2 InPanel(Vector2 place) => Node.ToLocal(InGameUIControllerSyncOp3.Instance.lineRoot.ToWorld(place));

    private void OnNoteTutorialReset()
    {
        // Before a perfect tap a reset only makes the note ready again. After one, its animation
        // stops and the note disappears.
        if (!okdisablenoteTutorial) return;
        notesimple.Stop();
        notesimple.Enabled = false;
        noteTutorial.Node.Active = false;
    }

    private IEnumerator Intro()
    {
        // Waits at most 80 × 0.1 = 8 seconds for the song, then goes on even if it is not ready. A
        // missing loader gives null, which is not equal to false, so the wait ends at once.
        for (var i = 0; i < MostChecks && levelLoader.IfAlive()?.CheckSongpased() == false; i++) yield return Wait.Seconds(CheckSeconds);
        yield return Wait.Seconds(1);
        anim2.Play("intro");
        yield return Wait.Seconds(2.5);
        // The note's own animation begins only after the introduction has had 2.5 seconds.
        notesimple.Enabled = true;
    }
}

/// <summary>Passes two actions of the panel's controls on.</summary>
public sealed class TutorialAb1 : Component
{
    public Node araw = null!;
    public TutorialJun2 tutorialScript = null!;

    [Bindable]
    public void ActiveAraw() => araw.Active = true;

    /// <summary>
    /// Starts the song without asking for a perfect tap.
    /// </summary>
    [Bindable]
    public void OnStartGame() => tutorialScript.OkStartGame();
}
