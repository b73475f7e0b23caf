using System.Globalization;
using Starlume.Engine;

namespace Starlume;

/// <summary>Opens every song for some hours. They pass while the game is closed too.</summary>
public static class UnlockSongToFreePlayController
{
    private const string EndKey = "free_play_end";
    private const string SeenKey = "free_play_seen";

    /// <summary>How often the time is recorded, and how far the clock may be corrected backwards.</summary>
    private static readonly TimeSpan Tolerance = TimeSpan.FromMinutes(1);

    /// <summary>Every song may be played for now.</summary>
    public static bool IsFreePlayAllSong => GetTimeLeft() > TimeSpan.Zero;

    /// <summary>Hours that have run out stay over, and a clock that was set back ends them.</summary>
    public static TimeSpan GetTimeLeft()
    {
        if (!Prefs.Has(EndKey)) return TimeSpan.Zero;
        var now = Clock.UtcNow.Ticks;
        var (left, sinceSeen) = (new TimeSpan(Read(EndKey) - now), new TimeSpan(now - Read(SeenKey)));
        if (left > TimeSpan.Zero && sinceSeen >= -Tolerance)
        {
            if (sinceSeen > Tolerance) Write(SeenKey, now);
            return left;
        }

        Prefs.Delete(EndKey);
        MessageBus.Annouce(new Message(MessageBusType.Mega_ResetSongCard));
        return TimeSpan.Zero;
    }

    /// <summary>Adds to the time that is left.</summary>
    public static void Grant(TimeSpan time)
    {
        Write(EndKey, (Clock.UtcNow + GetTimeLeft() + time).Ticks);
        Write(SeenKey, Clock.UtcNow.Ticks);
        GlobalService.Instance.forceShowUnlockTab = true;
        AnalyticsHelper.LogReward3SongsFree1Hour();
        MessageBus.Annouce(new Message(MessageBusType.Mega_ClaimTime));
        MessageBus.Annouce(new Message(MessageBusType.Mega_ResetSongCard));
    }

    private static long Read(string key) => long.TryParse(Prefs.GetString(key), CultureInfo.InvariantCulture, out var ticks) ? ticks : 0;

    private static void Write(string key, long ticks) => Prefs.SetString(key, ticks.ToString(CultureInfo.InvariantCulture));
}
