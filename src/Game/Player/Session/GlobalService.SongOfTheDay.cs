using System.Collections;
using System.Diagnostics.CodeAnalysis;
using Starlume.Engine;

namespace Starlume;

/// <summary>
/// The song of the day: the one of a live event, or one that is picked from the catalogue for each day and remembered in the
/// profile. Members have none, except from an event.
/// </summary>
public partial class GlobalService
{
    private const string RefreshId = "refreshSOTD";

    public (int Id, string QvnId)? songOfTheDayID { get; private set; }
    private DateTime endOfSOTD;
    private bool isSOTDChecked;

    /// <summary>The song was looked for anew; the argument is what was found.</summary>
    public event Action<GlobalService, (int Id, string QvnId)?>? OnSetSOTD;

    private static List<ConfigSongDataItem> EventSongs => SOTDFeature.Current?.songs ?? [];

    public bool IsSongOfTheDay(string qvnid, int id)
    {
        if (songOfTheDayID is not { } song || (PlayerDataService.Instance.GetVipPass() && SOTDFeature.Current is null))
            return false;
        return (id >= 1 && id == song.Id) || (!string.IsNullOrWhiteSpace(qvnid) && qvnid == song.QvnId);
    }

    /// <summary>Looks for the song, once until the next refresh.</summary>
    public IEnumerator CheckSongOfTheDay()
    {
        if (isSOTDChecked)
            yield break;
        songOfTheDayID = null;
        isSOTDChecked = true;
        yield return Wait.Until(() => ConfigManager.Instance.configSongData is not null);
        if (!Device.IsOnline)
            yield break;
        if (EventSongs.Count > 0)
            TakeEventSong(SOTDFeature.Current!);
        else if (ConfigManager.Instance.configSOTD.enabled && !PlayerDataService.Instance.GetVipPass())
            TakeDailySong();
    }

    public IEnumerator WaitForSOTDBeforeFireEvent()
    {
        yield return CheckSongOfTheDay();
        OnSetSOTD?.Invoke(this, songOfTheDayID);
    }

    public void RefreshSOTD()
    {
        isSOTDChecked = false;
        StartRoutine(WaitForSOTDBeforeFireEvent());
    }

    /// <summary>Picks the song of a day, or the event's song of that index; false when there is none.</summary>
    public bool SetSOTD(int daydiff, int index, [NotNullWhen(true)] out ConfigSongDataItem? song)
    {
        song = EventSongs.Count > 0 ? EventSongs[index] : PickForDay(daydiff);
        if (song is not null)
            songOfTheDayID = (song.id, song.qvnID);
        return song is not null;
    }

    private static ConfigSongDataItem? PickForDay(int day)
    {
        var candidates = (ConfigManager.Instance.configSongData?.records ?? [])
            .Where(song => song is { sotdOrder: >= 1, totalVideoUnlock: < 2 }).OrderBy(song => song.sotdOrder).ToList();
        if (ConfigManager.Instance.configSOTD.promotedByDaydiff.TryGetValue(day, out var promoted)
            && candidates.Find(song => song.qvnID == promoted) is { } chosen)
            return chosen;
        if (candidates.Count == 0)
            return null;

        // Every song has had its day: the round begins anew.
        var (round, place) = Math.DivRem(day, candidates.Count);
        var profile = PlayerDataService.Instance.GetPlayerData();
        var used = profile.sotdList.Where(entry => entry.Key / candidates.Count == round).Select(entry => ReadSongOfDay(entry.Value))
            .Select(song => PlayerSongModel.KeyOf(song.Id, song.QvnId)).ToHashSet();
        candidates.RemoveAll(song => used.Contains(song.GetCorrectSongId()));
        // A locked song is not a treat, and a new one is a better one than one that was played.
        return candidates.OrderBy(song => !SongOffer.Of(song).IsOpen)
            .ThenBy(song => profile.SongPlayed(song.GetCorrectSongId()))
            .ThenBy(song => song.sotdOrder != place + 1).ThenBy(song => song.sotdOrder).ThenBy(_ => Rand.Value).FirstOrDefault();
    }

    /// <summary>A stored song of the day: "id|content id".</summary>
    internal static (int Id, string QvnId) ReadSongOfDay(string entry)
    {
        var parts = entry.Split('|', 2);
        return (int.TryParse(parts[0], out var id) ? id : 0, parts.ElementAtOrDefault(1) ?? "");
    }

    private void TakeEventSong(SOTDFeature feature)
    {
        sotdPosition = feature.position;
        var now = TimeManager.Instance.GameTime;
        // An event without a time for each song keeps to its first one.
        var turn = feature.countdown > 0 ? Math.Max(0, (long)Math.Ceiling((now - feature.start).TotalSeconds / feature.countdown) - 1) : 0;
        SetSOTD(0, (int)(turn % feature.songs.Count), out _);
        if (feature.countdown <= 0)
            return;
        endOfSOTD = feature.start.AddSeconds((turn + 1.0) * feature.countdown);
        ScheduleSOTD();
    }

    private void TakeDailySong()
    {
        var profile = PlayerDataService.Instance.GetPlayerData();
        var today = TimeManager.Instance.GameTime.Date;
        // A later day comes from a clock that was ahead.
        var first = profile.FirstDateSOTD?.Date is { } date && date <= today ? date : today;
        profile.FirstDateSOTD = first;
        var day = (today - first).Days;
        if (profile.sotdList.TryGetValue(day, out var stored))
        {
            songOfTheDayID = ReadSongOfDay(stored);
        }
        else if (SetSOTD(day, 0, out var song))
        {
            profile.sotdList[day] = $"{song.id}|{song.qvnID}";
            profile.NeedSave();
        }
        endOfSOTD = TimeManager.Instance.GetEndOfDay();
    }

    private void ScheduleSOTD()
    {
        var seconds = (endOfSOTD - TimeManager.Instance.GameTime).TotalSeconds;
        Async.Call(RefreshSOTD, (float)Math.Max(0, seconds), RefreshId, refreshRealtime: true);
    }

    private void TimeManager_OnNewDay(TimeManager sender, DateTime day) => RefreshSOTD();
}
