using Starlume.Engine;

namespace Starlume;

/// <summary>Counts the loading hints that were shown before a song.</summary>
public class RandomHintLoadingMainGame : Component
{
    public enum HintInScene { MENU, MAINGAME }

    public HintInScene hintInScene = HintInScene.MAINGAME;

    public override void OnEnable()
    {
        if (hintInScene == HintInScene.MAINGAME) GameConsts.HINT_GAMEPLAY++;
    }
}

/// <summary>Hides its node unless the configuration offers the social sign-in.</summary>
public sealed class UseFacebookWithConfig : Component
{
    public override void OnEnable() => Node.Active = ConfigManager.Instance.configsFrb.useFacebookLogin;
}
