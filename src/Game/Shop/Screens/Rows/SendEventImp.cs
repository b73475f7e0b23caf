using System.Numerics;
using Starlume.Engine;

namespace Starlume;

public enum ResetSendType { None, ReActive }

/// <summary>Tells others when its node is shown or hidden.</summary>
public sealed class TargetReActiveAction : Component
{
    public event Action? OnEnableAction;
    public event Action? OnDisableAction;

    public override void OnEnable() => OnEnableAction?.Invoke();
    public override void OnDisable() => OnDisableAction?.Invoke();
}

/// <summary>Logs an event when the top left corner of its row comes into a viewport, and again after the row's tab was hidden.</summary>
public sealed class SendEventImp : Component
{
    public string evt = "";
    public string param = "";
    public string val = "";

    /// <summary>While <see cref="btnPack"/> is on sale, the sale's event is logged instead.</summary>
    public bool isHaveSaleEvent;
    public string evtSale = "";
    public string paramSale = "";
    public string valSale = "";
    public BtnIapUGUI? btnPack;

    /// <summary>The first sighting is skipped: the row may not be laid out yet.</summary>
    public bool isInorgFirstFrame;
    public ResetSendType resetSendEventType;
    public Node? targetReactive;
    public Node? targetRect;

    private bool _hasSkipped;

    public TargetReActiveAction? targetEventScript { get; private set; }
    public bool isSent { get; private set; }

    public override void OnStart()
    {
        // A row that nobody has placed belongs to the list around it.
        if (!targetRect.Alive() && Node.GetInParents<UiScroll>() is { } list) Watch(list.Node, list.Node);
        else if (resetSendEventType == ResetSendType.ReActive) initTargetReactive();
    }

    public override void OnFrame()
    {
        if (isSent || !targetRect.Alive()) return;
        var (view, row) = (targetRect.ScreenBounds(), Node.ScreenBounds());
        var corner = new Vector2(row.Min.X, row.Max.Y);
        if (corner.X >= view.Min.X && corner.X < view.Max.X && corner.Y >= view.Min.Y && corner.Y < view.Max.Y) notifyEvent();
    }

    public override void OnDestroy() => targetEventScript.IfAlive()?.OnDisableAction -= onResetTarget;

    public void Watch(Node viewPort, Node tab)
    {
        setViewPort(viewPort);
        targetReactive = tab;
        initTargetReactive();
    }

    public void setViewPort(Node viewPort) => targetRect = viewPort;

    public void initTargetReactive()
    {
        if (!targetReactive.Alive()) return;
        targetEventScript = targetReactive.GetOrAdd<TargetReActiveAction>();
        targetEventScript.OnDisableAction -= onResetTarget;
        targetEventScript.OnDisableAction += onResetTarget;
    }

    public void onResetTarget() => isSent = false;

    public void notifyEvent()
    {
        if (isInorgFirstFrame && !_hasSkipped)
        {
            _hasSkipped = true;
            return;
        }

        isSent = true;
        var (name, key, value) = isHaveSaleEvent && btnPack.IfAlive() is { isSale: true } ? (evtSale, paramSale, valSale)
            : (evt, param, val);
        if (name.Length > 0) AnalyticsHelper.LogNormalAnalytic(name, key, value);
    }
}
