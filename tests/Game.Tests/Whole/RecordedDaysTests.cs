/*
 * Plays a scripted first and second day through the real screens and compares the resulting
 * DayRecord, line by line, with a text file in the repository. The constructor starts the game
 * with BeginDay as its preparation, which fixes the clock and the first-run variant and lets the
 * record listen before anything is reported. The test then goes through chapters with Do, which
 * also closes popups that open unasked. The chapters build on each other, as each one starts on
 * the screen and with the balance that the one before has left, so their order is part of what is
 * recorded.
 */
using Starlume.Engine;
using Starlume.Game.Tests.Gameplay;
using Starlume.Game.Tests.Onboarding;

namespace Starlume.Game.Tests.Whole;

/// <summary>
/// A new player's first two days, with all that the game reports and requests in them. When a change is meant to show there, run
/// this test with STARLUME_RECORD=1, which writes RecordedDays.txt anew, and read its diff.
/// </summary>
public sealed class RecordedDaysTests : IDisposable
{
    private readonly DayRecord _record = new();
    private readonly GameDriver _game;
    /// <summary>
    /// Counts the days begun; BeginDay uses it as the offset of the date and to know the first day.
    /// </summary>
    private int _days;

    public RecordedDaysTests()
    {
        _record.Chapter("The first start");
        _game = LocalServices.StartGame(prepare: _ => BeginDay(), until: () => OnboardingSamples.HasArrived);
        GameDriver.AllowPopups();
    }

    private static string RecordFile
    {
        get
        {
            var folder = new DirectoryInfo(AppContext.BaseDirectory);
            // The test runs from its output folder, so this climbs until a folder holds the
            // solution file. Above the root Parent is null, which ends the search with an
            // exception.
            while (!File.Exists(Path.Combine(folder.FullName, "Starlume.slnx")))
                folder = folder.Parent ?? throw new DirectoryNotFoundException("The repository");
            return Path.Combine(folder.FullName, "tests", "Game.Tests", "Whole", "RecordedDays.txt");
        }
    }

    public void Dispose() => _game.Dispose();

    [Fact]
    public void The_game_reports_and_requests_what_was_recorded()
    {
        Do("The first song: a missed tile is forgiven, all others are hit", () =>
        {
            OnboardingSamples.BeginFirstSong(_game);
            // Nobody plays yet, so the song ends at the first missed tile. The second wait lasts
            // until the game has taken that end back, and only then does GoOn find a tile to tap.
            _game.Until(() => GamePlayCore.Instance.isEnded);
            _game.Until(() => !GamePlayCore.Instance.isEnded);
            GoOn();
            Play(() => GameDriver.IsOpen(Scenes.ResultUI));
        });
        Do("Home", () => _game.Tap("Home"));
        Do("The second card's song: lost, continued for a video, and lost again", () =>
        {
            TapCard(2);
            Begin();
            // A lost tile of the kind that is just being taught costs nothing.
            Play(() => GamePlayCore.Instance.isEnded, tile => tile.globalIndex > 20 && Chart.LessonOf(tile.noteData) == 0);
            _game.Tap("Video");
            _game.Run(3);
            GoOn();
            Play(() => GamePlayCore.Instance.isEnded, tile => tile.globalIndex > 40);
            _game.WaitFor(Scenes.ResultUI, 20);
        });
        Do("The next song, left after some tiles", () =>
        {
            _game.Tap("Next");
            PlaySomeTiles();
        });
        Do("Home", () => _game.Tap("Home"));
        Do("The shop: a small package of diamonds", () =>
        {
            _game.Tap("Coins");
            _game.Tap("toCurrencies");
            _game.Tap("SmallPack/Buy");
            _game.Run(3);
        });
        foreach (var tab in (string[])["RanksTab", "BattleTab", "DiscoverTab", "ShopTab", "HomeTab"]) Do(tab, () => _game.Tap(tab));
        Do("The second day's start", () =>
        {
            // The condition holds at once, so the wait for the home is left to the next line, with
            // its own limit.
            _game.Restart(until: () => true);
            _game.WaitFor(Scenes.MergeSceneUI_3, 60);
        });
        Do("The first card's song again, left after some tiles", () =>
        {
            TapCard(1);
            PlaySomeTiles();
        });

        // Any value of the variable will do, even 0. The file is read back right after it is
        // written, so a recording run compares the record with itself.
        if (Environment.GetEnvironmentVariable("STARLUME_RECORD") != null) File.WriteAllText(RecordFile, $"{_record}");
        var recorded = File.ReadAllLines(RecordFile);
        // The record ends in a line feed, so Split gives one empty piece too many, which
        // ReadAllLines does not.
        var played = $"{_record}".Split('\n')[..^1];
        var same = recorded.Zip(played).TakeWhile(pair => pair.First == pair.Second).Count();
        Assert.True(same == recorded.Length && same == played.Length,
            $"""
            Line {same + 1} of RecordedDays.txt is another one now. If that is meant, run this test with STARLUME_RECORD=1 and read the diff.
            recorded: {recorded.ElementAtOrDefault(same)}
            now:      {played.ElementAtOrDefault(same)}
            """);
    }

