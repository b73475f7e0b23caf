using Starlume.Engine;

namespace Starlume;

/// <summary>A tab's page in the older menus. Pages stand side by side in the order of their tabs' numbers.</summary>
public class ObjecSceneType : Component
{
    public MergeSceneType type;

    /// <summary>Only in the oldest menu.</summary>
    public AnimSwichTabControll? animSwich;

    /// <summary>Receives the data that the page was opened with.</summary>
    public virtual void OnSet(object data) { }

    /// <summary>Slides the page in if it is that of the opened tab, and out otherwise.</summary>
    public void OnChangeScene(MergeSceneType opened, MergeSceneType lastTab)
    {
        if (opened < lastTab) animSwich.IfAlive()?.SwichAnimRight(enters: opened == type);
        else animSwich.IfAlive()?.SwichAnim(enters: opened == type);
    }
}
