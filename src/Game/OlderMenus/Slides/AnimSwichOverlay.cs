using Starlume.Engine;

namespace Starlume;

/// <summary>The slide of an overlay, whose frame fades in and out with it.</summary>
public abstract class AnimSwichOverlay : AnimSwichTabControll
{
    /// <summary>Has the states "settinghidedown" and "settingshowup".</summary>
    public UiStates animator = null!;

    public override void SwichAnimUP()
    {
        base.SwichAnimUP();
        animator.Set("settingshowup");
    }

    public override void SwichAnimDown()
    {
        animator.Set("settinghidedown");
        base.SwichAnimDown();
    }
}

public sealed class AnimSwichSetting : AnimSwichOverlay;

public sealed class AnimSwichLeaderBoard : AnimSwichOverlay;

public sealed class AnimSwichChallenge : AnimSwichOverlay;

/// <summary>A song's ranking comes without the fade.</summary>
public sealed class AnimSwichLvRanking : AnimSwichTabControll;
