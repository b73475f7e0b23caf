using System.Collections;
using Starlume.Engine;

namespace Starlume;

/// <summary>The home screen: the top bar and the page below it.</summary>
public sealed class MergeSceneUI_3 : SSController, INavigationTarget
{
    public Node pages = null!;

    public override void OnCreate()
    {
        base.OnCreate();
        this.Listen(MessageBusType.OnMergeSceneShowLoading, OnShowLoading, Until.Destroyed);
    }

    public override void OnEnable()
    {
        base.OnEnable();
        LaunchTimeTracker.LogLaunchTime();
        this.Listen(MessageBusType.OnPopupClose, _ => StartRoutine(CheckForSurvey()));
    }

    public override void OnSet(object? data)
    {
        if (pages.Children.Count == 0) Template.Find("Scene/UGUI/UGUI_Home").Build(pages);
        ConfigManager.Instance.CurrentSceneType = data is MergeSceneType tab ? tab : MergeSceneType.HOME;
        if (!ABTestManager.Instance.IsInKidMode && ConfigManager.Instance.configsFrb?.TutorialFlow is { NeedRearrange: true })
            PlayerDataService.Instance.ArrangeSongBasedOnData();
        MessageBus.Annouce(new Message(MessageBusType.OnMergeSceneOpened, this));
    }

    public override void OnShow()
    {
        SmoothSwichScene.Instance.Show(false);
        StartRoutine(PopupSessionController.OnArrival());
    }

    public void Navigate(NavigateData? request)
    {
        if (request == null) return;
        if (request.mergeScene != MergeSceneType.HOME || pages.GetInChildren<UGUI_Home>() is not { } songs)
        {
            LogV2.LogWarning($"The home has no page {request.mergeScene}.", verbose: true);
            Helpers.Callback(request.onFail);
        }
        else if (request.paths.Length == 0)
        {
            Helpers.Callback(request.onSuccess);
        }
        else
        {
            songs.Navigate(request);
        }
    }

    [Bindable]
    public void OnSettings() => SceneManager.Instance.OpenPopup(Scenes.UserProfilerPopup);

    public override void OnKeyBack()
    {
        if (IsManagerFree) SceneManager.Instance.QuitGame();
    }

    private static IEnumerator CheckForSurvey()
    {
        if (Prefs.GetInt(InAppSurvey.DONE_SURVEY) == 0) yield break;
        yield return Wait.RealSeconds(0.25);
        if (!Overlays.Any) SurveyController.Instance.CheckShowSurvey();
    }

    /// <summary>A song was chosen; the tap is answered at once, while its screen is on the way.</summary>
    private void OnShowLoading(Message message) => SmoothSwichScene.Instance.Show();
}
