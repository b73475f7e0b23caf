using System.Numerics;
using Starlume.Engine;

namespace Starlume;

/// <summary>The open views of one kind. Each has a canvas of its own and is one of the <see cref="Overlays"/>.</summary>
internal sealed class ViewLayer(string name, bool hasShade, Func<ViewRoot> newRoot)
{
    private const float Seconds = 0.25f;
    private const float Small = 0.92f;
    private readonly List<StateView> _open = [];
    private Node? _root;

    public StateView? Top => _open.LastOrDefault();
    public int Count => _open.Count;

    public StateView? Open(string viewName, object? data)
    {
        if (Template.TryFind(StateViewRegistry.Folder + viewName) is not { } template)
        {
            EngineLog.Exception(new ArgumentException($"There is no view '{viewName}'."));
            return null;
        }

        if (!_root.Alive())
        {
            _root = new Node(name);
            _root.Keep();
            _root.Add(newRoot());
        }

        var canvas = new Node(viewName, _root).Add<UiCanvas>();
        // Before the view is built, so that what it opens lies above it.
        Overlays.Add(canvas.Node, hasShade, () => canvas.Node.GetInChildren<StateView>()?.OnKeyBack());
        try
        {
            var view = template.Build<StateView>(canvas.Node);
            view.ViewName = viewName;
            view.Layer = this;
            _open.Add(view);
            view.OnSet(data);
            Overlays.Arrange();
            // It may have closed itself already.
            if (!view.IsOpen) return view;
            if (hasShade) ScenePopupTracking.StoreCurrentPopup(viewName);
            Move(canvas.Node, view, isIn: true, view.OnAfterShow);
            return view;
        }
        catch (Exception exception)
        {
            // A view that fails on its way in must not leave its shade behind.
            EngineLog.Exception(exception, canvas);
            _open.RemoveAll(view => view.Node.IsWithin(canvas.Node));
            Overlays.Remove(canvas.Node);
            canvas.Node.Destroy();
            return null;
        }
    }

    public void Close(StateView view)
    {
        if (!_open.Remove(view)) return;
        view.Layer = null;
        if (hasShade) ScenePopupTracking.RemoveCurrentPopup(view.ViewName);
        var overlay = view.Node.GetInParents<Overlay>()!;
        overlay.Leave();
        var canvas = overlay.Node;
        Move(canvas, view, isIn: false, () =>
        {
            view.OnAfterHide();
            canvas.Destroy();
        });
        if (hasShade) MessageBus.Annouce(new Message(MessageBusType.OnPopupClose));
    }

    public void CloseAll()
    {
        foreach (var view in _open.ToArray())
        {
            view.Close();
            // One that would rather stay goes all the same.
            Close(view);
        }
    }

    private static void Move(Node canvas, StateView view, bool isIn, Action done)
    {
        var group = canvas.GetOrAdd<UiGroup>();
        Tween.Kill(canvas);
        if (isIn) (group.Alpha, view.Node.Scale) = (0, new Vector2(Small));
        else group.Interactable = false;
        Tween.To(canvas, () => group.Alpha, value => group.Alpha = value, isIn ? 1 : 0, Seconds).RealTime().OnDone(done);
        view.Node.ScaleTo(isIn ? 1 : Small, Seconds).RealTime().For(canvas);
    }
}
