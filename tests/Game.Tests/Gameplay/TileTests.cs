/*
 * Sets boards of a few made notes going in a headless host and checks how tiles answer to presses,
 * holds, releases, themes and configuration. A test usually gives the notes their type and
 * durations before it builds the board, starts the game, steps the host until a tile is in the
 * state it needs, and then reads the tile's parts. Touches come from the test itself, from a
 * scripted player or from autoplay; those made by hand need screen positions, so world positions
 * go through the board's camera first. The two templates are theme tiles, which take effect once
 * they are built and handed to the tile provider.
 */
using System.Numerics;
using Starlume.Engine;

namespace Starlume.Game.Tests.Gameplay;

public class TileTests
{
    /// <summary>
    /// The "#" references tie the tile's fields to the nodes with those ids, so both must change
    /// together. The particles do not play on being enabled; if they emit, it is because the tile
    /// has set them going.
    /// </summary>
    private const string FestiveTile = """
        <Node name="Festive" active="false" id="tile">
          <BoxCollider />
          <TileLongIndependenceDay sprite="#tile" hit_box="#tile" body="#body" scoreBonus="#bonus" spriteEffect="#fill" effectTouch="#sparks" effectTouch1="#rocket" />
          <SpriteRenderer />
          <Node id="body"><BoxCollider Order="-100000000" /></Node>
          <Node id="fill"><SpriteRenderer /></Node>
          <Node id="sparks"><Particles PlaysOnEnable="false" /></Node>
          <Node id="rocket" />
          <Node id="bonus"><BonusScoreInLongTile digits="#bonus" /><BoardDigits places="#digit" /><Node id="digit"><SpriteRenderer /></Node></Node>
        </Node>
        """;

    /// <summary>
    /// Has one effect of each sort that the test reads back: a renderer, a node that is off until
    /// the hit, and an animator. The "glad" clip doubles the scale of the face within 0.1 s, while
    /// "calm" has it at 1, so the scale tells which clip has played.
    /// </summary>
    private const string SkinnedTile = """
        <Node name="Skinned" active="false" id="tile">
          <BoxCollider />
          <TileShortCustom sprite="#tile" hit_box="#tile" isSetalphaTile="true">
            <effectObjects>
              <Effect spriteRenderer="#ribbon" />
              <Effect gameObject="#star" defaultState="false" hitState="true" />
              <Effect animator="#face" animationStateName="glad" hitState="true" />
            </effectObjects>
          </TileShortCustom>
          <SpriteRenderer />
          <Node id="ribbon"><SpriteRenderer /></Node>
          <Node id="star" />
          <Node id="face">
            <ClipPlayer First="calm">
              <Clips>
                <Clip Name="calm"><Tracks><Track Of="#face" Member="Scale" Keys="0 = 1 1" /></Tracks></Clip>
                <Clip Name="glad" Seconds="0.1"><Tracks><Track Of="#face" Member="Scale" Keys="0 = 1 1; 0.1 = 2 2" /></Tracks></Clip>
              </Clips>
            </ClipPlayer>
          </Node>
        </Node>
        """;

    /// <summary>
    /// The same press is made twice. The first goes to the callback and leaves the game idle; after
    /// HideAdsStateUnlock the second starts the game, and the count stays at 1 because the callback
    /// is no longer called.
    /// </summary>
    [Fact]
    public void In_the_shop_a_tap_on_the_start_tile_opens_the_theme_and_begins_no_game()
    {
        using var game = new BoardGame(BoardGame.Beats(5));
        var taps = 0;
        var badge = new Node("Badge");
        badge.MakeRect();
        game.Start.InitForUnlockTheme(() => taps++, badge);
        game.PressStart();
        Assert.Equal((1, false), (taps, game.Core.isPlaying));
        game.Start.HideAdsStateUnlock();
        game.PressStart();
        Assert.Equal((1, true), (taps, game.Core.isPlaying));
    }

    [Fact]
    public void A_held_tile_is_felt_at_an_even_pace_until_it_is_let_go()
    {
        var notes = BoardGame.Beats(4, 2);
        // All three fields are set together, here and in the other tests of held tiles: the type
        // makes the note a long one, and both durations get the same length.
        foreach (var note in notes) (note.type, note.duration, note.durationScaleApplied) = (NoteDataType.Multi, 1.5f, 1.5f);
        using var game = new BoardGame(notes, configure: () =>
        {
            BoardGame.Join("AB_LONG_NOTE_HAPTIC", "");
            ConfigManager.Instance.isLongNoteHapticSupport = true;
        });
        var knocks = 0;
        // Knocks are counted through the log, as the host has no hand to feel them: each message
        // with "knock" in it adds one.
        LogV2.OnLogCallback += (_, _, message) => knocks += message is string text && text.Contains("knock") ? 1 : 0;
        game.PressStart();
        // This player skips every tile, so it only steps the host until the middle of the lowest
        // tile has passed the line. The test's own finger then makes the only press.
        new ScriptedPlayer(game) { Skips = static _ => true }.PlayUntil(
            () => GamePlayLoseLogic.Instance.GetLowestTile() is { } next && next.MiddleY < game.Core.perfectLine.WorldPosition.Y);
        var tile = GamePlayLoseLogic.Instance.GetLowestTile()!;
        var place = game.Core.cam.WorldToScreen(new Vector2(tile.Node.X, tile.MiddleY));
        Touches.Begin(1, place);
        game.Host.Run(0.55);
        Assert.InRange(knocks, 4, 5);
        Touches.End(1, place);
        game.Host.Run(0.5);
        // The same range again shows that the knocks have stopped. At the former pace another half
        // second would bring about four more, and 4 + 4 = 8 is well above 5.
        Assert.InRange(knocks, 4, 5);
    }

