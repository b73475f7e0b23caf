using System.Numerics;
using Starlume.Engine;

namespace Starlume;

/// <summary>
/// The lane keys of the current board, which aim at the height of the line. The fingers of keys that are held along a slide are one
/// finger, which goes from lane to lane.
/// </summary>
public sealed class LaneKeys : LaneFingers
{
    private const string Pref = "LANE_KEYS";
    private const string UsedPref = "LANE_KEYS_USED";

    private GamePlayCore game = null!;

    /// <summary>The keys' names from left to right, as the player has chosen them.</summary>
    public static string[] Chosen
    {
        get => Parse(Prefs.GetString(Pref)) ?? ["D", "F", "J", "K"];
        set => Prefs.SetString(Pref, string.Join('\t', value));
    }

    /// <summary>The first tile of the last game was hit by one of them.</summary>
    public static bool AreUsed => Prefs.GetInt(UsedPref) == 1;

    protected override bool IsPlaying => game is { isPlaying: true, isInSpectatorMode: false };

    public override void OnCreate()
    {
        game = GamePlayCore.Instance;
        game.OnFirstTileHit += tile =>
        {
            // A shield, or a board that plays by itself, tells nothing of the player.
            if (tile.isHit && !game.isAutoplay) Prefs.SetInt(UsedPref, tile.IsPressedByKey ? 1 : 0);
        };
    }

    protected override bool IsLed(Finger finger) => HeldSlide(finger).Alive();

    /// <summary>On a slide the finger goes to that held key whose lane is nearest.</summary>
    protected override void Lead(Finger finger)
    {
        if (HeldSlide(finger) is not { } slide) return;
        var height = Math.Max(game.perfectLine.WorldPosition.Y, slide.Node.WorldPosition.Y);
        var x = slide.GetPosXByY(height);
        Finger? nearest = null;
        foreach (var other in fingers)
        {
            if (!other.IsKeyHeld || (other.IsDown && other != finger)) continue;
            if (nearest == null || Math.Abs(game.LaneX(other.Lane) - x) < Math.Abs(game.LaneX(nearest.Lane) - x)) nearest = other;
        }

        if (nearest == null)
        {
            Lift(finger);
            return;
        }

        var place = AtHeight(nearest.Lane, height);
        if (place == finger.Place) return;
        finger.Place = place;
        Touches.Move(finger.Id, place);
    }

    /// <summary>A key beside a held slide leads it on, unless a tile waits for the key.</summary>
    protected override bool IsTaken(int lane) => Array.Exists(fingers, finger => HeldSlide(finger).Alive()) && !WaitingTile(lane).Alive();

    /// <summary>The lane at the line; a little higher or lower, where the tile to be pressed is still to come or has gone by.</summary>
    protected override Vector2 Aim(int lane)
    {
        if (!game.isPlaying) lane = WaitingLane(lane);
        var height = game.perfectLine.WorldPosition.Y;
        if (WaitingTile(lane) is { } tile)
            height = Math.Clamp(height, tile.Node.WorldPosition.Y, tile.MiddleY + tile.tileSizeY / 3);
        return AtHeight(lane, Math.Max(height, game.bottom.WorldPosition.Y + 0.1f));
    }

    /// <summary>Tabs separate the names, which may hold spaces ("Left Shift"); older versions stored spaces between them.</summary>
    private static string[]? Parse(string stored)
    {
        var names = stored.Split(stored.Contains('\t') ? '\t' : ' ', StringSplitOptions.RemoveEmptyEntries).Distinct().ToArray();
        return names.Length == GamePlayCore.MAX_LANE ? names : null;
    }

    private SlideTile? HeldSlide(Finger finger)
    {
        if (!finger.IsDown) return null;
        foreach (var tile in game.activeTiles)
            if (tile is SlideTile slide && slide.HeldBy == finger.Id) return slide;
        return null;
    }

    /// <summary>Before a game each key has only its own lane, where a tile may cost something. Enter has the leftmost tile on the
    /// line, and so has any key while a game stands still; after a pause that is the resume tile.</summary>
    private int WaitingLane(int lane)
    {
        if (lane >= 0 && !game.HasBegun) return lane;
        for (var i = -1; i < GamePlayCore.MAX_LANE; i++)
        {
            var other = i < 0 ? lane : i;
            if (Pointer.HitTest(AtHeight(other, game.perfectLine.WorldPosition.Y)) is not { } hit) continue;
            if (hit.Get<BackTouchArea>().Alive()) continue;
            // Only the checkpoint's tile works while it is presented.
            if (GlobalService.Instance.isSkipCheckPointOnboarding && !hit.GetInParents<TileStartCheckPoint>().Alive()) continue;
            // Just after the start its tile is still in view.
            if (game.HasBegun && hit.GetInParents<TileStart>().Alive()) continue;
            if (hit.GetInParents<TileBase>() is { } tile && (tile.isHit || tile.isShieldHit || (i >= 0 && game.IsPausedByInterupt())))
                continue;
            return other;
        }

        return Math.Max(0, lane);
    }

    private Vector2 AtHeight(int lane, float height) => game.cam.WorldToScreen(new Vector2(game.LaneX(lane), height));

    private TileBase? WaitingTile(int lane)
    {
        var reach = game.perfectLine.WorldPosition.Y + game.getDistantGood + game.currentCameraSpeed * Clock.RealDelta;
        foreach (var tile in game.activeTiles)
        {
            if (tile.MiddleY > reach) break;
            if (!tile.isHit && !tile.isShieldHit && !tile.IsRed && (tile.lane == lane || (tile is BigTile && tile.lane + 1 == lane)))
                return tile;
        }

        return null;
    }
}
