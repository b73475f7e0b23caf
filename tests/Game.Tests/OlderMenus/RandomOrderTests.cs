/*
 * Drives the merged menu through seeded random sequences of tab changes, popups, messages and back
 * presses, and checks that the player can still leave it. The theory opens the menu in either its
 * default generation or the MergeSceneUI one and hands it to the generic Play, so both face the
 * same moves. Each of eight rounds makes 20 moves, backs out of what is open, then visits each
 * page in the menu's list. CheckShown compares what is visible with the tab the menu believes it
 * is on.
 */
using Starlume.Engine;
using static Starlume.MergeSceneType;

namespace Starlume.Game.Tests.OlderMenus;

public sealed class RandomOrderTests
{
    [Theory]
    [InlineData(1, null)]
    [InlineData(2, null)]
    [InlineData(3, nameof(MergeSceneUI))]
    [InlineData(4, nameof(MergeSceneUI))]
    public void Tabs_overlays_popups_and_the_back_key_in_any_order_never_lock_the_menu(int seed, string? generation)
    {
        using var game = new GameDriver();
        if (generation != null) SceneManager.Instance.Generations[Scenes.MergeSceneUI_1] = generation;
        SceneManager.Instance.OpenScene(Scenes.MergeSceneUI_1, SONGLIST);
        game.Run(2);
        if (generation == null) Play(game, new Random(seed), GameDriver.Find<MergeSceneUGUI>());
        else Play(game, new Random(seed), GameDriver.Find<MergeSceneUI>());
    }

    private static void Play<TSlide>(GameDriver game, Random random, OlderMergedMenu<TSlide> menu) where TSlide : Component
    {
        MergeSceneType[] pages = [SONGLIST, SOCIAL, ONLINE, SEARCH, SETTING, LEADERBOARD, CHALLENGE, PROFILE];
        var song = new Message(MessageBusType.LevelRankingClick, GameDriver.Song(101));
        Action[] moves =
        [
            () => menu.OpenObjecScene(Any()),
            () => SceneManager.Instance.OpenScene(Scenes.MergeSceneUI_1, Any()),
            () => game.Host.PressKey(Keys.Back),
            () => game.Host.PressKey(Keys.Back),
            () => MessageBus.Annouce(song),
            () => MessageBus.Annouce(new Message(MessageBusType.MenuBtnLeaderBoardClick)),
            () => MessageBus.Annouce(new Message(MessageBusType.JumpToDiscovery)),
            () => SceneManager.Instance.OpenPopup(Scenes.MessagePopup, new MessagePopupData { type = MessagePopupType.Ok }),
            menu.OpenSettingTab, menu.OpenChallenge, menu.OpenOnlineMenu, menu.OpenLeaderBoard, menu.SettingBack, menu.LvRankingBack,
            menu.BackToBeforeTab,
        ];
        for (var round = 0; round < 8; round++)
        {
            for (var move = 0; move < 20; move++)
            {
                // Moves, pauses and pages draw from the same Random, so a seed replays the same
                // sequence as long as the order and number of draws stay unchanged.
                moves[random.Next(moves.Length)]();
                // The first factor is 0 or 1, so at least half the moves are followed by a step of
                // 0 and the next move can arrive in the middle of a transition.
                game.Host.Step(random.Next(2) * random.Next(60));
            }

            game.Run(2);
            // The cap of 30 presses turns a menu that will not close into a failed assertion
            // instead of an endless loop.
            for (var i = 0; i < 30 && (Overlays.Any || menu.objTmp.Alive()); i++)
            {
                game.Press(Keys.Back);
                game.Run(1.5);
            }

            Assert.True(GameDriver.CanReach("CurrentHome") && GameDriver.CanReach("SongsButton"),
                $"Locked in round {round} on {menu.currenTab}.");
            CheckShown();
            foreach (var page in menu.listSceneSwich)
            {
                menu.OpenObjecScene(page.type);
                game.Run(1.5);
                CheckShown();
            }
        }

        game.Tap("CurrentHome");
        game.WaitFor(Scenes.MergeSceneUI_3);

        void CheckShown()
        {
            // A page counts as shown if at least one of its labels is in view, so a neighbour left
            // half on the screen makes the list longer than one and fails the comparison.
            var shown = menu.listSceneSwich.FindAll(page => page.Node.AllInChildren<UiText>().Exists(label => label.Node.IsInView(0.5f)));
            Assert.Equal([menu.currenTab], shown.ConvertAll(page => page.type));
            foreach (var page in shown) Assert.Equal(Screen.Width / 2, page.Node.ScreenBounds().Center.X, 0.01);
        }

        MergeSceneType Any() => pages[random.Next(pages.Length)];
    }
}
