using Starlume.Engine;

namespace Starlume;

/// <summary>Counts how often a hint was shown while a song loaded.</summary>
public sealed class RandomHintLoadingMainGameUGUI : Component
{
    public enum HintInScene { MENU, MAINGAME }

    public HintInScene hintInScene = HintInScene.MAINGAME;

    public override void OnEnable()
    {
        if (hintInScene == HintInScene.MAINGAME) GameConsts.HINT_GAMEPLAY++;
    }
}
