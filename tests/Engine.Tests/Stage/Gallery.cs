/*
 * Lays out sample visuals in front of a camera: plain, tinted, flipped and sliced sprites, a
 * number, a line, three shaders, a mesh and particles. Build fills the fields one after another
 * through At, which turns a column and row into a node at the right place, with Sprite and Shaded
 * as shortcuts on top of it. It asserts nothing itself; the caller has to run the world and draw.
 * Fields (0, 1) and (2, 3) stay empty.
 */
using System.Numerics;

namespace Starlume.Engine.Tests.Stage;

/// <summary>One of each kind of visual in a grid of 4 x 3 fields, each 2.5 units wide, to look at.</summary>
public static class Gallery
{
    public static void Build(Camera camera)
    {
        camera.Background = Color.Parse("#1B1440");
        var sheet = BuiltIn.Need<Sprite>("digits/score-7");

        Sprite(0, 0).Sprite = BuiltIn.Need<Sprite>("emblems/star");
        var tinted = Sprite(1, 0);
        tinted.Sprite = BuiltIn.Need<Sprite>("themes/stagenew/ring");
        tinted.Color = Color.Parse("#FFC94A");
        tinted.Node.Scale = new Vector2(0.7f);
        var flipped = Sprite(2, 0);
        flipped.Sprite = sheet;
        flipped.FlipX = flipped.FlipY = true;
        flipped.Node.Angle = 20;

        var sliced = Sprite(1, 1);
        sliced.Sprite = BuiltIn.Need<Sprite>("themes/stagenew/tile");
        sliced.Kind = ImageKind.Sliced;
        sliced.Size = new Vector2(2.2f, 1.4f);
        // Lowers the tile by half its height of 1.4, while the number made for the same field
        // stays at the field's middle.
        sliced.Node.Y -= 0.7f;
        var number = At(1, 1).Add<UiNumber>();
        number.Rect.Size = new Vector2(200, 80);
        (number.Value, number.Size, number.Glow) = (1284, 60, 8);
        // Order 1 lifts the number above the tile, which keeps the default order.
        number.Node.Add<UiOnBoard>().SortingOrder = 1;
        var line = At(2, 1).Add<LineRenderer>();
        line.SetPoints([new(-0.8f, -0.6f), new(0.8f, -0.6f), new(0, 0.8f)]);
        // Closing the line adds the edge from the third point back to the first and makes it a
        // triangle.
        line.IsClosed = true;
        line.Color = Color.Parse("#3FE0FF");

        Shaded(0, 2, "Custom/SpriteGradient", static material =>
        {
            material.SetColor("_TopColor", Color.Parse("#FF5C9E"));
            material.SetColor("_BottomColor", Color.Parse("#A43BFF"));
        });
        Shaded(1, 2, "Custom/SpriteFill", static material => material.SetFloat("_Fill", 0.7f));
        Shaded(2, 2, "Custom/AlphaGradient", static material =>
        {
            material.SetFloat("_Alpha", 0.2f);
            material.SetFloat("_Percentage", 0.5f);
        });

        var mesh = At(0, 3).Add<MeshRenderer>();
        mesh.Sprite = BuiltIn.Need<Sprite>("emblems/heart");
        // Room for four corners and two triangles has to be made before they are set by index.
        mesh.Resize(4, 2);
        mesh.SetCorner(0, new(-1, -0.8f), new(0, 0), Color.White);
        mesh.SetCorner(1, new(0.4f, -0.8f), new(1, 0), Color.White);
        mesh.SetCorner(2, new(1, 0.8f), new(1, 1), Color.White);
        // The clear corner makes the picture fade out towards the upper left, which shows that
        // colours blend across the mesh.
        mesh.SetCorner(3, new(-0.4f, 0.8f), new(0, 1), Color.Clear);
        // Both triangles share the diagonal from corner 0 to corner 2 and together fill the
        // slanted four-sided shape.
        mesh.SetTriangle(0, 0, 1, 2);
        mesh.SetTriangle(1, 0, 2, 3);
        var sparks = At(1, 3).Add<Particles>();
        sparks.Sprite = BuiltIn.Need<Sprite>("themes/stagenew/starfly");
        sparks.FacesFlight = true;
        sparks.Size = 0.8f;
        sparks.Direction = new Between(20, 160);
    }

    /// <summary>
    /// Each shader gets the same bubble picture, so differences between the fields come from the
    /// material alone. The callback sets its values on the material after it is assigned.
    /// </summary>
    private static SpriteRenderer Shaded(int column, int row, string shader, Action<Material> set)
    {
        var shown = Sprite(column, row);
        shown.Sprite = BuiltIn.Need<Sprite>("themes/stagenew/bubble");
        shown.Material = new Material(shader);
        set(shown.Material);
        return shown;
    }

    private static SpriteRenderer Sprite(int column, int row) => At(column, row).Add<SpriteRenderer>();

    /// <summary>
    /// Column 1 is the middle and row 0 the top: (0, 0) lands at (-1.9, 3.45) and (1, 3) at (0,
    /// -3.45).
    /// </summary>
    private static Node At(int column, int row) =>
        new($"{column} {row}") { Position = new Vector2((column - 1) * 1.9f, (1.5f - row) * 2.3f) };
}