    [Fact]
    public void Only_the_finger_that_holds_a_tile_can_let_it_go()
    {
        var notes = BoardGame.Beats(1);
        (notes[0].type, notes[0].duration, notes[0].durationScaleApplied) = (NoteDataType.Multi, 1.5f, 1.5f);
        using var game = new BoardGame(notes);
        game.PressStart();
        game.Host.Until(() => game.Core.activeTiles is [{ reachedSync: true }], what: "The tile at the line");
        var tile = game.Core.activeTiles[0];
        Touches.Begin(1, On(tile.MiddleY));
        game.Host.Run(0.2);
        // The second finger taps the held tile twice, at its middle and just below its top, while
        // finger 1 stays down. Both taps are over about 0.6 s after the first press, well within
        // the note's 1.5 s.
        foreach (var height in new[] { tile.MiddleY, tile.GetYTop() - 0.5f })
        {
            Touches.Begin(2, On(height));
            game.Host.Run(0.1);
            Touches.End(2, On(height));
            game.Host.Run(0.1);
        }

        // The bonus is the proof that the hold lasted: a tile let go early keeps a bonus of 0, and
        // this wait would then time out.
        game.Host.Until(() => tile.bonus > 0, seconds: 1.5, what: "The end of the hold");

        // Converts anew at each call, because the camera moves on between the touches and an older
        // screen position would lie elsewhere on the board.
        Vector2 On(float height) => game.Core.cam.WorldToScreen(new Vector2(tile.Node.X, height));
    }

    [Fact]
    public void A_held_tile_follows_the_fever_that_its_own_press_begins()
    {
        var notes = BoardGame.Beats(12);
        (notes[4].type, notes[4].duration, notes[4].durationScaleApplied) = (NoteDataType.Multi, 0.4f, 0.4f);
        using var game = new BoardGame(notes, configure: () => BoardGame.Join("AB_FEVER_MODE5", "3|tiles"));
        game.PressStart();
        var player = new ScriptedPlayer(game);
        // The condition is checked before each frame, so play stops as soon as the long tile is
        // held, with the player's finger still on it.
        player.PlayUntil(() => game.Core.activeTiles.Exists(static tile => tile is TileLong { IsHeld: true }));
        var tile = (TileLongDefault)game.Core.activeTiles.Find(static tile => tile is TileLong)!;
        Assert.Equal((true, true, tile.s3), (game.Core.IsInFeverMode(), tile.feverSprite!.Enabled, tile.spriteEffect.Sprite));
        // The tip takes the hue of the blink but keeps its own alpha, hence the comparison with
        // that alpha put in.
        Assert.Equal(tile.blinkColor.WithAlpha(tile.tip.Alpha), tile.tip.Color);
        game.Core.fever!.StopFeverMode();
        // Steps the host without the player, who would otherwise go on to other tiles. One frame
        // must be enough for the held tile to drop its fever looks.
        game.Host.Step();
        Assert.Equal((false, tile.s1), (tile.feverSprite.Enabled, tile.spriteEffect.Sprite));
    }

