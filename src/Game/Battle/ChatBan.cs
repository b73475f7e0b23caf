using Starlume.Engine;

namespace Starlume;

/// <summary>The time for which the server does not let the player chat.</summary>
public static class ChatBan
{
    /// <summary>Counts the ban down to now, in whole seconds; what is left of one is counted the next time.</summary>
    public static int SecondsLeft()
    {
        var player = PlayerDataService.Instance;
        if (player.CurrentBattleUser is not { } user) return 0;
        var passed = (int)Math.Max(0, Clock.RealTime - player.timeSinceLoginBM);
        user.banTime = Math.Max(0, user.banTime - passed);
        player.timeSinceLoginBM += passed;
        return user.banTime;
    }
}
