using System.Numerics;
using Starlume.Engine;

namespace Starlume;

/// <summary>A button in the shape of a tile, on the lane where the game was lost; the count-down runs around its sign.</summary>
public sealed class ReviveTile : Component
{
    /// <summary>How many lanes wide the zone is that takes taps, for players of the test.</summary>
    private const int WideZone = 10;

    /// <summary>"normal", "vip", "free" or "extra_revive".</summary>
    public UiStates tileVS = null!;
    public UiImage progress = null!;
    public UiNumber extraReviveCount = null!;
    public Pulse pulse = null!;
    public Node touchZone = null!;

    /// <summary>Shows the tile on a lane of the board, with its middle on the perfect line.</summary>
    public void Refresh(string type, int lane, bool showProgress)
    {
        var game = GamePlayCore.Instance;
        var place = game.cam.WorldToScreen(new Vector2(game.LaneX(lane), game.perfectLine.WorldPosition.Y));
        var unit = game.cam.WorldToScreen(Vector2.One) - game.cam.WorldToScreen(Vector2.Zero);
        var rect = Node.MakeRect();
        rect.Size = new Vector2(game.tileSizeX, game.tileSizeY) * unit;
        touchZone.MakeRect().Width = rect.Size.X * (ContinueChoices.IsIn(ABName.AB_EXPAND_CONTINUE_TOUCH_ZONE) ? WideZone : 1);
        Node.Active = true;
        // Not the place in the world: the popup may still be growing.
        rect.AnchoredPosition = place - Screen.Size / 2;
        tileVS.Set(type, animated: false);
        extraReviveCount.Value = Math.Max(0, MegaChestController.freeReviveCount);
        progress.Node.Active = showProgress;
        pulse.Enabled = type is "vip" or "free" || ContinueChoices.IsIn(ABName.AB_ANIM_BUTTON_CONTINUE);
        if (type == "free" && GlobalService.Instance.CurrentSongPlay is { } song) AnalyticsHelper.LogEventSongReviveImpressionSafetyNet(song, "normal");
    }

    /// <param name="value">What is left of the count-down, 1 to 0.</param>
    public void UpdateProgress(float value) => progress.FillAmount = value;
}
