using Starlume.Engine;

namespace Starlume;

/// <summary>How often songs were started: ever, today, and in this run.</summary>
public partial class GlobalService
{
    private const string DayKey = "song_played_day";
    private const int MostPlaysInDay = 999;

    private readonly Dictionary<int, int> playedInRun = [];

    /// <summary>The game is new to the player until the tutorial is finished.</summary>
    public bool IsNewUser => Prefs.GetInt(GameConsts.IS_NEW_USER, -1) < 1;

    /// <summary>Started with a tap, since the install.</summary>
    public int CountSongStart
    {
        get => Prefs.GetInt(SongStartsKey);
        set => Prefs.SetInt(SongStartsKey, value);
    }

    public int GetSongStartTotal(bool addOne)
    {
        var total = CountPreference("song_start_total", addOne);
        if (addOne)
            Prefs.Save();
        return total;
    }

    public int GetSongStartUnique(bool addOne) => CountPreference("song_unlock", addOne);

    public int GetSongStartUniqueRecommend(bool addOne) => CountPreference("Song_start_unique_recommend", addOne);

    public int GetSongStartUniqueNormal() => CountPreference("Song_start_unique_normal", addOne: true);

    public int GetSongStartUniqueSpecial() => CountPreference("Song_start_unique_special", addOne: true);

    public int GetTotalShowPopupSuggestOnline() => CountPreference("GetTotalShowPopupSuggestOnline", addOne: false);

    public void SetTotalShowPopupSuggestOnline() => CountPreference("GetTotalShowPopupSuggestOnline", addOne: true);

    /// <summary>Plays of today. Day and count share one number: year, day of the year, and three digits for the count.</summary>
    public int GetSongsPlayedInDay()
    {
        var stored = Prefs.GetInt(DayKey);
        if (stored / 1000 == Today)
            return stored % 1000;
        Prefs.SetInt(DayKey, Today * 1000);
        return 0;
    }

    public void AddSongPlayedInDay() => Prefs.SetInt(DayKey, Today * 1000 + Math.Min(MostPlaysInDay, GetSongsPlayedInDay() + 1));

    /// <summary>Plays of a song in this run; asking counts one, except from the result screen.</summary>
    public int GetSongPlayedCount_ID(int idSong, bool isResultScreen)
    {
        var known = playedInRun.TryGetValue(idSong, out var count);
        return playedInRun[idSong] = known && isResultScreen ? count : count + 1;
    }

    private static int Today => Clock.Today.Year * 1000 + Clock.Today.DayOfYear;

    private static int CountPreference(string key, bool addOne)
    {
        var count = Prefs.GetInt(key) + (addOne ? 1 : 0);
        if (addOne)
            Prefs.SetInt(key, count);
        return count;
    }
}
