/*
 * Fabricates the progress of a player past the tutorial. SkipTutNoMainMenu picks two different
 * songs, records them as unlocked and played, switches the first-run flow off and makes up the
 * matching events; Skip adds the change to the main scene. The outcome is kept in static state
 * that lasts as long as the game runs.
 */
using Starlume.Engine;

namespace Starlume;

/// <summary>For testers: turns a new player into one who has finished the tutorial and played two songs.</summary>
public static class SkipTutorial
{
    /// <summary>The second song is one of so many from the top of the list.</summary>
    internal const int TopSongs = 10;

    /// <summary>
    /// Set as the very last step, so true means that the whole skip went through. Skip relies on
    /// it, because SkipTutNoMainMenu returns nothing.
    /// </summary>
    public static bool isSkipped { get; private set; }

    /// <summary>The tutorial's song and the second one.</summary>
    public static ConfigSongDataItem?[] unlockedSongs { get; private set; } = new ConfigSongDataItem?[2];

    private static PlayerDataService Player => PlayerDataService.Instance;

    public static void Skip()
    {
        SkipTutNoMainMenu();
        if (!isSkipped) return;
        ViewFramework.CloseAll();
        SceneManager.Instance.OpenScene(Scenes.MergeSceneUI_3);
    }

    public static void SkipTutNoMainMenu()
    {
        var firstPlayed = Player.GetPlayerData().SyncLocalData.songFirstPlayed;
        // A profile that already has a first song keeps it; otherwise one is drawn at random from
        // the tutorial's table.
        var first = firstPlayed.Count == 0 ? Draw(FirstRun.TutorialSongs)
            : ConfigManager.Instance.configSongData?.GetSongDataItemById(0, firstPlayed[0]);
        // The limit applies before the filter, so if the first song is among the top ten, nine
        // candidates remain. A match in either id is enough to rule a song out.
        var second = Draw([.. FirstRun.MainSongs.Take(TopSongs).Where(song => song.id != first?.id && song.qvnID != first?.qvnID)]);
        // Checked before anything is written, so a failed skip leaves the profile and the flow
        // untouched.
        if (first == null || second == null)
        {
            LogV2.LogError("The tutorial cannot be skipped: the song tables lack two different songs.");
            return;
        }

        FirstRun.PassSurvey();
        // The first song goes in before the second, since the head of songFirstPlayed is read as
        // the player's first song.
        UnlockSong(first, star: 3, score: 300);
        AddToUnlockArray(0, first);
        UnlockSong(second, star: 0, score: 0);
        AddToUnlockArray(1, second);

        var flow = FirstRun.Flow;
        // The flow object is shared, so screens that read it from now on see the first run as
        // switched off.
        flow.newSong1m = false;
        flow.skipTutorial = true;
        flow.freeRecmd = false;
        flow.genreSelect = false;
        GlobalService.Instance.onBoardingStep = true;
        GlobalService.Instance.IsInTutorialForNewUser = false;
        FirstRun.IsBasicsLessonDue = false;
        Prefs.SetInt(GameConsts.IS_NEW_USER, 2);
        Prefs.Save();
        Player.ArrangeSongBasedOnData();
        // Needs both slots of the array filled, so it follows the two unlocks.
        EventForSkipTutorial.MakeUpEvents(unlockedSongs);
        isSkipped = true;
    }

    public static void UnlockSong(ConfigSongDataItem song, int star, int score)
    {
        Player.GetPlayerData().UpdateSongDataScore(song.id, 0, star, score, isWatchRewarded: true, song.qvnID);
        AddToSongFirstPlayed(song, Player.GetPlayerData());
        AddSongPlayed(song);
    }

    /// <summary>
    /// The array has two places, so the index must be 0 or 1.
    /// </summary>
    public static void AddToUnlockArray(int index, ConfigSongDataItem song) => unlockedSongs[index] = song;

    public static void AddToSongFirstPlayed(ConfigSongDataItem song, PlayerDataModel playerData)
    {
        playerData.SyncLocalData.songFirstPlayed.Add(song.qvnID);
        Player.ForceSave(true);
    }

    public static void AddSongPlayed(ConfigSongDataItem song) => Player.AddSongPlayed(song.id, song.qvnID);

    /// <summary>
    /// Gives null for an empty list, which the caller treats as a reason to give up.
    /// </summary>
    private static ConfigSongDataItem? Draw(List<ConfigSongDataItem> songs) => songs.Count > 0 ? songs[Rand.Range(0, songs.Count)] : null;
}
