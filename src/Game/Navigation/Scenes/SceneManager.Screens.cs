using System.Collections;
using Starlume.Engine;

namespace Starlume;

public sealed partial class SceneManager
{
    /// <summary>Testers may open a screen in an earlier generation: the name of its template.</summary>
    public Dictionary<Scenes, string> Generations { get; } = [];

    /// <summary>Changes to another screen. Leaving a game goes through the main menu.</summary>
    public void OpenScene(Scenes scene, object? data = null, bool playAnm = false, bool force = false, SSCallBackDelegate? onLoaded = null)
    {
        scene = ABTestManager.Instance.ABScene(scene);
        ScenePopupTracking.StoreCurrentScene(scene.GetName());
        MessageBus.Annouce(new Message(MessageBusType.OnChangeScene, scene));
        if (force) OnProgressChangeScene(scene, data, onLoaded);
        else if (IsGame(CurrentScene)) LoadMenu(scene, data, onLoaded);
        else ChangeScene(scene, data, playAnm, onLoaded);
    }

    /// <summary>Changes to a screen that has no id, as those of the older play engine.</summary>
    public void OpenUnlisted(string name)
    {
        if (Stacks is not { } stacks) return;
        (BeforeScene, CurrentScene) = (CurrentScene, Scenes.Empty);
        AudioEffectManager.Instance.StopBG(isStop: true, fade: false);
        PlaySongPreviewManager.Instance.Reset();
        stacks.Screen(name);
        SmoothSwichScene.Instance.CoverChange(stacks);
    }

    /// <summary>The change that the main menu makes once it stands.</summary>
    public void OpenSceneNormal(Scenes scene, object? data = null, bool playAnm = false)
    {
        MessageBus.Annouce(new Message(MessageBusType.OnChangeScene, scene));
        if (scene == Scenes.MergeSceneUI_1) data = data is MergeSceneType tab ? tab : MergeSceneType.SONGLIST;
        ChangeScene(scene, data, playAnm, null);
    }

    public void SetSmoothChangeToMainGame()
    {
        MessageBus.Annouce(new Message(MessageBusType.OnMergeSceneShowLoading));
        StartRoutine(ChangeSmoothly(null));
    }

    public void SetSmoothChangeToMainGameRepLay() => StartRoutine(ChangeSmoothly("replay"));

    private static bool IsGame(Scenes scene) => scene is Scenes.GamePlay or Scenes.GamePlayOnline;

    private void ChangeScene(Scenes scene, object? data, bool playAnm, SSCallBackDelegate? onLoaded)
    {
        if (scene == CurrentScene)
        {
            // The tab buttons ask for the menu that they belong to.
            if (scene == Scenes.MergeSceneUI_1 && data is MergeSceneType tab) SceneTree.Find<IMergedMenu>()?.OpenObjecScene(tab);
            return;
        }

        if (IsGame(scene))
        {
            AudioEffectManager.Instance.StopBG(isStop: true, fade: false);
            StartRoutine(ChangeToGame(scene, data, onLoaded));
        }
        else
        {
            if (playAnm) StartRoutine(ChangeAnimated(scene, data, onLoaded));
            else OnProgressChangeScene(scene, data, onLoaded);
            // After the change: a game that is still the screen keeps the music away.
            if (scene is not (Scenes.IntroScene or Scenes.SplashScreen)) AudioEffectManager.Instance.PlayBGwithCache(null, 3);
        }

        var name = scene.GetName();
        if (!name.Contains("SongList") && !name.Contains("MergeSceneUI") && !name.Contains("SettingUI"))
            PlaySongPreviewManager.Instance.Reset();
    }

    private void OnProgressChangeScene(Scenes scene, object? data, SSCallBackDelegate? onLoaded)
    {
        var name = Generations.GetValueOrDefault(scene) ?? scene.GetName();
        if (Template.TryFind("Scenes/" + name) == null)
        {
            // The player stays on the current screen rather than seeing none.
            LogV2.LogError($"There is no screen '{scene.GetName()}'.", verbose: true);
            SmoothSwichScene.Instance.Show(false);
            return;
        }

        (BeforeScene, CurrentScene) = (CurrentScene, scene);
        if (Stacks is { } stacks)
        {
            stacks.Screen(name, data, onLoaded);
            // The empty screen needs no loading and looks like the cover.
            if (scene != Scenes.Empty) SmoothSwichScene.Instance.CoverChange(stacks);
        }

        AnalyticsHelper.LogOpenScene(scene.GetName());
        if (CurrentScene == Scenes.MergeSceneUI_1) AdsHelperV2.ShowBanner("", "mainmenu", false);
        if (IsGame(CurrentScene)) AudioEffectManager.Instance.StopBG(isStop: true, fade: false);
    }

    private IEnumerator ChangeAnimated(Scenes scene, object? data, SSCallBackDelegate? onLoaded)
    {
        onSceneChange?.Invoke(scene);
        yield return Wait.RealSeconds(0.12);
        OnProgressChangeScene(scene, data, onLoaded);
    }

    private IEnumerator ChangeToGame(Scenes scene, object? data, SSCallBackDelegate? onLoaded)
    {
        AudioEffectManager.Instance.PlayGoToGame();
        if (GlobalService.Instance.CurrentSongPlay is { } song) LevelLoader2.OpenAhead(song);
        IsGameComing = true;
        Stacks?.ShowShieldEmpty();
        yield return Wait.RealSeconds(0.3);
        Stacks?.HideShieldEmpty();
        IsGameComing = false;
        OnProgressChangeScene(scene, data, onLoaded);
    }

    private IEnumerator ChangeSmoothly(object? data)
    {
        yield return Wait.RealSeconds(0.01);
        OpenScene(Scenes.GamePlay, data);
    }
}
