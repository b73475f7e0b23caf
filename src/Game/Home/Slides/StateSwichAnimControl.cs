using Starlume.Engine;

namespace Starlume;

/// <summary>The page-switch state that the older merged menus share with their slides.</summary>
public sealed class StateSwichAnimControl : Component
{
    /// <summary>A vertical slide is running.</summary>
    [NotAuthored] public bool docRunning;

    /// <summary>A horizontal slide is running.</summary>
    [NotAuthored] public bool ngangRunning;

    /// <summary>The current page has arrived and accepts switches.</summary>
    [NotAuthored] public bool activeInScene = true;

    public static StateSwichAnimControl? Instance { get; set; }
    public static MergeSceneType curent { get; private set; }

    /// <summary>The last state that differed from the current one.</summary>
    public static MergeSceneType before { get; private set; }

    public MergeSceneType currenSceneSwichAvtive
    {
        get => curent;
        set
        {
            if (value == curent) return;
            before = curent;
            curent = value;
        }
    }

    public MergeSceneType beforeSceneSwichAvtive => before;

    public override void OnCreate() => Instance = this;
}
