/*
 * Drives a StackViewController and the toast in a headless world and compares positions, texts and
 * recorded calls. The constructor builds a stack holding the views A and B from a template, and
 * each view adds a line to the shared list Calls when it is initialized and when a move starts or
 * ends. The tests create or pop views, let the world run for part of a second, then look at Calls
 * and at the top of the stack.
 */
using Starlume.Engine;
using Zelltone.Playlist.UI;

namespace Starlume.Game.Tests;

/// <summary>Views that slide over the home screen, and the short lines that come up above everything.</summary>
public sealed class ViewStackTests : IDisposable
{
    /// <summary>
    /// Static because the views are built from a template and know nothing of the test. The
    /// constructor empties it, or lines of an earlier test would count.
    /// </summary>
    private static readonly List<string> Calls = [];
    /// <summary>
    /// Field initializers run before the constructor's body, so the world exists when the template
    /// is built.
    /// </summary>
    private readonly Headless _world = new();
    private readonly StackViewController _stack;

    public ViewStackTests()
    {
        Calls.Clear();
        MessageBus.Instance.Initialize();
        _stack = Template.Parse("Stack", """
            <Node name="Stack">
              <UiCanvas/>
              <StackViewController/>
              <Node name="A" stretch=""><FirstView/><Node name="TitleBar" size="500 60"><Node name="Back" size="60 60"><UiImage/><UiButton/></Node></Node></Node>
              <Node name="B" stretch=""><SecondView/></Node>
            </Node>
            """).Build().Need<StackViewController>();
    }

    public void Dispose() => _world.Dispose();

    public abstract class TestView : BaseViewController
    {
        /// <summary>
        /// Options holds the dictionary given to Create. Without an id the line would end in a
        /// blank, which TrimEnd removes: "A set" instead of "A set 1".
        /// </summary>
        public override void OnInitialized() => Calls.Add($"{Name} set {Options.GetValueOrDefault("id")}".TrimEnd());
        public override void OnAnimationStarted(bool isMoveIn) => Calls.Add($"{Name} starts {isMoveIn}");
        public override void OnAnimationEnded(bool isMoveIn) => Calls.Add($"{Name} ends {isMoveIn}");
    }

    public sealed class FirstView : TestView;
    public sealed class SecondView : TestView;

    private static Dictionary<string, object> Id(int id) => new() { ["id"] = id };

    [Fact]
    public void A_view_slides_in_from_the_right_and_its_back_button_takes_it_away()
    {
        var view = _stack.Create<FirstView>(Id(1), () => Calls.Add("closed"))!;
        Assert.Equal(588, view.Node.Rect!.AnchoredPosition.X, 1);
        _world.Run(0.4);
        Assert.Equal(0, view.Node.Rect.AnchoredPosition.X, 1);
        _world.Tap(SceneTree.FindNode("Back")!.WorldPosition);
        _world.Run(0.4);
        // The callback given to Create comes last, after the move out has ended.
        Assert.Equal(["A set 1", "A starts True", "A ends True", "A starts False", "A ends False", "closed"], Calls);
        Assert.False(view.Alive());
        Assert.True(_stack.IsEmpty());
    }

    [Fact]
    public void Views_go_down_to_one_that_is_in_the_stack_and_only_to_such()
    {
        var first = _stack.Create<FirstView>()!;
        var second = _stack.Create<SecondView>()!;
        _stack.Create<SecondView>();
        // This view was never put on the stack, so nothing may be popped. The third view stays on
        // top, and the first is still there for the next PopUntil.
        _stack.PopUntil(new FirstView());
        Assert.NotEqual(second, _stack.Peek());
        _stack.PopUntil(first);
        Assert.Equal(first, _stack.Peek());
    }

    [Fact]
    public void A_game_takes_the_views_away_and_the_home_brings_them_back_as_they_lay()
    {
        // No profile is loaded, which the real page needs.
        Template.Provide(GameConsts.ResourcesPath.PROFILE_TAB_PREFAB, "<Node template='Home/TabPage' />");
        Template.Provide("Scenes/GamePlay", "<Node name='GamePlay'><SSRoot /><EmptyScreen /></Node>");
        var stacks = new Node("Manager").Add<SSSceneManager>();
        SceneManager.Instance.Initialize();
        SceneManager.Instance.OpenScene(Scenes.MergeSceneUI_3);
        _world.Until(() => stacks.IsSceneActive("MergeSceneUI_3"));
        _stack.Create<FirstView>(Id(1));
        _stack.Create<SecondView>(Id(2));
        _world.Run(0.4);
        Calls.Clear();
        SceneManager.Instance.OpenScene(Scenes.GamePlay);
        _world.Until(() => stacks.IsSceneActive("GamePlay"));
        // The stack counts as empty because its views were put into a saved state; the two
        // children left are the nodes A and B of the template.
        Assert.Equal((true, true, false), (_stack.IsEmpty(), _stack.HasSavedState(), _stack.Node.Active));
        Assert.Equal(2, _stack.Node.Children.Count);
        Calls.Clear();
        // As when the menu frame is still on its way: the views must not lie over the game.
        MessageBus.Annouce(new Message(MessageBusType.OnChangeScene, Scenes.MergeSceneUI_3));
        _world.Run(0.1);
        Assert.Empty(Calls);
        SceneManager.Instance.OpenScene(Scenes.MergeSceneUI_3, force: true);
        _world.Run(0.1);
        // The saved views return from the bottom up with their old ids. Each finishes its move
        // before the next is set, all within 0.1 seconds, where the tests above allow 0.4 for a
        // slide.
        Assert.Equal(["A set 1", "A starts True", "A ends True", "B set 2", "B starts True", "B ends True"], Calls);
        Assert.IsType<SecondView>(_stack.Peek());
    }

    [Fact]
    public void A_second_toast_takes_the_place_of_the_first()
    {
        var toast = ToastMessage.Instance;
        toast.ShowText("First");
        _world.Run(1.5);
        Assert.Equal(1, toast.canvasGroup.Alpha);
        toast.ShowText("A much longer second line", showInCenter: true, 0.5f);
        // By now 3.4 seconds have passed since the first toast but 1.9 since the second, which
        // must still be fully visible. At 2.6 seconds it is gone.
        _world.Run(1.9);
        Assert.Equal(("A much longer second line", 1f), (toast.text.Text, toast.canvasGroup.Alpha));
        Assert.Equal(Screen.Size.Y / 2, toast.textboxRectTransform.WorldPosition.Y, 1);
        _world.Run(0.7);
        Assert.Equal(0, toast.canvasGroup.Alpha);
    }
}
