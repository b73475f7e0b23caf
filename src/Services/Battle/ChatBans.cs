namespace Starlume.Services;

/// <summary>Players whom several others reported may not chat for a while. Kept by device, for as long as the server runs.</summary>
internal sealed class ChatBans(TimeProvider time)
{
    private static readonly TimeSpan Length = TimeSpan.FromHours(1);

    private readonly Dictionary<string, HashSet<string>> _reporters = [];
    private readonly Dictionary<string, DateTimeOffset> _ends = [];

    public int SecondsLeft(BattlePlayer player)
    {
        if (!_ends.TryGetValue(player.DeviceId, out var end)) return 0;
        if (end > time.GetUtcNow()) return (int)Math.Ceiling((end - time.GetUtcNow()).TotalSeconds);
        _ends.Remove(player.DeviceId);
        return 0;
    }

    /// <summary>Counts one report from each device. Returns whether it has led to a ban.</summary>
    public bool Report(BattlePlayer player, BattlePlayer reporter)
    {
        if (SecondsLeft(player) > 0) return false;
        if (!_reporters.TryGetValue(player.DeviceId, out var reporters)) _reporters[player.DeviceId] = reporters = [];
        reporters.Add(reporter.DeviceId);
        if (reporters.Count < player.MaxReports) return false;
        _reporters.Remove(player.DeviceId);
        _ends[player.DeviceId] = time.GetUtcNow() + Length;
        return true;
    }
}
