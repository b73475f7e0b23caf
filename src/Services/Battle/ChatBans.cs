using System.Net;

namespace Starlume.Services;

/// <summary>Players whom several others reported may not chat for a while. Kept by device, for as long as the server runs.</summary>
internal sealed class ChatBans(TimeProvider time)
{
    private const int ReportsForBan = 3;
    private static readonly TimeSpan Length = TimeSpan.FromHours(1);

    private readonly Dictionary<string, HashSet<IPAddress>> _reporters = [];
    private readonly Dictionary<string, TimeSpan> _ends = [];

    private TimeSpan Now => time.Elapsed();

    public int SecondsLeft(BattlePlayer player)
    {
        if (!_ends.TryGetValue(player.DeviceId, out var end)) return 0;
        if (end > Now) return (int)Math.Ceiling((end - Now).TotalSeconds);
        _ends.Remove(player.DeviceId);
        return 0;
    }

    /// <summary>
    /// Counts one report from each network address, since anybody can come as several devices. Returns whether it has led to a ban.
    /// </summary>
    public bool Report(BattlePlayer player, BattlePlayer reporter)
    {
        if (SecondsLeft(player) > 0) return false;
        if (!_reporters.TryGetValue(player.DeviceId, out var reporters)) _reporters[player.DeviceId] = reporters = [];
        reporters.Add(reporter.Address);
        if (reporters.Count < ReportsForBan) return false;
        _reporters.Remove(player.DeviceId);
        _ends[player.DeviceId] = Now + Length;
        return true;
    }
}
