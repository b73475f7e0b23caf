using Starlume.Engine;

namespace Starlume;

/// <summary>How far the player is in the first steps of the game.</summary>
public partial class PlayerDataService
{
    private const string TappedKey = "song_tap_unique";
    private const string HintsShownKey = "SHOWED_HINT_NUMBER";

    /// <summary>Seconds after which the last battle room is forgotten.</summary>
    private const double RecentRoomSeconds = 600;

    private bool forceTutorial;
    private int tempTutorial2Step;
    private ListTappedStart tapped = new();
    private string recentRoomNum = "";
    private long updateRoomRecent;

    /// <summary>
    /// The first tutorial is finished. The kind with chosen songs counts apart, so that players meet it when it is switched on.
    /// </summary>
    public bool isTutorialDone
    {
        get => SkipTutorial.isSkipped || (!forceTutorial && Prefs.GetInt(GameConsts.IS_NEW_USER, -1) >= TutorialDoneValue);
        set
        {
            if (value)
                Prefs.SetInt(GameConsts.IS_NEW_USER, TutorialDoneValue);
        }
    }

    public int Tutorial2Step
    {
        get => Math.Max(GetPlayerData().tutorial2Step, tempTutorial2Step);
        set => GetPlayerData().tutorial2Step = value;
    }

    public int showedHintNumber
    {
        get => Prefs.GetInt(HintsShownKey);
        set
        {
            if (value >= 0)
                Prefs.SetInt(HintsShownKey, value);
        }
    }

    /// <summary>Number of the last battle room, for as long as it is worth going back.</summary>
    public string RecentRoomNum
    {
        get
        {
            if (UnixSeconds() - updateRoomRecent > RecentRoomSeconds)
                recentRoomNum = "";
            return recentRoomNum;
        }
        set
        {
            recentRoomNum = value;
            updateRoomRecent = UnixSeconds();
        }
    }

    private static int TutorialDoneValue => ConfigManager.Instance.configsFrb.TutorialFlow?.NeedRearrange == true ? 2 : 1;

    /// <summary>Sends the player back into the tutorial, or out of it.</summary>
    public void SetTutorialState(bool flag)
    {
        GetPlayerData().tutorial2Step = flag ? 0 : 2;
        forceTutorial = flag;
        GlobalService.Instance.onBoardingStep = flag;
    }

    /// <summary>Step reached in this run, before the profile knows of it.</summary>
    public void SetTempTutorial2Step(int step) => tempTutorial2Step = step;

    public bool IsInForceTutorial() => forceTutorial;

    /// <summary>Songs whose start tile the player has tapped.</summary>
    public void InitTappedSongs() =>
        tapped = JsonMapper.Plain.TryRead<ListTappedStart>(Prefs.GetString(TappedKey), out var stored, out _) ? stored : new();

    public bool IsTapStarted(int id, string contentId = "") =>
        id < 1 && contentId.Length > 0 ? tapped.contentIds.Contains(contentId) : tapped.songs.Contains(id);

    public void SetTapStarted(int id, string contentId = "")
    {
        if (id < 1 && contentId.Length > 0)
            tapped.contentIds.Add(contentId);
        else
            tapped.songs.Add(id);
        SaveTappedSongs();
    }

    public void SaveTappedSongs() => Prefs.SetString(TappedKey, JsonMapper.Plain.Write(tapped));

    public int GetTappedCount() => tapped.songs.Count + tapped.contentIds.Count;

    private static long UnixSeconds() => new DateTimeOffset(Clock.UtcNow).ToUnixTimeSeconds();
}

/// <summary>Ids of the songs whose start tile was tapped, as the preferences keep them.</summary>
public class ListTappedStart
{
    public List<int> songs = [];

    /// <summary>Of songs without a catalogue id.</summary>
    public List<string> contentIds = [];
}
