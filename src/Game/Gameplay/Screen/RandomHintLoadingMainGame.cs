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

/// <summary>The hint counter of the song's loading screen.</summary>
public sealed class RandomHintLoadingMainGameUGUI : RandomHintLoadingMainGame;
