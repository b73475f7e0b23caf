using System.Numerics;
using Starlume.Engine;

namespace Zelltone.Tindra;

/// <summary>A slot that shows one of several templates.</summary>
public sealed class MountPrefab : Component
{
    /// <summary>The parent of what is mounted; by default this node.</summary>
    public Node? container;

    public PrefabSOList? source;

    /// <summary>The index into <see cref="source"/>; -1 for none.</summary>
    [DynamicRange(-1, getMax = nameof(nStates))] public int m_state;

    public Node? m_current;

    public float nStates => source?.Count ?? 0;

    public override void OnCreate()
    {
        if (!m_current.Alive()) Refresh();
    }

    public void SetState(int state)
    {
        m_state = state;
        Refresh();
    }

    public void Refresh()
    {
        m_current.IfAlive()?.Destroy();
        m_current = null;
        if (source?.ElementAtOrDefault(m_state) is not { } template) return;
        container = container.IfAlive() ?? Node;
        m_current = template.Build(container, static node =>
        {
            if (node.Rect != null) return;
            node.WorldPosition = Vector2.Zero;
            node.WorldAngle = 0;
        });
    }
}
