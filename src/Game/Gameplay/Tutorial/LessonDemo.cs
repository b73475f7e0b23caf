using System.Numerics;
using Starlume.Engine;

namespace Starlume;

/// <summary>A small board that plays a few tiles by itself, over and over, and shows the hand and the keys that hit them.</summary>
public sealed class LessonDemo : Component
{
    private const float LaneWidth = 112;
    private const float TileWidth = 96;
    private const float TileHeight = 104;

    /// <summary>Units a second.</summary>
    private const float Speed = 150;
    private const float TapSeconds = 0.22f;
    private const float FadeSeconds = 0.35f;

    private static readonly Dictionary<string, Note[]> Scripts = new()
    {
        ["Gameplay"] = [new(1, 0.9f), new(3, 1.9f), new(2, 2.9f, Seconds: 1.1f), new(0, 4.9f)],
        ["Slider"] = [new(1, 0.9f, Seconds: 1.5f, EndLane: 2), new(2, 3.7f, Seconds: 1.5f, EndLane: 1)],
        ["Dual"] = [new(0, 0.9f), new(2, 0.9f), new(1, 2.3f), new(3, 2.3f)],
        ["Big"] = [new(1, 0.9f, Seconds: 1.1f, IsBig: true), new(1, 3.3f, Seconds: 1.1f, IsBig: true)],
    };

    /// <summary>Its origin is the left end of the line.</summary>
    public Node board = null!;

    /// <summary>Copied for each note; its children are the fill and the mark.</summary>
    public Node tile = null!;
    public Node hand = null!;
    public UiImage[] beams = [];
    public UiImage[] caps = [];

    private readonly List<(Note Note, UiGroup Tile, UiImage Fill)> _tiles = [];
    private readonly bool[] _isDown = new bool[GamePlayCore.MAX_LANE];
    private string[] _keys = [];
    private float _period;
    private float _time;

    /// <summary>Starts the script "Gameplay", "Slider", "Dual" or "Big".</summary>
    public void Play(string script)
    {
        foreach (var shown in _tiles) shown.Tile.Node.Destroy();
        _tiles.Clear();
        _keys = LaneKeys.Chosen;
        foreach (var (cap, key) in caps.Zip(_keys)) cap.Node.GetInChildren<UiText>(includeInactive: true)!.Text = key;
        foreach (var note in Scripts[script]) Add(note);
        _period = Scripts[script].Max(static note => note.At + note.Seconds) + 0.5f;
        _time = 0;
        Move(0);
    }

    public override void OnFrame() => Move(Clock.Delta);

    private static float X(float lane) => (lane + 0.5f) * LaneWidth;

    private void Add(Note note)
    {
        var node = tile.Copy(board);
        node.Active = true;
        var run = new Vector2(X(note.Last) - X(note.Lane), note.Seconds * Speed);
        var (fill, mark) = (node.Children[0].Need<UiImage>(), node.Children[1].Need<UiImage>());
        var rect = node.Rect!;
        rect.Size = new Vector2(note.IsBig ? TileWidth + LaneWidth : TileWidth, TileHeight + run.Length());
        rect.Pivot = new Vector2(0.5f, TileHeight / 2 / rect.Height);
        node.Angle = float.RadiansToDegrees(-MathF.Atan2(run.X, run.Y + float.Epsilon));
        if (note.EndLane != null) node.Need<UiImage>().Radius = fill.Radius = TileWidth / 2;
        mark.Icon = note.IsBig ? "bolt" : note.Seconds > 0 ? "up" : "note";
        _tiles.Add((note, node.Need<UiGroup>(), fill));
    }

    private void Move(float seconds)
    {
        _time += seconds;
        Array.Clear(_isDown);
        var (soonest, handLane, isPressing) = (float.MaxValue, 0f, false);
        foreach (var (note, group, fill) in _tiles)
        {
            // Seconds since the note reached the line; once its tile has faded, it falls anew.
            var life = note.Length + FadeSeconds;
            var age = life - ((note.At + life - _time) % _period + _period) % _period;
            var share = Math.Clamp(age / note.Length, 0, 1);
            var lane = float.Lerp(note.Lane, note.Last, share) + (note.IsBig ? 0.5f : 0);
            group.Node.Rect!.AnchoredPosition = new Vector2(X(note.Lane + (note.IsBig ? 0.5f : 0)), -age * Speed);
            group.Alpha = Math.Clamp((life - age) / FadeSeconds, 0, 1);
            fill.FillAmount = age < 0 ? 0 : note.Seconds == 0 ? 1 : Math.Min(1, (TileHeight / 2 + age * Speed) / group.Node.Rect.Height);
            if (age > note.Length) continue;
            var isDown = age >= 0 && (!note.IsBig || age % TapSeconds < TapSeconds / 2);
            if (isDown) _isDown[note.IsBig ? note.Lane + (int)(age / TapSeconds) % 2 : (int)MathF.Round(lane)] = true;
            if (-age < soonest) (soonest, handLane, isPressing) = (-age, lane, isDown);
        }

        var ease = seconds == 0 ? 1 : 1 - MathF.Exp(-14 * seconds);
        hand.Rect!.AnchoredPosition = Vector2.Lerp(hand.Rect.AnchoredPosition, new Vector2(X(handLane), isPressing ? 0 : -14), ease);
        hand.Scale = Vector2.Lerp(hand.Scale, new Vector2(isPressing ? 0.82f : 1), ease);
        for (var lane = 0; lane < _keys.Length; lane++)
        {
            // The player's own keys light up too.
            beams[lane].Alpha = float.Lerp(beams[lane].Alpha, _isDown[lane] || Keys.IsHeld(_keys[lane]) ? 1 : 0, Math.Min(1, 2 * ease));
            caps[lane].Node.Children[0].Need<UiGroup>().Alpha = beams[lane].Alpha;
        }
    }

    /// <param name="At">When it reaches the line.</param>
    /// <param name="Seconds">For how long it is held, or drummed if it is big.</param>
    /// <param name="EndLane">Where a slide leads.</param>
    private sealed record Note(int Lane, float At, float Seconds = 0, int? EndLane = null, bool IsBig = false)
    {
        public int Last => EndLane ?? Lane;
        public float Length => Math.Max(Seconds, TapSeconds);
    }
}