    /// <summary>
    /// The seconds count from the press, for a note of 0.8 s. Letting go at 0.3 s is too early for
    /// a bonus; at 1.4 s the hold has run its length and gives 3 points.
    /// </summary>
    [Theory]
    [InlineData(0.3, 0)]
    [InlineData(1.4, 3)]
    public void A_themes_held_tile_shows_its_own_light_at_the_end_of_the_fill_until_it_is_let_go(double seconds, int bonus)
    {
        var notes = BoardGame.Beats(1);
        (notes[0].type, notes[0].duration, notes[0].durationScaleApplied) = (NoteDataType.Multi, 0.8f, 0.8f);
        using var game = new BoardGame(notes);
        // The set is changed before the start, so that the tile which comes to the line is already
        // of the festive kind; the cast below depends on it.
        game.Core.tileProvider.SetTilePrefabs([Template.Parse("Festive", FestiveTile).Build().Need<TileBase>()]);
        game.PressStart();
        game.Host.Until(() => game.Core.activeTiles is [{ reachedSync: true }], what: "The tile at the line");
        var tile = (TileLongIndependenceDay)game.Core.activeTiles[0];
        var place = game.Core.cam.WorldToScreen(new Vector2(tile.Node.X, tile.MiddleY));
        Touches.Begin(1, place);
        game.Host.Run(0.2);
        Assert.Equal((true, true), (tile.effectTouch1.Active, tile.effectTouch!.IsEmitting));
        Assert.Equal(tile.spriteEffect.Size.Y, tile.effectTouch1.Y);
        // Taken after the press has been scored, so that the difference at the end is the bonus
        // alone.
        var scoreOfThePress = Counter.score;
        game.Host.Run(seconds - 0.2);
        Touches.End(1, place);
        game.Host.Step();
        Assert.Equal((false, false, bonus), (tile.effectTouch1.Active, tile.effectTouch.IsEmitting, tile.bonus));
        Assert.Equal(bonus, Counter.score - scoreOfThePress);
    }
    [Fact]
    public void A_themes_short_tile_changes_its_parts_with_the_hit_and_puts_them_back_for_the_next_note()
    {
        using var game = new BoardGame(BoardGame.Beats(40, 0.25f));
        var set = Template.Parse("Skinned", SkinnedTile).Build().Need<TileBase>();
        game.Core.tileProvider.SetTilePrefabs([set]);
        game.Core.isAutoplay = true;
        game.PressStart();
        game.Host.Until(() => game.Core.activeTiles is [{ isHit: true }, ..], what: "A hit");
        var hit = (TileShortCustom)game.Core.activeTiles[0];
        // Longer than the 0.1 s of the "glad" clip, so the face has reached its full scale of 2
        // when it is looked at.
        game.Host.Run(0.15);
        Assert.Equal((0.25f, false, true, 2f), Look(hit));
        // Tile objects are used again. When isHit turns false on this same object, it has been set
        // up for another note and must look untouched.
        game.Host.Until(() => !hit.isHit, what: "The tile's next note");
        Assert.Equal((1f, true, false, 1f), Look(hit));

        // In order: the alpha of the tile, whether the ribbon is drawn, whether the star is
        // active, and the scale of the face.
        static (float, bool, bool, float) Look(TileShortCustom tile) => (tile.sprite.Alpha, tile.effectObjects[0].spriteRenderer!.Enabled,
            tile.effectObjects[1].gameObject!.Active, tile.effectObjects[2].animator!.Node.Scale.X);
    }
    [Fact]
    public void Tiles_of_a_former_set_are_never_used_again_not_even_those_on_the_board()
    {
        using var game = new BoardGame(BoardGame.Beats(40, 0.25f));
        game.PressStart();
        game.Host.Run(2);
        // A copy, because the board's own list changes when the game stops, while the test still
        // has to ask these very tiles whether they are destroyed.
        var former = game.Core.activeTiles.ToArray();
        game.Core.tileProvider.SetTilePrefabs([Template.Parse("Skinned", SkinnedTile).Build().Need<TileBase>()]);
        game.Core.Stop();
        game.Host.Step();
        Assert.All(former, tile => Assert.True(tile.IsDestroyed));
        Assert.IsType<TileShortCustom>(game.Core.tileProvider.GetTileByType(NoteDataType.Single));
    }
    [Fact]
    public void The_configuration_colours_one_kind_of_held_tiles_and_no_other()
    {
        var notes = BoardGame.Beats(50, 0.2f);
        // Mixes the two kinds on one board: a note of order 3 becomes a Hold, those of order 4 and
        // 5 become Multi.
        foreach (var note in notes)
            (note.type, note.duration, note.durationScaleApplied) = (note.noteOrder % 3 == 0 ? NoteDataType.Hold : NoteDataType.Multi, 0.2f,
                0.2f);
        using var game = new BoardGame(notes);
        ConfigManager.Instance.configsFrb!.defaultConfig.tileConfig =
            new TileConfig { enable = true, tiles = [new() { type = "holder", colors = ["#FF0000", "#00FF00"] }] };
        var usual = BuiltIn.Need<Sprite>("themes/stagenew/tile");
        var looks = new List<(bool IsHold, bool IsColoured, bool IsUsual)>();
        // Looks are taken at setup, before the tile can be changed by a hit. The colour looked for
        // is the second of the configured pair, pure green.
        game.Core.OnTile_Setup += tile => looks.Add(
            (tile.noteData.type == NoteDataType.Hold, tile.sprite.Material?.GetColor("_TopColor") == new Color(0, 1, 0),
                tile.sprite.Sprite == usual));
        game.Core.isAutoplay = true;
        game.PressStart();
        game.Host.Until(() => looks.Count == 50, what: "All tiles");
        // Both halves must agree with the kind: a Hold gives (true, false), coloured and without
        // the usual sprite, and a Multi gives (false, true).
        Assert.All(looks, look => Assert.Equal((look.IsHold, !look.IsHold), (look.IsColoured, look.IsUsual)));
    }
}
