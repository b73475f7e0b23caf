/*
 * Plays five songs as a new player and records every popup that turns up after a result or on the
 * way home. Play carries a song past its fifteenth second, the test quits it, and DismissPopups
 * closes and names whatever opens, first over the result and then over the home. The pairs of song
 * number and popup name gather in one list, which is judged only after the fifth song.
 */
using Starlume.Engine;
using Starlume.Game.Tests.Onboarding;

namespace Starlume.Game.Tests.Home;

/// <summary>What opens unasked for a new player with the shipped configuration.</summary>
public sealed class FirstDaysTests : IDisposable
{
    private readonly GameDriver _game = FirstRunTests.NewPlayer(framesPerSecond: 15);

    public void Dispose() => _game.Dispose();

    [Fact]
    public void Five_songs_bring_no_offer_and_no_popup_twice_or_above_another()
    {
        GameDriver.AllowPopups();
        List<(int Song, string Popup)> seen = [];
        _game.Tap("Play");
        for (var song = 1; song <= 5; song++)
        {
            // The first song starts from the tap on Play, so only songs two to five have to be
            // chosen.
            if (song > 1) GameDriver.ChooseSong(GameDriver.Song(101));
            Play();
            // Two notices that fall due on one result.
            if (song == 2) CompleteWordAndReachALevel();
            GamePlayCore.Instance.QuitGame();
            _game.WaitFor(Scenes.ResultUI);
            seen.AddRange(DismissPopups().Select(popup => (song, popup)));
            if (!GameDriver.IsAtHome) GameDriver.Find<ResultSceneController>().Menu();
            _game.WaitFor(Scenes.MergeSceneUI_3);
            seen.AddRange(DismissPopups().Select(popup => (song, popup)));
        }

        // Nothing may interrupt the first round. LevelUp is left out of the check for repeats, as
        // a player can gain more than one level.
        Assert.DoesNotContain(seen, entry => entry.Song == 1);
        var popups = seen.Select(entry => entry.Popup).Where(popup => popup != "LevelUp").ToList();
        Assert.Distinct(popups);
        Assert.Subset(popups.ToHashSet(), new HashSet<string> { nameof(MessageBuyNewSongPopup) });
    }

    private static void CompleteWordAndReachALevel()
    {
        var hunt = WordHuntManager.Instance;
        foreach (var letter in hunt.word) hunt.Collect($"{letter}");
        PlayerDataService.Instance.AddRuby(60, false);
        Counter.star = 6;
    }

    /// <summary>A game counts from its fifteenth second.</summary>
    private void Play()
    {
        _game.Until(
            () =>
            {
                // A hint may lie over the start tile, so each try closes it before tapping the
                // tile.
                if (GameDriver.CanReach("GotIt")) _game.Host.Tap(GameDriver.Find("GotIt").ScreenBounds().Center);
                return _game.TapStartTile();
            },
            60, "The start tile");
        GamePlayCore.Instance.isAutoplay = true;
        _game.Until(() => Counter.time_played > 15, 30);
    }

    private List<string> DismissPopups()
    {
        List<string> names = [];
        // Five passes without a popup end the search. A dismissal sets quiet to 0 and the loop
        // raises it to 1, so four more empty passes are then enough.
        for (var quiet = 0; quiet < 5; quiet++)
        {
            _game.Run(1);
            if (Overlays.Top is not { } top) continue;
            // Single fails if a second popup lies above or below this one.
            names.Add(Assert.Single(Overlays.All).Node.Name);
            _game.Run(1);
            _game.Press(Keys.Back);
            Assert.NotSame(top, Overlays.Top);
            quiet = 0;
        }

        return names;
    }
}
