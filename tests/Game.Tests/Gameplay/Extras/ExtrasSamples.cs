/*
 * Brings the game into named situations with boosters, shields, a moved line, coins, boxes and
 * letters, and leaves it at the moment worth seeing. All pairs each name with a private method
 * that takes a running GameDriver. LoadWithBoosters, PlayShortSong and Hunt prepare the player and
 * the song, and the tests of boosters and collecting use them too. What they set in the player
 * data has to be in place before the song is loaded.
 */
using System.Numerics;
using Starlume.Engine;
using Zelltone.Rovevazaz;

namespace Starlume.Game.Tests.Gameplay;

internal sealed class ExtrasSamples : ISamples
{
    public Sample[] All =>
    [
        new("Extras/boosters", Boosters),
        new("Extras/shield", Shield),
        new("Extras/moved-line", MovedLine),
        new("Extras/coins", Coins),
        new("Extras/box-and-letter", BoxAndLetter),
        new("Extras/challenge-info", ChallengeInfo),
    ];

    /// <summary>A player who has finished song 101 and owns two boosters of each kind.</summary>
    public static GamePlaySceneController LoadWithBoosters(GameDriver game)
    {
        var player = PlayerDataService.Instance;
        player.isTutorialDone = true;
        ABTestManager.Instance.ABTestNextEvolution.isUsingMultiplier = true;
        // Replaces the whole inventory, so anything a caller set in it before is lost.
        player.GetPlayerData().inventory = new ItemInventory { boostShield = 2, boostCheckpoint = 2, boostMultiplier = 2 };
        player.GetPlayerData().UpdateSongDataScore(101, 1, 4, 900, false, "");
        var screen = game.LoadSong();
        game.Settle();
        return screen;
    }

    /// <summary>Plays song 101 by itself, cut down to its first notes.</summary>
    public static GamePlayCore PlayShortSong(GameDriver game, int notes)
    {
        PlayerDataService.Instance.isTutorialDone = true;
        var core = game.LoadSong().coreGamePlay;
        // Cut before StartGame: of 200 notes with 2 wanted, the 198 from index 2 on go. A song
        // with fewer notes than wanted makes RemoveRange throw.
        core.noteDatas.RemoveRange(notes, core.noteDatas.Count - notes);
        core.isAutoplay = true;
        core.StartGame();
        return core;
    }

    /// <summary>Makes the next game one of the word hunt.</summary>
    public static void Hunt(string word, params string[] hunted)
    {
        ABTestManager.Instance.ABTestWordHunt.enabled = true;
        Prefs.SetInt("song_start_total", 5);
        // The hunted letters count as already found; the rest of the word is still to come.
        WordHuntManager.Instance.SetWord(word, [.. hunted]);
    }

    private static void Boosters(GameDriver game)
    {
        LoadWithBoosters(game);
        game.Tap("ShieldBooster/Button");
        game.Run(0.3);
    }

    private static void Shield(GameDriver game)
    {
        var core = LoadWithBoosters(game).coreGamePlay;
        game.Tap("ShieldBooster/Button");
        core.StartGame();
        // Without a player the first miss sets off the shield.
        game.Until(core.isActiveShield);
        game.Run(0.6);
    }

    private static void MovedLine(GameDriver game)
    {
        var core = game.PlaySong();
        // The list pattern also covers a board without tiles yet. The tap then lands on the tile
        // while it is still well above the line.
        game.Until(() => core.activeTiles is [var first, ..] && first.MiddleY < core.perfectLine.WorldPosition.Y + 4);
        game.Host.Tap(core.cam.WorldToScreen(core.activeTiles[0].Node.WorldPosition with { Y = core.activeTiles[0].MiddleY }));
        game.Run(0.05);
    }

    private static void Coins(GameDriver game)
    {
        // With a single note the song is over at once and the bonus tiles follow.
        PlayShortSong(game, 1);
        game.Until(() => EndLoopBonusControl.numCoin >= 3);
        game.Run(0.1);
    }

    private static void BoxAndLetter(GameDriver game)
    {
        Hunt("STAR", "S");
        var core = PlayShortSong(game, 30);
        // Makes the letter due just before the third note, instead of at its usual time.
        core.timeToSpawnLetter = core.noteDatas[2].timeAppearScaleApplied - 0.01f;
        game.Host.Step();
        var boxes = GameDriver.Find<BonusTileManager>();
        // Ties two boxes to the first tiles directly, so that the picture doesn't depend on the
        // random choice.
        boxes.tileBonus[0].Setup(core.activeTiles[0]);
        boxes.tileBonus[1].Setup(core.activeTiles[1]);
        game.Until(() => core.activeTiles[0].MiddleY < core.perfectLine.WorldPosition.Y + 5);
        game.Host.Tap(core.cam.WorldToScreen(boxes.tileBonus[0].bonusSprite.Node.WorldPosition));
        game.Run(0.15);
    }

    private static void ChallengeInfo(GameDriver game)
    {
        var screen = game.LoadSong();
        screen.uiBoost.panel.Node.Active = false;
        // The score is stored before SetScoreInfo fills the tile.
        Prefs.SetString("CHALLENGE_WORLDSCORE", """{"master":4210}""");
        Template.Find("Gameplay/InfoTile").Build(screen.uiBoost.Node).Need<InfoTile>().SetScoreInfo();
        screen.heartGroup.SetMax(3);
        screen.heartGroup.SetValue(2);
        screen.heartGroup.Node.Y -= 240;
        game.Settle();
        var line = Template.Find("Gameplay/LineCenter").Build(screen.coreGamePlay.perfectLine);
        // Zero is relative to the parent, so the text sits on the line itself.
        line.Position = Vector2.Zero;
        game.Host.Step();
        line.Need<PerfectControl>().ShowStatus(3);
        game.Run(0.1);
    }
}
