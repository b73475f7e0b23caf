using System.Numerics;
using Starlume.Engine;

namespace Starlume;

/// <summary>Places the perfect line, where the player wants it or at a quarter of the screen's height.</summary>
public static class ChangeSyncLineBaseOnTouch
{
    private const float Usual = 0.25f;

    public static void SetPerfectAreaPosition()
    {
        var share = Prefs.GetInt("PREF_IS_FIXED_PERFECT_LINE") == 1 ? Prefs.GetFloat("PREF_PERFECT_LINE_POSITION", Usual) : Usual;
        var game = GamePlayCore.Instance;
        var line = game.perfectLine;
        line.WorldPosition = new Vector2(line.WorldPosition.X, game.cam.ScreenToWorld(new Vector2(0, share * Screen.Height)).Y);
        MessageBus.Annouce(new Message(MessageBusType.SyncLineChanged));
    }
}
