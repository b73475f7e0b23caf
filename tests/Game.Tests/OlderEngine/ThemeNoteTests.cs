/*
 * Checks that notes of a theme take the place of the game's on the older board, and how they look
 * when pressed, held, finished and used again. The tests open a song with a theme through
 * OlderGame.Open and then inspect the board of the running game. Taps on the interface change the
 * choice of notes, whereas presses, cuts and endings are called on the notes themselves, in the
 * order in which a touch would bring them.
 */
using Starlume.Engine;

namespace Starlume.Game.Tests.OlderEngine;

/// <summary>Themes bring notes of their own, unless the player prefers the game's.</summary>
public sealed class ThemeNoteTests
{
    /// <summary>
    /// Read anew at each use, so that no board from before a Restart is held.
    /// </summary>
    private static InGameUIControllerSyncOp3 Board => InGameUIControllerSyncOp3.Instance;

    [Fact]
    public void The_player_chooses_between_the_notes_of_the_theme_and_of_the_game()
    {
        using var game = new GameDriver();
        OlderGame.Open(game, "VALLEY", song: 109);
        Assert.All(Board.listNoteActive, note => Assert.True(note is POPULAR_simple_note or POPULAR_multi_note));
        Assert.True(Board.startObj!.UIThemes!.Active);

        // The choice applies to notes already on the board, so a moment of play is enough to see
        // them exchanged.
        game.Tap("ChooseTiles/Own");
        game.Run(0.1);
        // Silent notes are left out of the count; ten others must remain after the exchange.
        Assert.Equal(10, Board.GetCountNoteActive() - Board.listNoteActive.Count(note => note.isSilentNote));
        Assert.All(Board.listNoteActive, note => Assert.False(note is POPULAR_simple_note or POPULAR_multi_note));
        Assert.False(Board.startObj.UIThemes!.Active);

        game.Restart();
        OlderGame.Open(game, "VALLEY", song: 109);
        // The choice outlives the restart: nothing was tapped since, and the theme's long notes
        // still stay away.
        Assert.DoesNotContain(Board.listNoteActive, note => note is POPULAR_multi_note);
        game.Tap("ChooseTiles/Theme");
        game.Run(0.1);
        Assert.Contains(Board.listNoteActive, note => note is POPULAR_multi_note);

        // A theme that lacks a kind of note is played with the game's from then on.
        ((ActionPhaseBGMainGameController)StarlumeGameplayData.Instance.currentThemes!).notes.RemoveAll(note => note.isLongNote);
        // Just the long notes were removed, yet simple ones come from the game as well, so the two
        // kinds are not mixed.
        Assert.IsNotType<POPULAR_multi_note>(Board.CreateNoteMulti("hold"));
        Assert.IsNotType<POPULAR_simple_note>(Board.CreateNoteSimple("tap"));
        game.Restart();
        GlobalService.Instance.actionPhaseThemes = "VALLEY";
        // Even when the same theme is named again after a restart, the style stays at 0.
        Assert.Equal(0, GlobalService.Instance.GetStylesTiles());
    }

    [Fact]
    public void Touches_light_up_the_backdrop_until_the_hold_ends()
    {
        using var game = new GameDriver();
        var screen = OlderGame.Open(game, "SUMMER", song: 109);
        var lights = GameDriver.Find<EffectTouchPopularController>();
        screen.gamelogic.OnStartGame(isOnline: false);
        var touch = new TouchCover(1) { position = Screen.Size / 2 };
        var hold = Board.listNoteActive.OfType<POPULAR_multi_note>().First();
        // The press comes first, then the display at the place of the touch, which enters the
        // hold's tile index in dicLong.
        hold.Press(touch, 3, Board.noteCamera);
        hold.OnShowUIWhenPress(Board.GetRootPositionHit(touch));
        Assert.Equal(hold.tileIndex, lights.dicLong.Values.First());
        // A loss hears nothing of the finger that leaves.
        screen.gamelogic.ChangeStatusToGameOver();
        // Both entries are back at -1, though the hold was never released.
        Assert.Equal([-1, -1], lights.dicLong.Values);
        // Used again, a finished note looks like a new one.
        hold.EffectWhenFinish();
        hold.Setup(hold.data, default, 0, 0, 0, false);
        Assert.True(hold.lineSprite!.Enabled && hold.bgSpriteObject!.Active && hold.sprite.Alpha == 1);

        var tap = Board.listNoteActive.OfType<POPULAR_simple_note>().First();
        tap.Press(touch, 3, Board.noteCamera);
        // Single also fails when the touch lights more than one burst.
        var burst = lights.effectSimpleNotes.Single(effect => effect.Active);
        Assert.Equal(tap.midlePoint!.WorldPosition.Y, burst.WorldPosition.Y, 0.01f);
        // Its sparks are a tenth of a lane or more.
        Assert.InRange(burst.Need<Particles>().Size.Low * burst.WorldScale.X, 0.27f, 1);
        Assert.Equal(0, tap.sprite.Alpha);
    }

    [Fact]
    public void A_note_of_three_parts_is_as_high_as_its_hold()
    {
        using var game = new GameDriver();
        OlderGame.Open(game, "INDEPENDENCEDAY", song: 109);
        var note = Board.listNoteActive.OfType<BLUESKY_multi_note>().First();
        note.ForceCut(480);
        // For a height of 480 the top part sits at 390, which is 90 lower, and pointTop at 320,
        // which is 160 lower.
        Assert.Equal((100, 390, 320), (note.middleNew.Scale.Y, note.topNew.Y, note.pointTop.Y));
        note.ActiveTouchUI(480);
        // The parts shown during a touch are measured on the screen, so they are compared with a
        // tolerance and not exactly as above.
        Assert.Equal((true, 90, 360), (note.touchKeepNew[1].Parent!.Active, note.touchKeepNew[1].Scale.Y, note.touchKeepNew[2].Y),
            new Near());
        note.EffectWhenFinishSub();
        Assert.False(note.topNew.Active);
    }

    /// <summary>The height of the screen is not exactly that for which the board was made.</summary>
    private sealed class Near : IEqualityComparer<(bool Shown, float Middle, float Top)>
    {
        /// <summary>
        /// A middle of 90.05 passes for 90 and one of 90.15 does not; the top may be off by up to
        /// 0.2.
        /// </summary>
        public bool Equals((bool Shown, float Middle, float Top) x, (bool Shown, float Middle, float Top) y) =>
            x.Shown == y.Shown && Math.Abs(x.Middle - y.Middle) < 0.1f && Math.Abs(x.Top - y.Top) < 0.2f;

        /// <summary>
        /// Values that count as equal must share a hash, which a tolerance cannot give from the
        /// numbers themselves, so it is constant.
        /// </summary>
        public int GetHashCode((bool Shown, float Middle, float Top) value) => 0;
    }
}
