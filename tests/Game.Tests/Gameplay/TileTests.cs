using System.Numerics;
using Starlume.Engine;

namespace Starlume.Game.Tests.Gameplay;

public class TileTests
{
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
        foreach (var note in notes) (note.type, note.duration, note.durationScaleApplied) = (NoteDataType.Multi, 1.5f, 1.5f);
        using var game = new BoardGame(notes, configure: () =>
        {
            BoardGame.Join("AB_LONG_NOTE_HAPTIC", "");
            ConfigManager.Instance.isLongNoteHapticSupport = true;
        });
        var knocks = 0;
        LogV2.OnLogCallback += (_, _, message) => knocks += message is string text && text.Contains("knock") ? 1 : 0;
        game.PressStart();
        new ScriptedPlayer(game) { Skips = static _ => true }.PlayUntil(() => GamePlayLoseLogic.Instance.GetLowestTile() is { } next && next.MiddleY < game.Core.perfectLine.WorldPosition.Y);
        var tile = GamePlayLoseLogic.Instance.GetLowestTile()!;
        var place = game.Core.cam.WorldToScreen(new Vector2(tile.Node.X, tile.MiddleY));
        Touches.Begin(1, place);
        game.Host.Run(0.55);
        Assert.InRange(knocks, 4, 5);
        Touches.End(1, place);
        game.Host.Run(0.5);
        Assert.InRange(knocks, 4, 5);
    }
}