    /// <summary>Does what a chapter is about, and then closes whatever opens unasked.</summary>
    private void Do(string title, Action action)
    {
        // The title comes before the action, so that all that the action causes is listed below
        // it.
        _record.Chapter(title);
        action();
        // Ends after three quiet seconds in a row. After a popup is closed the loop's own step
        // raises the count from 0 to 1, so two more quiet seconds are enough.
        for (var quiet = 0; quiet < 3; quiet++)
        {
            _game.Run(1);
            if (Overlays.Top is not { } top) continue;
            _record.Chapter($"{top.Node.Name} is closed");
            _game.Press(Keys.Back);
            quiet = 0;
        }
    }

    private void TapCard(int position)
    {
        var card = SceneTree.FindAll<SongCardUGUI>().First(card => card.tempPos == position);
        _game.Tap(card.Node.AllInChildren<UiButton>().First(button => GameDriver.IsCalled(button.Node, "Play")).Node);
    }

    /// <summary>Taps a lesson away, if there is one, and then the start tile.</summary>
    private void Begin() => _game.Until(
        () =>
        {
            if (GameDriver.CanReach("GotIt")) _game.Tap("GotIt");
            return _game.TapStartTile();
        },
        60, "The start tile");

    private void PlaySomeTiles()
    {
        // The song must have begun first, because Play takes the GamePlayCore instance that exists
        // at its call.
        Begin();
        Play(() => Counter.tile_hit > 10);
        _game.Press(Keys.Back);
        _game.Tap("yes");
        _game.WaitFor(Scenes.ResultUI);
    }

    /// <summary>Taps the tile at which the song was lost.</summary>
    private void GoOn() => _game.Press(LaneKeys.Chosen[GamePlayLoseLogic.Instance.GetLowestTile()!.lane]);

    private void Play(Func<bool> isOver, Func<TileBase, bool>? skips = null) =>
        new ScriptedPlayer(_game.Host, GamePlayCore.Instance) { Skips = skips ?? (_ => false) }.PlayUntil(isOver);

    /// <summary>The same morning wherever the test runs, and no thread that decides what comes first.</summary>
    private void BeginDay()
    {
        // Ten o'clock is taken as local time and only then converted, so the game sees the same
        // hour in every time zone. The first call adds 0 days, the next one 1.
        var start = new DateTime(2026, 3, 11, 10, 0, 0, DateTimeKind.Local).AddDays(_days++).ToUniversalTime();
        Clock.WallClock = () => start.AddSeconds(Clock.RealTime);
        Background.WaitsForWork = true;
        FirstRun.Variant = FirstRunVariant.Configured;
        // The count was raised above, so it is 1 during the first day only.
        if (_days == 1) Prefs.SetString("SL_REFERER_SOURCE", "a friend");
        _record.Listen();
    }
}
