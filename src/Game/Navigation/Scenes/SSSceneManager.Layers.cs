using System.Numerics;
using Starlume.Engine;

namespace Starlume;

public partial class SSSceneManager
{
    private const int DEPTH_DISTANCE = 10;
    private const int SHIELD_TOP_INDEX = 9;
    private const int m_SceneDistance = 10;
    private readonly Dictionary<int, UiImage> m_ListShield = [];
    private int m_ShieldEmptyCount;

    /// <summary>Puts a scene's cameras and canvases on their layer, in the order that they have among themselves.</summary>
    private static void Arrange(Node root, SSController? controller, float layer, int place)
    {
        if (!controller.Alive()) return;
        if (controller.ShouldChangeCanvasOrder) Arrange(root, layer);
        // A popup, and a panel that is open inside a screen, lie where the order of their opening puts them.
        Overlays.Arrange();
        if (controller.OverrideCamDepth is { cam: { } camera } own && camera.Alive()) camera.Depth = own.depth;
        if (controller.DefaultPosition != Vector2.Zero) root.Position = new Vector2(place * m_SceneDistance, controller.DefaultPosition.Y);
    }

    private static void Arrange(Node root, float layer)
    {
        var first = (int)MathF.Round(layer * DEPTH_DISTANCE) + 1;
        Number(root.AllInChildren<Camera>(includeInactive: true), first);
        Number(root.AllInChildren<UiCanvas>(includeInactive: true), first);
    }

    private static void Number<T>(List<T> views, int first) where T : View
    {
        foreach (var view in views.OrderBy(view => view.Depth).ToArray()) view.Depth = first++;
    }

    /// <summary>One of the two shields above all overlays: the input blocker, or the one under the loading overlay.</summary>
    private void ShieldOn(int index, Color color)
    {
        if (!m_ListShield.TryGetValue(index, out var shield) || !shield.Alive())
        {
            var canvas = new Node("Shield" + index, m_Shields).Add<UiCanvas>();
            canvas.Depth = DEPTH_DISTANCE * (index + 1);
            shield = m_ListShield[index] = canvas.Node.AddRect<UiImage>("Image");
            shield.IsBackdrop = true;
        }

        shield.Color = color;
        shield.Node.Parent!.Active = true;
    }

    private void ShieldOff(int index)
    {
        if (m_ListShield.GetValueOrDefault(index).IfAlive() is { } shield) shield.Node.Parent!.Active = false;
    }

    /// <summary>Nothing takes touches while a scene opens or closes, nor while a game is on its way.</summary>
    internal void ShowShieldEmpty()
    {
        m_ShieldEmptyCount++;
        ShieldOn(SHIELD_TOP_INDEX - 2, Color.Clear);
    }

    internal void HideShieldEmpty()
    {
        m_ShieldEmptyCount = Math.Max(0, m_ShieldEmptyCount - 1);
        if (m_ShieldEmptyCount == 0) ShieldOff(SHIELD_TOP_INDEX - 2);
    }
}
