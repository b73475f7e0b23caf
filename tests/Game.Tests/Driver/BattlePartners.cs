using System.Diagnostics;
using Starlume.Engine;
using Starlume.Services.Tests;

namespace Starlume.Game.Tests;

/// <summary>Scripted players on the game's own server, and waiting for them.</summary>
public static class BattlePartners
{
    private const double Patience = 30; // seconds

    /// <summary>A player who is logged in; see <see cref="ScriptedPlayer"/> for what it can do.</summary>
    public static ScriptedPlayer Invite(string name) => Task.Run(() => ScriptedPlayer.LogIn(LocalServices.Server.EndPoint, name)).Result;

    /// <summary>Waits for the player's task without frames: the server already has what the game sent.</summary>
    public static T Now<T>(this Task<T> task)
    {
        if (!task.Wait(TimeSpan.FromSeconds(Patience))) throw new TimeoutException("The partner did not get that far.");
        return task.Result;
    }

    /// <summary>
    /// Steps frames in real time until the condition holds. Unlike <see cref="Headless.Until"/> it waits for what other players
    /// and the server do on their own.
    /// </summary>
    public static void UntilReal(this Headless host, Func<bool> condition, string what = "The condition")
    {
        for (var time = Stopwatch.StartNew(); !condition(); Thread.Sleep(1))
        {
            if (time.Elapsed.TotalSeconds > Patience)
                throw new TimeoutException(
                    $"{what} did not come.{Environment.NewLine}{string.Join(Environment.NewLine, host.Log.TakeLast(20))}");
            host.Step();
        }
    }

    /// <summary>The server's clock jumps ahead, so that its waits end at once: for a quick match, for loading, for scores.</summary>
    public static void SkipServerTime(double seconds)
    {
        var before = Clock.WallClock;
        Clock.WallClock = () => before() + TimeSpan.FromSeconds(seconds);
    }
}
