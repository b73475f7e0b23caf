/*
 * Turns template texts into node trees and checks the result: filled fields, references between
 * nodes, bound signals, copies and refused mistakes. Panel, Step and Label are sample targets
 * whose members cover numbers, lists, an enum, records and references. Build prepares the long
 * sample text, while the theories parse short faulty ones and compare the message of the
 * TemplateException. xUnit makes a new TemplateTests for each case, so each runs in a Headless
 * world of its own, which Dispose ends.
 */
using System.Numerics;

namespace Starlume.Engine.Tests;

public enum Mood { Calm, Wild }

[AuthoredRecord]
public sealed class Step
{
    public float time;
    public Node? goal;
}

public sealed class Panel : Component
{
    public Label title = null!;
    public List<Node> parts = [];
    public List<Step> steps = [];
    public int[] numbers = [];
    public Mood mood;
    public Step first = new();
    [Authored] public Signal Closed { get; } = new();
    public int closed;

    [Bindable] public void Close() => closed++;
    /// <summary>
    /// Carries no Bindable, so a template that binds a signal to it must be refused.
    /// </summary>
    public void Unmarked() { }
}

public sealed class Label : Component
{
    public string text = "";
    public Color color;
    [NotAuthored] public string seenAtCreation = "";

    /// <summary>
    /// Keeps what text held when OnCreate ran. The test expects the template's text here, so fields
    /// must be filled before OnCreate; otherwise this would stay empty.
    /// </summary>
    public override void OnCreate() => seenAtCreation = text;
}

public sealed class TemplateTests : IDisposable
{
    private readonly Headless _world = new();


    public void Dispose() => _world.Dispose();

    private const string Text = """
        <Node name="Popup" stretch="10">
          <Panel title="#title" parts="#a #title" numbers="1 2 3" mood="Wild" Closed="#self.Close">
            <steps><Step time="0.5" goal="#a"/><Step time="1"/></steps>
            <first time="2"/>
          </Panel>
          <Node id="title" name="Title" at="0.5 1" offset="0 -40" size="400 60"><Label text="Hi &amp; bye" color="#FF0000"/></Node>
          <Node id="a" active="false"/>
        </Node>
        """;

    /// <summary>
    /// Adds the id self to the root, since Closed is bound to #self.Close and Text itself gives no
    /// node that id.
    /// </summary>
    private static Node Build(string text) => Template.Parse("Test", text.Replace("name=\"Popup\"", "id=\"self\" name=\"Popup\"")).Build();

    [Fact]
    public void A_template_builds_what_it_says()
    {
        var panel = Build(Text).Need<Panel>();
        Assert.Equal("Hi & bye", panel.title.text);
        Assert.Equal("Hi & bye", panel.title.seenAtCreation);
        Assert.Equal(new Color(1, 0, 0), panel.title.color);
        // Node a has no name in the text, so it is recognised by being the very node that the
        // first step has as its goal. The order follows the parts attribute, not the order of the
        // nodes.
        Assert.Equal(["a", "Title"], panel.parts.Select(part => part == panel.steps[0].goal ? "a" : part.Name));
        Assert.Equal((2, 0.5f, 1f, Mood.Wild, 2f),
            (panel.steps.Count, panel.steps[0].time, panel.steps[1].time, panel.mood, panel.first.time));
        Assert.Equal([1, 2, 3], panel.numbers);
        Assert.Equal(new Vector2(400, 60), panel.title.Node.Rect!.Size);
        panel.Closed.Raise();
        Assert.Equal(1, panel.closed);
    }

    [Fact]
    public void References_inside_a_copy_point_into_the_copy()
    {
        var original = Build(Text).Need<Panel>();
        // Changed after building, so the copy must take the present value and not the one in the
        // template.
        original.title.text = "changed";
        // A copy of a copy shows that references and the signal's binding are moved along each
        // time, not just the first.
        var copy = original.Node.Copy().Copy().Need<Panel>();
        Assert.Equal("changed", copy.title.text);
        Assert.NotSame(original.title, copy.title);
        Assert.True(copy.title.Node.IsWithin(copy.Node));
        Assert.True(copy.steps[0].goal!.IsWithin(copy.Node));
        copy.Closed.Raise();
        Assert.Equal((0, 1), (original.closed, copy.closed));
    }

