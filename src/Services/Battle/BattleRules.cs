namespace Starlume.Services;

/// <summary>How many, and how long: the rules of the battle rooms.</summary>
internal static class BattleRules
{
    public const int MostPlayers = 4;

    /// <summary>A connection without a login ends after this time.</summary>
    public static readonly TimeSpan LoginWait = TimeSpan.FromSeconds(30);

    /// <summary>Whoever finds nobody for a quick match is told so after this time.</summary>
    public static readonly TimeSpan LoneWait = TimeSpan.FromSeconds(30);

    /// <summary>A quick match that is not full starts this long after the last player came.</summary>
    public static readonly TimeSpan MatchWait = TimeSpan.FromSeconds(10);

    /// <summary>Those who come and go cannot keep two players waiting for longer.</summary>
    public static readonly TimeSpan LongestMatchWait = TimeSpan.FromSeconds(30);

    /// <summary>The countdown of a custom room that starts by itself.</summary>
    public static readonly TimeSpan AutoStartWait = TimeSpan.FromSeconds(20);

    /// <summary>For loading the song. The first who is ready waits no longer than <see cref="ReadyWait"/>, as the game shows.</summary>
    public static readonly TimeSpan LoadWait = TimeSpan.FromSeconds(60);

    public static readonly TimeSpan ReadyWait = TimeSpan.FromSeconds(35);

    /// <summary>A player who neither scores nor loses for so long is no longer there.</summary>
    public static readonly TimeSpan ScoreWait = TimeSpan.FromSeconds(30);

    /// <summary>Songs repeat faster and faster; nobody lasts that long.</summary>
    public static readonly TimeSpan LongestGame = TimeSpan.FromMinutes(20);

    /// <summary>After a game the seats of a custom room are kept for those who come back to play again.</summary>
    public static readonly TimeSpan ResultWait = TimeSpan.FromMinutes(2);
}
