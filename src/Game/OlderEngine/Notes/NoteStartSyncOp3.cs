/*
 * Starts the game and its opening sound on a press, hides until ResetForNewGame readies it again,
 * and picks its plain or themed look anew when a theme message arrives.
 */
using Starlume.Engine;

namespace Starlume;

/// <summary>The tile that begins a game.</summary>
public sealed class NoteStartSyncOp3 : NoteBase
{
    /// <summary>The picture of the themed look.</summary>
    public SpriteRenderer? tileStyles;

    // The plain and the themed look
    public Node? UIcurrent;
    public Node? UIThemes;

    public override void OnEnable()
    {
        this.Listen(MessageBusType.finishInitThemes, Redraw);
        this.Listen(MessageBusType.ChangeTilesThems, Redraw);
        // Draws at once, as the theme may have been set before the tile began to listen.
        Redraw();
    }

    public override void Press(TouchCover? _touchCover, int mode, Camera? cam)
    {
        Board.gameplay.OnStartGame(isOnline: false);
        if (!isClickable) return;
        Board.PlaySoundStart();
        isClickable = false;
        Node.Active = false;
    }

    public void ResetForNewGame()
    {
        Tween.Kill(Node);
        // In online play the tile stays hidden, so it cannot be pressed.
        Node.Active = GlobalService.Instance.PlayMode != GAME_PLAY_MODE.ONLINE;
        isClickable = true;
        isFinish = false;
    }

    private void Redraw()
    {
        var session = GlobalService.Instance;
        // Null, and so the plain look, if the theme is DEFAULT, the tile style is 0, or the
        // current theme is missing or of another type.
        var picture = session.actionPhaseThemes != "DEFAULT" && session.GetStylesTiles() != 0
            ? (Play.currentThemes as ActionPhaseBGMainGameController)?.noteStart.IfAlive() : null;
        if (UIcurrent.Alive()) UIcurrent.Active = !picture.Alive();
        if (UIThemes.Alive()) UIThemes.Active = picture.Alive();
        if (tileStyles.Alive()) tileStyles.Sprite = picture;
    }
}
