/*
 * Tests a component that switches a popup between named states, at once, over time or by a free
 * blend. The constructor builds the popup from the template and records reported changes in
 * _changes. Tests then set a state and compare Look, a one-line summary of the nodes concerned. A
 * state overrides only the values it lists; leaving it must bring back those from the template.
 */
namespace Starlume.Engine.Tests;

public sealed class StatesTests : IDisposable
{
    /// <summary>
    /// A state's Show names the nodes visible in it, and nodes named only by other states are
    /// hidden. So "wait" hides both buttons, while the label, in no Show list, stays visible.
    /// Values refer to nodes by id, though these are declared further down.
    /// </summary>
    private const string Popup = """
        <Node name="Popup">
          <UiCanvas />
          <UiStates Seconds="0.2">
            <States>
              <State Name="ok" Show="#ok" />
              <State Name="ask" Show="#ok #cancel">
                <Values>
                  <Value Of="#ok" Member="AnchoredPosition" To="100 0" />
                  <Value Of="#ok" Member="Color" To="#FF0000" />
                  <Value Of="#label" Member="Text" To="Really?" />
                </Values>
              </State>
              <State Name="wait" />
            </States>
          </UiStates>
          <Node id="ok" name="ok" at="0.5 0.5" size="100 50"><UiImage Color="#0000FF" /></Node>
          <Node id="cancel" name="cancel" at="0.5 0.5" size="100 50"><UiImage /></Node>
          <Node id="label" name="label" at="0.5 0.5" size="100 50"><UiText Text="Hello" /></Node>
        </Node>
        """;

    private readonly Headless _world = new();
    private readonly Node _popup;
    private readonly UiStates _states;
    private readonly List<int> _changes = [];

    public StatesTests()
    {
        _popup = Template.Parse("Popup", Popup).Build();
        _states = _popup.Need<UiStates>();
        _states.Changed.Add(_changes.Add);
    }

    public void Dispose() => _world.Dispose();

    private string Look()
    {
        var ok = _popup.Find("ok")!;
        var color = ok.Get<UiImage>()!.Color;
        // Red and blue are enough for the colour, as it runs only from blue (0/1) to red (1/0).
        return FormattableString.Invariant(
            $"{_states.Current}: {ok.Active} {_popup.Find("cancel")!.Active} {ok.Rect!.AnchoredPosition.X:0} {color.R:0.##}/{color.B:0.##} {_popup.Find("label")!.Get<UiText>()!.Text}");
    }

    [Fact]
    public void A_state_sets_its_values_and_the_others_give_them_back()
    {
        Assert.Equal("ok: True False 0 0/1 Hello", Look());
        _states.Set("ask", animated: false);
        Assert.Equal("ask: True True 100 1/0 Really?", Look());
        _states.Set(2, animated: false);
        Assert.Equal("wait: False False 0 0/1 Hello", Look());
        // States can be set by name or index, but the index is reported. The state held at the
        // start is not reported.
        Assert.Equal([1, 2], _changes);
    }

    [Fact]
    public void A_change_takes_its_time_and_can_turn_back_half_way()
    {
        _states.Set("ask");
        _world.Run(0.1);
        var half = _popup.Find("ok")!.Rect!.AnchoredPosition.X;
        // Half of the 0.2 seconds has passed. The range allows for easing, as long as the way is
        // at least half done and not yet finished.
        Assert.InRange(half, 50, 99);
        _states.Set("ok");
        _world.Step();
        // Turning back must start from where the button stands. Jumping to 100 or to 0 first would
        // fall outside this range.
        Assert.InRange(_popup.Find("ok")!.Rect!.AnchoredPosition.X, half * 0.7f, half);
        _world.Run(0.2);
        Assert.Equal("ok: True False 0 0/1 Hello", Look());
    }

    [Fact]
    public void Blending_stands_anywhere_between_two_states()
    {
        _states.Blend = 0.25f;
        // Numbers and colours mix: a quarter of the way from 0 to 100 is 25. Text cannot, so the
        // label already has the text of "ask" while Current and visibility still follow "ok".
        Assert.Equal("ok: True False 25 0.25/0.75 Really?", Look());
        _states.Blend = 1.5f;
        // Halfway from state 1 to state 2, where Current already names the later one.
        Assert.Equal("wait: False False 50 0.5/0.5 Hello", Look());
    }

    [Fact]
    public void Copies_change_themselves_only()
    {
        var copy = _popup.Copy();
        copy.Need<UiStates>().Set("ask", animated: false);
        // The copy's references must lead to its own nodes; if they still pointed at the first
        // popup, this look would have changed.
        Assert.Equal("ok: True False 0 0/1 Hello", Look());
        Assert.Equal(100, copy.Find("ok")!.Rect!.AnchoredPosition.X);
    }

    [Fact]
    public void A_copied_scroll_view_has_its_own_content()
    {
        var view = new Node("View", _popup);
        view.Add(new UiScroll());
        var copy = view.Copy();
        Assert.Same(copy, copy.Need<UiScroll>().Content.Parent);
    }
}
