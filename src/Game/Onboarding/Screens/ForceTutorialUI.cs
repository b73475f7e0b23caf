using System.Numerics;
using Starlume.Engine;

namespace Starlume;

/// <summary>A song list that leads the player through its steps with the pointer of <see cref="ForceTutorialUI"/>.</summary>
public interface IPointedSongList
{
    /// <summary>The list calls it with the place and the number of each further step.</summary>
    Action<Vector2, int>? setPosPointTutorial { get; set; }

    /// <summary>Measured from the middle of the screen.</summary>
    Vector2 posPoint { get; }
    int currentStep { get; }
}

/// <summary>A hand and a message over the classic song list. The list closes it; the back key cannot.</summary>
public sealed class ForceTutorialUI : SSController
{
    public Node main = null!;
    public Node pontForceClick = null!;
    public UiText lblMessage = null!;

    /// <summary>The list stays usable below it.</summary>
    public static void Open(IPointedSongList? list) => SSSceneManager.Instance?.PopUpNoShield(nameof(ForceTutorialUI), list);

    public override void OnSet(object? data)
    {
        base.OnSet(data);
        if (data is not IPointedSongList list) return;
        list.setPosPointTutorial = SetPosPointTutorial;
        SetPosPointTutorial(list.posPoint, list.currentStep);
    }

    public void SetPosPointTutorial(Vector2 position, int step)
    {
        pontForceClick.MakeRect().AnchoredPosition = position;
        LogV2.Log("SetPosPointTutorial " + position);
        SetLblMessage(step);
    }

    public void SetLblMessage(int step)
    {
        if (step is 1 or 2) lblMessage.Key = step == 1 ? "315" : "316";
    }

    public override void OnKeyBack() { }
}
