using Starlume.Engine;

namespace Starlume;

/// <summary>A few sparks where the player presses, on every screen but the board, which has its own.</summary>
public sealed class TouchManager : Component
{
    public Particles fxTouch = null!;
    public UiCanvas canvas = null!;

    /// <summary>A step of the start: the effect stays for the whole run.</summary>
    public static void Create() => Template.Find("Ui/TouchEffect").Build().Keep();

    public override void OnFrame()
    {
        foreach (var touch in Touches.All)
        {
            if (touch.Phase != TouchPhase.Began || SceneManager.Instance.CurrentScene == Scenes.GamePlay) continue;
            fxTouch.Node.WorldPosition = canvas.ToWorld(touch.Position);
            fxTouch.Play();
            return;
        }
    }
}
