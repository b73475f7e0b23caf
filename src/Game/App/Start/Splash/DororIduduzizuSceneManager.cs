using Starlume.Engine;

namespace Starlume;

/// <summary>The game's screen manager. It opens the splash as soon as it is ready, and holds the testers' panels.</summary>
public sealed class DororIduduzizuSceneManager : SSSceneManager
{
    public Node? GMtool;
    public Node? GMApprovalProcess;

    /// <summary>Shows or hides the testers' panel; returns null when there is none.</summary>
    public GMTool? ShowGM(bool isShow)
    {
        if (!GMtool.Alive()) return null;
        GMtool.Active = true;
        var panel = GMtool.Get<GMTool>();
        panel.IfAlive()?.ShowGM(isShow);
        return panel;
    }

    public void ShowGMApprovalProcess() => GMApprovalProcess.IfAlive()?.Active = true;

    protected override void OnFirstSceneLoad()
    {
        base.OnFirstSceneLoad();
        SceneManager.Instance.OpenScene(Scenes.SplashScreen);
    }
}
