/*
 * Keeps a stack of views, each copied from a template among this node's children. Create copies,
 * initializes and pushes a view, Pop takes the top one off, and Slide moves either and destroys
 * the leaving one at its end. The stack changes before the slide, so Peek can be ahead of what is
 * drawn. Scene change messages empty it for a game and rebuild it at home from saved types and
 * options.
 */
using Starlume;
using Starlume.Engine;

namespace Zelltone.Playlist.UI;

/// <summary>
/// Views that slide in from the right above the home screen. A game takes them away; back home they stand again.
/// </summary>
public sealed class StackViewController : Component
{
    private const float ANIM_TIME = 0.25f;
    private readonly Stack<BaseViewController> stackViewControllers = new();
    private readonly List<BaseViewController> templates = [];
    /// <summary>
    /// A PopToRoot without backup leaves this alone, so a replay begun from within a game keeps
    /// what was saved on leaving home.
    /// </summary>
    private Stack<StackState> backupStates = new();

    public static StackViewController? Instance { get; private set; }

    public bool IsEmpty() => stackViewControllers.Count == 0;
    public bool HasSavedState() => backupStates.Count > 0;
    public BaseViewController? Peek() => stackViewControllers.TryPeek(out var top) ? top : null;

    public override void OnCreate()
    {
        if (Instance.Alive())
        {
            Node.Destroy();
            return;
        }

        Instance = this;
        Node.Keep();
        foreach (var child in Node.Children)
        {
            if (child.Get<BaseViewController>() is { } template) templates.Add(template);
            child.Active = false;
        }

        MessageBus.Instance.Subscribe(MessageBusType.OnChangeScene, ChangeScene);
    }

    public override void OnDestroy()
    {
        if (Instance == this) MessageBus.Instance?.Unsubscribe(MessageBusType.OnChangeScene, ChangeScene);
    }

    public T? Create<T>(Dictionary<string, object>? options = null, Action? onClosed = null) where T : BaseViewController =>
        (T?)Create(typeof(T), options, onClosed, animate: true);

    public void Push(BaseViewController? viewController, bool animate = true)
    {
        if (!viewController.Alive()) return;
        stackViewControllers.Push(viewController);
        viewController.Node.MakeRect();
        Overlays.Add(viewController.Node, hasShade: false, viewController.Back);
        Slide(viewController, isMoveIn: true, animate);
    }

    public void Pop(bool animate = true)
    {
        // It leaves the stack before it slides, so Back on it finds IsOnTop false; OnClosed
        // follows only when Slide destroys the node.
        if (!stackViewControllers.TryPop(out var top)) return;
        ScenePopupTracking.RemoveCurrentPopup(top.TrackedName);
        top.Get<Overlay>()?.Leave();
        Slide(top, isMoveIn: false, animate);
    }

    /// <summary>Takes away all views above the given one.</summary>
    public void PopUntil(BaseViewController vc)
    {
        // For a view that is not on the stack the loop would never end, since Peek stays null once
        // all are popped.
        if (!stackViewControllers.Contains(vc)) return;
        while (Peek() != vc) Pop(animate: false);
    }

    /// <summary>Takes all views away, and remembers them for the return if asked to.</summary>
    public void PopToRoot(bool backup = false)
    {
        // A stack enumerates from the top: with A below B it yields B, A, and the reversal pushes
        // B last, so it is on top again.
        if (backup)
            backupStates =
                new Stack<StackState>(stackViewControllers.Select(view => new StackState(view.GetType(), view.Options)).Reverse());
        while (!IsEmpty()) Pop();
    }

    private BaseViewController? Create(Type type, Dictionary<string, object>? options, Action? onClosed, bool animate)
    {
        if (templates.Find(template => template.GetType() == type) is not { } template)
        {
            EngineLog.Exception(new ArgumentException($"There is no view {type.Name} on the stack object."));
            return null;
        }

        var node = template.Node.Copy(Node);
        var view = (BaseViewController)node.Components.First(component => component.GetType() == type);
        // Added before Initialize, so the destruction of a view that refuses raises it too.
        if (onClosed != null) view.OnClosed += onClosed;
        node.Active = true;
        view.Initialize(options ?? []);
        if (view.HasRefused)
        {
            node.Active = false;
            node.Destroy();
            return null;
        }

        Push(view, animate);
        MessageBus.Annouce(new Message(MessageBusType.StackViewController_Create));
        return view;
    }

    private void ChangeScene(Message message)
    {
        if (message.data is not Scenes scene) return;
        // OpenScene announces before CurrentScene changes, so this still reads the screen being
        // left.
        if (scene == Scenes.GamePlay) PopToRoot(backup: SceneManager.Instance.CurrentScene == Scenes.MergeSceneUI_3);
        // The way out of a game leads through the menu frame, which announces the screen once more.
        if (scene == Scenes.MergeSceneUI_3 && SceneManager.Instance.CurrentScene != Scenes.GamePlay) Restore();
        Node.Active = scene != Scenes.GamePlay;
    }

    /// <summary>From the lowest to the topmost, so that they lie as they did.</summary>
    private void Restore()
    {
        // Copied out and cleared before the views are made, so a further announcement of the home
        // screen adds no duplicates.
        var saved = backupStates.Reverse().ToArray();
        backupStates.Clear();
        Node.Active = true;
        foreach (var state in saved) Create(state.VCType, state.Options, null, animate: false);
    }

    private static void Slide(BaseViewController view, bool isMoveIn, bool animate)
    {
        view.OnAnimationStarted(isMoveIn);
        var rect = view.Node.MakeRect();
        Tween.Kill(view.Node);
        // Only an animated entry starts one view width to the right; a leaving view starts at 0
        // even if it was still sliding in.
        rect.AnchoredPosition = new(animate && isMoveIn ? rect.Width : 0, 0);
        if (!animate)
        {
            End();
            return;
        }

        view.Node.SlideTo(new(isMoveIn ? 0 : rect.Width, 0), ANIM_TIME).OnDone(End);

        void End()
        {
            view.OnAnimationEnded(isMoveIn);
            if (!isMoveIn) view.Node.Destroy();
        }
    }

    /// <summary>
    /// Holds the options dictionary itself, so what a view changed in it reaches the rebuilt one;
    /// the onClosed callback is not kept.
    /// </summary>
    private sealed record StackState(Type VCType, Dictionary<string, object> Options);
}
