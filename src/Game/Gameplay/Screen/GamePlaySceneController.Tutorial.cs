using Starlume.Engine;

namespace Starlume;

/// <summary>What a game teaches, before it starts and when it is lost. The views are built when they are first needed.</summary>
public sealed partial class GamePlaySceneController
{
    private const int TutorialSongId = -1;

    private bool _isLoadingTutorial;
    private Level? _practice;

    public TutorialImprov tutImprov => field ??= BuildTutorial<TutorialImprov>("Tutorial/Improved");
    public MusicalizationTut musicTut => field ??= BuildTutorial<MusicalizationTut>("Tutorial/TileHints");

    /// <summary>The kind of tile in this song that the player has not met, or 0.</summary>
    private static int PendingLesson =>
        ConfigManager.Instance.configsFrb.MusicalizationConfig is { generalEnabled: true } ? GlobalService.Instance.music_tut : 0;

    private T BuildTutorial<T>(string template) where T : class => Template.Find(template).Build(Node).Need<T>();

    /// <summary>Loads the practice song of a first game with phases. Without one, the opening of the real song is practised.</summary>
    private void LoadTutorialSong()
    {
        if (!GamePlayCore.HasTutorialPhases) return;
        // A tutorial that is replayed starts over.
        if (PlayerDataService.Instance.IsInForceTutorial()) PlayerDataService.Instance.SetTempTutorial2Step(0);
        var session = GlobalService.Instance;
        _practice = Practice(level! with { Clip = null }, Opening());
        session.tutorialSongDataItem = ConfigManager.Instance.ConfigTutorialSongData?.GetSongDataItemById(TutorialSongId);
        if (session.tutorialSongDataItem is not { } song) return;

        var loader = new Node("LevelLoaderTut", Node).Add<LevelLoader2>();
        loader.OnSongParsed += loaded => Done(Practice(loaded, loaded.Chart.Notes));
        loader.OnDownloadSongError += _ =>
        {
            loader.Node.Destroy();
            Done(_practice);
        };
        _isLoadingTutorial = true;
        loader.DownLoadAndCacheSongData(song, songRetryLoadCount);

        void Done(Level practice)
        {
            if (!_isLoadingTutorial) return;
            (_isLoadingTutorial, _practice) = (false, practice);
            UpdateComplete();
        }
    }

    /// <summary>Its moods would change the background of the real song.</summary>
    private static Level Practice(Level level, List<NoteData> notes) =>
        level with { Chart = level.Chart with { Notes = notes, Moods = [] } };

    private List<NoteData> Opening()
    {
        var count = ConfigManager.Instance.configs.lastNoteTutorial;
        List<NoteData> notes =
            [.. level!.Chart.Notes.Where(static note => !TilePlacer.IsDual(note)).Take(count).Select(static note => note.Clone())];
        // The practice earns no star.
        foreach (var note in notes) note.noteEvent = -1;
        return notes;
    }

    private void PrepareTutorials(ConfigSongDataItem song)
    {
        if (GlobalService.Instance.PlayMode == GAME_PLAY_MODE.TRIALTHEMES) return;
        if (coreGamePlay.IsPlayingTutorialSong)
        {
            BuildTutorial<UITutorial2>("Tutorial/Phases");
            coreGamePlay.OnTutorialSongEnd += () =>
                StarCrownManager.Instance.OnGameSetUp(level!.Chart.Notes, song, GetCurrentAudioDuration());
        }

        var isFirstGame = !PlayerDataService.Instance.isTutorialDone;
        if (isFirstGame && FirstRun.HasTapPractice)
        {
            SetVisibleStartTile(false);
            BuildTutorial<TutorialInGameManager>("Tutorial/TapPractice").SetupTutorial();
        }
        else if (TutorialImprov.IsInTest)
        {
            if (isFirstGame || FirstRun.IsBasicsLessonDue) Teach(LessonSheet.Basics);
            else if (PendingLesson > 0) Teach(PendingLesson);
        }
        else if (PendingLesson > 0 && !GlobalService.Instance.isSkipCheckPointOnboarding)
        {
            musicTut.ShowTut(PendingLesson, null);
        }
    }

    private void Teach(int lesson)
    {
        if (lesson != LessonSheet.Basics) coreGamePlay.NewKinds.Add(lesson);
        SetVisibleStartTile(false);
        tutImprov.ShowTut(lesson, () =>
        {
            // The song may have several kinds of tiles that are new.
            var next = lesson == LessonSheet.Basics ? PendingLesson : level!.Chart.NextLesson();
            if (next > 0) Teach(next);
            else SetVisibleStartTile(true);
        });
    }

    /// <summary>Returns true when a tutorial takes the loss back.</summary>
    private bool ForgiveLoss()
    {
        var session = GlobalService.Instance;
        if (coreGamePlay.CheckCorrectLoseTileMusicTut())
        {
            var kind = Chart.LessonOf(coreGamePlay.lastDieTile!.noteData);
            musicTut.ShowActionTut(kind, coreGamePlay.Continue);
            coreGamePlay.NewKinds.Remove(kind);
            if (session.music_tut == kind) session.music_tut = 0;
            return true;
        }

        if (!TutorialImprov.IsInTest || PlayerDataService.Instance.isTutorialDone || !tutImprov.CheckShowHandTut()) return false;
        Async.Call(Revive, SafetyNetSeconds, SafetyNetId);
        return true;
    }
}
