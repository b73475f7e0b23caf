/*
 * Plays through the game with key presses alone, driven by a headless host that moves time only
 * when it is told to run. StartSong goes from the song list to a start tile that is waiting, and
 * PressUntil and Await then carry a test from screen to screen. One test goes the whole way round
 * to quitting; the other gives the lanes keys that also work menus, and checks that playing on
 * does not press buttons.
 */
using Starlume.Engine;
using static Starlume.Game.Tests.GameDriver;

namespace Starlume.Game.Tests.Home;

/// <summary>The whole game by keys alone, without a single touch.</summary>
public sealed class KeyboardRoundTests : IDisposable
{
    private readonly GameDriver _game = new();
    private readonly Headless _world;

    public KeyboardRoundTests() => _world = _game.Host;

    public void Dispose() => _game.Dispose();

    [Fact]
    public void List_game_loss_result_replay_and_quit_need_only_the_keyboard()
    {
        StartSong();
        // The first round ends in a replay, which brings the start tile back; the second leaves
        // the result for the song list.
        for (var round = 0; round < 2; round++)
        {
            PressUntil("Return", () => GamePlayCore.Instance.isPlaying);
            _world.PressKeys("Return", "Down");
            Assert.Null(UiFocus.Current);
            Await(Scenes.ContinuePopupABApr1);
            PressUntil(Keys.Back, () => IsOpen(Scenes.ResultUI));
            _world.Run(3);
            // A game without a star is tried again.
            if (round == 0) _world.PressKey("Return");
            else _world.PressKeys("Down", "Down", "Right", "Space");
            if (round == 0) AwaitStartTile();
        }

        Await(Scenes.MergeSceneUI_3);
        _world.PressKey(Keys.Back);
        _world.Run(1);
        // Back alone must not quit; the Return that follows confirms it.
        Assert.False(World.QuitRequested);
        _world.PressKey("Return");
        _world.Until(() => World.QuitRequested, what: "Quitting");
    }

    [Fact]
    public void Lane_keys_that_are_also_menu_keys_leave_a_popup_alone_until_the_player_pauses()
    {
        // Chosen before the song starts, so that the same four keys play the lanes and work the
        // menus.
        LaneKeys.Chosen = ["Left", "Space", "Return", "Down"];
        StartSong();
        PressUntil("Space", () => GamePlayCore.Instance.isPlaying);
        var presses = 0;
        _world.Until(() => Hammer() && IsOpen(Scenes.ContinuePopupABApr1), seconds: 30, what: "The loss");
        var clicks = 0;
        foreach (var button in SceneTree.FindAll<UiButton>()) button.Click.Add(() => clicks++);
        // Twelve presses 0.1 seconds apart give three of each lane key while the popup is open,
        // and none may click or move the focus.
        for (var i = 0; i < 12; i++) Hammer();
        Assert.Equal((0, null), (clicks, UiFocus.Current));

        // The keys work the menu again only after this long without a press.
        _world.Run(UiFocus.QuietSeconds);
        _world.PressKeys("Down", "Return");
        Assert.Equal(1, clicks);

        bool Hammer()
        {
            _world.PressKey(LaneKeys.Chosen[presses++ % 4]);
            _world.Run(0.1);
            return true;
        }
    }

    private void Await(Scenes screen)
    {
        _world.Until(() => IsOpen(screen), seconds: 30, what: screen.ToString());
        _world.Run(1);
    }

    private void AwaitStartTile() =>
        _world.Until(() => IsOpen(Scenes.GamePlay) && SceneTree.Find<TileStart>().Alive(), what: "The start tile");

    private void StartSong()
    {
        _world.PressKeys("Down", "Down", "Return");
        AwaitStartTile();
        Assert.Equal("Canon in D", GlobalService.Instance.CurrentSongPlay!.songName);
    }

    /// <summary>
    /// The condition is tested before each press, so no further key reaches the screen that the
    /// last one opened.
    /// </summary>
    private void PressUntil(string key, Func<bool> condition) => _world.Until(() =>
    {
        if (condition()) return true;
        _world.PressKey(key);
        _world.Run(0.2);
        return false;
    }, seconds: 3, what: $"The answer to {key}");
}
