/*
 * Narrows the song list to the player's survey answers. The handler, registered in OnCreate,
 * translates answer codes into genre names and a decade, lets GenreTutorialList choose up to four
 * tutorial songs, saves their ids, and shows the list again.
 */
using Starlume.Engine;

namespace Starlume;

// The survey's answers choose the songs of the list.
public sealed partial class TutorialOnboarding
{
    public const string PREF_TUTORIAL_SONGS_ID = "PREF_TUTORIAL_SONGS_ID";
    /// <summary>
    /// The names are compared with the genres in the song table, so both must be spelled alike.
    /// </summary>
    public const string EDMDanceId = "9", EDMDance = "EDM / Dance";
    public const string HipHopRapId = "10", HipHopRap = "Hiphop / Rap";
    public const string PopId = "16", Pop = "Pop";
    public const string RockId = "19", Rock = "Rock";

    public static string GetGenreById(string id) =>
        id switch { EDMDanceId => EDMDance, HipHopRapId => HipHopRap, PopId => Pop, RockId => Rock, _ => "" };

    /// <param name="age">A decade such as 1990, or 0 for all.</param>
    public static GenreSongList GetSongsFromGenres(List<string> choseGenres, int age)
    {
        var index = new GenreTutorialList();
        foreach (var song in FirstRun.TutorialSongs)
            if (age == 0 || song.decade.Contains($"{age}")) index.AddToDic(song);
        return index.Choose(choseGenres);
    }

    public void OnDoneInappSurvey(Message message)
    {
        onboarding2022.Active = true;
        themeSelect.Active = false;
        var answers = message.data as List<InAppSurveyAnswerResult> ?? [];
        if (AnswerTo("genre") is not { } genres) return;
        // Age "40" gives 1990; an unlisted code, or a disabled decade test, gives 0 and so lets
        // songs of all decades through.
        var decade = !ABDecadeTutorial.GetCurrent().enabled
            ? 0 : AnswerTo("age") switch { "44" => 2000, "40" => 1990, "45" or "46" => 1980, _ => 0 };
        // Unknown codes drop out: "10;99;16" leaves Hiphop / Rap and Pop.
        var chosen = GetSongsFromGenres([.. genres.Split(';').Select(GetGenreById).Where(static genre => genre.Length > 0)], decade);
        Prefs.SetString(PREF_TUTORIAL_SONGS_ID, chosen.SongsIdToString());
        Prefs.Save();
        // An empty list would leave the player without a way on.
        if (chosen.songs.Count == 0) return;
        StopPreviewRoutine();
        // Emptied before the swap, since BuildItem reads the shared songs field and the new list
        // may be shorter than the rows on show.
        listView.SetCount(0);
        songs = chosen.songs;
        StartRoutine(ShuffleAndShow());

        string? AnswerTo(string question) => answers.Find(answer => answer.questionType == question)?.answer;
    }
}
