using System.Numerics;
using Starlume.Engine;

namespace Starlume;

/// <summary>Plays four lanes by keys: each key is a finger on its lane. The board's own class says where the fingers aim.</summary>
public abstract class LaneFingers : Component
{
    /// <summary>For a key that belongs to no lane, while the game stands still.</summary>
    private const int NoLane = -1;

    /// <summary>They choose and press buttons, of which a player in the middle of a song wants none.</summary>
    private static readonly string[] MenuKeys = ["Return", "Keypad Enter", "Space", "Tab", "Left", "Right", "Up", "Down"];

    /// <summary>Popups cover it, and what lies over a board that waits for its start leaves it free.</summary>
    private static readonly Vector2 Edge = new(10, Screen.Height / 2);

    private string[] keys = [];
    private string[] _keysInPlay = [];
    private string[] _heldOff = [];
    private bool _hasKeyboard;

    /// <summary>From left to right.</summary>
    protected Finger[] fingers { get; } = [new(0), new(1), new(2), new(3)];

    /// <summary>Keys belong to the game alone; before and after it the menus share them.</summary>
    protected abstract bool IsPlaying { get; }

    public override void OnEnable()
    {
        keys = _heldOff = LaneKeys.Chosen;
        _keysInPlay = [.. keys, .. MenuKeys];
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
            if (IsLed(finger)) Lead(finger);
            else if (!finger.IsKeyHeld) Lift(finger);
        }
    }

    /// <summary>Where the lane's finger comes down, on the screen.</summary>
    protected abstract Vector2 Aim(int lane);

    /// <summary>The key serves a finger that is down already.</summary>
    protected virtual bool IsTaken(int lane) => false;

    /// <summary>The finger holds something that other keys may lead it along.</summary>
    protected virtual bool IsLed(Finger finger) => false;

    /// <summary>Moves or lifts such a finger.</summary>
    protected virtual void Lead(Finger finger) { }

    protected static void Lift(Finger finger)
    {
        if (finger.IsDown) Touches.End(finger.Id, finger.Place);
        finger.IsDown = false;
    }

    /// <summary>While nothing covers the board, the lane keys are its own, even those that would press or choose a button.</summary>
    private void KeepKeyboard()
    {
        var isUncovered = Pointer.HitTest(Edge) is { Rect: null };
        var hasKeyboard = IsPlaying || isUncovered;
        if (hasKeyboard && !_hasKeyboard) UiFocus.Hide();
        // The menu keys are free again as soon as something covers the board.
        var held = IsPlaying && isUncovered ? _keysInPlay : keys;
        if (hasKeyboard || held != _heldOff) UiFocus.HoldOff(held);
        _heldOff = held;
        _hasKeyboard = hasKeyboard;
    }

    /// <summary>Enter and Space tap the tile that begins or resumes the game, as they press the main button elsewhere.</summary>
    private void TapWaitingTile(string key)
    {
        if (!Keys.IsConfirm(key) || !_hasKeyboard || IsPlaying || UiFocus.Current.Alive() || fingers[0].IsDown) return;
        Keys.Consume(key);
        var place = Aim(NoLane);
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
        if (finger.IsDown || IsTaken(lane)) return;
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
        if (!IsLed(fingers[lane])) Lift(fingers[lane]);
    }

    protected sealed class Finger(int lane)
    {
        public int Lane => lane;
        public int Id => Touch.FirstKeyId + lane;
        public bool IsKeyHeld { get; set; }
        public bool IsDown { get; set; }
        public Vector2 Place { get; set; }
    }
}
