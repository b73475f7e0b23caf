using Starlume.Engine;

namespace Starlume;

/// <summary>Shows a waiting layer in place of the content until a group of bundle pictures has loaded, or the time is up.</summary>
public sealed class LoadWaitingImg : Component
{
    public CanvasGroupController? WaitingLayout;
    public CanvasGroupController? ObjLayout;
    public List<LoadABImage2> ListLoadAbImg = [];
    public float TimeOut = 3;

    public float CurrentTimeout { get; private set; }

    public override void OnEnable()
    {
        CurrentTimeout = 0;
        ShowLayers(isReady: false);
    }

    public override void OnFrame()
    {
        var isReady = ListLoadAbImg.TrueForAll(static image => image.isLoadSuccess);
        CurrentTimeout += Clock.Delta;
        if (!isReady && CurrentTimeout > TimeOut)
        {
            LogV2.LogError($"The pictures of '{Node.Name}' did not load in time.");
            isReady = true;
        }

        ShowLayers(isReady);
        if (isReady) Enabled = false;
    }

    private void ShowLayers(bool isReady)
    {
        WaitingLayout.IfAlive()?.ToggleOnOff(!isReady, affectGameObj: true);
        ObjLayout.IfAlive()?.ToggleOnOff(isReady);
    }
}
