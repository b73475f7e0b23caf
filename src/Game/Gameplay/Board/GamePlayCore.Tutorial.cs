using Starlume.Engine;

namespace Starlume;

/// <summary>
/// A first game with phases: a practice song comes before the real one. In step 0 the board waits at its first tile, in step 1
/// the rest of it is played, and step 2 is the real song.
/// </summary>
public sealed partial class GamePlayCore
{
    /// <summary>Seconds that the practice lasts after its last note, at most.</summary>
    private const float TutorialTail = 2.5f;

    /// <summary>Shown while the player replays the tutorial.</summary>
    public Node? tutorialObj;

    /// <summary>Puts the real song back; null unless the practice song is set up.</summary>
    private Action? _restoreSong;

    /// <summary>The practice is over or skipped, and the real song is about to start.</summary>
    public event Action? OnTutorialSongEnd;

    public static bool HasTutorialPhases => !PlayerDataService.Instance.isTutorialDone && FirstRun.Flow.phases;

    public List<NoteData> noteDatasTutorial { get; private set; } = [];

    public bool IsPlayingTutorialSong => _restoreSong != null;

    private static int TutorialStep => PlayerDataService.Instance.Tutorial2Step;

    /// <summary>The first note of the practice has reached the line and was not hit yet.</summary>
    public bool IsTutorial2_Step1() => noteDatasTutorial.Count > 0 && TutorialStep == 0 && TimeOf(noteDatasTutorial[0]) <= elapsedTime;

    /// <param name="note">The next note of the practice.</param>
    public bool IsTutorial2_Step2(out NoteData? note)
    {
        note = noteDatasTutorial.Find(next => TimeOf(next) >= elapsedTime);
        return note != null && TutorialStep == 1;
    }

    public bool IsTutScreenShowing() => false;

    /// <summary>Kinds of tiles that were taught before this game. The first loss on each is forgiven.</summary>
    public HashSet<int> NewKinds { get; } = [];

    /// <summary>The tile, or else the one that lost the game, is of a kind that the player is just learning.</summary>
    public bool CheckCorrectLoseTileMusicTut(TileBase? tile = null) =>
        (tile.IfAlive() ?? lastDieTile.IfAlive())?.noteData is { } note
        && Chart.LessonOf(note) is > 0 and var kind && (kind == GlobalService.Instance.music_tut || NewKinds.Contains(kind));

    /// <summary>Leaves the practice and starts the real song from its first note.</summary>
    public void SkipTutorial()
    {
        if (_restoreSong is not { } restore) return;
        PlayerDataService.Instance.SetTempTutorial2Step(UITutorial2.TUTORIAL_FINISH_STEP);
        if (_isLoopUnderWay) Stop();
        _restoreSong = null;
        restore();
        lockTap = false;
        indexTile = -1;
        OnTutorialSongEnd?.Invoke();
        StartGame();
    }

    /// <summary>Puts a practice song before the real one, if the player has yet to pass it.</summary>
    private void SetupTutorial(Level? practice)
    {
        if (tutorialObj.Alive()) tutorialObj.Active = PlayerDataService.Instance.IsInForceTutorial();
        if (!IsInFirstLesson || practice is not { Chart.Notes.Count: > 0 }) return;
        var real = Level;
        _restoreSong = () => Use(real);
        noteDatasTutorial = practice.Chart.Notes;
        Use(practice with { Clip = practice.Clip ?? real.Clip });
        OnFirstTileHit += static _ =>
        {
            if (TutorialStep == 0) PlayerDataService.Instance.SetTempTutorial2Step(1);
        };
    }

    /// <summary>The practice sounds from its beginning, and takes no taps before its first tile is at the line.</summary>
    private void BeginTutorialLoop()
    {
        if (!IsPlayingTutorialSong) return;
        currentAudioLength = Math.Min(currentAudioLength, EndOfLastNote + TutorialTail);
        if (TutorialStep > 0) return;
        playAudioPoint = loopStart;
        lockTap = true;
    }

    private bool WaitsForFirstTap()
    {
        if (!IsPlayingTutorialSong || !IsTutorial2_Step1()) return false;
        lockTap = false;
        Pause();
        return true;
    }
}
