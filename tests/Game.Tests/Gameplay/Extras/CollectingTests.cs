/*
 * Tests what a player can collect beside the notes: bonus tiles after the song's end, boxes next
 * to tiles, and letters of the word hunt. The songs play themselves with isAutoplay, mostly cut
 * down by ExtrasSamples.PlayShortSong so that the end or the first tiles come soon. Settings such
 * as the joined test and the hunted word are made before the song is loaded. The results are read
 * from Counter, the stored preferences and the player's profile.
 */
using Starlume.Engine;

namespace Starlume.Game.Tests.Gameplay;

public class CollectingTests
{
    [Theory]
    [InlineData("coin", 0)]
    [InlineData("diamond", 50)]
    public void Every_bonus_tile_after_a_first_finish_is_counted_and_stored(string type, int diamonds)
    {
        using var game = new GameDriver();
        var log = EventLog.Listen();
        BoardGame.Join("AB_COIN_FEELING", $$"""{"bonus_type":"{{type}}"}""");
        var core = ExtrasSamples.PlayShortSong(game, 2);
        var bonus = core._endLoopBonusControl!;
        // Neighbouring rows must differ, except that the last is left out: of five rows, the pairs
        // 0-1, 1-2 and 2-3 are compared.
        Assert.Equal(50, bonus.tilePosition.Sum());
        Assert.All(bonus.tilePosition.SkipLast(1).Zip(bonus.tilePosition.Skip(1).SkipLast(1)),
            rows => Assert.NotEqual(rows.First, rows.Second));
        game.Until(() => EndLoopBonusControl.numCoin > 12);
        Assert.Equal(bonus.activeTiles.Count, bonus.activeTiles.DistinctBy(tile => tile.Node.Position).Count());
        game.Until(() => !bonus.IsActiveBonusTime, 30);
        core.Stop();
        game.Host.Step();

        // The 50 bonus tiles don't count as hits; the 2 are the notes that PlayShortSong left.
        Assert.Equal((50, diamonds, 50, 2),
            (Counter.coin_collected, Counter.diamond_collected, Prefs.GetInt("COUNT_COIN_SONG"), Counter.tile_hit));
        Assert.Equal(["freezy_start", "freezy_collect_bonustile", "freezy_end"], log.Names.Where(name => name.StartsWith("freezy")));
    }

    [Fact]
    public void A_song_with_three_stars_has_no_bonus()
    {
        using var game = new GameDriver();
        // LoadWithBoosters serves here for the earlier result of the song that it stores, not for
        // its boosters.
        Assert.False(ExtrasSamples.LoadWithBoosters(game).coreGamePlay.checkConditionCoinExtend);
    }

    [Fact]
    public void Boxes_stand_two_lanes_from_their_tiles_follow_them_and_are_paid_without_a_judgement()
    {
        using var game = new GameDriver();
        var core = ExtrasSamples.PlayShortSong(game, 30);
        var boxes = GameDriver.Find<BonusTileManager>();
        var points = StarCrownManager.Instance.pointToNextStar;
        Assert.InRange(boxes.cacheIndexRandom[1], points[3], points[4]);
        // Makes the notes plain and sets the boxes at 1, 3 and 5 before the first step, so that
        // the tiles on the board soon have boxes, whatever was drawn at random.
        foreach (var note in core.noteDatas) (note.type, note.inCompanionPhase) = (NoteDataType.Single, false);
        boxes.cacheIndexRandom.Clear();
        boxes.cacheIndexRandom.AddRange(1, 3, 5);
        game.Host.Step();

        var (first, second, third) = (boxes.tileBonus[0], boxes.tileBonus[1], boxes.tileBonus[2]);
        core.OnChangePosForSync(second.tileFocus!, 1);
        // The box drawn as 3 belongs to the tile at index 2. Two lanes on wraps around: a tile in
        // lane 3 has its box in lane 1.
        Assert.Equal(new(core.LaneX((core.activeTiles[2].lane + 2) % 4), core.activeTiles[2].Node.Y), second.Node.WorldPosition);
        core.RemoveTileForSync(third.tileFocus!);
        Assert.False(third.Node.Active);
        game.Until(() => first.Node.Y < core.perfectLine.WorldPosition.Y + 4);
        // The second tap meets a box already paid: it must neither count again nor end the game.
        for (var i = 0; i < 2; i++) game.Host.Tap(core.cam.WorldToScreen(first.bonusSprite.Node.WorldPosition));
        Assert.Equal((1, 0, false), (Counter.bonusTileHit, Counter.tile_hit, core.isEnded));

        core.QuitGame();
        game.WaitFor(Scenes.ResultUI);
        Assert.Equal((20, 0), (GameResult.Settle()!.Coins, GlobalService.Instance.BoxEventInGame));
    }

    [Fact]
    public void The_missing_letters_come_half_a_minute_apart_and_go_into_the_profile()
    {
        using var game = new GameDriver();
        // N and O are already found, so the missing letters are those at indexes 2 and 3, an O and
        // an N.
        ExtrasSamples.Hunt("NOON", "N", "O");
        var core = game.PlaySong();
        core.isAutoplay = true;
        game.Until(() => core.letterCollected == 2, 60);

        Assert.Equal([2, 3], core.lettersIndexInWord);
        Assert.Equal(["N", "O", "O", "N"], PlayerDataService.Instance.GetPlayerData().huntedLetters);
        Assert.InRange(core.letterShownInfos[0].timeAppear, 15, 22);
        Assert.InRange(core.letterShownInfos[1].timeAppear - core.letterShownInfos[0].timeAppear, 30, 37);
    }
}
