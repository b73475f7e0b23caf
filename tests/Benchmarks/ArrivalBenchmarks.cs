using Starlume.Engine;
using Starlume.Game.Tests;

namespace Starlume.Benchmarks;

/// <summary>
/// What a new player meets unasked in two weeks with the shipped configuration: a start a day, and six songs of three minutes each. An
/// arrival is the way from a start or a game to the next song. The results are set, not played.
/// </summary>
public sealed class ArrivalBenchmarks : IBenchmarks
{
    private const int Days = 14;
    private const int SongsADay = 6;
    private const float SongSeconds = 180;

    public IEnumerable<Benchmark> All
    {
        get
        {
            var share = new Lazy<double>(Play);
            yield return new Benchmark("Arrivals of two weeks at which something opens unasked", 33.3, "%", () => share.Value);
        }
    }

    private static double Play()
    {
        var now = new DateTime(2026, 3, 4, 10, 0, 0, DateTimeKind.Utc);
        using var game = new GameDriver(framesPerSecond: 5, prepare: _ =>
        {
            Clock.WallClock = () => now;
            Device.HasNetwork = static () => true;
            Device.IsForcedOffline = false;
        });
        GameDriver.AllowPopups();
        var song = GameDriver.Song(101);
        var interrupted = 0;
        for (var day = 0; day < Days; day++, now = now.AddDays(1))
        {
            if (day > 0) game.Restart();
            if (CountUnasked(game) > 0) interrupted++;
            for (var number = 0; number < SongsADay; number++, song = NextSong.After(song))
            {
                if (number == 3) FindWord();
                Finish(game, song, stars: 1 + (day + number) % 4);
                var unasked = CountUnasked(game);
                if (!GameDriver.IsAtHome) GameDriver.Find<ResultSceneController>().Menu();
                game.WaitFor(Scenes.MergeSceneUI_3);
                if (unasked + CountUnasked(game) > 0) interrupted++;
            }
        }

        return 100.0 * interrupted / (Days * (1 + SongsADay));
    }

    private static void FindWord()
    {
        var hunt = WordHuntManager.Instance;
        foreach (var letter in hunt.word) hunt.Collect($"{letter}");
    }

    private static void Finish(GameDriver game, ConfigSongDataItem song, int stars)
    {
        var session = GlobalService.Instance;
        session.SetSongToPlay(song, song.ActionPhase, GAME_PLAY_MODE.NORMAL, "");
        AnalyticsHelper.LogSongStart(song, "normal");
        AnalyticsHelper.Log_Me_Start(song, "normal");
        session.CountSongStart++;
        AdHelper.Instance.lastTimeISAdsShown -= SongSeconds;
        (Counter.star, Counter.score, Counter.tile_hit) = (stars, 300 * stars, 50 * stars);
        // A game takes the home away.
        game.OpenScene(Scenes.Empty);
        SSSceneManager.Instance!.DestroyScene(nameof(MergeSceneUI_3));
        game.OpenScene(Scenes.ResultUI);
    }

    /// <summary>Closes what opens, until nothing has come for five seconds.</summary>
    private static int CountUnasked(GameDriver game)
    {
        var count = 0;
        for (var quiet = 0; quiet < 5; quiet++)
        {
            game.Run(1);
            if (Overlays.Top is not { } top) continue;
            game.Until(() => Close(game, top), 30, $"The end of {top.Node.Name}");
            count++;
            quiet = 0;
        }

        return count;
    }

    private static bool Close(GameDriver game, Overlay top)
    {
        if (Overlays.Top == top) game.Press(Keys.Back);
        return Overlays.Top != top;
    }
}
