/*
 * Writes a content folder with a picture, a shader and a template to a temporary place, builds the
 * template and checks that its attributes arrived as typed values on the components. It covers
 * particles, a sliced sprite with a custom material and a polygon collider. The files must be
 * written and ContentFolder set before Template.Find looks for the board.
 */
using System.Numerics;

namespace Starlume.Engine.Tests.Stage;

public sealed class BoardTemplateTests
{
    [Fact]
    public void Visuals_of_the_board_can_be_written_as_a_template()
    {
        using var world = new Headless();
        var content = Directory.CreateTempSubdirectory().FullName;
        var resources = Path.Combine(content, "Resources");
        Directory.CreateDirectory(Path.Combine(resources, "shaders"));
        File.WriteAllBytes(Path.Combine(resources, "spark.png"), new Texture(8, 8).EncodePng());
        // The file name without its ending is what Material="Half" refers to below.
        File.WriteAllText(Path.Combine(resources, "shaders", "Half.sksl"),
            "uniform float _Fill; half4 main(float2 place) { return half4(_Fill); }");
        File.WriteAllText(Path.Combine(resources, "Board.xml"), """
            <Node name="Board">
              <Node name="Sparks" position="1 2">
                <Particles Sprite="spark" Material="Additive" Rate="0" Bursts="0:20; 0.5:5 10" Life="0.4 0.8" Colors="#FFC94A #3FE0FF"
                           SizeOverLife="0:0.2 1:0.4" ColorOverLife="0:#FFF 1:#FFFFFF00" ShapeSize="2 1" />
              </Node>
              <Node name="Tile">
                <SpriteRenderer Sprite="spark" Kind="Sliced" Size="2.46 4.8" Material="Half" SortingLayer="TopLayer" />
                <PolygonCollider Points="0 0; 1 0; 1 1" />
              </Node>
            </Node>
            """);
        Files.ContentFolder = content;
        var board = Template.Find("Board").Build();
        // The burst at time 0 needs a step to fire. With a rate of 0, its 20 particles are the
        // only ones alive.
        world.Step();
        var sparks = board.GetInChildren<Particles>()!;
        Assert.Equal(20, sparks.Live.Length);
        Assert.Equal(BlendKind.Additive, sparks.Material!.Blend);
        // "0.5:5 10" reads as a burst after 0.5 seconds of between 5 and 10 particles.
        Assert.Equal(new ParticleBurst(0.5f, new Between(5, 10)), sparks.Bursts[1]);
        var tile = board.GetInChildren<SpriteRenderer>()!;
        Assert.Equal(new Vector2(2.46f, 4.8f), tile.Bounds.Size);
        Assert.Equal("Half", tile.Material!.Shader);
        // The triangle covers the points below its diagonal, and (0.9, 0.1) is one of them.
        Assert.Equal(board.Find("Tile")!.Get<PolygonCollider>(), BoardCollider.At(new Vector2(0.9f, 0.1f)));
        Directory.Delete(content, recursive: true);
    }
}
