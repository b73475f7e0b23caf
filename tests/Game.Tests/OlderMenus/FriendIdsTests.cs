/*
 * Checks when LeaderBoardManager asks for the friends' ids: not before a sign-in, again after a
 * failure, and no more once they are loaded. Requests are counted by the end of their path and
 * compared with the count before a step, as the sign-in adds some of its own.
 */
using Starlume.Engine;

namespace Starlume.Game.Tests.OlderMenus;

public sealed class FriendIdsTests
{
    [Fact]
    public void The_friends_ids_are_loaded_once_and_asked_for_again_after_an_error()
    {
        string friend;
        // The first game makes the account that is looked for in the list later, and closes before
        // the second starts.
        using (var first = LocalServices.StartGame()) friend = TestAccounts.SignIn(first);
        using var game = LocalServices.StartGame();
        var manager = LeaderBoardManager.Instance;
        manager.Init();
        Assert.Equal(0, Requests());
        TestAccounts.SignIn(game);
        // The sign-in asks for the friends, too.
        game.Until(() => LevelRankingService.Instance.isSyncFinish && !Background.IsBusy);

        var asked = Requests();
        LocalServices.Fault = ServiceFault.Stopped;
        // The error is announced before the call that causes it.
        game.Expect("Error:");
        manager.Init();
        game.Until(() => Requests() > asked && !Background.IsBusy);
        game.Run(0.5);
        LocalServices.Fault = ServiceFault.None;
        manager.LoadFriendsBoard();
        game.Until(() => manager.m_listFriends is { Count: > 0 });
        Assert.Contains(friend, manager.m_listFriends!);
        game.Until(() => !Background.IsBusy);
        asked = Requests();
        manager.Init();
        // Gives a needless request the time to show up in the count.
        game.Run(0.5);
        Assert.Equal(asked, Requests());

        static int Requests() => LocalServices.Requests.Count(path => path.EndsWith("/friends", StringComparison.Ordinal));
    }
}
