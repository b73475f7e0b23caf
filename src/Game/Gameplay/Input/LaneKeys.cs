using System.Numerics;
using Starlume.Engine;

namespace Starlume;

/// <summary>
/// Plays the four lanes by keys. Each key is a finger on its lane, at the height of the line. The fingers of keys that are held
/// along a slide are one finger, which goes from lane to lane.
/// </summary>
public sealed class LaneKeys : Component
{
    private const string Pref = "LANE_KEYS";

    private readonly Finger[] fingers = [new(0), new(1), new(2), new(3)];
    private string[] keys = [];
    private GamePlayCore game = null!;
    private bool _hasKeyboard;

    /// <summary>The keys' names from left to right, as the player has chosen them.</summary>
    public static string[] Chosen
    {
        get => Parse(Prefs.GetString(Pref)) ?? ["D", "F", "J", "K"];
        set => Prefs.SetString(Pref, string.Join('\t', value));
    }

    /// <summary>Tabs separate the names, which may hold spaces ("Left Shift"); older versions stored spaces between them.</summary>
    private static string[]? Parse(string stored)
    {
        var names = stored.Split(stored.Contains('\t') ? '\t' : ' ', StringSplitOptions.RemoveEmptyEntries).Distinct().ToArray();
        return names.Length == GamePlayCore.MAX_LANE ? names : null;
    }

    public override void OnCreate() => game = GamePlayCore.Instance;

    public override void OnEnable()
    {
        keys = Chosen;
        Keys.Pressed += OnKeyDown;
        UntilDisabled(() => Keys.Pressed -= OnKeyDown);
        Keys.Released += OnKeyUp;
        UntilDisabled(() => Keys.Released -= OnKeyUp);
    }

    public override void OnDisable()
    {
        foreach (var finger in fingers) Lift(finger);
    }

    public override void OnFrame()
    {
        KeepKeyboard();
        foreach (var finger in fingers)
        {
            if (!finger.IsDown) continue;
            if (HeldSlide(finger) is { } slide) Follow(slide, finger);
            else if (!finger.IsKeyHeld) Lift(finger);
        }
    }

    /// <summary>While nothing covers the board, the lane keys are its own, even those that would press or choose a button.</summary>
    private void KeepKeyboard()
    {
        var hasKeyboard = game.isPlaying || Pointer.HitTest(Screen.Size / 2) is { Rect: null };
        if (hasKeyboard && !_hasKeyboard) UiFocus.Hide();
        if (hasKeyboard) UiFocus.HoldOff(keys);
        _hasKeyboard = hasKeyboard;
    }

    /// <summary>Enter and Space tap the tile that begins or resumes the game, as they press the main button elsewhere.</summary>
    private void TapWaitingTile(string key)
    {
        if (!Keys.IsConfirm(key) || !_hasKeyboard || game.isPlaying || UiFocus.Current.Alive() || fingers[0].IsDown) return;
        Keys.Consume(key);
        var place = Aim(0);
        Touches.Begin(fingers[0].Id, place, Keys.PressTime);
        Touches.End(fingers[0].Id, place);
    }

    private void OnKeyDown(string key)
    {
        var lane = Array.IndexOf(keys, key);
        if (lane < 0)
        {
            TapWaitingTile(key);
            return;
        }

        var finger = fingers[lane];
        finger.IsKeyHeld = true;
        if (finger.IsDown || IsForSlide(lane)) return;
        finger.Place = Aim(lane);
        // Whoever still plays when a popup comes up must not press its buttons.
        var hit = Pointer.HitTest(finger.Place);
        if ((hit?.GetInParents<UiPressable>()).Alive() || (!_hasKeyboard && hit is { Rect: not null })) return;
        finger.IsDown = true;
        Touches.Begin(finger.Id, finger.Place, Keys.PressTime);
    }

    private void OnKeyUp(string key)
    {
        var lane = Array.IndexOf(keys, key);
        if (lane < 0) return;
        fingers[lane].IsKeyHeld = false;
        // On a slide another key may lead the finger on.
        if (!HeldSlide(fingers[lane]).Alive()) Lift(fingers[lane]);
    }

    /// <summary>Moves the finger to that held key whose lane is nearest to the slide.</summary>
    private void Follow(SlideTile slide, Finger finger)
    {
        var x = slide.GetPosXByY(game.perfectLine.WorldPosition.Y);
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

        var place = AtHeight(nearest.Lane, game.perfectLine.WorldPosition.Y);
        if (place == finger.Place) return;
        finger.Place = place;
        Touches.Move(finger.Id, place);
    }

    /// <summary>A key beside a held slide leads it on, unless a tile waits for the key.</summary>
    private bool IsForSlide(int lane) => Array.Exists(fingers, finger => HeldSlide(finger).Alive()) && !WaitingTile(lane).Alive();

    private SlideTile? HeldSlide(Finger finger)
    {
        if (!finger.IsDown) return null;
        foreach (var tile in game.activeTiles)
            if (tile is SlideTile slide && slide.HeldBy == finger.Id) return slide;
        return null;
    }

    /// <summary>The lane at the line; a little lower, where the tile to be pressed has gone by already.</summary>
    private Vector2 Aim(int lane)
    {
        if (!game.isPlaying) lane = WaitingLane(lane);
        var height = game.perfectLine.WorldPosition.Y;
        if (WaitingTile(lane) is { } tile) height = Math.Min(height, tile.MiddleY + tile.tileSizeY / 3);
        return AtHeight(lane, Math.Max(height, game.bottom.WorldPosition.Y + 0.1f));
    }

    /// <summary>While the game stands still, any key takes the tile on the line that lets it begin or go on: that of its own
    /// lane, or else the leftmost, so that only its own key takes the checkpoint's.</summary>
    private int WaitingLane(int lane)
    {
        for (var i = -1; i < GamePlayCore.MAX_LANE; i++)
        {
            var other = i < 0 ? lane : i;
            if (Pointer.HitTest(AtHeight(other, game.perfectLine.WorldPosition.Y)) is not { } hit) continue;
            if (!hit.Get<BackTouchArea>().Alive() && hit.GetInParents<TileBase>() is not ({ isHit: true } or { isShieldHit: true })) return other;
        }

        return lane;
    }

    private Vector2 AtHeight(int lane, float height) => game.cam.WorldToScreen(new Vector2(game.LaneX(lane), height));

    private TileBase? WaitingTile(int lane)
    {
        var reach = game.perfectLine.WorldPosition.Y + game.getDistantGood;
        foreach (var tile in game.activeTiles)
        {
            if (tile.MiddleY > reach) break;
            if (!tile.isHit && !tile.isShieldHit && !tile.IsRed && (tile.lane == lane || (tile is BigTile && tile.lane + 1 == lane))) return tile;
        }

        return null;
    }

    private static void Lift(Finger finger)
    {
        if (finger.IsDown) Touches.End(finger.Id, finger.Place);
        finger.IsDown = false;
    }

    private sealed class Finger(int lane)
    {
        public int Lane => lane;
        public int Id => Touch.FirstKeyId + lane;
        public bool IsKeyHeld { get; set; }
        public bool IsDown { get; set; }
        public Vector2 Place { get; set; }
    }
}