    [Theory]
    [InlineData("<Node>\n<Panel/></Node>", "Test.xml(2): 'title' of Panel on Test must be filled")]
    [InlineData("<Node id='x'>\n<Node id='x'/></Node>", "Test.xml(2): The id 'x' is used twice")]
    [InlineData("<Node>\n<Twin/></Node>", "Test.xml(2): Several components are named 'Twin'")]
    [InlineData("<Node>\n<Pannel/></Node>", "Test.xml(2): There is no component 'Pannel'")]
    [InlineData("<Node><Label txt='a'/></Node>", "Label has no field 'txt'")]
    [InlineData("<Node><Label color='red'/></Node>", "'red' is no Color")]
    [InlineData("<Node><Panel title='#x'/></Node>", "no node with the id '#x'")]
    [InlineData("<Node id='x'><Panel title='#x'/></Node>", "The node '#x' has no Label")]
    [InlineData("<Node id='x'><Label/><Panel title='#x' Closed='#x.Unmarked'/></Node>", "no method 'Unmarked' that templates may bind")]
    [InlineData("<Node template='Nowhere'/>", "There is no template 'Nowhere'")]
    [InlineData("<Node size='1'/>", "'1' is no Vector2")]
    [InlineData("<Node", "Test.xml(")]
    public void A_mistake_is_refused_with_its_place(string text, string reason)
    {
        var error = Assert.Throws<TemplateException>(() => Template.Parse("Test", text).Build());
        Assert.Contains(reason, error.Message);
        // The unnamed root would bear the template's name, so finding no Test means that nothing
        // half built is left in the scene.
        Assert.Null(SceneTree.FindNode("Test"));
    }

    [Theory]
    [InlineData("<UiText Key='hnit'/>", "There is no text 'hnit'")]
    [InlineData("<UiImage Icon='nosuch'/>", "There is no icon 'nosuch'")]
    [InlineData("<UiStates><States><State><Values><Value Of='#x' Member='Colour' To='#FFFFFF'/></Values></State></States></UiStates>", "no 'Colour'")]
    [InlineData("<UiStates><States><State><Values><Value Of='#x' Member='Angle' To='steep'/></Values></State></States></UiStates>", "steep")]
    [InlineData("<UiStates><States><State><Values><Value Of='#x' Member='UiText.Key' To='hnit'/></Values></State></States></UiStates>", "no text 'hnit'")]
    [InlineData("<UiStates><States><State><Values><Value Member='Angle' To='1'/></Values></State></States></UiStates>", "'Of' of UiStateValue must be filled")]
    [InlineData("<UiStates First='1'><States><State/></States></UiStates>", "There is no state 1")]
    [InlineData("<ClipPlayer><Clips><Clip><Tracks><Track Of='#x' Member='Angel' Keys='0 = 1'/></Tracks></Clip></Clips></ClipPlayer>", "no 'Angel'")]
    [InlineData("<ClipPlayer><Clips><Clip><Tracks><Track Of='#x' Member='Angle' Keys='0 1'/></Tracks></Clip></Clips></ClipPlayer>", "'0 1' is no key")]
    [InlineData("<ClipPlayer First='shwo'><Clips><Clip Name='show'/></Clips></ClipPlayer>", "There is no clip 'shwo'")]
    public void The_check_looks_up_what_is_otherwise_needed_only_later(string component, string reason)
    {
        // Only hint exists, so the outer UiText passes and hnit is an unknown key.
        Localization.Load("key,English\nhint,Hint");
        var template = Template.Parse("Test", $"<Node id='x'><UiText Key='hint'/>\n<Node>\n{component}</Node></Node>");
        var error = Assert.Throws<TemplateException>(template.Check);
        Assert.StartsWith("Test.xml(3): ", error.Message);
        Assert.Contains(reason, error.Message);
    }

    [Fact]
    public void A_text_field_needs_no_label_of_its_own() =>
        Assert.NotNull(Template.Parse("Test", "<Node size='200 50'><UiInput/></Node>").Build<UiInput>().Label);

    /// <summary>
    /// First and Second each hold a Twin, so the short name in a template fits two types.
    /// </summary>
    public static class First
    {
        public sealed class Twin : Component;
    }

    public static class Second
    {
        public sealed class Twin : Component;
    }
}
