/*
 * Builds a scene of four lanes with a backdrop, dividing lines, tiles and a stream of sparks from
 * the pictures of one theme. The constructor does all the work, with Show making each sprite, and
 * needs a running world to put its nodes in. Camera, Sparks and Tiles stay reachable, so that a
 * caller can move the tiles between frames while it measures drawing.
 */
using System.Numerics;

namespace Starlume.Engine.Tests.Stage;

/// <summary>
/// A moment of play made of the shipped pictures, as an example of everything that the board can draw, and to measure it.
/// </summary>
public sealed class PlayBoard
{
    /// <summary>
    /// Width of one lane in world units; four of them make 9.84.
    /// </summary>
    private const float Lane = 2.46f;
    private const string Theme = "themes/stagenew/";

    public PlayBoard(int tiles = 6)
    {
        Camera = new Node("Camera").Add<Camera>();
        // Half the visible height: the view is 17.49 units high, the same as the lane lines below.
        Camera.OrthographicSize = 8.745f;
        var backdrop = Show("Backdrop", "mood-warm", -100);
        backdrop.IsBackdrop = backdrop.CoversWindow = true;
        backdrop.Node.Scale = new Vector2(17.49f / 9);
        // Three lines at -2.46, 0 and 2.46 part the four lanes.
        for (var line = -1; line <= 1; line++)
        {
            var lane = Show("Lane", "lane-line", -10);
            lane.Kind = ImageKind.Sliced;
            lane.Size = new Vector2(0.32f, 17.49f);
            lane.Node.Position = new Vector2(line * Lane, 0);
        }

        Show("PerfectLine", "perfect-line", 10).Node.Position = new Vector2(0, -4.37f);
        for (var i = 0; i < tiles; i++)
        {
            var tile = Show("Tile", i % 4 == 2 ? "tile-fever" : "tile", i % 4);
            tile.Kind = ImageKind.Sliced;
            tile.Size = new Vector2(Lane, i % 4 == 1 ? 7.2f : 4.8f);
            // i * 3 % 4 runs through 0, 3, 2, 1, so tiles 0 to 3 stand at x = -3.69, 3.69, 1.23
            // and -1.23, each 2.6 higher than the one before.
            tile.Node.Position = new Vector2((i * 3 % 4 - 1.5f) * Lane, -8 + i * 2.6f);
            // The collider is taller than either tile height, 4.8 or 7.2, so it also takes presses
            // a little beyond the picture.
            tile.Node.Add<BoxCollider>().Size = new Vector2(Lane, 7.6f);
            Tiles.Add(tile);
        }

        Sparks = new Node("Sparks").Add<Particles>();
        Sparks.Node.Position = new Vector2(-1.5f * Lane, -4.37f);
        Sparks.Sprite = BuiltIn.Need<Sprite>(Theme + "sparkle");
        Sparks.SortingOrder = 20;
        Sparks.Material = new Material(BlendKind.Additive);
        // With a life of 1 second this settles at about 200 live particles, a steady load for
        // measuring.
        Sparks.Rate = 200;
        Sparks.Life = 1;
        Sparks.Speed = new Between(1, 6);
        Sparks.Size = new Between(0.3f, 0.7f);
        Sparks.Spin = new Between(-180, 180);
        Sparks.Gravity = new Vector2(0, -4);
        Sparks.Colors = [Color.Parse("#FFC94A"), Color.Parse("#3FE0FF")];
        // Full strength until 60 percent of the life, then fading to clear.
        Sparks.ColorOverLife = ColorCurve.Parse("0:#FFFFFF 0.6:#FFFFFF 1:#FFFFFF00");
        Sparks.SizeOverLife = Curve.Parse("0:0.2 0.2:1 1:0.4");
    }

    public Camera Camera { get; }
    public Particles Sparks { get; }
    public List<SpriteRenderer> Tiles { get; } = [];

    public static SpriteRenderer Show(string name, string picture, int order)
    {
        var shown = new Node(name).Add<SpriteRenderer>();
        shown.Sprite = BuiltIn.Need<Sprite>(Theme + picture);
        shown.SortingOrder = order;
        return shown;
    }
}
