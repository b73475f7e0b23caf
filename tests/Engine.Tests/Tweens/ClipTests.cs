/*
 * Runs a ClipPlayer built from a template through a looping clip and a triggered one, checking the
 * animated values, the mark on the way and the Ended signal.
 */
using System.Numerics;

namespace Starlume.Engine.Tests;

public sealed class ClipTests : IDisposable
{
    private readonly Headless _world = new(framesPerSecond: 10);

    public void Dispose() => _world.Dispose();

    public sealed class Listener : Component
    {
        public string heard = "";

        [Bindable] public void Half() => heard += "half ";
    }

    [Fact]
    public void A_trigger_plays_its_clip_with_marks_and_an_end()
    {
        var player = Template.Parse("Box", """
            <Node id="box">
              <Listener/>
              <ClipPlayer First="idle">
                <Clips>
                  <Clip Name="idle" Seconds="0.4" Loop="true">
                    <Tracks><Track Of="#box" Member="Angle" Keys="0 = 0; 0.2 = 10; 0.4 = 0"/></Tracks>
                  </Clip>
                  <Clip Name="jump" Seconds="1">
                    <Tracks><Track Of="#box" Member="Position" Keys="0 = 0 0; 1 = 10 0"/></Tracks>
                    <Marks><Mark At="0.5" Reached="#box.Half"/></Marks>
                  </Clip>
                </Clips>
              </ClipPlayer>
            </Node>
            """).Build().Need<ClipPlayer>();
        var listener = player.Get<Listener>()!;
        player.Ended.Add(name => listener.heard += name);
        // Ten frames a second make this 0.5 seconds: one full pass of 0.4 and 0.1 of the next,
        // halfway from 0 to 10.
        _world.Step(5);
        Assert.Equal(5, player.Node.Angle, 0.01f);

        player.Play("jump");
        _world.Step(4);
        Assert.Equal((new Vector2(4, 0), ""), (Vector2.Round(player.Node.Position), listener.heard));
        // Twelve frames in all pass the mark at 0.5 and the end at 1. The looping idle clip added
        // nothing to heard, as it never ended.
        _world.Step(8);
        Assert.Equal((new Vector2(10, 0), "half jump", ""), (player.Node.Position, listener.heard, player.Playing));
    }
}
