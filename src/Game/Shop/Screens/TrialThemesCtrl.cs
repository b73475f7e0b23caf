using Starlume.Engine;

namespace Starlume;

/// <summary>Stub of the trial of a song pack, inactive until one starts: a lost trial leads home, without the offer.</summary>
public sealed class TrialThemesCtrl : Component
{
    private bool _hasReturned;

    public void ActiveTrialTheme()
    {
        Node.Active = true;
        GamePlayLoseLogic.OnGameLose += ReturnSongList;
        UntilDisabled(() => GamePlayLoseLogic.OnGameLose -= ReturnSongList);
    }

    public void ReturnSongList()
    {
        if (_hasReturned) return;
        _hasReturned = true;
        SceneManager.Instance.OpenScene(Scenes.MergeSceneUI_3);
    }
}
