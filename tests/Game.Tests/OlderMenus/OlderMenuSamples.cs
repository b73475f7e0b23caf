/*
 * Lists screens of the older menus as samples, each a name with the steps that bring a game there.
 * Menu and Oldest make the entries that differ by their page alone, and the rest prepare data, a
 * preference or a message of their own. OpenOldest, OpenHome and Call serve the tests of these
 * menus as well, and they let the game run on before they return.
 */
using Starlume.Engine;
using static Starlume.MergeSceneType;

namespace Starlume.Game.Tests.OlderMenus;

internal sealed class OlderMenuSamples : ISamples
{
    public Sample[] All =>
    [
        Menu("songs", SONGLIST),
        Menu("social", SOCIAL),
        Menu("online", ONLINE),
        Menu("search", SEARCH),
        Menu("settings", SETTING),
        Menu("leaderboard", LEADERBOARD),
        Menu("challenges", CHALLENGE),
        new("OlderMenu/ranking", game =>
        {
            game.OpenScene(Scenes.MergeSceneUI_1, SONGLIST);
            // The menu is opened first, so that it is there to receive the message.
            MessageBus.Annouce(new Message(MessageBusType.LevelRankingClick, GameDriver.Song(101)));
            game.Run(1.5);
        }) { MayCut = ["title", "artist"] },
        Oldest("songs", SONGLIST),
        Oldest("social", SOCIAL),
        Oldest("battles", ONLINE),
        Oldest("challenges", CHALLENGE),
        new("OldestMenu/signed-in", game =>
        {
            // Friends and scores must exist before the page is built.
            Ranking.RankingSamples.Befriend(game, 100, 900);
            OpenOldest(game, SOCIAL);
        }) { MayCut = ["name"] },
        new("OldestMenu/profile", game =>
        {
            // Chosen before the scene opens, as the profile menu is tapped right after.
            ABTestManager.Instance.currThemes = ABSceneThemesAug2.Op4;
            OpenOldest(game, SOCIAL);
            game.Tap("OpenProfile");
            game.Run(0.5);
        }),
        new("OldestMenu/home", game =>
        {
            Prefs.SetInt(SliderHomeButton.TestKey, 1);
            OpenHome(game);
        }) { MayCut = ["title", "artist"] },
        new("OldestMenu/home-hint", game =>
        {
            OpenHome(game);
            Call(game, "Older home: hint at the battles");
        }) { MayCut = ["title", "artist"] },
    ];

    public static void OpenOldest(GameDriver game, MergeSceneType page)
    {
        // The scene's name stays the same and its entry here decides which menu is built, so this
        // must come before OpenScene.
        SceneManager.Instance.Generations[Scenes.MergeSceneUI_1] = nameof(MergeSceneUI);
        SceneManager.Instance.OpenScene(Scenes.MergeSceneUI_1, page);
        game.Run(3);
    }

    /// <summary>Through the testers' panel.</summary>
    public static void OpenHome(GameDriver game) => Call(game, "Older home");

    public static void Call(GameDriver game, string label)
    {
        // Single throws if the panel has no row of that label or several, so a renamed row fails
        // here and not later on a missing screen.
        GMRow.All().OfType<GMCall>().Single(row => row.Label == label).Run();
        game.Run(3);
    }

    private static Sample Oldest(string name, MergeSceneType page) =>
        new("OldestMenu/" + name, game => OpenOldest(game, page)) { MayCut = ["title", "artist"] };

    private static Sample Menu(string name, MergeSceneType page) =>
        new("OlderMenu/" + name, game => Open(game, page)) { MayCut = ["title", "artist"] };

    private static void Open(GameDriver game, MergeSceneType page)
    {
        game.OpenScene(Scenes.MergeSceneUI_1, page);
        game.Run(1.5);
    }
}
