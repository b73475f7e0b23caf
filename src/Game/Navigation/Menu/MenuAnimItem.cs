using Starlume.Engine;

namespace Starlume;

/// <summary>A bar of a menu that slides between two markers. Of several requests the last one wins.</summary>
public sealed class MenuAnimItem : Component
{
    private const float Delay = 0.1f; // seconds

    /// <summary>Where the bar rests when shown and when hidden; siblings of the bar.</summary>
    public Node animIn = null!;
    public Node animOut = null!;

    /// <summary>Slides to the marker's height in the world; an inactive bar is placed at once.</summary>
    public void SetActive(bool active)
    {
        if (!Node.ActiveInHierarchy)
        {
            Place(active);
            return;
        }

        Tween.Kill(Node);
        SlideLater(() => Node.Parent!.ToLocal(Marker(active).WorldPosition).Y, 0.5f);
    }

    public void SetActiveLocal(bool isActive) => SlideLater(() => Marker(isActive).Y, isActive ? 0.25f : 0.6f);

    public void Place(bool active)
    {
        Tween.Kill(this);
        Tween.Kill(Node);
        Node.WorldPosition = Marker(active).WorldPosition;
    }

    private Node Marker(bool isShown) => isShown ? animIn : animOut;

    private void SlideLater(Func<float> height, float seconds) => Tween.Call(this, Delay, () =>
    {
        Tween.Kill(Node);
        Node.MoveYTo(height(), seconds);
    }).RealTime();
}

/// <summary>Holds the two bars of a menu.</summary>
public class MainMenuGUI : Component
{
    public MenuAnimItem top = null!;
    public MenuAnimItem bot = null!;
}

/// <summary>Shows and hides the two bars of the menu frame.</summary>
public sealed class AnimMenuControll : MainMenuGUI
{
    public void SetTop(bool active) => top.SetActive(active);
    public void SetBot(bool active) => bot.SetActive(active);
}
